import { Tooltip } from 'antd';
import { InfoIcon } from '../icons/signIcons';
import './InfoTip.css';

/** An information mark whose text shows on hover, focus and touch; a press on it goes no further. */
export const InfoTip = ({ text, size = 16 }: { text: string; size?: number }) => (
  <Tooltip title={text} arrow={false} trigger={['hover', 'focus', 'click']}>
    <button
      type="button"
      className="info-tip"
      aria-label={text}
      onClick={event => event.stopPropagation()}
      onKeyDown={event => event.stopPropagation()}
    >
      <InfoIcon size={size} />
    </button>
  </Tooltip>
);
