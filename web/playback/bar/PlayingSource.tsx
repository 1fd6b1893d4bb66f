/*
 * Shows an icon button that leads to the page of the playing media, and renders nothing if the
 * selector finds no library item.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectPlayingLibraryItem } from '../../core/library/librarySelectors';
import { MEDIA_KINDS, mediaPath } from '../../core/mediaKinds';
import { useAppSelector } from '../../core/store/hooks';
import { mediaTypeIcon } from '../../kit/icons/sourceIcons';
import { Tooltip } from '../../kit/hints/Tooltip';
import { withColon } from '../../texts/formats';

/** A link to the media that play, if they are in the library. */
export function PlayingSource() {
  const { t } = useTranslation('locations');
  const navigate = useNavigate();
  const item = useAppSelector(selectPlayingLibraryItem);
  if (!item) return null;
  // The label, the path and the icon all use this mapped type and not item.type, so they can't
  // disagree.
  const type = MEDIA_KINDS[item.type].own;
  const label = `${withColon(t(type))} ${item.name}`;
  // The result of navigate may be a promise, which nothing here waits for.
  const open = () => void navigate(mediaPath({ type, id: item.id }));
  return (
    <Tooltip title={label}>
      <button type="button" className="playing-source" aria-label={label} onClick={open}>
        {mediaTypeIcon(type, { size: 14 })}
      </button>
    </Tooltip>
  );
}
