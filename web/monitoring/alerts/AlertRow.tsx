/*
 * Draws one alert as a table row and offers the same edit and delete menu in two ways: by
 * right-clicking the row and by clicking the button at its end. The row changes nothing itself;
 * each action goes to the callbacks of the parent. A click on the row takes the same path as the
 * "Edit alert" entry.
 */
import { useMemo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { Alert } from '../../core/alerts/alertTypes';
import { useLabelPreferences } from '../../core/labels';
import { IconButton } from '../../kit/buttons/IconButton';
import { TagChip } from '../../kit/chips/TagChip';
import { EditIcon, MoreIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { AlertsIcon } from '../../kit/icons/navigationIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { capitalize } from '../../kit/screen/text';
import { SHORT_DAYS } from './alertRules';

/**
 * Editing needs the whole alert because the form starts from its values; deleting needs only the
 * id.
 */
type AlertActions = { onEdit: (alert: Alert) => void; onDelete: (id: string) => void };

/**
 * `index` counts from 0 and is the position in the list, so the number shown belongs to the place
 * and not to the alert. It shifts when an earlier alert is removed.
 */
export function AlertRow({ alert, index, onEdit, onDelete }: AlertActions & { alert: Alert; index: number }) {
  const { t } = useTranslation('alerts');
  const { nouns } = useLabelPreferences();
  const { type, channels, daysOfWeek, slackHooks } = alert;
  // A type without a text of its own appears as the service sent it.
  const name = type === 'stop-playing-zones' ? t('Stop Playing Zones', nouns) : type;
  // Days keep the order of the array: `[0, 6]` becomes "Sun, Sat". A number outside 0 to 6 has no
  // entry in `SHORT_DAYS` and is shown as digits. "Every day" depends on the length alone, so it
  // relies on the days being distinct.
  const days =
    daysOfWeek.length === 7
      ? t('Every day')
      : daysOfWeek.map(day => t(SHORT_DAYS[day] ?? String(day))).join(', ');
  // A channel such as `email` is capitalized first, because the text keys are written like
  // "Email", and is put in upper case only after the translation. For webhooks the row shows just
  // their number, not their addresses.
  return (
    <AlertActionsMenu alert={alert} onEdit={onEdit} onDelete={onDelete} trigger="contextMenu">
      <div className="alert-row alert-row-filled" role="row">
        <span role="cell" className="alert-number">
          {index + 1}
        </span>
        <span role="cell">
          {/* The button's `::after` covers the row, so that a click anywhere opens the alert. */}
          <button type="button" className="alert-row-button" onClick={() => onEdit(alert)}>
            <TagChip text={name} size="small" icon={<AlertsIcon size={13} />} />
          </button>
        </span>
        <span role="cell" className="alert-channels">
          {channels.map(channel => (
            <span key={channel} className={`alert-channel of-${channel}`}>
              {t(capitalize(channel)).toUpperCase()}
            </span>
          ))}
        </span>
        <span role="cell">{days}</span>
        <span role="cell" className="alert-hooks" data-label={t('Slack Hooks')}>
          {slackHooks.length}
        </span>
        <span role="cell" className="alert-actions">
          <AlertActionsMenu alert={alert} onEdit={onEdit} onDelete={onDelete} trigger="click">
            <IconButton label={t('More options')} icon={<MoreIcon size={18} />} />
          </AlertActionsMenu>
        </span>
      </div>
    </AlertActionsMenu>
  );
}

type AlertActionsMenuProps = AlertActions & {
  alert: Alert;
  trigger: 'click' | 'contextMenu';
  children: ReactNode;
};

/**
 * Wraps its children, which are either the whole row or the button with the dots, and opens on the
 * one trigger that it is given.
 */
function AlertActionsMenu({ alert, onEdit, onDelete, trigger, children }: AlertActionsMenuProps) {
  const { t } = useTranslation('alerts');
  // `t` is among the dependencies so that the labels follow a change of language.
  const items = useMemo(
    () => [
      { key: 'edit', label: t('Edit alert'), icon: <EditIcon size={18} />, onClick: () => onEdit(alert) },
      { type: 'divider' as const, key: 'line' },
      {
        key: 'delete',
        danger: true,
        label: t('Delete alert'),
        icon: <TrashIcon size={18} />,
        onClick: () => onDelete(alert.id),
      },
    ],
    [alert, onEdit, onDelete, t],
  );
  return (
    <ActionMenuDropdown items={items} trigger={[trigger]}>
      {children}
    </ActionMenuDropdown>
  );
}
