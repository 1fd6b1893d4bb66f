/*
 * Shows the best hit as a card with cover, title and badges, wrapped in the item's menu. Clicks
 * anywhere on the card are handled in one place and depend on the item: a track plays, with the
 * found songs around it as context, while anything else opens its page and can play on a second
 * click. The play button needs both a context and permission to play.
 */
import type { MouseEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../../core/config';
import { searchHistoryActions } from '../../core/search/searchHistorySlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { isExternalTrack } from '../../core/tracks/trackRules';
import { TagChip } from '../../kit/chips/TagChip';
import { ExplicitBadge, InstrumentalBadge } from '../../kit/chips/trackBadges';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { playsOnTap } from '../../kit/screen/playsOnTap';
import { onSecondClick } from '../../library/secondClick';
import { selectIsCurrent } from '../../media/currentItem';
import { MediaSection } from '../../media/MediaSection';
import { PlayButton } from '../../playback/playButton/PlayButton';
import { pressPlay, type PlayContext } from '../../playback/start/pressPlay';
import type { FoundItem } from '../catalogue';
import { FoundItemMenu, LicensingTag, useCanPlay } from '../foundItems';
import {
  getSearchItemPlayContext,
  KIND_TEXTS,
  searchItemCover,
  searchItemTitle,
  useOpenSearchItem,
} from '../searchItems';
import './TopResultSection.css';

export function TopResultSection({ item }: { item: FoundItem }) {
  const { t } = useTranslation('search');
  return (
    <MediaSection title={t('Top Result')}>
      <FoundItemMenu item={item}>
        <TopResultCard item={item} />
      </FoundItemMenu>
    </MediaSection>
  );
}

/** If the item is a track, the other found tracks play after it. */
function useTopContext(item: FoundItem): PlayContext | null {
  const songs = useAppSelector(({ search }) => search.songs);
  // Gives -1 if the item isn't among the loaded songs; a track then plays alone. If it is third in
  // the list, the context is the whole list with `index` 2.
  const index = songs.findIndex(({ id }) => id === item.id);
  return item.type === 'TRACK' && index >= 0 ? { songs, index } : getSearchItemPlayContext(item);
}

function TopResultCard({ item }: { item: FoundItem }) {
  const context = useTopContext(item);
  const canPlay = useCanPlay(item);
  const isCurrent = useAppSelector(state => selectIsCurrent(state, item.id));
  const open = useOpenSearchItem();
  const dispatch = useAppDispatch();

  const image = searchItemCover(item);
  const title = searchItemTitle(item);
  // Does nothing for items without a context, such as categories.
  const play = () => context && void dispatch(pressPlay({ context, isCurrent: false, image }));
  const click = ({ detail }: MouseEvent) => {
    // Enter or Space on the inner button fires a click with `detail` 0, while mouse clicks count
    // from 1. The event bubbles up to the card, so the button needs no handler of its own.
    const isFromKeyboard = detail === 0;
    if (item.type !== 'TRACK') {
      open(item);
      // Opening may replace this card before a second click arrives, so the play action is handed
      // over instead of relying on `onDoubleClick`. A key press has no second click to wait for.
      if (context && !isFromKeyboard) onSecondClick(play);
      return;
    }
    // Tracks don't go through `open`, which would play them without the other found songs, so the
    // history entry is made here.
    dispatch(searchHistoryActions.setItem(item));
    // Where a tap doesn't play, a single mouse click only records the track and the double click
    // starts it. The keyboard has no double click and therefore plays at once.
    if (playsOnTap() || isFromKeyboard) play();
  };
  // The double click is ignored where a tap plays, because the clicks that make it up have started
  // the track already.
  return (
    <div
      role="presentation"
      className="top-result"
      onClick={click}
      onDoubleClick={() => item.type === 'TRACK' && !playsOnTap() && play()}
    >
      <button type="button" className="top-result-open" aria-label={title} />
      <div className="top-result-cover">
        <LazyImage src={image} defaultSrc={DEFAULT_COVER_IMAGE} alt="" />
        {context && canPlay && (
          <PlayButton inverted context={context} isCurrent={isCurrent} image={image} mediaName={title} />
        )}
      </div>
      <h3 title={title}>{title}</h3>
      <Description item={item} />
    </div>
  );
}

function Description({ item }: { item: FoundItem }) {
  const { t } = useTranslation(['search', 'playlist', 'meta']);
  const isTrack = item.type === 'TRACK';
  // This is `false` for kinds other than `TRACK` and `PLAYLIST`, which leaves only the chip with
  // the kind.
  const text = isTrack ? item.artistName : item.type === 'PLAYLIST' && item.description;
  return (
    <div className="top-result-description">
      <TagChip size="tiny" text={t(KIND_TEXTS[item.type])} />
      {isTrack && isExternalTrack(item) && <LicensingTag track={item} />}
      {isTrack && item.isExplicit && <ExplicitBadge />}
      {isTrack && item.isInstrumental && <InstrumentalBadge />}
      {text && <span title={text}>{text}</span>}
    </div>
  );
}
