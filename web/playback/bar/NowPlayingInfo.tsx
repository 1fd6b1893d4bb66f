/*
 * Shows the current track in the playing bar, or a waiting note if there is none. The track comes
 * from the store, and the same object is passed to the context menus and the toggles. On phones,
 * the details button, the link to the source and the like and ban toggles are left out. The
 * details button is a component of its own, so opening or closing the details redraws that button
 * and not the whole block.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { CaretDownIcon, CaretUpIcon } from '../../kit/icons/signIcons';
import { ItemContextMenu } from '../../kit/menus/itemMenus';
import { TagChip } from '../../kit/chips/TagChip';
import { ExplicitBadge, InstrumentalBadge } from '../../kit/chips/trackBadges';
import { looksSame, selectCurrentTrack } from '../controls/controlSelectors';
import { TrackToggles } from '../likeBan/TrackToggles';
import { OfflineNote } from '../track/OfflineNote';
import { WaitingNote } from '../schedule/WaitingNote';
import { TrackCover } from '../track/TrackCover';
import './NowPlayingInfo.css';
import { PlayingSource } from './PlayingSource';

/** Cover, title and artist of what plays. */
export const NowPlayingInfo = memo(function NowPlayingInfo({ isMobile = false }: { isMobile?: boolean }) {
  const { t } = useTranslation('search');
  // looksSame decides whether a new track object causes a redraw. A field that is newly shown here
  // must be one that it compares, or changes to that field alone would not appear.
  const track = useAppSelector(selectCurrentTrack, looksSame);
  // Both branches use this class, so the container stays the same when a track starts or ends.
  const className = `playing-container ${isMobile ? 'is-mobile' : ''}`;
  // The element with the id linkBanTrackButton is missing in this case, which is why the web tour
  // picks another anchor when there is no track.
  if (!track) {
    return (
      <div className={className}>
        <WaitingNote />
      </div>
    );
  }

  const { title, artistName } = track;
  return (
    <div className={className}>
      <ItemContextMenu item={track}>
        <TrackCover
          src={track.coverImage}
          className="playing-container-cover"
          isCurrent={!isMobile}
          loading="eager"
        >
          {!isMobile && <DetailsToggle />}
        </TrackCover>
      </ItemContextMenu>
      <div className="playing-container-text">
        <ItemContextMenu item={track}>
          <div className="playing-container-title">
            {track.isExplicit && <ExplicitBadge />}
            {track.isInstrumental && <InstrumentalBadge />}
            <span title={title}>{title}</span>
            {track.isPreview && (
              <TagChip size="tiny" text={t('Preview')} tooltip={t('You are listening to a preview.')} />
            )}
            <OfflineNote />
          </div>
        </ItemContextMenu>
        <div className="playing-container-artist">
          {!isMobile && <PlayingSource />}
          <span title={artistName}>{artistName}</span>
        </div>
      </div>
      {!isMobile && (
        <div id={ANCHORS.linkBanTrackButton} className="playing-container-toggles">
          <TrackToggles track={track} size={17} />
        </div>
      )}
    </div>
  );
});

/**
 * Lies on the cover as its child. The arrow and aria-expanded both follow the store, so they stay
 * right when something else, such as the start of a tour, collapses the details.
 */
function DetailsToggle() {
  const dispatch = useAppDispatch();
  const isCollapsed = useAppSelector(({ ui }) => ui.detailsCollapsed);
  // These texts are in another namespace than those of the component above.
  const { t } = useTranslation('playingBar');
  return (
    <button
      type="button"
      className="track-cover-button"
      aria-label={t('Now playing view')}
      aria-expanded={!isCollapsed}
      onClick={() => dispatch(uiActions.toggleDetails())}
    >
      {isCollapsed ? <CaretUpIcon /> : <CaretDownIcon />}
    </button>
  );
}
