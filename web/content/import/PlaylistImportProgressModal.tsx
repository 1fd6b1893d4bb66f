/*
 * Draws the dialog that explains why the first tracks take a while. It keeps no state: the caller
 * decides when it is open and which service it names. Both buttons do nothing but call onClose,
 * which in the import section only hides the dialog, so the import goes on.
 */
import { Modal } from 'antd';
import { useTranslation } from 'react-i18next';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { SourceIcon } from './ImportHeader';
import './PlaylistImportProgressModal.css';

/**
 * The source selects the icon, the colour class and the body text; the title and the note are the
 * same for both services.
 */
type PlaylistImportProgressModalProps = { open: boolean; source: ImportSource; onClose: () => void };

/** Explains the wait when an import starts. Escape and clicks outside don't close it. */
export function PlaylistImportProgressModal({ open, source, onClose }: PlaylistImportProgressModalProps) {
  // The first namespace is the default for keys; the label of the close button names the other
  // one, home, explicitly.
  const { t } = useTranslation(['playlist', 'home']);
  return (
    <Modal
      open={open}
      centered
      width={480}
      footer={null}
      closable={false}
      keyboard={false}
      mask={{ closable: false }}
      destroyOnHidden
      title={t('playlistImportProgressModalTitle')}
      className={`import-progress import-source-${source}`}
    >
      <span className="import-progress-picture">
        <SourceIcon source={source} size={36} />
      </span>
      <p className="import-progress-body">{t(`${source}ImportProgressModalBody`)}</p>
      <p className="import-progress-note">{t('playlistImportProgressModalNote')}</p>
      <BaseButton
        className="import-source-button"
        title={t('playlistImportProgressModalBackgroundCta')}
        onClick={onClose}
      />
      {/* The dialog focuses its first button. If that were this one, its tooltip would open at once. */}
      <IconButton
        className="import-progress-close"
        label={t('Close', { ns: 'home' })}
        icon={<CloseIcon size={20} />}
        onClick={onClose}
      />
    </Modal>
  );
}
