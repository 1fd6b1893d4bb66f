/*
 * Shows the downloaded stations and playlists as grids of cards, or a notice if there are neither.
 * The lists come from the caller, while the selected section comes from the store and decides
 * which of the two grids appear. Each card opens the page of its item on a click, and hands the
 * type and id of the item to the grid card as the media to play.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { pathTo, ROUTES } from '../../core/pages/routes';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { Station } from '../../core/stations/stationTypes';
import { useAppSelector } from '../../core/store/hooks';
import { DownloadIcon } from '../../kit/icons/DownloadIcon';
import { CardGridSection } from '../../media/CardGridSection';
import { GridCard } from '../../media/GridCard';
import { withCreator } from '../../media/MediaCard';
import type { Downloads } from './downloads';
import { selectHomeSection } from './homeStatus';

type DownloadedContentProps = { downloads: Downloads };

export function DownloadedContent({ downloads }: DownloadedContentProps) {
  const { t } = useTranslation('controls');
  const section = useAppSelector(selectHomeSection);
  const { stations, playlists } = downloads;
  // Looks at both lists before the section, so the notice means that nothing at all is downloaded,
  // not that the selected chip has no match.
  if (stations.length === 0 && playlists.length === 0) return <NothingDownloaded {...downloads} />;
  // Everything here is a download, so "DOWNLOADED" narrows nothing down and counts like "ALL".
  const isAll = section === 'ALL' || section === 'DOWNLOADED';
  return (
    <>
      {stations.length > 0 && (isAll || section === 'STATIONS') && (
        <CardGridSection title={t('Downloaded Stations')} multipleRows>
          {stations.map(station => (
            <OfflineStationCard key={station.id} station={station} />
          ))}
        </CardGridSection>
      )}
      {playlists.length > 0 && (isAll || section === 'PLAYLISTS') && (
        <CardGridSection title={t('Downloaded Playlists')} multipleRows>
          {playlists.map(playlist => (
            <OfflinePlaylistCard key={playlist.id} playlist={playlist} />
          ))}
        </CardGridSection>
      )}
    </>
  );
}

/**
 * Downloads that failed aren't in the two lists. Their count explains to the user why the page is
 * empty although something was requested; at 0 the line is left out.
 */
function NothingDownloaded({ failedCount }: Downloads) {
  const { t } = useTranslation('home');
  return (
    <div className="home-nothing-downloaded">
      <DownloadIcon size={84} />
      <h2>{t('offlineNoContentTitle')}</h2>
      <p>{t('offlineNoContentDownloaded')}</p>
      {failedCount > 0 && (
        <p className="home-failed-downloads">{t('offlineFailedDownloads', { count: failedCount })}</p>
      )}
    </div>
  );
}

/**
 * `||` instead of `??` makes an empty cover address fall back to the default image too.
 */
function OfflineStationCard({ station }: { station: Station }) {
  const { t } = useTranslation('playlist');
  const navigate = useNavigate();
  return (
    <GridCard
      uri={station.id}
      title={station.name}
      image={station.coverImage || DEFAULT_COVER_IMAGE}
      description={t('Station')}
      context={{ mediaToPlay: { type: 'station', id: station.id } }}
      onClick={() => void navigate(pathTo(ROUTES.STATION, station.id))}
    />
  );
}

/**
 * Unlike the station card, the description passes through `withCreator`, which gets the whole
 * playlist and not just its name.
 */
function OfflinePlaylistCard({ playlist }: { playlist: Playlist }) {
  const { t } = useTranslation('playlist');
  const navigate = useNavigate();
  return (
    <GridCard
      uri={playlist.id}
      title={playlist.name}
      image={playlist.coverImage || DEFAULT_COVER_IMAGE}
      description={withCreator(t('Playlist'), playlist)}
      context={{ mediaToPlay: { type: 'playlist', id: playlist.id } }}
      onClick={() => void navigate(pathTo(ROUTES.PLAYLIST, playlist.id))}
    />
  );
}
