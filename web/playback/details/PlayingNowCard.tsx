/*
 * Lays out a cover, two lines of text and an optional slot for controls. It keeps no state and
 * reads no store, so callers pass in everything.
 */
import type { ReactNode } from 'react';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { LazyImage } from '../../kit/pictures/LazyImage';
import './PlayingNowCard.css';

type PlayingNowCardProps = {
  image: string;
  title: string;
  subtitle: string;
  /** Rendered beside the title. */
  extra?: ReactNode;
};

/**
 * The title is also the alternative text of the cover. Without `extra`, its wrapper is left out
 * too.
 */
export const PlayingNowCard = ({ image, title, subtitle, extra }: PlayingNowCardProps) => (
  <div className="playing-now-card">
    <div className="playing-now-card-image">
      <LazyImage src={image} defaultSrc={DEFAULT_COVER_IMAGE} alt={title} />
    </div>
    <div className="playing-now-card-text">
      <div className="playing-now-card-names">
        <div className="playing-now-card-title">{title}</div>
        <div className="playing-now-card-subtitle">{subtitle}</div>
      </div>
      {extra && <div className="playing-now-card-extra">{extra}</div>}
    </div>
  </div>
);
