import { Tooltip, type TooltipProps } from 'antd';
import { InfoIcon } from '../icons/signIcons';
import { stopEvent } from '../screen/stopEvent';
import './InfoTip.css';

type InfoTipProps = {
  text: string;
  /** Announced by screen readers instead of a long text. */
  label?: string;
  size?: number;
  placement?: TooltipProps['placement'];
};

/** An info icon whose text shows on hover, focus and touch. Clicks on it don't reach its parents. */
export const InfoTip = ({ text, label = text, size = 16, placement }: InfoTipProps) => (
  <Tooltip
    title={<span className="info-tip-text">{text}</span>}
    placement={placement}
    arrow={false}
    trigger={['hover', 'focus']}
  >
    <button type="button" className="info-tip" aria-label={label} onClick={stopEvent} onKeyDown={stopEvent}>
      <InfoIcon size={size} />
    </button>
  </Tooltip>
);
