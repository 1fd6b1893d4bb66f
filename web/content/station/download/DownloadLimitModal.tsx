import { Modal } from 'antd';
import { WhiteButton } from '../../../kit/base/buttons/BaseButton';
import { MusicIcon } from '../../../kit/base/icons/mediaIcons';
import { EventFence } from '../../../kit/base/menus/EventFence';
import { VISUALLY_HIDDEN_STYLE } from '../../../kit/base/screen/visuallyHidden';
import { offerDownloadLimits } from './downloadLimits';
import './DownloadLimitModal.css';

type DownloadLimitModalProps = {
  open: boolean;
  /** That the station can draw from. */
  totalTracks: number;
  onSelect: (count: number) => void;
  onCancel: () => void;
};

// Like all texts of downloads, these are English only.
const TITLE = 'Download Limit';
const CANCEL = 'Cancel';

/** Asks how much of a station to keep. */
export const DownloadLimitModal = ({ open, totalTracks, onSelect, onCancel }: DownloadLimitModalProps) => (
  <Modal
    open={open}
    centered
    width={500}
    footer={null}
    destroyOnHidden
    title={<span style={VISUALLY_HIDDEN_STYLE}>{TITLE}</span>}
    onCancel={onCancel}
  >
    <EventFence>
      <h2 className="download-limit-title" aria-hidden>
        {TITLE}
      </h2>
      {offerDownloadLimits(totalTracks).map(({ count, title, estimate }) => (
        <button key={count} type="button" className="download-limit-choice" onClick={() => onSelect(count)}>
          <span className="download-limit-icon">
            <MusicIcon size={20} />
          </span>
          <span>
            <strong>{title}</strong>
            {estimate}
          </span>
        </button>
      ))}
      <div className="download-limit-end">
        <WhiteButton title={CANCEL} onClick={onCancel} />
      </div>
    </EventFence>
  </Modal>
);
