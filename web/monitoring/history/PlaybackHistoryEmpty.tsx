/*
 * Picks one of three explanations for a list without rows: the player doesn't report what it
 * plays, the search has no hits, or nothing was played in the period. The first case that applies
 * wins, and the mode selects the wording for tracks or objects in the last two.
 */
import { useLabelPreferences } from '../../core/labels';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { HistoryIcon, SearchIcon } from '../../kit/icons/navigationIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import type { HistoryMode } from './historyPlace';

type PlaybackHistoryEmptyProps = {
  mode?: HistoryMode;
  isDevodozu?: boolean;
  isSearch?: boolean;
  searchQuery?: string;
  /**
   * Without this handler, the search card has no button.
   */
  onClearSearch?: () => void;
};

/** Explains why the list is empty. */
export function PlaybackHistoryEmpty({
  mode = 'tracks',
  isDevodozu,
  isSearch,
  searchQuery,
  onClearSearch,
}: PlaybackHistoryEmptyProps) {
  const { t, tLabel } = useLabelPreferences();
  const isTracks = mode === 'tracks';
  // This case must precede the search. For such a player, clearing the search would bring no
  // tracks, so a card offering that would mislead.
  if (isDevodozu) {
    return (
      <EmptyState
        className="history-empty"
        icon={
          <span className="history-badge">
            <HistoryIcon size={18} />
            {t('devodozuPlayerBadge')}
          </span>
        }
        title={t('devodozuUnavailableTitle')}
        text={t('devodozuUnavailableDesc')}
        action={<p className="empty-state-text">{t('devodozuUnavailableFooter')}</p>}
      />
    );
  }
  if (isSearch) {
    return (
      <EmptyState
        className="history-empty"
        icon={<SearchIcon size={30} />}
        title={t(isTracks ? 'noTracksFoundSearchTitle' : 'noObjectsFoundSearchTitle')}
        text={t(isTracks ? 'noTracksFoundSearchDesc' : 'noObjectsFoundSearchDesc', { search: searchQuery })}
        action={
          onClearSearch && <WhiteButton size="small" title={t('clearSearch')} onClick={onClearSearch} />
        }
      />
    );
  }
  // Neither a silent player nor a search explains the gap, so the period or the zone simply has no
  // entries.
  return (
    <EmptyState
      className="history-empty"
      icon={<MusicIcon size={48} />}
      title={t(isTracks ? 'noTracksPlayedHistory' : 'No objects found')}
      text={isTracks ? tLabel('noTracksPlayedHistoryDesc') : t('noObjectsPlayedHistoryDesc')}
    />
  );
}
