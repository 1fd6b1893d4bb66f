import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { selectLockReason } from './controlSelectors';

const REASONS = {
  silence: 'Choose some music first',
  offline: 'Device offline',
  device: 'Steered on the device itself',
};

/** Says why the buttons of the players do nothing now. */
export function useLockReason(): string | undefined {
  const { t } = useTranslation(['controls', 'playingBar']);
  const reason = useAppSelector(selectLockReason);
  return reason ? t(REASONS[reason]) : undefined;
}
