import { isDesktopApp } from '../config';

/** How long an answer is waited for, in milliseconds: every such limit of the page stands here. */
export const TIMEOUT_MS = {
  /** Any request to the service, also that for a large list on a slow line. */
  request: 60_000,
  /** The renewal of the session, which all requests wait for. */
  tokenRefresh: 30_000,
  /** Requests with much to carry or much to do: uploads, imports, suggestions. */
  longWork: 600_000,
  /** Then the page looks whether the service is there at all: soon where the music lies on this computer, too. */
  get outageCheck() {
    return isDesktopApp() ? 2_000 : 6_000;
  },
  /** A sign of life from the service, or from where a sound lies. */
  ping: 6_000,
  /** The same from the account's pages, which are shown in a frame. */
  accountPage: 15_000,

  /** What the music needs; then it asks again. */
  music: 30_000,
  /** The address of a sound, or a schedule's next slot, while it is silent. */
  urgent: 10_000,
  /** What the music can begin without. */
  optional: 5_000,
  /** The place of a zone: a wrong clock is better than no music. */
  timezone: 3_000,

  /** Other catalogues, which may be out while the service is well. */
  otherCatalogues: 10_000,
  /** Services that guess a visitor's country. */
  country: 3_000,
};
