/*
 * Lists the facts about a station as labelled rows, with a button that leads to the edit page.
 * Plain values are put straight into a row, while genres and moods are first turned into clickable
 * chips and lose their row if none remain. The station comes in as a prop, but the track count,
 * the moods, the library and the connection are read from shared state, so those rows can change
 * without a new station.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Link, useNavigate } from 'react-router';
import { useHasPermission } from '../../../core/auth/permissions';
import { genreInfoKey } from '../../../core/enums/enumRules';
import { selectLibraryItemName } from '../../../core/library/librarySelectors';
import { pathTo, playlistPath, ROUTES } from '../../../core/pages/routes';
import { useIsOffline } from '../../../core/service/network';
import type { Station } from '../../../core/stations/stationTypes';
import { formatAgeGroups, targetAgeGroups } from '../../../core/stations/targetGroup';
import { useAppSelector } from '../../../core/store/hooks';
import { BaseButton } from '../../../kit/buttons/BaseButton';
import { Chip } from '../../../kit/chips/Chip';
import { InfoTip } from '../../../kit/hints/InfoTip';
import { useTipBeside } from '../../../kit/hints/useTipBeside';
import { Tooltip } from '../../../kit/hints/Tooltip';
import { useOpenGenre } from '../../../media/useOpenGenre';
import { formatStationDate } from '../../formatStationDate';
import { moodsFromStationRange } from '../moodRules';
import { withColon } from '../../../texts/formats';
import { useIsOwnStation } from './ownStation';
import { TrackCountIndicator } from './TrackCountIndicator';
import './StationInfoGrid.css';

/**
 * A dash stands for an empty value in the rows for age, languages and lifestyle, whereas the
 * playlist and the update date lose their whole row. An instrumental station shows one row in
 * place of its languages.
 */
export function StationInfoGrid({ station }: { station: Station }) {
  const { t } = useTranslation(['station', 'account', 'playlist']);
  const { targetGroup, instrumentalOnly, languages, playlist } = station;
  const updatedAt = formatStationDate(station.updatedAt);
  return (
    <div className="station-facts">
      <Fact label={t('Available tracks')} tooltip={t('Number of songs available for this station')}>
        <TrackCountIndicator />
      </Fact>
      <Fact label={t('Age group')} tooltip={t('AGE_TOOLTIP')}>
        {formatAgeGroups(targetAgeGroups(targetGroup)) || '-'}
      </Fact>
      <Fact label={t('Gender')} tooltip={t('GENDER_TOOLTIP')}>
        {t(targetGroup.gender)}
      </Fact>
      {instrumentalOnly ? (
        <Fact label={t('Instrumental only')} tooltip={t('INSTRUMENTAL_ONLY_TOOLTIP')}>
          {t('Yes', { ns: 'account' })}
        </Fact>
      ) : (
        <Fact label={t('Languages')} tooltip={t('LANGUAGES_TOOLTIP')}>
          {languages.map(each => t(each.toLowerCase())).join(', ') || '-'}
        </Fact>
      )}
      <Fact label={t('Lifestyle')} tooltip={t('LIFESTYLE_TOOLTIP')}>
        {targetGroup.styles.length === 0 && '-'}
        {targetGroup.styles.map(style => (
          <span key={style} className="station-fact-line">
            {t(style)}
            <InfoTip text={t(`${style} description`)} size={12} />
          </span>
        ))}
      </Fact>
      <GenresFact genres={station.genres} />
      <MoodsFact bpmRange={station.bpmRange} />
      {playlist && (
        <Fact label={t('Associated Playlist')} tooltip={t('Playlist associated with this station')}>
          <AssociatedPlaylistLink id={playlist} />
        </Fact>
      )}
      {updatedAt && (
        <Fact label={t('Last updated', { ns: 'playlist' })} tooltip={t('Last updated', { ns: 'playlist' })}>
          {updatedAt}
        </Fact>
      )}
      <EditStationButton stationId={station.id} />
    </div>
  );
}

/**
 * `tooltip` explains the label, not the value, because only the label is wrapped in it.
 */
type FactProps = { label: string; tooltip: string; isWide?: boolean; children: ReactNode };

/**
 * `useTipBeside` is a hook called inside the markup. That is allowed because it runs on each draw
 * of the row; putting the tooltip behind a condition would break the order of hooks.
 */
const Fact = ({ label, tooltip, isWide = false, children }: FactProps) => (
  <div className={`station-fact ${isWide ? 'is-wide' : ''}`}>
    <Tooltip title={tooltip} placement={useTipBeside()}>
      <span className="station-fact-label">{withColon(label)}</span>
    </Tooltip>
    <div className="station-fact-value">{children}</div>
  </div>
);

/**
 * `key` is part of the chip's data because React needs it apart from the other props: `ChipsFact`
 * takes it out before spreading the rest.
 */
type ChipsFactProps = Omit<FactProps, 'children'> & {
  chips: { key: string; text: string; tooltip?: string; onClick?: () => void }[];
};

/**
 * Returns null for an empty list, so callers can filter freely without checking whether a label
 * would be left with no chips. `isWide` comes after the spread and therefore wins over a value
 * from the caller.
 */
function ChipsFact({ chips, ...fact }: ChipsFactProps) {
  if (chips.length === 0) return null;
  return (
    <Fact {...fact} isWide>
      <div className="station-fact-chips">
        {chips.map(({ key, ...chip }) => (
          <Chip key={key} size="compact" {...chip} />
        ))}
      </div>
    </Fact>
  );
}

/**
 * The "explicit" entry is dropped whatever its case, so a station with only `['Explicit']` has no
 * genre row. `openGenre(genre)` runs while drawing and its result becomes the click handler.
 */
function GenresFact({ genres }: Pick<Station, 'genres'>) {
  const { t } = useTranslation(['station', 'genres']);
  const openGenre = useOpenGenre();
  return (
    <ChipsFact
      label={t('Genres')}
      tooltip={t('GENRES_TOOLTIP', { defaultValue: 'Music genres for this station' })}
      chips={genres
        .filter(genre => genre.toLowerCase() !== 'explicit')
        .map(genre => ({
          key: genre,
          text: t(genre, { ns: 'genres' }),
          tooltip: t(genreInfoKey(genre), { ns: 'genres', defaultValue: '' }),
          onClick: openGenre(genre),
        }))}
    />
  );
}

/**
 * Stations hold a tempo range, not moods, so the names are worked out from the moods in the
 * `browse` state. With Chill at 65 to 85, Happy at 85 to 105 and Calm at 45 to 65, a range of 65
 * to 105 gives Chill and Happy. Until the moods are loaded there may be no row.
 */
function MoodsFact({ bpmRange }: Pick<Station, 'bpmRange'>) {
  const { t } = useTranslation(['station', 'moods']);
  const navigate = useNavigate();
  const moods = useAppSelector(({ browse }) => browse.moods);
  return (
    <ChipsFact
      label={t('Mood state')}
      tooltip={t('MOODS_TOOLTIP')}
      chips={moodsFromStationRange(moods, bpmRange).map(name => ({
        key: name,
        text: t(name, { ns: 'moods' }),
        // The address holds the name in lower case, such as "chill" for Chill.
        onClick: () => void navigate(pathTo(ROUTES.MOOD, name.toLowerCase())),
      }))}
    />
  );
}

/**
 * The station only has the playlist's id, so the name is looked up in the library. A dash replaces
 * the link if no name is found there.
 */
function AssociatedPlaylistLink({ id }: { id: string }) {
  const name = useAppSelector(state => selectLibraryItemName(state, id));
  return name ? (
    <Link className="station-fact-link" to={playlistPath(id)}>
      {name}
    </Link>
  ) : (
    '-'
  );
}

/**
 * Being online, owning the station, having the permission and having tracks are all required.
 * Unlike the name in the header, which asks for permission on the click, this button is not drawn
 * without it.
 */
function EditStationButton({ stationId }: { stationId: string }) {
  const { t } = useTranslation('account');
  const navigate = useNavigate();
  const isOnline = !useIsOffline();
  const isOwn = useIsOwnStation(stationId);
  const canEdit = useHasPermission('station:edit');
  // An unknown count is treated as 0, so the button appears only after a count above 0 has
  // arrived.
  const hasTracks = useAppSelector(({ station }) => (station.availableTrackCount ?? 0) > 0);
  if (!isOnline || !isOwn || !canEdit || !hasTracks) return null;
  return (
    <BaseButton
      size="small"
      className="station-facts-edit"
      title={t('Edit')}
      onClick={() => void navigate(pathTo(ROUTES.EDIT_STATION, stationId))}
    />
  );
}
