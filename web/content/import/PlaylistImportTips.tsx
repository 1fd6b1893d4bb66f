/*
 * Lists three numbered steps between an intro and a footer, all from texts chosen by source. Each
 * source needs the full set of keys, such as spotifyImportTip1 to spotifyImportTip3.
 */
import { useTranslation } from 'react-i18next';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { LightBulbIcon } from '../../kit/icons/signIcons';
import './PlaylistImportTips.css';

/** Explains how to make a playlist accessible for the import. */
export function PlaylistImportTips({ source }: { source: ImportSource }) {
  const { t } = useTranslation('playlist');
  return (
    <section className="import-tips">
      <h3>
        <LightBulbIcon size={16} />
        {t(`${source}ImportTipsTitle`)}
      </h3>
      <p>{t(`${source}ImportTipsIntro`)}</p>
      <ol>
        {[1, 2, 3].map(number => (
          <li key={number}>{t(`${source}ImportTip${number}`)}</li>
        ))}
      </ol>
      <p>{t(`${source}ImportTipsFooter`)}</p>
    </section>
  );
}
