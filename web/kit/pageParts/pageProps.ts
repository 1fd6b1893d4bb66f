import type { RefObject } from 'react';

export type ElementRef = RefObject<HTMLElement | null>;

/** The props of every page. */
export type PageProps = {
  /** The scroll container of the page. */
  container?: ElementRef;
};

/** What a page passes to its header. */
export type PageHeaderRefs = PageProps & {
  /** The element of the page. The header is as wide as this. */
  sectionContainer: ElementRef;
};
