/*
 * Shows the calendar in a modal over the whole window, beside a sidebar from which music is
 * dragged into it. The sidebar reports the item when a drag starts, the calendar asks for a
 * preview of it and reports the range where it is dropped, and `planItem` receives the item with
 * the start of that range. The dragged item is kept in a closure and not in React state, so
 * picking it up doesn't render the view again. The view is mounted just while it is open, so its
 * state starts anew at each opening.
 */
import { Modal } from 'antd';
import { useLayoutEffect, useRef, useState, type PointerEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { IconButton } from '../../../kit/buttons/IconButton';
import { CloseIcon } from '../../../kit/icons/actionIcons';
import { EventFence } from '../../../kit/menus/EventFence';
import { returnFocus } from '../../../kit/screen/keepFocus';
import { atReference, type TimeRange } from '../calendar/referenceWeek';
import { ScheduleCalendar } from '../calendar/ScheduleCalendar';
import type { CalendarEvent } from '../calendar/calendarEvents';
import { DROPPED_MS, planItem } from './planItem';
import { ScheduleFullscreenSidebar } from './ScheduleFullscreenSidebar';
import type { SidebarMediaItem } from './sidebarItems';
import './ScheduleFullscreen.css';

type ScheduleFullscreenProps = { open: boolean; onClose: () => void };

/** The calendar in the whole window, beside a list of music to drag into it. */
export const ScheduleFullscreen = ({ open, onClose }: ScheduleFullscreenProps) =>
  open && <FullView onClose={onClose} />;

/** Returns the event to show during the drag. The calendar sets its time. */
const toPreview = ({ name, image, fallbackImage, type }: SidebarMediaItem): CalendarEvent => {
  // Stands in until the calendar sets the time. The length is the one that `planItem` gives a
  // dropped item, so the preview covers the time that the new slot would take.
  const start = atReference(0, [0]);
  return {
    id: 'external-drag',
    start,
    end: new Date(start.getTime() + DROPPED_MS),
    title: name,
    type,
    image: image || fallbackImage,
    draggable: true,
    resizable: false,
  };
};

/** Connects the sidebar, which knows the dragged item, with the calendar, which knows where it is dropped. */
function followDrag(onDrop: (item: SidebarMediaItem, start: Date) => void) {
  // Null while no sidebar item is dragged. Then there is no preview, and a drop does nothing.
  let dragged: SidebarMediaItem | null = null;
  return {
    start: (item: SidebarMediaItem) => {
      dragged = item;
    },
    end: () => {
      dragged = null;
    },
    preview: () => dragged && toPreview(dragged),
    drop: ({ start }: TimeRange) => {
      // Forgets the item before the callback runs, so that one drag plans at most one slot.
      const item = dragged;
      dragged = null;
      if (item) onDrop(item, start);
    },
  };
}

function FullView({ onClose }: Pick<ScheduleFullscreenProps, 'onClose'>) {
  const { t } = useTranslation(['scheduleView', 'home']);
  const dispatch = useAppDispatch();
  const name = useAppSelector(({ schedule }) => schedule.schedule?.name);
  const isEmpty = useAppSelector(({ schedule }) => schedule.timeslots.length === 0);
  // While a slot is being edited, Escape must not close this view from under the editor.
  const isEditing = useAppSelector(({ editScheduleModal }) => editScheduleModal.timeslot !== null);
  // Created in the state initializer, so that the handlers stay the same between renders.
  // Otherwise a render during a drag would lose the dragged item, and the memoized sidebar would
  // render again each time.
  const [drag] = useState(() => followDrag((item, start) => void dispatch(planItem(item, start))));
  // A ref is enough, because nothing on screen depends on it and it is written at each pointer
  // move.
  const isPressed = useRef(false);
  // `buttons` is 0 when no button is held. Reading it on moves too corrects the value after a
  // button was released outside the calendar.
  const followPress = ({ buttons }: PointerEvent) => (isPressed.current = buttons > 0);
  useLayoutEffect(returnFocus, []);
  return (
    <Modal
      open
      title={name}
      closable={false}
      footer={null}
      width="100%"
      zIndex={1260} // over `AnchoredTour` (1250), under the slot editor (1300)
      keyboard={!isEditing}
      transitionName=""
      maskTransitionName=""
      rootClassName="schedule-full-view"
      // Escape during a drag only cancels the drag.
      onCancel={() => !isPressed.current && onClose()}
    >
      <EventFence>
        <p className="schedule-full-view-hint">{t('dragDropHint')}</p>
        <IconButton
          className="schedule-full-view-close"
          label={t('Close', { ns: 'home' })}
          placement="left"
          icon={<CloseIcon size={20} />}
          onClick={onClose}
        />
        <div className="schedule-full-view-body">
          <ScheduleFullscreenSidebar onDragStart={drag.start} onDragEnd={drag.end} />
          <div
            className="schedule-full-view-calendar"
            onPointerDown={followPress}
            onPointerMove={followPress}
            onPointerUp={followPress}
          >
            <ScheduleCalendar
              height="100%"
              dragFromOutsideItem={drag.preview}
              onDropFromOutside={drag.drop}
            />
            {isEmpty && (
              <p aria-hidden className="schedule-full-view-empty">
                {t('dragDropHint')}
              </p>
            )}
          </div>
        </div>
      </EventFence>
    </Modal>
  );
}
