/*
 * Builds the menu of a station, which may be the user's own or a pre-made one. The menu first
 * looks for the station in the library, because a pre-made station may already have a copy there
 * under another id. Zones, playback and removal then work with the id of that copy, while the page
 * keeps the id of the item that was passed in. The outer component owns the removal state, and the
 * inner one exists only while the menu is open.
 */
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useGuardedClick } from '../../core/auth/guardedClick';
import { useHasPermission } from '../../core/auth/permissions';
import { findHeldItem } from '../../core/library/libraryRules';
import { pathTo, ROUTES } from '../../core/pages/routes';
import type { PremadeStation, Station } from '../../core/stations/stationTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { AddCircleIcon, CheckCircleIcon, EditIcon } from '../../kit/icons/actionIcons';
import type { ItemMenuProps } from '../../kit/menus/registeredMenus';
import { joinMenuGroups } from '../../kit/menus/joinMenuGroups';
import { isBrandStation } from '../../library/rows/stationGroups';
import { addPremadeStation, copyStation } from './libraryAdditions';
import { useMenuTexts } from './useMenuTexts';
import { usePlayToEntry } from './usePlayToEntry';
import { useRemoval } from './useRemoval';
import { useZoneEntries } from './useZoneEntries';

type StationMenuProps = ItemMenuProps<Station | PremadeStation>;

/** The menu of a station, in cards, in rows and on its page. */
export function StationActionsMenu({ isOpen, ...menu }: StationMenuProps) {
  // Called here and not in Entries, because Entries unmounts when the menu closes. The modal for a
  // station in use has to stay on screen after that.
  const { askToRemove, inUseModal } = useRemoval('station');
  return (
    <>
      {isOpen && <Entries {...menu} onRemove={askToRemove} />}
      {inUseModal}
    </>
  );
}

/**
 * The type of onRemove is derived from the hook, so a change to its signature shows up here at
 * compile time.
 */
type EntriesProps = Omit<StationMenuProps, 'isOpen'> & {
  onRemove: ReturnType<typeof useRemoval>['askToRemove'];
};

function Entries({ item: station, zoneId, onRemove, children: show }: EntriesProps) {
  const { id } = station;
  const t = useMenuTexts();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Only the copy entry is left out for lack of a permission. The other entries just name theirs
  // to the guarded click.
  const canCreate = useHasPermission('station:create');
  // Searches the whole library, including stations that the current zone may not play.
  const held = useAppSelector(({ yourLibrary }) => findHeldItem(yourLibrary.myStations, id));
  // For pre-made "ps" with the copy "s2" in the library this is "s2". Without a copy it stays the
  // id of the item.
  const heldId = held?.id ?? id;
  // The copy of a pre-made station may belong to the brand: then this user can't change it.
  const own = useAppSelector(({ auth }) =>
    held && (held.id === id || !isBrandStation(held, auth.user)) ? held : undefined,
  );
  // Compares with heldId, so the card of a pre-made station also notices that its copy is playing.
  const isPlaying = useAppSelector(
    ({ player: { mediaToPlay } }) => mediaToPlay?.type === 'station' && mediaToPlay.id === heldId,
  );
  const zones = useZoneEntries({ type: 'station', id: heldId }, zoneId);
  // The type has to match the id: a held copy plays as "station", and a pre-made station without a
  // copy plays as "premadeStation" under its own id.
  const playTo = usePlayToEntry({ ...station, id: heldId }, held ? 'station' : 'premadeStation');

  const press = useGuardedClick();
  // Takes the held station, so the question shows the name of the copy and its id is the one to
  // remove. pageId stays the id of the menu's item, which differs from it for a pre-made station.
  const remove = ({ id: ownId, name }: Station) =>
    onRemove(
      { id: ownId, pageId: id },
      {
        title: t('Remove from Your Library'),
        content: t(
          'Are you sure you want to remove "{{name}}" from your library? This action cannot be undone.',
          { name },
        ),
        okText: t('Remove', { ns: 'zones' }),
        closesAtOnce: true,
      },
    );

  // There are three cases. An own station gets edit and remove, plus copy if it did not come from
  // a pre-made one. A station held as the brand's copy gets none of these entries. A station that
  // is not held gets only the add entry.
  const library = [
    own !== undefined && {
      key: 'edit',
      icon: <EditIcon size={18} />,
      label: t('Edit details'),
      onClick: press('openLoginTooltip', 'station:edit', () => navigate(pathTo(ROUTES.EDIT_STATION, own.id))),
    },
    own !== undefined &&
      !own.preMadeOriginId &&
      canCreate && {
        key: 'copy',
        icon: <AddCircleIcon size={18} />,
        label: t('Duplicate station'),
        onClick: press('openLoginButton', 'station:create', () => dispatch(copyStation(own.id))),
      },
    own !== undefined && {
      key: 'remove',
      icon: <CheckCircleIcon size={18} />,
      label: t('Remove from Your Library'),
      disabled: isPlaying,
      title: isPlaying ? t('Currently playing', { ns: 'zones' }) : undefined,
      onClick: press('openLoginButton', 'station:delete', () => remove(own)),
    },
    !held && {
      key: 'add',
      icon: <AddCircleIcon size={18} />,
      label: t('Add to Your Library'),
      onClick: press('openLoginButton', 'station:create', () => dispatch(addPremadeStation(id))),
    },
  ];
  return show(joinMenuGroups(library, isBrandAdmin ? [] : zones, playTo));
}
