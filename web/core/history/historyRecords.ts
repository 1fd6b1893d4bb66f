import { normalizeTrack } from '../tracks/trackRecords';
import type { ServedTrack } from '../tracks/trackTypes';
import type { PlayedTrack, ZoneEvent } from './historyTypes';

/** For `flatMap()`: returns a list with the event, or an empty list if required fields are missing. */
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
