import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';
import type { Zone } from '../zones/zoneTypes';

export type PlayedTrack = Track & { playedAt: string };

/** A change of the media that a zone plays. */
export type ZoneEvent = {
  _id: string;
  type: string; // "station", "playlist" or "schedule", in any letter case
  media: string; // id of the station, playlist or schedule
  name: string;
  coverImage: string;
  date: string;
};

export type PlaybackHistoryState = {
  tracks: PlayedTrack[];
  objects: ZoneEvent[];
  loadingZone: boolean;
  loadingTracks: boolean;
  loadingObjects: boolean;
  currentZone: Zone | null;
  dates: [from: string, to: string];
  areDatesChosen: boolean;
  search: string;
  wantedZoneId: string | null; // selected last: responses for other zones are ignored
  loads: Loads<'zone' | 'tracks' | 'objects'>;
  requestKeys: { tracks: string; objects: string }; // parameters of the pending requests
};
