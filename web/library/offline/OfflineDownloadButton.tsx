import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/store/hooks';
import { DownloadIcon } from '../../kit/icons/DownloadIcon';
import { ProgressRing } from '../../kit/waiting/ProgressRing';
import { Tooltip } from '../../kit/hints/Tooltip';
import type { DownloadableItem, DownloadSteps } from './offlineDownloads';
import { type DownloadState, useOfflineDownload } from './useOfflineDownload';
import { useCanDownloadOffline } from './useOfflineDownloadStatus';
import './OfflineDownloadButton.css';

type OfflineDownloadButtonProps<Item> = DownloadSteps<Item> & {
  type: OfflineType;
  /** The item that the page shows. */
  item: Item | null | undefined;
  renderIcon?: (state: DownloadState) => ReactNode;
  getTitle?: (state: DownloadState) => string;
};

const ICON_SIZE = 32;
/** The ring shows at least this progress, in percent. An empty ring would look as if the download had not started. */
const LEAST_PROGRESS = 4;

/** Downloads a playlist or station, cancels the download, or deletes it. Only in the desktop application. */
export function OfflineDownloadButton<Item extends DownloadableItem>({
  item,
  ...props
}: OfflineDownloadButtonProps<Item>) {
  const canDownload = useCanDownloadOffline();
  const userId = useAppSelector(selectUserId);
  if (!canDownload || !item) return null;
  // The key resets the state for another item or user.
  return <DownloadButton key={`${props.type} ${item.id} ${userId}`} item={item} {...props} />;
}

function DownloadButton<Item extends DownloadableItem>({
  type,
  item,
  renderIcon,
  getTitle,
  ...steps
}: OfflineDownloadButtonProps<Item> & { item: Item }) {
  const { t } = useTranslation('controls');
  const { state, progress, isOffline, isDisabled, activate } = useOfflineDownload(type, item, steps);
  const title = getTitle?.(state) ?? t(isOffline && state === 'downloaded' ? TITLE_OFFLINE : TITLES[state]);
  return (
    <Tooltip title={title}>
      <button
        type="button"
        className={`scale playlist-control-icon offline-download-control ${state === 'downloaded' ? 'active' : ''} ${isDisabled ? 'is-disabled' : ''}`}
        title={title}
        aria-label={title}
        aria-disabled={isDisabled}
        tabIndex={isDisabled ? -1 : undefined}
        onClick={() => void activate()}
      >
        {/* The empty title keeps the browser's own tooltip from covering ours. */}
        <span title="">{renderIcon?.(state) ?? <StateIcon state={state} progress={progress} />}</span>
      </button>
    </Tooltip>
  );
}

const TITLES: Record<DownloadState, string> = {
  none: 'Download for offline',
  downloading: 'Cancel download',
  downloaded: 'Delete offline download',
};
const TITLE_OFFLINE = 'Connect to the internet to delete offline downloads';

function StateIcon({ state, progress }: { state: DownloadState; progress: number }) {
  if (state === 'downloading')
    return <ProgressRing value={Math.max(progress, LEAST_PROGRESS) / 100} size={ICON_SIZE} strokeWidth={3} />;
  if (state === 'none') return <DownloadIcon size={ICON_SIZE} />;
  return <DownloadIcon size={ICON_SIZE} color="var(--on-accent)" backgroundColor="var(--white)" />;
}
