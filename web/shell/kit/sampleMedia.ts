import { ASSET_BASE_URL } from '../../core/config';
import type { Playlist, PremadePlaylist } from '../../core/playlists/playlistTypes';
import type { Schedule } from '../../core/schedules/scheduleTypes';
import type { PremadeStation, Station } from '../../core/stations/stationTypes';
import type { Track } from '../../core/tracks/trackTypes';
import type { Zone } from '../../core/zones/zoneTypes';
import { LONG_TEXT } from './KitSection';

export const cover = (name: string) => `${ASSET_BASE_URL}/covers/${name}-0`;

const identify = (id: string) => ({ _id: id, id });

const taste = {
  targetGroup: {
    ageGroup: [],
    ageRange: { start: 18, end: 80 },
    gender: 'manWoman' as const,
    styles: [],
  },
  bpmRange: [60, 140] as [number, number],
  genres: [],
  languages: [],
  instrumentalOnly: false,
  preMadeOriginId: '',
};

export const sampleStation = (id: string, name: string, description: string, drawing = id): Station => ({
  ...identify(id),
  ...taste,
  type: 'STATION',
  name,
  description,
  coverImage: drawing && cover(drawing),
  hasCustomCover: true,
  createdBy: '',
  userCreated: true,
});

export const samplePremadeStation = (id: string, name: string, businessType: string): PremadeStation => ({
  ...identify(id),
  ...taste,
  type: 'PREMADE-STATION',
  name,
  description: 'Soft jazz, brushed drums',
  coverImage: cover(id),
  hasCustomCover: true,
  createdBy: 'Orvalia',
  area: 'coffee_shop',
  timing: '',
  businessType,
  seasons: [],
  isSeasonal: false,
});

const lists = {
  metrics: { duration: 0, genres: [], maxBPM: 0, minBPM: 0, moods: [] },
  shuffle: false,
  __v: 0,
};

const samplePlaylist = (id: string, name: string, songs: number, more: Partial<Playlist> = {}): Playlist => ({
  ...identify(id),
  ...lists,
  type: 'PLAYLIST',
  name,
  description: '',
  coverImage: cover(id),
  hasCustomCover: true,
  createdBy: '',
  tracks: Array.from({ length: songs }, (_, at) => `${id}-${at}`),
  index: 0,
  visibility: 'private',
  ...more,
});

const samplePremadePlaylist = (id: string, name: string): PremadePlaylist => ({
  ...identify(id),
  ...lists,
  type: 'PREMADE_PLAYLIST',
  name,
  description: 'Curated by Orvalia',
  coverImage: cover(id),
  hasCustomCover: true,
  createdBy: 'Orvalia',
  skipExplicit: false,
  seasons: [],
});

const sampleSchedule = (id: string, name: string): Schedule => ({
  ...identify(id),
  type: 'SCHEDULE',
  name,
  description: '',
  timeSlots: [],
  __v: 0,
  createdBy: 'Anna Holmgren',
});

const sampleTrack = (id: string, title: string, artistName: string): Track => ({
  ...identify(id),
  type: 'TRACK',
  title,
  artistName,
  duration: 200,
  bpm: 100,
  coverImage: cover(id),
  file: '',
  url: '',
  genres: [],
  genreTags: [],
  languages: [],
  releaseYear: 2020,
  styles: [],
  isExplicit: false,
  isInstrumental: false,
  source: 'internal',
  isCertified: true,
});

export const sampleZones: Zone[] = ['Terrace', 'Bar', 'Lobby', 'Shop floor', 'Office'].map((name, at) => ({
  ...identify(`z${at}`),
  name,
  active: true,
  isStreaming: true,
  authorizedStations: at < 2 ? ['leaves'] : [],
  authorizedPlaylists: ['tide'],
}));

export const sampleMedia = [
  sampleStation('morning', 'Morning Counter', 'Acoustic and warm keys until eleven'),
  samplePlaylist('tide', 'Terrace, Late', 64),
  samplePlaylist('liked-tracks', 'Liked Songs', 212, { coverImage: cover('liked') }),
  {
    ...sampleStation('leaves', 'Green Aisles', 'Bright folk, no vocals'),
    genres: ['folk', 'soul', 'r&b', 'jazz', 'pop'],
  },
  sampleSchedule('week', 'Shop Week'),
  sampleStation('arches', 'Lobby at Dusk', 'Slow electronics'),
  samplePlaylist('mist', LONG_TEXT, 48, { description: LONG_TEXT, createdBy: 'Clara Moreau' }),
  samplePremadePlaylist('winter', 'First Snow'),
  sampleTrack('keys', 'Paper Ferries', 'Ida Verlaine'),
  sampleStation('nowhere', 'Without a picture', 'The mark in grey', ''),
  samplePlaylist('moon', 'Lights Down', 1),
  sampleStation('cups', 'Second Pour', 'Soft jazz, brushed drums'),
];
