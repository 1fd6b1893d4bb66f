import './PlayingBars.css';

/** Animated bars that mark the playing track, media or zone in a list. */
export const PlayingBars = () => (
  <span className="playing-bars" aria-hidden>
    <i />
    <i />
    <i />
    <i />
  </span>
);
