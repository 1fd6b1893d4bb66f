/*
 * Draws grey placeholders in the layout of the station page while the station loads. It uses the
 * same header component and CSS classes as the loaded page, so that the content moves little when
 * it arrives. The view saved in the state decides the form of the track placeholders.
 */
import { useAppSelector } from '../../../core/store/hooks';
import { Skeleton } from '../../../kit/waiting/Skeleton';
import { GridCardSkeletons } from '../../../media/GridCardSkeletons';
import { MediaPageHeader } from '../../../media/MediaPageHeader';
import './StationContent.css';
import './StationPageSkeleton.css';
import './StationTracks.css';

/**
 * The numbers 0 to 9, used both as React keys and to alternate the line widths: even ones are 70%
 * wide, odd ones 55%.
 */
const TEN = Array.from({ length: 10 }, (_, at) => at);

export const StationPageSkeleton = ({ color }: { color: string }) => (
  <section aria-busy>
    <MediaPageHeader color={color} bar={null} cover={<Skeleton className="media-page-cover" />}>
      <div className="station-facts-skeleton">
        <Skeleton width={180} height={14} />
        <Skeleton width={320} height={40} />
        <Skeleton width={240} height={14} />
      </div>
    </MediaPageHeader>
    <div className="station-content" style={{ color }}>
      <div>
        <div className="station-buttons">
          <Skeleton width={65} height={65} radius="50%" />
        </div>
        <div className="station-facts-skeleton">
          {TEN.map(at => (
            <Skeleton key={at} width={at % 2 === 0 ? '70%' : '55%'} height={14} />
          ))}
        </div>
      </div>
      <div className="station-tracks">
        <div className="station-tracks-header">
          <Skeleton width={320} height={28} />
          <Skeleton width={90} height={34} radius={17} />
        </div>
        <div className="station-tracks-grid">
          <TracksSkeleton />
        </div>
      </div>
    </div>
  </section>
);

/**
 * GRID gets cards and the other views get rows, 48 pixels high for LIST and 24 for the rest.
 */
function TracksSkeleton() {
  const view = useAppSelector(state => state.station.view);
  if (view === 'GRID') {
    return (
      <div className="playlist-grid">
        <GridCardSkeletons count={TEN.length} />
      </div>
    );
  }
  const rowHeight = view === 'LIST' ? 48 : 24;
  return TEN.map(at => (
    <Skeleton key={at} width="100%" height={rowHeight} radius={8} className="station-row-skeleton" />
  ));
}
