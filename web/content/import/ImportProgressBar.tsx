import './importSources.css';
import './ImportProgressBar.css';

type ImportProgressBarProps = {
  /** Null while nobody knows how much there is. */
  percent: number | null;
  label: string;
};

/** A thin bar in the colour of the service that a playlist comes from. */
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
