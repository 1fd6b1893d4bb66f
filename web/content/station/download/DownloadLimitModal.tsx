/*
 * Turns the total number of tracks into a list of choices, each with an estimate, and reports the
 * count of the one that is pressed. It keeps no state: the parent decides when it is open and has
 * to close it after either callback. The choices are computed anew on each render from
 * `totalTracks`.
 */
import { Modal } from 'antd';
import { useTranslation } from 'react-i18next';
import { WhiteButton } from '../../../kit/buttons/BaseButton';
import { MusicIcon } from '../../../kit/icons/mediaIcons';
import { EventFence } from '../../../kit/menus/EventFence';
import { VISUALLY_HIDDEN_STYLE } from '../../../kit/screen/visuallyHidden';
import { offerDownloadLimits } from './downloadLimits';
import './DownloadLimitModal.css';

type DownloadLimitModalProps = {
  open: boolean;
  /** Number of tracks that match the station. */
  totalTracks: number;
  /**
   * Gets the exact number of tracks, which is the total itself if the station has fewer than the
   * smallest limit.
   */
  onSelect: (count: number) => void;
  /**
   * Called by the Cancel button and also when the dialog itself is dismissed.
   */
  onCancel: () => void;
};

/** Asks how many tracks of a station to download. */
export function DownloadLimitModal({ open, totalTracks, onSelect, onCancel }: DownloadLimitModalProps) {
  const { t } = useTranslation(['controls', 'playlist']);
  // Used twice: the hidden title of the dialog names it for screen readers, and the visible
  // heading is hidden from them so that they don't read it again.
  const title = t('Download Limit');
  return (
    <Modal
      open={open}
      centered
      width={500}
      footer={null}
      destroyOnHidden
      title={<span style={VISUALLY_HIDDEN_STYLE}>{title}</span>}
      onCancel={onCancel}
    >
      <EventFence>
        <h2 className="download-limit-title" aria-hidden>
          {title}
        </h2>
        {offerDownloadLimits(totalTracks).map(({ count, title: amount, estimate }) => (
          <button key={count} type="button" className="download-limit-choice" onClick={() => onSelect(count)}>
            <span className="download-limit-icon">
              <MusicIcon size={20} />
            </span>
            <span>
              <strong>{amount}</strong>
              {estimate}
            </span>
          </button>
        ))}
        <div className="download-limit-end">
          <WhiteButton title={t('Cancel')} onClick={onCancel} />
        </div>
      </EventFence>
    </Modal>
  );
}
