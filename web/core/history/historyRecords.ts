import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack } from '../tracks/trackTypes';
import type { PlayedTrack, ZoneEvent } from './historyTypes';

/** Returns an empty list for an incomplete event. */
export const readZoneEvent = ({
  type,
  media,
  date,
  name = '',
  coverImage = '',
  _id = `${date} ${media}`,
}: Partial<ZoneEvent>): ZoneEvent[] =>
  type && media && date ? [{ _id, type, media, date, name, coverImage }] : [];

export type ServedPlay = ServedTrack & Pick<PlayedTrack, 'playedAt'>;

export const readPlayedTrack = (played: ServedPlay): PlayedTrack => ({
  ...normalizeTrack(played),
  playedAt: played.playedAt,
});
