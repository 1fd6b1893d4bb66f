import { Button, Modal } from 'antd';
import { useEffect, useLayoutEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { isImpersonating } from '../../core/auth/impersonation';
import { selectHasPermission } from '../../core/auth/permissions';
import { ROUTES } from '../../core/pages/routes';
import { useIsOffline } from '../../core/service/network';
import type { Station } from '../../core/stations/stationTypes';
import { isListKnown } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { readStored, writeStored, writeStoredChoice } from '../../core/store/stored';
import type { AppThunk } from '../../core/store/storeTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { CloseIcon } from '../../kit/icons/actionIcons';
import { isUserBusy } from '../../kit/screen/isUserBusy';
import { returnFocus } from '../../kit/screen/keepFocus';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/screen/visuallyHidden';
import './StationRecommendationModal.css';

const COUNT_KEY = 'radio_station_modal_login_count';
const SHOWN_KEY = 'radio_station_modal_last_shown';

const CHECKS_BETWEEN = 5;
const DELAY_MS = 5000;

/** Sometimes reminds users without a station of their own that they can create one. */
export function StationRecommendationModal() {
  const { t } = useTranslation('home');
  const navigate = useNavigate();
  const isSignedIn = useAppSelector(state => selectUser(state) !== null);
  /** Undefined until the dialog opens for the first time, which is rare: until then it isn't rendered. */
  const [isOpen, setIsOpen] = useState<boolean>();
  const close = () => setIsOpen(false);
  useReminder(() => setIsOpen(true));
  useLayoutEffect(() => (isOpen ? returnFocus() : undefined), [isOpen]);

  if (!isSignedIn || isOpen === undefined) return null;
  return (
    <Modal
      open={isOpen}
      centered
      width={680}
      footer={null}
      closable={false}
      title={<span style={VISUALLY_HIDDEN_STYLE}>{t('Station recommendation')}</span>}
      onCancel={close}
    >
      <div className="station-recommendation">
        {/* Without a tooltip: the dialog focuses its first button, which would open the tooltip at once. */}
        <IconButton
          className="station-recommendation-close"
          label={t('Close')}
          tooltip=""
          icon={<CloseIcon size={20} />}
          onClick={close}
        />
        <p>{t('Need fresh music for long opening hours?')}</p>
        <span className="station-recommendation-label">{t('FEATURE RECOMMENDATION')}</span>
        <h2>{t('STATION_RECOMMENDATION_TITLE')}</h2>
        <p>{t('STATION_RECOMMENDATION_SUBTITLE')}</p>
        <Button
          type="primary"
          size="large"
          onClick={() => {
            close();
            void navigate(ROUTES.CREATE);
          }}
        >
          {t('Try Stations')}
        </Button>
      </div>
    </Modal>
  );
}

/**
 * Counts how often the user's record, their stations or the connection change. Every fifth time, the reminder may open
 * after a delay.
 */
function useReminder(open: () => void) {
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  const stations = useAppSelector(({ yourLibrary }) => yourLibrary.myStations);
  const isOffline = useIsOffline();
  useEffect(() => {
    if (!user || isOffline) return undefined;
    const isDue = countCheck() % CHECKS_BETWEEN === 0;
    if (!isDue || hasOwnStation(stations)) return undefined;
    const timer = setTimeout(() => {
      if (isUserBusy() || !dispatch(isReminderWanted())) return;
      writeStoredChoice(SHOWN_KEY, new Date().toISOString());
      open();
    }, DELAY_MS);
    return () => clearTimeout(timer);
    // oxlint-disable-next-line react/exhaustive-deps -- `open` always does the same
  }, [user, stations, isOffline]);
}

const hasOwnStation = (stations: readonly Station[]) =>
  stations.some(({ preMadeOriginId }) => !preMadeOriginId);

/** False until the library is loaded: the user may have a station. */
const isReminderWanted = (): AppThunk<boolean> => (_dispatch, getState) => {
  const { yourLibrary } = getState();
  const canCreate = selectHasPermission(getState(), 'station:create') && !isImpersonating();
  return canCreate && isListKnown(yourLibrary, 'myStations') && !hasOwnStation(yourLibrary.myStations);
};

function countCheck(): number {
  const count = readStored(COUNT_KEY, before => (typeof before === 'number' ? before : 0)) + 1;
  writeStored(COUNT_KEY, count);
  return count;
}
