import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission, useHasPermission } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { showSuccessToast, toast } from '../../core/toasts';
import { uiActions } from '../../core/ui/uiActions';
import type { IconProps } from '../../kit/base/icons/Icon';
import { Tooltip } from '../../kit/base/hints/Tooltip';
import { applyLikeBanChange, type LikeBanChange } from './likeBanOperations';
import './MarkToggle.css';

/** What likes and bans have in common for those who use them. */
export type TrackToggleProps = {
  /** Of the track. */
  id: string;
  /** The service has saved a change. */
  onToggle?: () => void;
  /** Pixels. */
  size?: number;
};

type MarkToggleProps = TrackToggleProps & {
  isSet: boolean;
  change: LikeBanChange;
  permission: 'track:like' | 'track:ban';
  icon: ComponentType<IconProps>;
  label: string;
  savedText: string;
  tooltipLayer?: number;
};

export function MarkToggle({
  id,
  onToggle,
  size = 24,
  isSet,
  change,
  permission,
  icon: Icon,
  label,
  savedText,
  tooltipLayer,
}: MarkToggleProps) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const isAllowed = useHasPermission(permission);
  if (!isAllowed) return null;

  const save = async () => {
    try {
      const hasWholeEffect = await dispatch(applyLikeBanChange(id, change));
      if (hasWholeEffect === false) void toast.info(t('Track saved with limited permissions'));
      else showSuccessToast(savedText);
      onToggle?.();
    } catch {
      // The button shows again what holds.
    }
  };
  const press = () => {
    if (!isSignedIn) dispatch(uiActions.openLoginButton());
    else requirePermission(permission, () => void save());
  };

  return (
    <Tooltip title={label} zIndex={tooltipLayer}>
      <button
        type="button"
        className={`mark-toggle ${isSet ? 'is-active' : ''}`}
        aria-label={label}
        onClick={event => {
          // Rows, cards and the playing bar have a click of their own.
          event.stopPropagation();
          press();
        }}
      >
        <Icon size={size} />
      </button>
    </Tooltip>
  );
}
