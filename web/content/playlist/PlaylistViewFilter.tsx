/*
 * Draws a dropdown button with the current view of the playlist page and a menu entry for each
 * view. The choice lives in the store rather than in the component: an entry dispatches `setView`,
 * and the selector brings the stored value back to pick the label, the icon and the marked entry.
 */
import { useTranslation } from 'react-i18next';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { playlistActions } from '../../core/playlists/playlistSlice';
import { CompactViewIcon, ListViewIcon } from '../../kit/base/icons/mediaIcons';
import { ActionMenuDropdown, chosenEntry } from '../../kit/base/menus/ActionMenuDropdown';
import { Tooltip } from '../../kit/base/hints/Tooltip';

const VIEWS = [
  { view: 'LIST', Icon: ListViewIcon },
  { view: 'COMPACT', Icon: CompactViewIcon },
] as const;

export function PlaylistViewFilter() {
  const { t } = useTranslation('navbar');
  const dispatch = useAppDispatch();
  const present = useAppSelector(({ playlist }) => playlist.view);
  // A stored value that isn't in VIEWS falls back to the compact entry, so the button still has a
  // label and an icon. No menu entry is marked then, since the menu compares with the stored
  // value.
  const { view: shown, Icon: ShownIcon } = VIEWS.find(({ view }) => view === present) ?? VIEWS[1];
  return (
    <ActionMenuDropdown
      trigger={['click']}
      placement="bottomRight"
      items={VIEWS.map(({ view, Icon }) => ({
        key: view,
        label: t(view),
        icon: <Icon size={16} />,
        onClick: () => dispatch(playlistActions.setView({ view })),
        ...(view === present && chosenEntry),
      }))}
    >
      <Tooltip title={t('VIEW')}>
        <button
          type="button"
          className="playlist-view"
          aria-haspopup="menu"
          aria-label={`${t('VIEW')}: ${t(shown)}`}
        >
          <span>{t(shown)}</span>
          <ShownIcon size={14} />
        </button>
      </Tooltip>
    </ActionMenuDropdown>
  );
}
