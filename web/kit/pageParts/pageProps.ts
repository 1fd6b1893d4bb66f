import type { RefObject } from 'react';

export type ElementRef = RefObject<HTMLElement | null>;

/** What every page gets. */
export type PageProps = {
  /** What scrolls the page. */
  container?: ElementRef;
};

/** What a page hands on to its header. */
export type PageHeaderRefs = PageProps & {
  /** The page itself: the header is as wide. */
  sectionContainer: ElementRef;
};
