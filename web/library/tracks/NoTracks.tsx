import { useTranslation } from 'react-i18next';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';

/** Shown instead of an empty list of tracks. `text` says how to add some. */
export function NoTracks({ text }: { text?: string }) {
  const { t } = useTranslation('playlist');
  return <EmptyState icon={<MusicIcon size={48} />} title={t('No tracks to display')} text={text} />;
}
