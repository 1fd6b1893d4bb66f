import { showErrorToast, showSuccessToast, showWarningToast } from '../../core/toasts';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { PlaylistIcon } from '../../kit/icons/mediaIcons';
import { KitAlert } from '../../kit/pageParts/KitAlert';
import { acquireGlobalLoading } from '../../kit/waiting/loading';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { doNothing, KitSection, LONG_TEXT } from './KitSection';

function showToasts() {
  showSuccessToast('Added to playlist');
  showErrorToast('Could not connect to your device. Please try again.');
  showWarningToast('Track saved with limited permissions');
}

export function MessagesSection() {
  const ask = (succeeds: boolean) =>
    showConfirmModal({
      title: 'Delete this playlist?',
      content: `“${LONG_TEXT}” leaves the library of 3 zones. This action cannot be undone.`,
      okText: 'Delete playlist',
      cancelText: 'Cancel',
      onOk: () => new Promise((done, fail) => setTimeout(succeeds ? done : fail, 1500)),
    });
  return (
    <KitSection title="Messages">
      <div className="kit-row">
        <BaseButton size="small" title="Question" onClick={() => ask(true)} />
        <BaseButton size="small" title="Question that fails" onClick={() => ask(false)} />
        <BaseButton size="small" title="Toasts" onClick={showToasts} />
        <BaseButton
          size="small"
          title="Spinner, 5 s"
          onClick={() => setTimeout(acquireGlobalLoading(), 5000)}
        />
      </div>
      <KitAlert message={LONG_TEXT} />
      <div className="kit-fields">
        <LoadError title="Stations did not load" text="Check your connection." onRetry={doNothing} />
        <EmptyState
          icon={<PlaylistIcon size={40} />}
          title="No playlists yet"
          text="Collect songs for a room."
          action={<WhiteButton size="small" icon={<PlusIcon />} title="Create" onClick={doNothing} />}
        />
      </div>
    </KitSection>
  );
}
