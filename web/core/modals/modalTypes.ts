/*
 * Describes the Redux state of the modals. An editor is open while its item isn't null; the other
 * modals have an `open` flag, so that their data and their visibility can change separately.
 */
import type { Playlist } from '../playlists/playlistTypes';
import type { PendingTimeSlot, Schedule, TimeSlot } from '../schedules/scheduleTypes';
import type { Station } from '../stations/stationTypes';
import type { MediaContext, Zone } from '../zones/zoneTypes';

export type EditZoneModalState = { zone: Zone | null };
export type EditPlaylistModalState = { playlist: Playlist | null };
export type EditStationModalState = { station: Station | null };
export type EditScheduleModalState = {
  schedule: Schedule | null;
  /**
   * Has an action of its own, so it can change while `schedule` stays.
   */
  timeslot: TimeSlot | PendingTimeSlot | null;
};

export type TrackReportModalState = {
  open: boolean;
  trackId: string | null;
  title: string | null;
  artistName: string | null;
  coverImage: string | null;
};

export type MissingZonesModalState = {
  open: boolean;
  missingZones: Zone[];
  objectId: string | null;
  objectName: string | null;
  coverImage: string | null;
  type: 'playlist' | 'station' | 'schedule' | null;
};

export type SelectZonesMedia = {
  id: string;
  type: MediaContext['type'];
  /**
   * The item's id if it has no name.
   */
  name: string;
  coverImage: string | null;
};

export type SelectZonesModalState = { open: boolean; media: SelectZonesMedia | null };
