import { createHash, randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import path from 'node:path';
import type { OfflineEntry, OfflineManifests } from '../bridgeTypes';
import { assetsOf, idOfTrack, markIncomplete, type Assets } from './assets';
import { StateFile, writeAtomically } from './StateFile';
import { safeJoin, type ItemRef } from './ids';
import { deobfuscateText } from './scramble';

/** How long unreadable manifests are kept: the user may ask for help with restoring the copies. */
const KEEP_UNREADABLE_MS = 30 * 24 * 60 * 60 * 1000;
const MANIFEST_FLUSH_DELAY_MS = 1000;

const DEVICE_INSTANCE_ID_FILE_ID = createHash('sha256')
  .update('orvalia:device_instance_id')
  .digest('hex')
  .slice(0, 16);

/** Saved on disk. The page only gets `playlists` and `stations`. */
type StoredManifests = OfflineManifests & {
  /** Finished copies of items that are being downloaded again, by item key. Restored if that fails. */
  previous: Record<string, OfflineEntry>;
};

/** Plays from earlier versions have no `userId`, and count for every user. */
type OfflinePlay = { trackId: string; userId?: string };

const isHeardBy = (listener: unknown) => (play: OfflinePlay) =>
  play.userId === undefined || play.userId === listener;

const emptyManifests = (): StoredManifests => ({ playlists: {}, stations: {}, previous: {} });

const EMPTY_ENTRY: OfflineEntry = {
  status: 'error',
  metadata: {},
  tracks: [],
  failedTracks: [],
  totalTracks: 0,
  downloadedTracksCount: 0,
  downloadProgress: 0,
};

/**
 * Adds fields that entries of earlier versions may lack. Otherwise one such entry would make all of them unreadable.
 */
const readEntries = (stored: Record<string, Partial<OfflineEntry>> = {}): Record<string, OfflineEntry> =>
  Object.fromEntries(Object.entries(stored).map(([id, entry]) => [id, { ...EMPTY_ENTRY, ...entry }]));

function removeFile(file: string) {
  try {
    rmSync(file, { force: true, recursive: true });
  } catch (error) {
    console.error('Failed to remove file:', file, error);
  }
}

/** Returns null if the folder can't be read. */
function listFiles(folder: string): ReadonlySet<string> | null {
  try {
    return new Set(readdirSync(folder));
  } catch (error) {
    console.error('Failed listing offline files:', folder, error);
    return null;
  }
}

function removeFilesBut(kept: ReadonlySet<string>, folder: string) {
  for (const name of listFiles(folder) ?? []) if (!kept.has(name)) removeFile(path.join(folder, name));
}

/** The folder of offline copies: manifests, tracks, covers, and the queue of tracks played offline. */
export class OfflineStore {
  readonly tracksPath: string;
  readonly imagesPath: string;
  /** By track id. */
  readonly trackMimeCache = new Map<string, string>();
  private readonly deviceInstanceIdPath: string;
  private manifests = emptyManifests();
  private readonly manifestsFile: StateFile;
  private plays: OfflinePlay[];
  private readonly playsFile: StateFile;

  constructor(userDataPath: string) {
    const offlinePath = path.join(userDataPath, '.ov_cache');
    this.tracksPath = path.join(offlinePath, '.t');
    this.imagesPath = path.join(offlinePath, '.i');
    this.manifestsFile = new StateFile(path.join(offlinePath, '.mf.dat'), 'manifests', () => this.manifests);
    this.playsFile = new StateFile(
      path.join(offlinePath, '.pld.dat'),
      'played tracks queue',
      () => this.plays,
    );
    this.deviceInstanceIdPath = path.join(offlinePath, `.di_${DEVICE_INSTANCE_ID_FILE_ID}`);
    this.makeFolders();
    // Before the first download there is no such file. Trying to read it would only log errors.
    if (existsSync(this.manifestsFile.path)) this.readManifests();
    this.plays = this.readPlays();
  }

  /** Errors are only logged: the application has to start without these folders, too. */
  private makeFolders() {
    try {
      for (const folder of [this.tracksPath, this.imagesPath]) mkdirSync(folder, { recursive: true });
    } catch (error) {
      console.error('Error making the folders of offline copies:', error);
    }
  }

  private readManifests() {
    try {
      const stored: Partial<StoredManifests> | null = JSON.parse(
        deobfuscateText(readFileSync(this.manifestsFile.path, 'utf8')),
      );
      if (!stored?.playlists && !stored?.stations) throw new Error('The file holds no manifests');
      const { playlists, stations, previous } = stored;
      this.manifests = {
        playlists: readEntries(playlists),
        stations: readEntries(stations),
        previous: readEntries(previous),
      };
      this.tidyUp();
    } catch (error) {
      console.error('Error reading manifests:', error);
      this.manifests = emptyManifests();
      this.keepUnreadable();
    }
  }

  /** Renames the file, so that the next save doesn't overwrite it. The copies may still be restored with its help. */
  private keepUnreadable() {
    try {
      renameSync(this.manifestsFile.path, `${this.manifestsFile.path}.unreadable-${Date.now()}`);
    } catch (error) {
      console.error('Error keeping unreadable manifests:', error);
    }
  }

  private listUnreadable(): { file: string; isOld: boolean }[] {
    const folder = path.dirname(this.manifestsFile.path);
    const start = `${path.basename(this.manifestsFile.path)}.unreadable`;
    try {
      return (
        readdirSync(folder)
          .filter(name => name.startsWith(start))
          .map(name => path.join(folder, name))
          // `ctime` is when the file was renamed.
          .map(file => ({ file, isOld: Date.now() - statSync(file).ctimeMs > KEEP_UNREADABLE_MS }))
      );
    } catch (error) {
      console.error('Error looking for unreadable manifests:', error);
      return [];
    }
  }

  /**
   * Cleans up after the last run. If the host quit during a download, the former copy is restored. If there is none,
   * the finished tracks are kept, and the next sync downloads the rest.
   */
  private tidyUp() {
    const { previous } = this.manifests;
    for (const manifestType of ['playlists', 'stations'] as const) {
      const entries = this.manifests[manifestType];
      for (const [id, entry] of Object.entries(entries)) {
        if (entry.status !== 'downloading') continue;
        const isBegun = entry.tracks.length > 0;
        entries[id] = previous[`${manifestType}:${id}`] ?? {
          ...entry,
          status: isBegun ? 'downloaded' : 'error',
        };
      }
    }
    this.manifests.previous = {};
    this.noteLostTracks();
    const unreadable = this.listUnreadable();
    for (const { file, isOld } of unreadable) if (isOld) removeFile(file);
    // Files that no entry needs may belong to copies in the unreadable manifests.
    if (unreadable.some(({ isOld }) => !isOld)) return;
    const used = assetsOf(this.allEntries());
    removeFilesBut(used.tracks, this.tracksPath);
    removeFilesBut(used.images, this.imagesPath);
  }

  /**
   * Cleaning tools and virus scanners delete files. Their tracks are marked as missing, and the next sync downloads
   * them again.
   */
  private noteLostTracks() {
    const files = listFiles(this.tracksPath);
    if (!files) return;
    for (const entry of this.allEntries()) {
      const lost = entry.tracks.filter(track => !files.has(idOfTrack(track)));
      if (lost.length === 0) continue;
      entry.tracks = entry.tracks.filter(track => !lost.includes(track));
      entry.downloadedTracksCount = entry.tracks.length;
      entry.failedTracks = [
        ...entry.failedTracks,
        ...lost.map(track => ({ trackId: idOfTrack(track), reason: 'lost' })),
      ];
      markIncomplete(entry);
    }
  }

  /** Returns the stored entries themselves. After changing one, call `saveManifests`. */
  getManifests(): OfflineManifests {
    const { playlists, stations } = this.manifests;
    return { playlists, stations };
  }

  getEntry({ manifestType, id }: ItemRef): OfflineEntry | undefined {
    const entries = this.manifests[manifestType];
    return Object.hasOwn(entries, id) ? entries[id] : undefined;
  }

  getPrevious({ key }: ItemRef): OfflineEntry | undefined {
    return this.manifests.previous[key];
  }

  /** All entries whose files must be kept. */
  allEntries(): OfflineEntry[] {
    const { playlists, stations, previous } = this.manifests;
    return [playlists, stations, previous].flatMap(entries => Object.values(entries));
  }

  /** Keeps a finished copy of the item until the new one is finished. */
  startEntry(item: ItemRef, entry: OfflineEntry) {
    this.makeFolders();
    const before = this.getEntry(item);
    if (before?.status === 'downloaded') this.manifests.previous[item.key] = before;
    this.manifests[item.manifestType][item.id] = entry;
    this.saveManifests();
  }

  finishEntry(item: ItemRef, entry: OfflineEntry) {
    this.manifests[item.manifestType][item.id] = entry;
    delete this.manifests.previous[item.key];
    this.saveManifests();
  }

  removeEntry(item: ItemRef) {
    delete this.manifests[item.manifestType][item.id];
    delete this.manifests.previous[item.key];
    this.saveManifests();
  }

  saveManifests() {
    this.manifestsFile.save();
  }

  /** Saves the progress of downloads, at most once a second. */
  saveManifestsDeferred() {
    this.manifestsFile.saveLater(MANIFEST_FLUSH_DELAY_MS);
  }

  removeAssets({ tracks, images }: Assets) {
    for (const id of tracks) {
      removeFile(safeJoin(this.tracksPath, id));
      this.trackMimeCache.delete(id);
    }
    for (const id of images) removeFile(safeJoin(this.imagesPath, id));
  }

  clear() {
    this.manifestsFile.cancel();
    this.playsFile.cancel();
    this.manifests = emptyManifests();
    this.plays = [];
    this.trackMimeCache.clear();
    removeFile(this.manifestsFile.path);
    for (const { file } of this.listUnreadable()) removeFile(file);
    removeFile(this.playsFile.path);
    removeFilesBut(new Set(), this.tracksPath);
    removeFilesBut(new Set(), this.imagesPath);
  }

  private readPlays(): OfflinePlay[] {
    if (!existsSync(this.playsFile.path)) return [];
    try {
      const queue: (string | OfflinePlay)[] = JSON.parse(
        deobfuscateText(readFileSync(this.playsFile.path, 'utf8')),
      );
      return queue.map(play => (typeof play === 'string' ? { trackId: play } : play));
    } catch (error) {
      console.error('Error reading played tracks queue:', error);
      return [];
    }
  }

  enqueuePlayedTrack(trackId: unknown, userId: unknown) {
    if (!trackId || !userId) return;
    this.plays.push({ trackId: String(trackId), userId: String(userId) });
    this.playsFile.save();
  }

  /** The ids of the tracks that the user has heard offline, oldest first. */
  getPlayedTracksQueue(userId: unknown): string[] {
    return this.plays.filter(isHeardBy(userId)).map(({ trackId }) => trackId);
  }

  /** Removes the user's `count` oldest plays, which the page has reported. Later plays stay. */
  clearPlayedTracksQueue(userId: unknown, count: unknown) {
    const reported = new Set(this.plays.filter(isHeardBy(userId)).slice(0, Number(count)));
    this.plays = this.plays.filter(play => !reported.has(play));
    this.playsFile.save();
  }

  private getOrCreateDeviceInstanceId(): string {
    try {
      const known = readFileSync(this.deviceInstanceIdPath, 'utf8').trim();
      if (known) return known;
    } catch {
      // There is no id yet: it is created when it is first needed.
    }
    const created = randomBytes(16).toString('hex');
    try {
      writeAtomically(this.deviceInstanceIdPath, created);
    } catch {
      // The id can't be saved, so the next report will have another one.
    }
    return created;
  }

  /** Identifies this user on this computer to the service. */
  buildDeviceId(userId: string | undefined): string | null {
    if (!userId) return null;
    return createHash('sha256').update(`${userId}:${this.getOrCreateDeviceInstanceId()}`).digest('hex');
  }
}
