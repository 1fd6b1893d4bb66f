/*
 * Wraps a list in a section with an optional header that holds the title, subtitle and a link to
 * the whole list. The header is left out if it would be empty, while chips and content are
 * rendered either way.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Link } from 'react-router';
import { useAppSelector } from '../core/store/hooks';
import { RowTitle } from '../kit/lists/rowTitle';
import { SectionTitle, type SectionTitleProps } from './SectionTitle';
import './MediaSection.css';

export type MediaSectionProps = Partial<Pick<SectionTitleProps, 'title' | 'titleEyebrow' | 'moreUrl'>> & {
  titleStyle?: SectionTitleProps['style'];
  /** A second line under the title. */
  subtitle?: ReactNode;
  /** On the right. Replaces the link to the whole list. */
  extra?: ReactNode;
  /** Between the header and the content. */
  chips?: ReactNode;
};

type SectionProps = MediaSectionProps & {
  /** Beside the title. */
  titleMarks?: ReactNode;
  children: ReactNode;
};

/** A title over a list of media. */
export function MediaSection({
  title,
  titleEyebrow,
  moreUrl,
  titleStyle,
  titleMarks,
  subtitle,
  extra,
  chips,
  children,
}: SectionProps) {
  const { t } = useTranslation('artist');
  const isGuest = useAppSelector(({ auth }) => auth.user === null);
  // The address also goes to `SectionTitle`, so `extra` replaces only this link and not what the
  // title does with it.
  const more = moreUrl && (
    <Link to={moreUrl} className={`showMore ${titleEyebrow ? 'showMore--with-eyebrow' : ''}`}>
      {t('Show more')}
    </Link>
  );
  // An eyebrow or title marks alone don't bring up the header, because both are rendered only as
  // part of the title.
  const hasHead = Boolean(title || subtitle || extra || more);
  // `extra ?? more` falls back to the link only for null or undefined, so passing `false` removes
  // the link without a replacement. `RowTitle` gets the title only if it is plain text; for any
  // other node it gets undefined.
  return (
    <section className={`media-section ${isGuest ? 'guest' : ''}`}>
      {hasHead && (
        <header className={`media-section-head ${titleEyebrow ? 'has-eyebrow' : ''}`}>
          <div className="media-section-titles">
            {title && (
              <SectionTitle title={title} titleEyebrow={titleEyebrow} moreUrl={moreUrl} style={titleStyle}>
                {titleMarks}
              </SectionTitle>
            )}
            {subtitle && <p className="playlist-subheader">{subtitle}</p>}
          </div>
          {extra ?? more}
        </header>
      )}
      {chips}
      <RowTitle value={typeof title === 'string' ? title : undefined}>{children}</RowTitle>
    </section>
  );
}
