import { isDesktopApp } from '../config';

/** All timeouts of requests, in milliseconds. */
export const TIMEOUT_MS = {
  /** Any request to the service, also for a large list on a slow connection. */
  request: 60_000,
  /** Token refreshes, which all other requests wait for. */
  tokenRefresh: 30_000,
  /** Requests that transfer or compute a lot: uploads, imports, suggestions. */
  longWork: 600_000,
  /**
   * After this time without a response, the page checks whether the service can be reached. The desktop app checks
   * earlier, because it can play downloads instead.
   */
  get outageCheck() {
    return isDesktopApp() ? 2_000 : 6_000;
  },
  /** Checks whether the service, or the server of a track, can be reached. */
  ping: 6_000,
  /** Checks whether the service's sign-in form, which is shown in a frame, can be reached. */
  signInForm: 15_000,

  /** Requests that the music needs. They are retried afterwards. */
  music: 30_000,
  /** The most urgent requests for music: the URL of a track, or the next slot of a schedule. */
  urgent: 10_000,
  /** Requests that the music can start without. */
  optional: 5_000,
  /** Loading a zone's location, which determines its time zone. A wrong time zone is better than no music. */
  timezone: 3_000,

  /** Searches in other catalogues, which may be unavailable although the service responds. */
  otherCatalogues: 10_000,
  /** External services that guess the user's country. */
  country: 3_000,
};
