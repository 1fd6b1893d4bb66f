import './PlayingBars.css';

/** Marks what is playing; replaces the number of a row. */
export const PlayingBars = () => (
  <span className="playing-bars" aria-hidden>
    <i />
    <i />
    <i />
    <i />
  </span>
);
