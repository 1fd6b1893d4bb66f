import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { useAppSelector } from '../../core/hooks';
import { selectPlayingLibraryItem } from '../../core/library/librarySelectors';
import { pathTo, ROUTES } from '../../core/routes';
import { mediaTypeIcon } from '../../kit/base/icons/sourceIcons';
import { Tooltip } from '../../kit/base/hints/Tooltip';

const ITEM_ROUTES: Partial<Record<string, string>> = {
  PLAYLIST: ROUTES.PLAYLIST,
  SCHEDULE: ROUTES.SCHEDULE,
  STATION: ROUTES.STATION,
};

/** Where the music comes from, as far as the library knows it; leads there. */
export function PlayingSource() {
  const { t } = useTranslation('locations');
  const navigate = useNavigate();
  const item = useAppSelector(selectPlayingLibraryItem);
  if (!item) return null;
  const type = item.type.toLowerCase();
  const label = `${t(type)}: ${item.name}`;
  const open = () => {
    const route = ITEM_ROUTES[item.type];
    if (route) void navigate(pathTo(route, item.id));
  };
  return (
    <Tooltip title={label}>
      <button type="button" className="playing-source" aria-label={label} onClick={open}>
        {mediaTypeIcon(type, { size: 14 })}
      </button>
    </Tooltip>
  );
}
