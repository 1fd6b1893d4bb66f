import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { guardedClick } from '../../core/auth/guardedClick';
import { selectHasPermission } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { showInfoToast, showSuccessToast } from '../../core/toasts';
import type { Track } from '../../core/tracks/trackTypes';
import type { IconProps } from '../../kit/icons/Icon';
import { Tooltip } from '../../kit/hints/Tooltip';
import { applyLikeBanChange, type LikeBanChange } from './likeBanOperations';
import './MarkToggle.css';

/** Props of the like button and the ban button. */
export type TrackToggleProps = {
  id: string;
  /** The track's record, to be shown in the list of liked or banned tracks. */
  track?: Track;
  /** Called after the service has saved a change. */
  onToggle?: () => void;
  /** Pixels. */
  size?: number;
  /** The row has not been hovered or focused yet: only liked or banned tracks show the icon. */
  isUntouched?: boolean;
};

/** What a click changes, and the icon and texts for it. The texts are keys of the namespace "playlist". */
type MarkChange = {
  change: LikeBanChange;
  icon: ComponentType<IconProps>;
  label: string;
  savedText: string;
  tooltipLayer?: number;
};

type MarkToggleProps = TrackToggleProps & {
  permission: 'track:like' | 'track:ban';
  selectIsSet: (state: RootState, trackId: string) => boolean;
  set: MarkChange;
  lift: MarkChange;
};

export function MarkToggle({
  id,
  track,
  onToggle,
  size = 24,
  isUntouched = false,
  permission,
  selectIsSet,
  set,
  lift,
}: MarkToggleProps) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const isSet = useAppSelector(state =>
    selectHasPermission(state, permission) ? selectIsSet(state, id) : null,
  );
  if (isSet === null) return null;
  const { change, icon: Icon, label, savedText, tooltipLayer } = isSet ? lift : set;

  const save = async () => {
    try {
      const hasWholeEffect = await dispatch(applyLikeBanChange(track ?? { id }, change));
      if (hasWholeEffect === false) showInfoToast(t('Track saved with limited permissions'));
      else showSuccessToast(t(savedText));
      onToggle?.();
    } catch {
      // `applyLikeBanChange` has already reset the button to the saved state.
    }
  };
  const press = () => dispatch(guardedClick('openLoginButton', permission, () => void save()));

  return (
    <Tooltip title={t(label)} zIndex={tooltipLayer}>
      <button
        type="button"
        className={`mark-toggle ${isSet ? 'is-active' : ''}`}
        aria-label={t(label)}
        onClick={event => {
          // The click must not reach the row, card or playing bar around the button.
          event.stopPropagation();
          press();
        }}
      >
        {(isSet || !isUntouched) && <Icon size={size} />}
      </button>
    </Tooltip>
  );
}
