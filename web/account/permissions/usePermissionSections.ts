import { useEffect, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { useQueryChange } from '../../core/pages/useQueryChange';
import type { ElementRef } from '../../kit/pageParts/pageProps';
import { SECTIONS, toSection, type SectionKey } from './permissionSections';

/** Delay before the page scrolls to the section in the URL: until then the sections have no final height. */
const SCROLL_DELAY_MS = 150;
/** Height of the sticky header with a gap below it, in pixels. */
const HEADER_HEIGHT = 85;

/** The section in the URL. The page scrolls to it when the user selects it in the menu or follows a link. */
export function usePermissionSections(container: ElementRef | undefined, page: ElementRef) {
  const [searchParams] = useSearchParams();
  const changeQuery = useQueryChange();
  const tab = searchParams.get('tab');
  const section = toSection(tab);
  const chosen = useRef<SectionKey>(undefined);

  const scrollTo = (key: SectionKey, behavior: ScrollBehavior) => {
    const scroller = container?.current;
    const target = page.current?.querySelector(`[data-section=${key}]`);
    if (!scroller || !target) return;
    const offset = target.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    scroller.scrollTo({ top: scroller.scrollTop + offset - HEADER_HEIGHT, behavior });
  };

  useEffect(() => {
    if (tab !== null && !section) changeQuery({ tab: null });
  }, [tab, section, changeQuery]);

  useEffect(() => {
    const isThere = chosen.current === (section ?? SECTIONS[0]);
    chosen.current = undefined;
    if (!section || isThere) return undefined;
    const timer = setTimeout(scrollTo, SCROLL_DELAY_MS, section, 'instant');
    return () => clearTimeout(timer);
    // oxlint-disable-next-line react/exhaustive-deps -- `scrollTo` reads its refs only when the timer fires
  }, [section]);

  const showSection = (key: SectionKey) => {
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    scrollTo(key, isCalm ? 'instant' : 'smooth');
    if (key === (section ?? SECTIONS[0])) return;
    chosen.current = key;
    changeQuery({ tab: key === SECTIONS[0] ? null : key });
  };
  return { section: section ?? SECTIONS[0], showSection };
}
