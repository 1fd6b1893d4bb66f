/*
 * Lets a user who may edit zones replace the media that a zone plays, in two steps: one menu
 * chooses a media type, a second one an item of that type. The choice of a type stays in component
 * state. Picking an item checks the permission again and dispatches `saveZoneMedia`; the shown
 * item comes from the zone and the library in the store, so it changes when the store does. What
 * is on offer is the library, cut down to the zone's authorized lists unless the user is a brand
 * admin. A zone without media starts with a single button, which leads into the same two menus.
 */
import { memo, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { isGranted, requirePermission } from '../../core/auth/permissions';
import { EQUALIZER_IMAGE } from '../../core/config';
import { selectLibraryItemName, selectLibraryLoading } from '../../core/library/librarySelectors';
import { isOwnKind, MEDIA_KINDS, OWN_KINDS } from '../../core/mediaKinds';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isMediaAuthorizedOnZone } from '../../core/zones/zoneRules';
import type { AuthorizedMediaType, MediaContextType, Zone } from '../../core/zones/zoneTypes';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { lockedBy } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { BusyRing } from '../../kit/waiting/BusyRing';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { buildSearchableMenuItems } from '../../kit/menus/searchableMenu';
import { stopEvent } from '../../kit/screen/stopEvent';
import { capitalize } from '../../kit/screen/text';
import { useOfflineReason } from '../useOfflineReason';
import { hasMedia, keepAllowed, selectLibraryMedia, type NamedItem } from './libraryMedia';
import { saveZoneMedia } from './saveZoneMedia';
import './ZoneMediaSelector.css';

const MAX_WITHOUT_SEARCH = 5;

/** Returns a function that translates a media type: "Playlist" for pre-made playlists, too. */
function useTypeWord() {
  const { t } = useTranslation('locations');
  // The words come from the namespace "locations", whereas the other texts here come from "zones",
  // hence a hook of its own.
  return (type: MediaContextType) => capitalize(t(MEDIA_KINDS[type].own));
}

type ZoneMediaSelectorProps = {
  zone: Zone;
  /** "small": shows the type of the media only as an icon. */
  size?: 'small' | 'middle';
};

/** Shows the media that a zone plays, and lets the user change them. */
export const ZoneMediaSelector = memo(function ZoneMediaSelector(props: ZoneMediaSelectorProps) {
  const mayEdit = useAppSelector(({ auth }) => isGranted(auth.user, 'zone:edit'));
  // The check sits outside `Selector`, so without the permission none of its hooks and store
  // subscriptions run.
  if (!mayEdit) return null;
  return <Selector {...props} />;
});

function Selector({ zone, size = 'small' }: ZoneMediaSelectorProps) {
  const { t } = useTranslation('zones');
  const toWord = useTypeWord();
  const dispatch = useAppDispatch();
  const media = useOfferedMedia(zone);
  const lockReason = useOfflineReason();
  const isLoading = useAppSelector(selectLibraryLoading);
  const current = zone.mediaToPlay;
  const currentName = useAppSelector(state => selectLibraryItemName(state, current?.id));
  const { selectedType, selectType } = useSelectedType(zone);
  // A count and not a flag, because a second item can be picked while the first save is still
  // running. With two saves the count goes 1, 2, 1, 0, and the ring stays until the last one has
  // settled.
  const [saves, setSaves] = useState(0);
  // Set once the user has chosen a type for a zone without media. It is not set back, so from then
  // on the two menus stay, even if saving fails.
  const [isFirstPick, setIsFirstPick] = useState(false);
  const itemButton = useRef<HTMLButtonElement>(null);

  // All hooks must stay above this return, since React needs the same hooks in the same order on
  // each render. Once loading is over, an empty offer hides the whole control, even if the zone
  // has media.
  if (!hasMedia(media)) {
    return isLoading ? (
      <span className={`zone-media is-${size}`} role="status" aria-label={t('Loading media')}>
        {current && <span className="zone-media-part">{toWord(current.type)}</span>}
        <BusyRing size={12} />
      </span>
    ) : null;
  }

  // Types without items are left out of the menu. The zone's current type can therefore be missing
  // here while the button still shows it.
  const types = OWN_KINDS.filter(type => media[type].length > 0);
  const typeEntries = types.map(type => ({
    key: type,
    label: toWord(type),
    icon: mediaTypeIcon(type, { size: 18 }),
    onClick: () => {
      selectType(type);
      // For a zone that has media, choosing a type saves nothing; it just changes which items the
      // second menu lists.
      if (current) return;
      // If the zone has no media yet, the menu of items opens as soon as the user has selected a type.
      flushSync(() => setIsFirstPick(true));
      // The button exists only after the render that `flushSync` has forced. The timer puts the
      // click after the handling of the present one, so that the opening menu does not get mixed
      // up with the closing one.
      setTimeout(() => itemButton.current?.click());
    },
  }));
  if (!current && !isFirstPick) {
    return (
      <Tooltip title={lockReason}>
        <div role="presentation" className={`zone-media is-${size}`} onClick={stopEvent}>
          <ActionMenuDropdown trigger={['click']} items={typeEntries}>
            <button type="button" className="zone-media-part" {...lockedBy(lockReason)}>
              <PlusIcon size={14} />
              <span>{t('Set media')}</span>
              <CaretDownIcon size={14} />
            </button>
          </ActionMenuDropdown>
        </div>
      </Tooltip>
    );
  }

  // `saveZoneMedia` catches a failed save and shows it as a toast, so the count also goes down
  // again after an error.
  const save = async (type: AuthorizedMediaType, { id, name }: NamedItem) => {
    setSaves(count => count + 1);
    await dispatch(saveZoneMedia(zone, { type, id, name }));
    setSaves(count => count - 1);
  };
  const shownName = currentName ?? t('Unknown media');
  // False while the user looks at another type. If the zone plays a station and "playlist" is
  // selected, the button asks for an item instead of showing the station's name; a saved playlist
  // makes it true again.
  const isCurrentType = current?.type === selectedType;
  const word = toWord(selectedType);
  return (
    <Tooltip title={lockReason}>
      <div role="presentation" className={`zone-media is-${size}`} onClick={stopEvent}>
        <ActionMenuDropdown trigger={['click']} items={typeEntries}>
          <button
            type="button"
            className="zone-media-part zone-media-type"
            aria-label={t('Select media type, currently {{type}}', { type: word })}
            {...lockedBy(lockReason)}
          >
            {mediaTypeIcon(selectedType, { size: 14 })}
            <span>{word}</span>
            <CaretDownIcon size={14} />
          </button>
        </ActionMenuDropdown>
        <ActionMenuDropdown
          trigger={['click']}
          items={show => (
            <ItemEntries
              zone={zone}
              type={selectedType}
              items={isOwnKind(selectedType) ? media[selectedType] : []}
              onPick={item =>
                isOwnKind(selectedType) && requirePermission('zone:edit', () => void save(selectedType, item))
              }
            >
              {show}
            </ItemEntries>
          )}
        >
          <button
            ref={itemButton}
            type="button"
            className="zone-media-part zone-media-item-button"
            aria-label={t('Select media item, currently {{item}}', {
              item: current ? shownName : t('None selected'),
            })}
            aria-busy={saves > 0}
            {...lockedBy(lockReason)}
          >
            <span title={isCurrentType ? shownName : undefined}>
              {isCurrentType ? shownName : t('Select an item...')}
            </span>
            {saves > 0 ? <BusyRing size={12} /> : <CaretDownIcon size={14} />}
          </button>
        </ActionMenuDropdown>
      </div>
    </Tooltip>
  );
}

function useOfferedMedia(zone: Zone) {
  const library = useAppSelector(selectLibraryMedia);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Taking the three lists out of the zone lets the memo depend on them alone. A change to another
  // field, such as the zone's name, does not filter the library again.
  const { authorizedStations, authorizedPlaylists, authorizedSchedules } = zone;
  return useMemo(
    () =>
      isBrandAdmin
        ? library
        : keepAllowed(library, [{ authorizedStations, authorizedPlaylists, authorizedSchedules }]),
    [isBrandAdmin, library, authorizedStations, authorizedPlaylists, authorizedSchedules],
  );
}

/**
 * The media type that the user has selected: the menu of items only shows items of this type. If the zone gets media of
 * another type, that type is selected.
 */
function useSelectedType({ mediaToPlay }: Zone) {
  // A zone without media counts as "station", so the type menu has a starting value.
  const playing = mediaToPlay?.type ?? 'station';
  const [selectedType, selectType] = useState(playing);
  const [followed, setFollowed] = useState(playing);
  // Sets state during rendering, which makes React render again before it shows the outdated type.
  // `followed` remembers the last type seen, so the user's own choice survives other renders: with
  // a station playing, a selected "playlist" stays until the zone's type itself changes. A switch
  // from one station to another leaves it alone, too.
  if (followed !== playing) {
    setFollowed(playing);
    selectType(playing);
  }
  return { selectedType, selectType };
}

type ItemEntriesProps = {
  zone: Zone;
  /**
   * Wider than the kinds that the library lists, because a zone can play media of another kind.
   * `Selector` then passes no items.
   */
  type: string;
  items: readonly NamedItem[];
  onPick: (item: NamedItem) => void;
  children: ShowMenu;
};

/**
 * A component and not a plain function, because it needs state for the search text. It draws
 * nothing itself: it hands its entries to the `show` function that it gets as its child.
 */
function ItemEntries({ zone, type, items, onPick, children: show }: ItemEntriesProps) {
  const { t } = useTranslation('zones');
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const [search, setSearch] = useState('');
  const nothing = { key: 'nothing', label: t('No results found'), disabled: true };
  const entries = buildSearchableMenuItems({
    items,
    mostWithoutSearch: MAX_WITHOUT_SEARCH,
    searchKey: 'media',
    searchQuery: search,
    onSearchChange: setSearch,
    searchPlaceholder: t('Search media'),
    noResultsLabel: t('No results found'),
    dividerKey: 'media-divider',
    mapItem: item => {
      const isCurrent = item.id === zone.mediaToPlay?.id;
      // Other users get a list that is already filtered, so the mark is worked out for brand
      // admins alone, who also see items outside the zone's authorized lists.
      const isNew = isBrandAdmin && isOwnKind(type) && !isMediaAuthorizedOnZone(zone, type, item.id);
      return {
        key: item.id,
        className: isCurrent ? 'is-chosen' : undefined,
        label: (
          <span className="zone-media-item">
            <span title={item.name}>{item.name}</span>
            {isNew && <em>{t('Not allowed yet')}</em>}
            {isCurrent && <img src={EQUALIZER_IMAGE} alt={t('Playing')} width={16} />}
          </span>
        ),
        onClick: () => onPick(item),
      };
    },
  });
  // If the builder returns no entries, one disabled entry explains the empty menu.
  return show(entries.length > 0 ? entries : [nothing]);
}
