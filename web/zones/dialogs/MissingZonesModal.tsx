/*
 * Lists the zones with a button on each that adds or removes one item, such as a station. The
 * modal slice says which item is shown, while membership is worked out from the zones in the store
 * on each render, so no second copy has to be kept in step. A click goes from the row to the
 * manager's `change`, which dispatches the operation; the changed store then regroups the rows and
 * updates the counts. The filter, the search text and the ids of zones being saved are local
 * state, and they are lost when the dialog closes because its content is destroyed.
 */
import { Button, Input } from 'antd';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { matches } from '../../core/comparable';
import { isDesktopApp } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import { missingZonesModalActions } from '../../core/modals/missingZonesModalSlice';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showGeneralError } from '../../core/toasts';
import { allowOn, disableOn } from '../../content/menus/zoneOperations';
import { findLocationName, selectLocationNames } from '../../core/zones/zoneNames';
import { isMediaAuthorizedOnZone } from '../../core/zones/zoneRules';
import { selectZones } from '../../core/zones/zonesSelectors';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { Chip } from '../../kit/chips/Chip';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import { quote } from '../../texts/formats';
import { AnimatedModalBody } from './AnimatedModalBody';
import { zonePageHref } from './zonePageHref';
import { compareTexts, groupByLocation } from './zoneGroups';
import { ZoneGroupList } from './ZoneGroupList';
import { DialogItem, ZonesDialog } from './ZonesDialog';
import './MissingZonesModal.css';

/** Shows which zones may play an item, and lets the user change that. */
export function MissingZonesModal() {
  const { t } = useTranslation(['zones', 'locations']);
  const dispatch = useAppDispatch();
  const { open, objectId, objectName, coverImage, type } = useAppSelector(state => state.missingZonesModal);
  // `open` changes at once, whereas antd calls `afterOpenChange` when the transition has ended.
  // The body gets both, so it can tell an opening dialog from one that is fully open.
  const [isShown, setIsShown] = useState(false);
  const close = () => dispatch(missingZonesModalActions.close());
  // A name or a cover is enough for the header, but the zones need both an id and a type, since
  // membership can't be decided without them.
  return (
    <ZonesDialog title={t('Manage zones')} open={open} onClose={close} afterOpenChange={setIsShown}>
      <AnimatedModalBody open={open} shown={isShown}>
        {(coverImage || objectName) && (
          <DialogItem kind={type ? t(type, { ns: 'locations' }) : ''} name={objectName} cover={coverImage} />
        )}
        {objectId && type && <ZoneManager objectId={objectId} type={type} onLeave={close} />}
      </AnimatedModalBody>
    </ZonesDialog>
  );
}

type MissingZonesFilter = 'all' | 'pending' | 'added';

const FILTERS: [MissingZonesFilter, string][] = [
  ['all', 'All'],
  ['pending', 'Pending'],
  ['added', 'Added'],
];

/**
 * Six zones are still shown without a search field; the seventh brings it up.
 */
const MAX_ZONES_WITHOUT_SEARCH = 6;

type ZoneManagerProps = { objectId: string; type: AuthorizedMediaType; onLeave: () => void };

function ZoneManager({ objectId, type, onLeave }: ZoneManagerProps) {
  const { t } = useTranslation(['zones', 'playlist', 'search']);
  const dispatch = useAppDispatch();
  const zones = useAppSelector(selectZones);
  const locationNames = useAppSelector(selectLocationNames);
  const [filter, setFilter] = useState<MissingZonesFilter>('all');
  const [search, setSearch] = useState('');
  // A list, because the user can change a second zone while the first is still being saved.
  const [busyIds, setBusyIds] = useState<readonly string[]>([]);

  // Text of nothing but spaces becomes an empty query and so counts as no search.
  const query = search.trim();
  // The counts cover all zones, whatever the filter and the query, so the chips keep their numbers
  // while the user types. With six zones of which four have the item, they are 6, 2 and 4.
  const { counts, groups } = useMemo(() => {
    const isAdded = (zone: Zone) => isMediaAuthorizedOnZone(zone, type, objectId);
    // For "pending" the right side of the comparison is false, which keeps zones without the item;
    // for "added" it is true, which keeps those with it. The query may match either the zone's
    // name or its location's.
    const isWanted = (zone: Zone) =>
      (filter === 'all' || isAdded(zone) === (filter === 'added')) &&
      matches(query, zone.name, findLocationName(zone, locationNames));
    const added = zones.filter(isAdded).length;
    // Within a location, zones without the item come first: for a pending zone against an added
    // one the difference is 0 - 1 = -1. Names decide only when that difference is 0.
    return {
      counts: { all: zones.length, pending: zones.length - added, added },
      groups: groupByLocation(
        zones.filter(isWanted),
        locationNames,
        (a, b) => Number(isAdded(a)) - Number(isAdded(b)) || compareTexts(a.name, b.name),
      ),
    };
  }, [zones, locationNames, type, objectId, filter, query]);

  // `isAdded` is the state before the click, so a zone that has the item gets `disableOn`.
  // Failures are caught here, which is why the row can ignore the promise.
  const change = async (zone: Zone, isAdded: boolean) => {
    // Derived from the previous list, not from the one this call closed over; otherwise two
    // overlapping changes would overwrite each other's ids.
    setBusyIds(ids => [...ids, zone.id]);
    try {
      await dispatch((isAdded ? disableOn : allowOn)({ type, id: objectId })(zone.id));
    } catch {
      showGeneralError();
    }
    // Runs after success and after failure, so a refused change doesn't leave the button loading.
    setBusyIds(ids => ids.filter(id => id !== zone.id));
  };

  // Has to stay below the hooks, as React needs the same hooks in each render and the number of
  // zones can change.
  if (zones.length === 0) return <EmptyState title={t('No missing zones found')} />;
  // The chips and the search field stay even if nothing matches, so the user can get back from an
  // empty result.
  return (
    <>
      <div className="zone-manager-filters" role="group" aria-label={t('Manage zones')}>
        {FILTERS.map(([key, label]) => (
          <Chip
            key={key}
            text={`${t(label)} ${counts[key]}`}
            active={key === filter}
            ariaPressed={key === filter}
            onClick={() => setFilter(key)}
          />
        ))}
      </div>
      {zones.length > MAX_ZONES_WITHOUT_SEARCH && (
        <Input
          allowClear
          prefix={<SearchIcon size={16} />}
          placeholder={t('Search zones', { ns: 'playlist' })}
          aria-label={t('Search zones', { ns: 'playlist' })}
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
      )}
      {groups.length === 0 && <NoZones filter={filter} query={query} />}
      <ZoneGroupList
        groups={groups}
        renderZone={zone => (
          <ZoneRow
            zone={zone}
            isAdded={isMediaAuthorizedOnZone(zone, type, objectId)}
            isBusy={busyIds.includes(zone.id)}
            onChange={change}
            onLeave={onLeave}
          />
        )}
      />
    </>
  );
}

/**
 * The query is tested first, because with search text the filter alone doesn't explain an empty
 * list. Without a query, "all" can't be empty here, since the manager has already returned for
 * zero zones; the last case therefore means "pending".
 */
function NoZones({ filter, query }: { filter: MissingZonesFilter; query: string }) {
  const { t } = useTranslation(['zones', 'search']);
  const [title, text] = query
    ? [
        t('No results found'),
        `${t('No results where found for your search', { ns: 'search' })} ${quote(query)}`,
      ]
    : filter === 'added'
      ? [t('No added zones'), t('Not added to any zone yet')]
      : [t('No pending zones'), t('Every zone already includes it')];
  return <EmptyState icon={<SearchIcon size={40} />} title={title} text={text} />;
}

type ZoneRowProps = {
  zone: Zone;
  isAdded: boolean;
  isBusy: boolean;
  /**
   * Takes the state that the row displays, not the one wanted.
   */
  onChange: (zone: Zone, isAdded: boolean) => Promise<void>;
  onLeave: () => void;
};

/**
 * On the desktop the link replaces the current page, so a click also closes the dialog; on the web
 * the zone opens in a new window and the dialog stays. The zone's name is hidden inside the button
 * so that screen readers hear "Add Bar" and not a row of identical "Add" buttons.
 */
function ZoneRow({ zone, isAdded, isBusy, onChange, onLeave }: ZoneRowProps) {
  const { t } = useTranslation(['zones', 'playlist']);
  const { zoneLabel } = useLabelPreferences();
  const route = zoneLabel === 'device' ? ROUTES.DEVICE : ROUTES.ZONE;
  // The desktop application can't open pages in another window.
  const link = isDesktopApp() ? { onClick: onLeave } : { target: '_blank', rel: 'noopener noreferrer' };
  return (
    <div className="zone-manager-zone">
      <a href={zonePageHref(route, zone.id)} title={zone.name} {...link}>
        {zone.name}
      </a>
      {/* The same button adds and removes the zone, and is never disabled: otherwise the focus would be lost. */}
      <Button
        className={isAdded ? undefined : 'zone-manager-add'}
        loading={isBusy}
        onClick={() => void onChange(zone, isAdded)}
      >
        <span>
          {isAdded ? t('Remove') : t('Add', { ns: 'playlist' })}
          <span style={VISUALLY_HIDDEN_STYLE}> {zone.name}</span>
        </span>
      </Button>
    </div>
  );
}
