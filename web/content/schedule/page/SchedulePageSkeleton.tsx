/*
 * Holds the place of the schedule page while it loads, using the same header and page classes so
 * that little moves when the content arrives.
 */
import { Skeleton } from '../../../kit/waiting/Skeleton';
import { MediaPageHeader } from '../../../media/MediaPageHeader';
import './SchedulePage.css';

/**
 * The caller passes the colour of the loaded page. The rows never change order, so their index is
 * enough as key.
 */
export const SchedulePageSkeleton = ({ color }: { color: string }) => (
  <section aria-busy className="schedule-page">
    <MediaPageHeader color={color} bar={null} cover={<Skeleton className="media-page-cover" />}>
      <div className="schedule-facts-skeleton">
        <Skeleton width={180} height={14} />
        <Skeleton width={320} height={40} />
        <Skeleton width={240} height={14} />
      </div>
    </MediaPageHeader>
    <div className="schedule-body" style={{ color }}>
      <div className="schedule-toolbar">
        <Skeleton width={65} height={65} radius="50%" />
      </div>
      {Array.from({ length: 10 }, (_, at) => (
        <Skeleton
          key={at}
          width="calc(100% - 12px)"
          height={82}
          radius={8}
          className="schedule-row-skeleton"
        />
      ))}
    </div>
  </section>
);
