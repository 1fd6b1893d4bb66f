import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../../core/auth/permissions';
import { editScheduleModalActions } from '../../../core/modals/editScheduleModalSlice';
import { useAppDispatch } from '../../../core/store/hooks';
import { IconButton } from '../../../kit/buttons/IconButton';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { AddIcon, EditIcon } from '../../../kit/icons/actionIcons';
import { FullscreenIcon } from '../../../kit/icons/playerIcons';
import './ScheduleFloatingActions.css';

/** Hovering opens the actions. A click within this time was meant to open them, and must not close them again. */
const ARRIVAL_MS = 500;

/**
 * The round button in the lower corner of the page, with more actions above it. The Tab key reaches it before the
 * calendar.
 */
export function ScheduleFloatingActions({ onOpenFullView }: { onOpenFullView: () => void }) {
  const { t } = useTranslation(['scheduleView', 'schedule']);
  const dispatch = useAppDispatch();
  const [isOpen, setIsOpen] = useState(false);
  const arrivedAt = useRef(-ARRIVAL_MS);
  const mainButton = useRef<HTMLButtonElement>(null);
  const plan = () =>
    requirePermission('schedule:edit', () =>
      dispatch(editScheduleModalActions.setTimeslot({ timeslot: {} })),
    );
  const close = (then: () => void) => () => {
    // The clicked button gets hidden, so the main button gets the focus first: a dialog returns it there when it
    // closes.
    mainButton.current?.focus();
    setIsOpen(false);
    then();
  };
  return (
    <div
      className={`schedule-actions ${isOpen ? 'is-open' : ''}`}
      // Only for the mouse: a tap would open the actions here, and close them again with its click.
      onPointerEnter={({ pointerType, timeStamp }) => {
        if (pointerType !== 'mouse') return;
        arrivedAt.current = timeStamp;
        setIsOpen(true);
      }}
      onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setIsOpen(false)}
    >
      <Tooltip title={t('actions')} placement="left">
        <button
          ref={mainButton}
          type="button"
          className="schedule-actions-main"
          aria-label={t('actions')}
          aria-expanded={isOpen}
          onClick={({ timeStamp }) => setIsOpen(!isOpen || timeStamp - arrivedAt.current < ARRIVAL_MS)}
        >
          <EditIcon size={22} />
        </button>
      </Tooltip>
      <div className="schedule-actions-more" inert={!isOpen}>
        <IconButton
          label={t('Add new time slot', { ns: 'schedule' })}
          placement="left"
          icon={<AddIcon size={20} />}
          onClick={close(plan)}
        />
        <IconButton
          label={t('fullScreen')}
          placement="left"
          icon={<FullscreenIcon size={20} />}
          onClick={close(onOpenFullView)}
        />
      </div>
    </div>
  );
}
