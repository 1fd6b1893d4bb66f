import { DownloadIcon } from '../kit/icons/DownloadIcon';
import './DownloadedBadge.css';

/** On covers of what lies on this computer. */
export const DownloadedBadge = () => (
  <span className="downloaded-badge">
    <DownloadIcon size={20} color="#000" backgroundColor="#fff" />
  </span>
);
