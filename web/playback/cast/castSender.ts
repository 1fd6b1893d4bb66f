import { AppConfig, DEFAULT_COVER_IMAGE } from '../../core/config';
import { logError } from '../../core/log';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Track } from '../../core/tracks/trackTypes';

// Plays music on cast speakers in the network. Only this file uses the vendor's script.

/** What a speaker plays. */
export type SpeakerMedia = {
  /** Null until the speaker has reported it. */
  getTrack(): Track | null;
  /** Seconds. */
  getTime(): number;
  isPaused(): boolean;
  play(): void;
  pause(): void;
  seek(seconds: number): void;
  setVolume(volume: number, muted: boolean): void;
  /** Adds tracks to the end of the speaker's queue. */
  append(tracks: readonly Track[]): Promise<void>;
};

export type CastSession = {
  isConnected(): boolean;
  getMedia(): SpeakerMedia | null;
  /** The speaker plays the first track, then the others by itself. Each track needs its URL in `file`. */
  load(tracks: readonly Track[], autoplay: boolean): Promise<SpeakerMedia>;
  end(): void;
};

type CastSender = {
  /** Lets the user choose a speaker. */
  requestSession(): Promise<CastSession>;
};

type Done = () => void;
type Failed = (error: unknown) => void;

type VendorMetadata = {
  title?: string;
  artist?: string;
  albumArtist?: string;
  releaseYear?: number;
  images?: { url: string }[];
};
type VendorRecord = { contentId: string; duration?: number | null; metadata?: VendorMetadata | null };
type VendorMedia = {
  media: VendorRecord | null;
  playerState: string;
  getEstimatedTime(): number;
  play(request: null, done: Done, failed: Failed): void;
  pause(request: null, done: Done, failed: Failed): void;
  seek(request: object, done: Done, failed: Failed): void;
  setVolume(request: object, done: Done, failed: Failed): void;
  queueInsertItems(request: object, done: Done, failed: Failed): void;
};
type VendorSession = {
  status: string;
  media: VendorMedia[];
  loadMedia(request: object, done: (media: VendorMedia) => void, failed: Failed): void;
  stop(done: Done, failed: Failed): void;
};
type VendorCast = {
  isAvailable?: boolean;
  initialize(config: object, done: Done, failed: Failed): void;
  requestSession(done: (session: VendorSession) => void, failed: Failed): void;
  SessionRequest: new (receiverId: string) => object;
  ApiConfig: new (request: object, onSession: (session: VendorSession) => void, onReceiver: Done) => object;
  Image: new (url: string) => { url: string };
  Volume: new (level: number, muted: boolean) => object;
  media: {
    MediaInfo: new (contentId: string, contentType: string) => VendorRecord;
    MusicTrackMediaMetadata: new () => VendorMetadata;
    QueueItem: new (record: VendorRecord) => object;
    QueueData: new () => object;
    LoadRequest: new (record: VendorRecord) => object;
    SeekRequest: new () => object;
    VolumeRequest: new (volume: object) => object;
    QueueInsertItemsRequest: new (items: object[]) => object;
  };
};

declare global {
  interface Window {
    chrome?: { cast?: VendorCast };
    __onGCastApiAvailable?: (isAvailable: boolean) => void;
  }
}

const SCRIPT = 'https://www.gstatic.com/cv/js/sender/v1/cast_sender.js';

function loadScript(): Promise<VendorCast> {
  return new Promise((resolve, reject) => {
    const finish = () => {
      const cast = window.chrome?.cast;
      if (cast?.isAvailable) resolve(cast);
      return cast?.isAvailable;
    };
    if (finish()) return;
    // In browsers that can't cast, `isAvailable` is never true, and the promise stays pending.
    window.__onGCastApiAvailable = finish;
    const script = document.createElement('script');
    script.src = SCRIPT;
    script.onerror = () => reject(new Error('The cast sender did not load'));
    document.head.append(script);
  });
}

function toRecord(cast: VendorCast, track: Track): VendorRecord {
  const record = new cast.media.MediaInfo(track.file, 'audio/mp3');
  record.metadata = Object.assign(new cast.media.MusicTrackMediaMetadata(), {
    title: track.title,
    artist: track.artistName,
    releaseYear: track.releaseYear,
    // Contains the id, because speakers return this field unchanged.
    albumArtist: track.id,
    images: [new cast.Image(track.coverImage || DEFAULT_COVER_IMAGE)],
  });
  return record;
}

const toItems = (cast: VendorCast, tracks: readonly Track[]) =>
  tracks.map(track => new cast.media.QueueItem(toRecord(cast, track)));

function toTrack({ contentId, duration, metadata }: VendorRecord): Track {
  const { title, artist, albumArtist, releaseYear, images } = metadata ?? {};
  return normalizeTrack({
    id: albumArtist,
    file: contentId,
    duration,
    title,
    artistName: artist,
    releaseYear,
    coverImage: images?.[0]?.url,
  });
}

function toMedia(cast: VendorCast, session: VendorSession, media: VendorMedia): SpeakerMedia {
  const report = (sentence: string) => (error: unknown) => {
    // After the speaker has disconnected, commands fail as expected.
    if (session.status === 'connected') logError(sentence, error);
  };
  const done = () => {};
  return {
    getTrack: () => media.media && toTrack(media.media),
    getTime: () => media.getEstimatedTime(),
    isPaused: () => media.playerState === 'PAUSED',
    play: () => media.play(null, done, report('Error resuming cast:')),
    pause: () => media.pause(null, done, report('Error pausing cast:')),
    seek(currentTime) {
      const request = Object.assign(new cast.media.SeekRequest(), { currentTime });
      media.seek(request, done, report('Error seeking:'));
    },
    setVolume(volume, muted) {
      const request = new cast.media.VolumeRequest(new cast.Volume(volume, muted));
      media.setVolume(request, done, report('Error setting volume:'));
    },
    append: tracks =>
      new Promise((resolve, reject) => {
        const request = new cast.media.QueueInsertItemsRequest(toItems(cast, tracks));
        media.queueInsertItems(request, resolve, reject);
      }),
  };
}

function toSession(cast: VendorCast, session: VendorSession): CastSession {
  return {
    isConnected: () => session.status === 'connected',
    getMedia: () => (session.media[0] ? toMedia(cast, session, session.media[0]) : null),
    load: (tracks, autoplay) =>
      new Promise((resolve, reject) => {
        const [first] = tracks;
        if (!first) return reject(new Error('There is nothing to play'));
        const record = Object.assign(toRecord(cast, first), { duration: first.duration });
        const queueData = Object.assign(new cast.media.QueueData(), {
          items: toItems(cast, tracks),
          queueType: 'PLAYLIST',
          repeatMode: 'REPEAT_ALL_AND_SHUFFLE',
        });
        const request = new cast.media.LoadRequest(record);
        Object.assign(request, { autoplay, currentTime: 0, queueData });
        session.loadMedia(request, media => resolve(toMedia(cast, session, media)), reject);
      }),
    end: () =>
      session.stop(
        () => {},
        () => {},
      ),
  };
}

let hear: (session: CastSession) => void = () => {};

async function open(): Promise<CastSender> {
  const cast = await loadScript();
  const request = new cast.SessionRequest(AppConfig.CAST_RECEIVER_ID);
  const config = new cast.ApiConfig(
    request,
    session => hear(toSession(cast, session)),
    () => {},
  );
  await new Promise<void>((resolve, reject) => cast.initialize(config, resolve, reject));
  return {
    requestSession: () =>
      new Promise((resolve, reject) => {
        cast.requestSession(session => resolve(toSession(cast, session)), reject);
      }),
  };
}

let opening: Promise<CastSender> | undefined;

/** `onSession` also gets sessions that exist already, for example from before a reload. */
export function openCastSender(onSession: (session: CastSession) => void): Promise<CastSender> {
  hear = onSession;
  // The script can be set up only once.
  opening ??= open().catch(error => {
    opening = undefined;
    throw error;
  });
  return opening;
}
