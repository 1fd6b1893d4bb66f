// What the page uses of a library that brings no types.

declare module 'react-big-calendar' {
  import type { ComponentType, KeyboardEvent } from 'react';

  // Hides the DOM's global `Range` inside this module. Events need only these two dates, so
  // `CalendarEvent` fits.
  type Range = { start: Date; end: Date };

  export class DateLocalizer {
    constructor(spec: {
      firstOfWeek: () => number;
      format: () => string;
      inRange: (date: Date, from: Date, to: Date, unit?: 'day' | 'minutes') => boolean;
    });
  }

  export type CalendarProps<Event extends Range> = {
    localizer: DateLocalizer;
    events: readonly Event[];
    /**
     * `view` and `date` are controlled by the page, so the library can't change them itself; it
     * only calls `onView` and `onNavigate`, typed here without arguments.
     */
    view: 'week' | 'day';
    views: readonly ('week' | 'day')[];
    onView: () => void;
    date: Date;
    onNavigate: () => void;
    getNow: () => Date;
    min: Date;
    max: Date;
    step: number;
    timeslots: number;
    toolbar: boolean;
    /**
     * Null turns off the jump to another view from a day's header.
     */
    drilldownView: null;
    /**
     * Null leaves out the browser's own `title` tooltip.
     */
    tooltipAccessor: null;
    formats: {
      dayFormat: (date: Date) => string;
      timeGutterFormat: (date: Date) => string;
      selectRangeFormat: (range: Range) => string;
      eventTimeRangeFormat: (range: Range) => string;
    };
    components: {
      event: ComponentType<{ event: Event }>;
      header: ComponentType<{ label: string }>;
    };
    style: { height: string | number };
    /** Of the hours beside the days. */
    width: number;
    scrollToTime: Date;
    enableAutoScroll: boolean;
    selectable: boolean;
    onSelectSlot: (range: Range) => void;
    onSelectEvent: (event: Event) => void;
    onKeyPressEvent: (event: Event, press: KeyboardEvent) => void;
  };

  // With props of type `never` it can't be rendered directly, only handed to the drag and drop
  // wrapper below, which gives it usable props.
  export const Calendar: ComponentType<never>;
}

declare module 'react-big-calendar/lib/addons/dragAndDrop' {
  import type { ComponentType } from 'react';
  import type { CalendarProps } from 'react-big-calendar';

  type Range = { start: Date; end: Date };

  export type DragAndDropProps<Event extends Range> = CalendarProps<Event> & {
    resizable: boolean;
    /**
     * Names a boolean field of the event, such as `draggable`, so that each event decides for
     * itself.
     */
    draggableAccessor: keyof Event;
    resizableAccessor: keyof Event;
    /**
     * `start` and `end` are the new times, while `event` still has the old ones.
     */
    onEventDrop: (change: Range & { event: Event }) => void;
    onEventResize: (change: Range & { event: Event }) => void;
    dragFromOutsideItem?: () => Event | null;
    onDropFromOutside?: (range: Range & { allDay: boolean }) => void;
  };

  /** The module is in the older format, which puts its own default one level deeper. */
  const dragAndDrop: {
    /**
     * The argument says nothing about `Event`, so the caller has to name the type.
     */
    default: <Event extends Range>(calendar: ComponentType<never>) => ComponentType<DragAndDropProps<Event>>;
  };
  export default dragAndDrop;
}
