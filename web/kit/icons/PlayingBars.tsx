import './PlayingBars.css';

/** Marks what sounds now, in place of a row's number. */
export const PlayingBars = () => (
  <span className="playing-bars" aria-hidden>
    <i />
    <i />
    <i />
    <i />
  </span>
);
