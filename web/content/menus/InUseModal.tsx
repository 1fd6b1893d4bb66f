/*
 * Tells the user where an item is in use and offers to replace it there. The usage comes in as
 * props, while the possible replacements are loaded here, turned into a flat list of choices and
 * then grouped into a tree for the select. A selection goes into the state and into a map that
 * outlives the dialog. Confirming passes both ends of the replacement to `onReplace`; the parent
 * does the work and decides when the dialog goes away.
 */
import { Button, Modal } from 'antd';
import { useLayoutEffect, useState } from 'react';
import { Link } from 'react-router';
import { pathTo, ROUTES, zonePath } from '../../core/pages/routes';
import { playlistsApi } from '../../core/playlists/playlistsApi';
import { useLoad } from '../../core/requests/useLoad';
import { stationsApi } from '../../core/stations/stationsApi';
import { useAppSelector } from '../../core/store/hooks';
import { nameZone, selectLocationNames } from '../../core/zones/zoneNames';
import { selectZones } from '../../core/zones/zonesSelectors';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { TreeSelect } from '../../kit/fields/Select';
import { TreeSelectEmpty } from '../../kit/fields/TreeSelectEmpty';
import { ClockIcon } from '../../kit/icons/mediaIcons';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { returnFocus } from '../../kit/screen/keepFocus';
import './InUseModal.css';
import type { MediaReplacement } from './mediaApi';
import type { Usage } from './usage';
import { useMenuTexts } from './useMenuTexts';

type InUseModalProps = Usage &
  Pick<MediaReplacement, 'fromId' | 'fromType'> & {
    /** Zone names are links to their pages. */
    enableZoneNavigation: boolean;
    /** Shows an error message itself if it fails. */
    onReplace: (replacement: MediaReplacement) => Promise<void>;
    /**
     * Also called when the user follows a link to a zone or schedule, because the dialog would
     * otherwise cover that page.
     */
    onCancel: () => void;
  };

/** The selected replacement by item id. It is still selected when the user returns from the page of a zone. */
const lastChosen = new Map<string, string>();

/** Lists the zones and schedules that use an item, which can't be deleted until the user has chosen a replacement. */
export function InUseModal({
  zones,
  schedules,
  fromId,
  fromType,
  enableZoneNavigation,
  onReplace,
  onCancel,
}: InUseModalProps) {
  const t = useMenuTexts();
  const words = useAppSelector(({ auth }) => auth.user?.labelPreferences);
  const records = useAppSelector(selectZones);
  const locationNames = useAppSelector(selectLocationNames);
  const choices = useChoices(fromId);
  // Starts with the remembered value, which is only a candidate until the choices are loaded and
  // contain it.
  const [chosenValue, setChosenValue] = useState(lastChosen.get(fromId));
  const [isReplacing, setIsReplacing] = useState(false);
  // Runs once, when the dialog mounts, before the browser paints.
  useLayoutEffect(returnFocus, []);

  // The last selection may have been deleted since.
  const chosen = choices?.find(({ value }) => value === chosenValue);
  const confirm = async ({ id: toId, type: toType }: Choice) => {
    setIsReplacing(true);
    // This must resolve even if the replacement fails: the next line, which ends the button's
    // loading state, is reached only then.
    await onReplace({ fromId, toId, fromType, toType });
    setIsReplacing(false);
  };
  // Without a path the name stays plain text. That is the case for zones when
  // `enableZoneNavigation` is false.
  const link = (name: string, path: string | false) =>
    path ? (
      <Link to={path} onClick={onCancel}>
        {name}
      </Link>
    ) : (
      name
    );
  // A used zone may be absent from the store. Spreading the undefined record then adds nothing,
  // and the name from the usage remains; it stands last, so it also wins over a stored name. The
  // select shows `chosen`, not the raw state, so a remembered item that no longer exists leaves
  // the placeholder and a disabled confirm button.
  return (
    <Modal open centered width={520} footer={null} title={t('Cannot delete item')} onCancel={onCancel}>
      <p>{t('This item cannot be deleted because it is currently being used in the following locations:')}</p>
      {zones.length > 0 && (
        <section className="in-use-list">
          <h3>{t('Active zones')}</h3>
          {zones.map(({ id, name }) => (
            <div key={id}>
              <ZonesIcon size={18} />
              {link(
                nameZone({ ...records.find(zone => zone.id === id), name }, locationNames),
                enableZoneNavigation && zonePath(words, id),
              )}
            </div>
          ))}
        </section>
      )}
      {schedules.length > 0 && (
        <section className="in-use-list">
          <h3>{t('Active schedules')}</h3>
          {schedules.map(({ id, name }) => (
            <div key={id}>
              <ClockIcon size={18} />
              {link(name, pathTo(ROUTES.SCHEDULE, id))}
            </div>
          ))}
        </section>
      )}
      {zones.length + schedules.length === 0 && <p className="in-use-list">{t('No active usage')}</p>}
      <section className="in-use-replacement">
        <strong>{t('If you still want to delete this item, you can replace it first.')}</strong>
        <p>{t('Select one station or playlist to replace this item everywhere it is used.')}</p>
        <TreeSelect
          aria-label={t('Please select a music source')}
          placeholder={t('Please select a music source')}
          value={chosen?.value}
          onChange={(value: string) => {
            // The map is for the next opening, the state for the current one. Setting the map
            // alone would not render anything.
            lastChosen.set(fromId, value);
            setChosenValue(value);
          }}
          treeData={choices && buildTree(choices, t)}
          treeNodeFilterProp="name"
          loading={!choices}
          showSearch
          treeLine
          treeDefaultExpandAll
          notFoundContent={
            choices ? (
              <TreeSelectEmpty
                title={t('No results found')}
                description={t('No results where found for your search', { ns: 'search' })}
              />
            ) : null
          }
        />
      </section>
      <div className="in-use-buttons">
        <Button onClick={onCancel}>{t('Cancel')}</Button>
        <WhiteButton
          size="small"
          title={t('Confirm')}
          disabled={!chosen}
          loading={isReplacing}
          onClick={() => chosen && void confirm(chosen)}
        />
      </div>
    </Modal>
  );
}

/**
 * `value` identifies a choice in the select, `id` only within its type.
 */
type Choice = {
  value: string;
  type: MediaReplacement['toType'];
  id: string;
  name: string;
  coverImage: string;
};

/**
 * A playlist with the id `a1` gets the value `playlist:a1`. The prefix keeps it apart from a
 * station with the same id and from the group nodes.
 */
const toChoices = (type: Choice['type'], items: readonly Omit<Choice, 'value' | 'type'>[]) =>
  items.map(({ id, name, coverImage }): Choice => ({ value: `${type}:${id}`, type, id, name, coverImage }));

/** Loads the possible replacements: all playlists and stations of the library, not only those of the current zone. */
function useChoices(fromId: string) {
  const load = useLoad(fromId, async () => {
    // Both lists load at the same time. If one fails the whole load fails, so the user doesn't get
    // half of the choices.
    const [playlists, stations] = await Promise.all([
      playlistsApi.getMyPlaylists(),
      stationsApi.fetchMyStations(),
    ]);
    const choices = [...toChoices('playlist', playlists), ...toChoices('station', stations)];
    // An item can't replace itself.
    return choices.filter(({ id }) => id !== fromId);
  });
  // Undefined means still loading and shows the spinner. A failed load becomes an empty list
  // instead, which ends the spinner and shows the text for no results.
  if (load.status === 'waiting') return undefined;
  return load.status === 'answered' ? load.answer : [];
}

function buildTree(choices: readonly Choice[], t: ReturnType<typeof useMenuTexts>) {
  // Group nodes are headings: they have a value because tree nodes need one, but can't be
  // selected. The plain `name` is there for the search, since the title is an element and can't be
  // matched as text. A group without choices keeps its heading.
  const group = (type: Choice['type'], title: string) => ({
    value: `group:${type}`,
    title,
    selectable: false,
    children: choices
      .filter(choice => choice.type === type)
      .map(choice => ({ value: choice.value, name: choice.name, title: <ChoiceTitle {...choice} /> })),
  });
  return [
    group('playlist', t('PLAYLISTS', { ns: 'browse' })),
    group('station', t('STATIONS', { ns: 'browse' })),
  ];
}

/**
 * The alt text is empty because the name stands right beside the picture and would be read twice.
 */
const ChoiceTitle = ({ name, coverImage }: Choice) => (
  <span className="in-use-choice">
    <LazyImage src={coverImage} alt="" />
    <span>{name}</span>
  </span>
);
