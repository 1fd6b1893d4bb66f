/*
 * Frame shared by the category pages: a coloured header, the rows passed as children, the tracks
 * and the refresh button. An effect starts `onLoad` once a user is known, and closing the page
 * aborts the request and clears the genre state. The content is read from that shared state, so it
 * is drawn only while `openPage` matches `page`. A failed load without tracks replaces the rows by
 * an error; a partial failure keeps them and adds a retry button.
 */
import { useEffect, useEffectEvent, useRef, type CSSProperties, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { TinyColor } from '@ctrl/tinycolor';
import { selectUserId } from '../../core/auth/authSelectors';
import { genreActions } from '../../core/genre/genreSlice';
import { hasFailed } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { LoadError } from '../../kit/pageParts/EmptyState';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { DEFAULT_BACKGROUND_COLOR } from '../../kit/pictures/imageColours';
import { DelayContent, useDelayedContent } from '../delayedContent';
import { darkenForSmallText, usePictureColor } from '../pictureColor';
import { GenreTrackContent } from './GenreTrackContent';
import '../steadyRows.css';
import './CategoryPage.css';

type CategoryPageProps = PageProps & {
  name: string;
  subtitle?: string;
  /** The page gets its colour from this image. */
  image?: string;
  /** Key of the page in the store, see `genre.openPage`. */
  page: string;
  /** Returns the pending request, which is aborted when the page closes. */
  onLoad: () => { abort: () => void };
  /**
   * Also serves as the retry after a partial failure.
   */
  onRefresh: () => void;
  children: ReactNode;
};

/** The page of a genre, mood or business type. */
export function CategoryPage({
  container,
  name,
  subtitle,
  image,
  page,
  onLoad,
  onRefresh,
  children,
}: CategoryPageProps) {
  const { t } = useTranslation('search');
  const box = useRef<HTMLDivElement>(null);
  const color = usePageColor(image);
  const userId = useAppSelector(selectUserId);
  // Until the store has switched to this page, its data may belong to another one, so only the
  // header is drawn.
  const isOpen = useAppSelector(({ genre }) => genre.openPage === page);
  const isLoading = useAppSelector(({ genre }) => genre.loading);
  const hasTracks = useAppSelector(({ genre }) => genre.tracks.length > 0);
  // Tracks that are already there outweigh a failed load: the rows stay visible.
  const hasNothing = useAppSelector(({ genre }) => !hasTracks && hasFailed(genre.loads, 'page'));
  const dispatch = useAppDispatch();

  // Callers pass a new function on each render. As an effect event it isn't a dependency, so a
  // render doesn't abort and restart the request.
  const load = useEffectEvent(onLoad);
  useEffect(() => {
    if (!userId) return undefined;
    const loading = load();
    // Runs on closing, and also before loading again for another page or user.
    return () => {
      loading.abort();
      dispatch(genreActions.clearData());
    };
  }, [page, userId, dispatch]);

  // `CSSProperties` has no custom properties, so the type adds `--page` for the stylesheet.
  const style: CSSProperties & Record<'--page', string> = { '--page': color };
  return (
    <div ref={box} className="category-page" style={style}>
      <StickyPageHeader
        color={color}
        container={container}
        sectionContainer={box}
        hiddenContent
        activeHeider={120}
      >
        <strong className="category-bar" aria-hidden>
          {name}
        </strong>
      </StickyPageHeader>
      <header className="category-band">
        <h1>{name}</h1>
        {subtitle && <p>{subtitle}</p>}
      </header>
      {isOpen && (
        <div className="category-content steady-rows">
          {hasNothing ? <LoadError onRetry={onLoad} /> : <Rows onRetry={onRefresh}>{children}</Rows>}
          {hasTracks && (
            <WhiteButton
              className="category-refresh"
              title={t('Refresh')}
              loading={isLoading}
              onClick={onRefresh}
            />
          )}
        </div>
      )}
    </div>
  );
}

/** The rows of the page, then its tracks. If rows or tracks failed to load, a retry button follows the rows. */
function Rows({ children, onRetry }: { children: ReactNode; onRetry: () => void }) {
  const { delay, isShown } = useDelayedContent();
  // Held back during loading, so the retry button disappears while a retry runs. If the tracks are
  // missing, their section is left out, as it would claim that there are none.
  const missing = useAppSelector(({ genre }) => (genre.loading ? null : genre.missing));
  return (
    <DelayContent value={delay}>
      {children}
      {missing && <LoadError onRetry={onRetry} />}
      {isShown && missing !== 'tracks' && <GenreTrackContent />}
    </DelayContent>
  );
}

/** A stronger form of the picture's colour, dark enough for white text. */
function usePageColor(image: string | undefined) {
  const color = usePictureColor(image);
  // The default colour doesn't come from a picture and stays as it is.
  if (color === DEFAULT_BACKGROUND_COLOR) return color;
  // Darkening comes last, because it has to suit the saturated colour that is shown.
  return darkenForSmallText(new TinyColor(color).saturate(60).toHexString());
}
