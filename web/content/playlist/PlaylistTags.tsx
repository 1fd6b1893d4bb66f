import { useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { genreInfoKey } from '../../core/enums/enumRules';
import { pathTo, ROUTES } from '../../core/pages/routes';
import type { PlaylistMetrics } from '../../core/playlists/playlistTypes';
import { Chip } from '../../kit/chips/Chip';
import { hiddenChips } from '../../kit/chips/hiddenChips';
import { capitalize } from '../../kit/screen/text';
import { useOpenGenre } from '../../media/useOpenGenre';
import './PlaylistTags.css';

const MAX_MOODS = 3;

/** Moods and genres of a playlist, in at most two rows: imported playlists can have dozens. */
export function PlaylistTags({ moods, genres }: Pick<PlaylistMetrics, 'moods' | 'genres'>) {
  const { t } = useTranslation(['moods', 'genres']);
  const navigate = useNavigate();
  const openGenre = useOpenGenre();
  const tags = [
    ...moods.slice(0, MAX_MOODS).map(mood => ({
      text: t(mood, { ns: 'moods' }),
      tooltip: t(`${mood.toLowerCase()}Info`, { ns: 'moods', defaultValue: '' }),
      open: () => void navigate(pathTo(ROUTES.MOOD, mood)),
    })),
    ...genres
      .filter(genre => genre.toLowerCase() !== 'explicit')
      .map(genre => ({
        text: capitalize(t(genre, { ns: 'genres' })),
        tooltip: t(genreInfoKey(genre), { ns: 'genres', defaultValue: '' }),
        open: openGenre(genre),
      })),
    // Several genres can have the same translated name.
  ].filter(({ text }, at, all) => all.findIndex(other => other.text === text) === at);
  const texts = tags.map(({ text }) => text);
  const { box, count } = useRows(texts.join());
  if (tags.length === 0) return null;
  return (
    <div ref={box} className="playlist-tags">
      {tags.map(({ text, tooltip, open }, at) => (
        <Chip
          key={text}
          size="tiny"
          className={at < count ? '' : 'is-beyond'}
          text={text}
          tooltip={tooltip}
          onClick={open}
        />
      ))}
      {count < tags.length && <Chip size="tiny" className="is-rest" {...hiddenChips(texts.slice(count))} />}
    </div>
  );
}

const MAX_ROWS = 2;
/** Width of the "+12" chip in px, with the gap before it. */
const REST_WIDTH = 52;

/** Returns how many chips fit into the rows, or Infinity for all. Measures again when `labels` changes. */
function useRows(labels: string) {
  const box = useRef<HTMLDivElement>(null);
  const [count, setCount] = useState(Infinity);
  useLayoutEffect(() => {
    const element = box.current;
    if (!element) return;
    const measure = () => {
      element.classList.add('is-measured');
      setCount(countInRows(element));
      element.classList.remove('is-measured');
    };
    measure();
    // A web font may load later and make the chips wider. If they need another row, the observer measures again.
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [labels]);
  return { box, count };
}

function countInRows(box: HTMLElement) {
  const chips = [...box.querySelectorAll<HTMLElement>('.chip:not(.is-rest)')];
  const rows = [...new Set(chips.map(chip => chip.offsetTop))];
  const last = rows[MAX_ROWS - 1];
  if (last === undefined || rows.length <= MAX_ROWS) return Infinity;
  const end = box.getBoundingClientRect().right - REST_WIDTH;
  return chips.filter(
    chip => chip.offsetTop < last || (chip.offsetTop === last && chip.getBoundingClientRect().right <= end),
  ).length;
}
