/*
 * Shows which of the user's stations, playlists and schedules a zone may play, and saves changes
 * to that selection. `SECTIONS` gives each type its texts, its list in the store, its loader and
 * its update, so one component serves them all. A save checks the permission, then handles the
 * sharing of playlists, and finally sends the zone's new list. `saveAllowed` builds that list from
 * the ticked ids and the allowed ids that weren't on display.
 */
import { useMemo } from 'react';
import { inThisSession } from '../../core/auth/inThisSession';
import { requirePermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { isMediaListLoading } from '../../core/library/isMediaListLoading';
import { fetchMyPlaylists, fetchMySchedules, fetchMyStations } from '../../core/library/libraryOperations';
import { MEDIA_KINDS, OWN_KINDS } from '../../core/mediaKinds';
import { ANCHORS } from '../../core/pages/anchors';
import { listStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import {
  updateAuthorizedPlaylists,
  updateAuthorizedSchedules,
  updateAuthorizedStations,
} from '../../core/zones/authorizationOperations';
import { selectZone } from '../../core/zones/zonesSelectors';
import type { AuthorizedMediaType, Zone } from '../../core/zones/zoneTypes';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { capitalize } from '../../kit/screen/text';
import { getItemDescription, type MediaItem } from '../../media/mediaItem';
import { MediaSection } from '../../media/MediaSection';
import { SelectableItemList } from '../../media/SelectableItemList';
import { useOfflineReason } from '../useOfflineReason';
import { sharePlaylistsWithZone } from './sharePlaylists';

/** The lists of media that the zone may play. Empty lists come last. */
export function AllowedSections({ zone }: { zone: Zone }) {
  const isFilled = (type: AuthorizedMediaType) => Boolean(zone[MEDIA_KINDS[type].zoneList]?.length);
  // Both halves keep the order of `OWN_KINDS`. For kinds a, b and c of which just b is filled, the
  // result is b, a, c. A missing list counts as empty.
  const types = [...OWN_KINDS.filter(isFilled), ...OWN_KINDS.filter(type => !isFilled(type))];
  return types.map(type => <AllowedSection key={type} type={type} zone={zone} />);
}

type Section = {
  title: string;
  subtitle: string;
  /**
   * Key of the list in the `yourLibrary` state, also used to look up its load status.
   */
  list: 'myStations' | 'myPlaylists' | 'mySchedules';
  load: () => AppThunk<unknown>;
  /**
   * The dispatched result must have `unwrap`, since `save` relies on it to notice a failed
   * request.
   */
  update: (zoneId: string, ids: string[]) => AppThunk<{ unwrap: () => Promise<unknown> }>;
};

/**
 * As a `Record` over the type, this fails to compile if a media type has no entry.
 */
const SECTIONS: Record<AuthorizedMediaType, Section> = {
  station: {
    title: 'Allowed stations',
    subtitle: 'These are the only stations that are allowed to be played in this zone',
    list: 'myStations',
    load: fetchMyStations,
    // The wrappers exist because each update expects the ids under a different name.
    update: (zoneId, stationIds) => updateAuthorizedStations({ zoneId, stationIds }),
  },
  playlist: {
    title: 'Allowed playlists',
    subtitle: 'These are the only playlists that are allowed to be played in this zone',
    list: 'myPlaylists',
    load: fetchMyPlaylists,
    update: (zoneId, playlistIds) => updateAuthorizedPlaylists({ zoneId, playlistIds }),
  },
  schedule: {
    title: 'Allowed schedules',
    subtitle: 'These are the only schedules that are allowed to be played in this zone',
    list: 'mySchedules',
    load: fetchMySchedules,
    update: (zoneId, scheduleIds) => updateAuthorizedSchedules({ zoneId, scheduleIds }),
  },
};

/**
 * Private playlists aren't offered, because only their owner can play them. In an account with a single location, the
 * user owns all playlists.
 */
const isOffered = (item: MediaItem, hasOneLocation: boolean) =>
  hasOneLocation || item.type !== 'PLAYLIST' || item.visibility === 'shared';

function AllowedSection({ type, zone }: { type: AuthorizedMediaType; zone: Zone }) {
  const { tLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const { title, subtitle, list, load } = SECTIONS[type];
  const lockReason = useOfflineReason();
  const held: MediaItem[] = useAppSelector(({ yourLibrary }) => yourLibrary[list]);
  const hasFailed = useAppSelector(({ yourLibrary }) => listStatus(yourLibrary, list) === 'failed');
  const isLoading = useAppSelector(state => isMediaListLoading(state, { type }));
  const hasOneLocation = useAppSelector(
    ({ auth: { user } }) => user?.role === 'location' && !user.isBrandAdmin,
  );
  // Memoized so that the array stays the same between renders; otherwise `selectedIds` would be
  // computed anew each time as well.
  const items = useMemo(() => held.filter(item => isOffered(item, hasOneLocation)), [held, hasOneLocation]);
  const allowed = zone[MEDIA_KINDS[type].zoneList];
  // Contains just the ids on display, in their order. If the zone allows Private and Late but the
  // section shows Late and Rain, this is Late alone, and Private is left to `saveAllowed`.
  const selectedIds = useMemo(
    () => items.map(({ id }) => id).filter(id => allowed?.includes(id)),
    [items, allowed],
  );

  const save = async (ids: string[]) => {
    // The error makes the list restore the old selection.
    if (!requirePermission('zone:edit')) throw new Error('Not allowed');
    // Comes before the update and must finish first. If another user signs in meanwhile, the
    // update below isn't sent, so the new session doesn't carry out the old user's change.
    if (type === 'playlist') await inThisSession(dispatch(sharePlaylistsWithZone(zone, items, ids)));
    try {
      await dispatch(saveAllowed(zone.id, type, ids, items)).unwrap();
    } catch (error) {
      showGeneralError();
      // Passed on for the same reason as the missing permission above: the list has to go back to
      // the old selection.
      throw error;
    }
  };
  const titles = {
    title: capitalize(tLabel(title, { ns: 'zones' })),
    subtitle: tLabel(subtitle, { ns: 'zones' }),
  };
  // A failed load gets a retry button in place of the list, since an empty list would look as if
  // the user had no such media.
  const section = hasFailed ? (
    <MediaSection {...titles}>
      <LoadError onRetry={() => dispatch(load())} />
    </MediaSection>
  ) : (
    <SelectableItemList
      {...titles}
      items={items}
      multipleRows
      hideZoneStatus
      disableHideTitle
      zoneId={zone.id}
      getDescription={getItemDescription}
      loading={isLoading}
      showCountBadge
      storageKey={`orvalia:allowed-${type}s-view:${zone.id}`}
      selecteable={{ defaultSelectedKeys: selectedIds, onSave: save, lockReason }}
    />
  );
  // The anchor is an element id, which must be unique on the page, so just one of the sections
  // carries it.
  return type === 'station' ? <div id={ANCHORS.tourAllowedSection}>{section}</div> : section;
}

/** Items that the section doesn't show, such as private playlists, stay allowed. */
const saveAllowed =
  (
    zoneId: string,
    type: AuthorizedMediaType,
    ids: string[],
    shown: readonly MediaItem[],
  ): AppThunk<{ unwrap: () => Promise<unknown> }> =>
  (dispatch, getState) => {
    const shownIds = new Set(shown.map(({ id }) => id));
    // Read from the store when the thunk runs, not from the component's props, because the zone
    // may have changed while the playlists were being shared.
    const allowed = selectZone(getState(), zoneId)?.[MEDIA_KINDS[type].zoneList] ?? [];
    // With Late and Rain on display, both ticked, and Private and Late allowed before, the result
    // is Late, Rain, Private. If Late is unticked instead and Rain left alone, just Private
    // remains: ids on display count only if they are in `ids`, which also prevents duplicates.
    return dispatch(SECTIONS[type].update(zoneId, [...ids, ...allowed.filter(id => !shownIds.has(id))]));
  };
