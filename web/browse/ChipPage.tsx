/*
 * Lays out a page as a hidden title, a header and the rows below it, and provides the row of chips
 * that such a header can hold. The page passes its scroll container and its own element to the
 * sticky header, while phones get the plain header. The chips keep no state: the caller says which
 * section is active and reacts to `onChoose`.
 */
import { useLayoutEffect, useRef, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Chip } from '../kit/chips/Chip';
import type { PageProps } from '../kit/pageParts/pageProps';
import { StickyPageHeader } from '../kit/pageParts/StickyPageHeader';
import { DEFAULT_BACKGROUND_COLOR } from '../kit/pictures/imageColours';
import { VISUALLY_HIDDEN_STYLE } from '../kit/screen/visuallyHidden';
import { isWindowUpTo, useIsMobile } from '../kit/screen/windowWidth';
import './ChipPage.css';
import './steadyRows.css';

type ChipPageProps = PageProps & {
  /** Only for screen readers. */
  title: string;
  /**
   * A falsy value such as `false` is rendered without the sticky wrapper, so a caller can leave
   * the header out with `&&`.
   */
  header: ReactNode;
  /** For the element below the header. */
  className?: string;
  children: ReactNode;
};

/** A page with chips above its rows. The chips stay at the top while the page scrolls, except on phones. */
export function ChipPage({ title, container, header, className = '', children }: ChipPageProps) {
  const isMobile = useIsMobile();
  const page = useRef<HTMLDivElement>(null);
  return (
    <div ref={page} className="chip-page">
      <h1 style={VISUALLY_HIDDEN_STYLE}>{title}</h1>
      <header className="chip-page-header">
        {isMobile || !header ? (
          header
        ) : (
          <StickyPageHeader
            color={DEFAULT_BACKGROUND_COLOR}
            container={container}
            sectionContainer={page}
            activeHeider={20}
          >
            {header}
          </StickyPageHeader>
        )}
      </header>
      <div className={`chip-page-sections steady-rows ${className}`}>{children}</div>
    </div>
  );
}

type SectionChip<Section extends string> = {
  section: Section;
  text: string;
  /**
   * Also gives the chip a tooltip that says there are no results.
   */
  isDisabled?: boolean;
};

type SectionChipsProps<Section extends string> = {
  chips: readonly SectionChip<Section>[];
  active: Section;
  onChoose: (section: Section) => void;
  /** Shown at the end of the row. */
  children?: ReactNode;
};

/**
 * The type parameter ties `active` and `onChoose` to the sections of the chips, so callers get
 * their own union back instead of a plain string.
 */
export function SectionChips<Section extends string>({
  chips,
  active,
  onChoose,
  children,
}: SectionChipsProps<Section>) {
  const { t } = useTranslation('search');
  const row = useRef<HTMLDivElement>(null);
  // Runs before the browser paints, so the row doesn't jump visibly. The chip is found by its
  // class names, which therefore must match those that `Chip` renders. With `nearest`, nothing
  // moves if the chip is already in view.
  useLayoutEffect(() => {
    // Only on phones the chips may be wider than the screen.
    if (isWindowUpTo('phone'))
      row.current?.querySelector('.chip.active')?.scrollIntoView({ inline: 'nearest', block: 'nearest' });
  }, [active]);
  return (
    <div ref={row} className="chip-page-chips">
      {chips.map(({ section, text, isDisabled }) => (
        <Chip
          key={section}
          text={text}
          active={section === active}
          ariaPressed={section === active}
          disabled={isDisabled}
          tooltip={isDisabled && t('No results')}
          onClick={() => onChoose(section)}
        />
      ))}
      {children}
    </div>
  );
}
