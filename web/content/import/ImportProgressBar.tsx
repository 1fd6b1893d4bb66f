import './importSources.css';
import './ImportProgressBar.css';

type ImportProgressBarProps = {
  /** Null while the number of tracks is unknown. */
  percent: number | null;
  label: string;
};

/** A progress bar in the colour of Spotify or Deezer. */
export const ImportProgressBar = ({ percent, label }: ImportProgressBarProps) => (
  <span
    className={`import-bar ${percent === null ? 'is-busy' : ''}`}
    role="progressbar"
    aria-label={label}
    aria-valuenow={percent ?? undefined}
  >
    <span style={{ width: `${percent ?? 100}%` }} />
  </span>
);
