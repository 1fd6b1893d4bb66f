import type { ReactNode } from 'react';
import type { Progress } from '../../core/requests/progress';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { MenuButton } from '../../kit/menus/MenuButton';
import { BusyRing } from '../../kit/waiting/BusyRing';
import { useOfflineReason } from '../useOfflineReason';
import './AssignButton.css';

type AssignButtonProps = {
  /** How many zones have got their media; `undefined` if nothing is being assigned. */
  progress: Progress | undefined;
  children: ReactNode;
};

/** Opens a menu that assigns media to several zones, and shows the progress meanwhile. */
export const AssignButton = ({ progress, children }: AssignButtonProps) => (
  <MenuButton
    size="small"
    lockReason={useOfflineReason()}
    loading={progress !== undefined}
    renderLoading={() => (
      <span className="assign-progress">
        <BusyRing size={12} />
        {progress && `${progress.done}/${progress.total}`}
      </span>
    )}
  >
    {children}
    <CaretDownIcon />
  </MenuButton>
);
