import { useState, type ReactNode } from 'react';
import { requirePermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { logError } from '../../core/log';
import { showErrorToast } from '../../core/toasts';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { useCreateZone } from './useCreateZone';
import { startZoneDialog, useFindPayer } from './useFindPayer';
import { SubscriptionImpactAlert, ZoneImpact } from './ZoneImpact';

/** Adds a zone to a location, after a dialog that explains the costs. */
export function useAddZone(locationId: string) {
  const { t, tLabel } = useLabelPreferences();
  const { createZone, user } = useCreateZone();
  const findPayer = useFindPayer();
  const [isBusy, setIsBusy] = useState(false);
  const impact = { baseDescription: tLabel('zoneDescription'), user, tLabel };

  const orToast = async <T,>(work: Promise<T>) => {
    try {
      return await work;
    } catch (error) {
      logError('Error creating zone:', error);
      showErrorToast(tLabel('Failed to create zone'));
      throw error;
    }
  };
  const create = () => orToast(createZone(locationId));
  const ask = (content: ReactNode) =>
    showConfirmModal({
      title: tLabel('Add zone'),
      content,
      okText: t('Yes, continue'),
      cancelText: t('Cancel', { ns: 'account' }),
      okButton: { type: 'primary' },
      width: 575,
      onOk: create,
    });

  return {
    isBusy,
    /**
     * Loads the subscription level before the dialog opens. With `createsWithoutLevel`, the zone is created without a
     * dialog if there is no level.
     */
    askWithLevel: ({ createsWithoutLevel = false } = {}) =>
      requirePermission('zone:create', () => {
        const start = async () => {
          const payer = await orToast(findPayer());
          if (!payer) return;
          if (!payer.level && createsWithoutLevel) await create();
          else ask(<ZoneImpact {...impact} level={payer.level} />);
        };
        setIsBusy(true);
        start().then(
          () => setIsBusy(false),
          () => setIsBusy(false),
        );
      }),
    /** Opens the dialog at once, which then loads the subscription level. */
    askAtOnce: () =>
      requirePermission('zone:create', () => {
        startZoneDialog();
        ask(<SubscriptionImpactAlert {...impact} />);
      }),
  };
}
