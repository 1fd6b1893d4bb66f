/*
 * Draws one line for a running import: service, bar, counts and a licensing hint. All of it is
 * derived from the job on each render, so a newer job object is enough to move the bar.
 */
import { useTranslation } from 'react-i18next';
import type { PlaylistImportJob } from '../../core/playlists/playlistTypes';
import { InfoTip } from '../../kit/hints/InfoTip';
import { Tooltip } from '../../kit/hints/Tooltip';
import { SourceIcon } from './ImportHeader';
import { getImportJobProgress, readImportSource } from './importJobs';
import { ImportProgressBar } from './ImportProgressBar';
import './PlaylistImportStatusBar.css';

/** Shows the progress of an import into the open playlist. */
export function PlaylistImportStatusBar({ job }: { job: PlaylistImportJob }) {
  const { t } = useTranslation('playlist');
  const source = readImportSource(job.source);
  // With 30 internal and 15 external tracks of 60, this gives 45 fetched and 75 percent. Without a
  // total it is null: the bar looks busy, the tooltip says 0% and the counts are left out.
  const progress = getImportJobProgress(job);
  const percent = `${progress?.percent ?? 0}%`;
  return (
    <div className={`import-status import-source-${source}`} role="status">
      <SourceIcon source={source} size={18} />
      <span>{t(`${source}ImportInProgress`)}</span>
      <Tooltip title={percent}>
        <span className="import-status-bar">
          <ImportProgressBar percent={progress?.percent ?? null} label={percent} />
        </span>
      </Tooltip>
      {progress && <span className="import-status-counts">{t('playlistImportProgress', progress)}</span>}
      <InfoTip text={t(`${source}ImportLicensingTooltip`)} />
    </div>
  );
}
