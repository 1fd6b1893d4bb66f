/*
 * Shows the alerts from the store as a table, or a message in its place if loading failed or there
 * are none. The first load has to be started elsewhere; this code fetches only on a retry.
 * Choosing an alert puts it into `currentAlert`, which opens the editor without a direct link
 * between the two. Deleting goes through a thunk whose outcome decides the message.
 */
import { useTranslation } from 'react-i18next';
import { deleteAlert, fetchAlerts } from '../../core/alerts/alertsOperations';
import { alertsActions } from '../../core/alerts/alertsSlice';
import type { Alert } from '../../core/alerts/alertTypes';
import { listStatus } from '../../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { AlertsIcon } from '../../kit/icons/navigationIcons';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { AlertRow } from './AlertRow';
import './AlertsList.css';

export function AlertsList() {
  const { t } = useTranslation('alerts');
  const dispatch = useAppDispatch();
  const alerts = useAppSelector(state => state.alerts.alerts);
  const status = useAppSelector(state => listStatus(state.alerts, 'alerts'));

  const edit = (alert: Alert) => dispatch(alertsActions.setCurrentAlert({ alert }));
  // The dispatched thunk resolves even when the request fails, so the outcome is read from the
  // returned action and no `try` is needed.
  const remove = async (id: string) => {
    const outcome = await dispatch(deleteAlert(id));
    // An aborted deletion shows neither message, since it isn't a failure that the user has to
    // know about.
    if (deleteAlert.fulfilled.match(outcome)) showSuccessToast(t('Alert deleted successfully'));
    else if (!outcome.meta.aborted) showErrorToast(t('Failed to delete alert'));
  };

  // Kept apart from "empty", so that a failed load doesn't claim that no alerts exist.
  if (status === 'failed') {
    return (
      <div className="tinted-body">
        <LoadError onRetry={() => void dispatch(fetchAlerts())} />
      </div>
    );
  }
  if (status === 'empty') {
    return (
      <div className="tinted-body">
        <EmptyState
          icon={<AlertsIcon size={48} />}
          title={t('No alerts configured yet')}
          text={t('Create your first alert to get started')}
        />
      </div>
    );
  }
  // The header stays visible while the list is waiting, with placeholders below it. Rows are keyed
  // by id, so that a deletion doesn't hand the state of one row to the next.
  return (
    <div className="tinted-body">
      <div className="alerts-table" role="table" aria-label={t('Reporting & Alerts')}>
        <AlertsTableHeader />
        {status === 'waiting' && <AlertsListSkeleton />}
        {alerts.map((alert, index) => (
          <AlertRow
            key={alert.id}
            alert={alert}
            index={index}
            onEdit={edit}
            onDelete={id => void remove(id)}
          />
        ))}
      </div>
    </div>
  );
}

/**
 * The cells have to match those of `AlertRow` in number and order. A column added here needs its
 * counterpart there.
 */
function AlertsTableHeader() {
  const { t } = useTranslation('alerts');
  return (
    <div className="alert-row alerts-table-header" role="row">
      <span role="columnheader" className="alert-number">
        #
      </span>
      <span role="columnheader">{t('Type')}</span>
      <span role="columnheader">{t('Channels')}</span>
      <span role="columnheader">{t('Days')}</span>
      <span role="columnheader" className="alert-hooks">
        {t('Slack Hooks')}
      </span>
      <span className="alert-actions" />
    </div>
  );
}

/**
 * Each placeholder spans all columns through `1 / -1`. They are hidden from screen readers and
 * have no `row` role.
 */
const AlertsListSkeleton = () =>
  [0, 1, 2].map(index => (
    <div key={index} className="alert-row" aria-hidden>
      <Skeleton style={{ gridColumn: '1 / -1', height: 22 }} />
    </div>
  ));
