import { DownloadIcon } from '../kit/icons/DownloadIcon';
import './DownloadedBadge.css';

/** Marks the covers of downloaded items. */
export const DownloadedBadge = () => (
  <span className="downloaded-badge">
    <DownloadIcon size={20} color="#000" backgroundColor="#fff" />
  </span>
);
