/*
 * Loads the alerts when the page opens and places the header, the list and the editor dialog
 * together. These parts share no props for the alerts: they communicate through the store. The
 * button in the header sets `currentAlert`, and the dialog reacts to it.
 */
import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchAlerts } from '../../core/alerts/alertsOperations';
import { alertsActions } from '../../core/alerts/alertsSlice';
import { useAppDispatch } from '../../core/store/hooks';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import type { PageHeaderRefs, PageProps } from '../../kit/pageParts/pageProps';
import { TintedHeader } from '../../kit/pageParts/TintedHeader';
import { AlertEditorModal } from './AlertEditorModal';
import { AlertsList } from './AlertsList';

/** The alerts that notify people when zones stop playing. */
export function AlertsPage({ container }: PageProps) {
  const dispatch = useAppDispatch();
  const section = useRef<HTMLElement>(null);
  // `dispatch` keeps its identity, so this loads once per mount and not after each render.
  useEffect(() => {
    void dispatch(fetchAlerts());
  }, [dispatch]);
  return (
    <section ref={section}>
      <AlertEditorModal />
      <AlertsHeader container={container} sectionContainer={section} />
      <AlertsList />
    </section>
  );
}

/**
 * The button passes an empty object and not null: null would leave the dialog closed, while an
 * alert without an id means a new one.
 */
function AlertsHeader(containers: PageHeaderRefs) {
  const { t } = useTranslation('alerts');
  const dispatch = useAppDispatch();
  return (
    <TintedHeader
      {...containers}
      title={t('Reporting & Alerts')}
      text={t('alertsSubtitle')}
      extra={
        <WhiteButton
          size="small"
          icon={<PlusIcon size={16} />}
          title={t('Create Alert')}
          onClick={() => dispatch(alertsActions.setCurrentAlert({ alert: {} }))}
        />
      }
    />
  );
}
