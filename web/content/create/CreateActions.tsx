/*
 * Draws the button that creates an item of one kind and, for playlists, the buttons that import
 * one. A click goes through `requirePermission` to `create`, which dispatches the request and
 * opens the path it returns. Meanwhile the flag of the kind shows the button as loading and
 * disables the imports.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import type { CreateKind } from '../../../src/bridgeTypes';
import { requirePermission } from '../../core/auth/permissions';
import type { ImportSource } from '../../core/playlists/playlistTypes';
import { useAppDispatch } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { DeezerButton, SpotifyButton } from '../../kit/buttons/serviceButtons';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import type { CreateKindInfo } from './createKinds';
import { createNewItem } from './newItems';

type CreateActionsProps = Pick<CreateKindInfo, 'kind' | 'permission'> & { hasAi: boolean };

export function CreateActions({ kind, permission, hasAi }: CreateActionsProps) {
  const { t } = useTranslation('creation');
  // Has a flag per kind, because `kind` can change while a request is still running.
  const [creating, setCreating] = useState<Partial<Record<CreateKind, boolean>>>({});
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isMounted = useIsMounted();

  const create = async () => {
    setCreating(before => ({ ...before, [kind]: true }));
    const path = await dispatch(createNewItem(kind));
    // Merges into the newest flags: after the wait, `creating` from this render may be out of
    // date. `kind` is still the one that was clicked.
    setCreating(before => ({ ...before, [kind]: false }));
    // The user may have left this page meanwhile.
    if (path && isMounted.current) {
      // Just stations get `showAiCreate`; for other kinds the state is `false`.
      void navigate(path, { state: kind === 'station' && { showAiCreate: hasAi } });
    }
  };
  const startImport = (source: ImportSource) => () => dispatch(uiActions.openPlaylistImportModal({ source }));
  const isCreating = creating[kind] ?? false;
  return (
    <div className="create-actions">
      <Button
        type="primary"
        size="large"
        loading={isCreating}
        onClick={() => requirePermission(permission, () => void create())}
      >
        {t(`Create a ${kind}`)}
      </Button>
      {kind === 'playlist' && (
        <>
          <span className="create-actions-or">{t('or import from')}</span>
          <DeezerButton title={t('Deezer')} disabled={isCreating} onClick={startImport('deezer')} />
          <SpotifyButton title={t('Spotify')} disabled={isCreating} onClick={startImport('spotify')} />
        </>
      )}
    </div>
  );
}
