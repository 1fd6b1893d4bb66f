import { useTranslation } from 'react-i18next';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';

/** In place of a list of tracks. `text` says how some get into it. */
export function NoTracks({ text }: { text?: string }) {
  const { t } = useTranslation('playlist');
  return <EmptyState icon={<MusicIcon size={48} />} title={t('No tracks to display')} text={text} />;
}
