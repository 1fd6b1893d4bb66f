/*
 * Draws titled cards with rows of permission switches. Each row derives its state from the shared
 * permission list in the store, so a change to one permission can also unlock a row that depends
 * on it. A flip of the switch is dispatched as a permission change, and the row shows a loading
 * state until that has finished.
 */
import { Switch } from 'antd';
import { useState, type ReactNode } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import {
  changePermissions,
  selectArePermissionsLoading,
  selectCanChangePermissions,
} from '../../core/users/permissionsOperations';
import { description } from '../../kit/hints/description';
import { Tooltip } from '../../kit/hints/Tooltip';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { switchPermissions, type PermissionSwitch, type SectionKey } from './permissionSections';

type PermissionCardProps = { id: SectionKey; title: string; children: ReactNode };

/** `usePermissionSections` finds the card by `data-section` and scrolls to it. */
export const PermissionCard = ({ id, title, children }: PermissionCardProps) => (
  <div data-section={id}>
    <SettingsSection title={title}>{children}</SettingsSection>
  </div>
);

/**
 * Row ids serve as React keys, so they have to be unique within a card.
 */
export const PermissionCardBody = ({ switches }: { switches: readonly PermissionSwitch[] }) => (
  <div className="settings-box">
    {switches.map(row => (
      <PermissionRow key={row.id} row={row} />
    ))}
  </div>
);

/** The switch only changes when the service has accepted the change. */
function PermissionRow({ row }: { row: PermissionSwitch }) {
  const { tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const { textKey, warningKey, permissions, needs } = row;
  // The first permission of the row stands for all of them, so the list must not be empty and its
  // order matters.
  const isOn = useAppSelector(state => state.permissions.permissions.includes(permissions[0]));
  const isAwaited = useAppSelector(selectArePermissionsLoading);
  const canChange = useAppSelector(selectCanChangePermissions);
  // A row without `needs` is never locked for this reason.
  const isMissing = useAppSelector(
    state => needs !== undefined && !state.permissions.permissions.includes(needs),
  );
  const isDisabled = !canChange || isMissing;
  const [isSaving, setIsSaving] = useState(false);
  // The switch is controlled by the store, so `wanted` isn't shown right away. The loading state
  // covers the time in between and belongs to this row alone.
  const save = async (wanted: boolean) => {
    setIsSaving(true);
    await dispatch(changePermissions(switchPermissions(row, wanted)));
    setIsSaving(false);
  };
  // The hint appears just when the other setting is what blocks the row. With `canChange` true and
  // `needs` absent from the list, the row is locked with a reason; with `canChange` false it is
  // locked without one, because turning on the other setting wouldn't help.
  const lockReason =
    canChange && isMissing ? tLocationLabel('Needs the setting above', { ns: 'permissions' }) : undefined;
  const text = tLocationLabel(textKey, { ns: 'permissions' });
  return (
    <div className={`settings-row permission-row ${isDisabled ? 'is-disabled' : ''}`}>
      <span className="permissions-text">
        {text}
        {warningKey && (
          <span className="permissions-warning"> {tLocationLabel(warningKey, { ns: 'permissions' })}</span>
        )}
      </span>
      <Tooltip title={lockReason}>
        <Switch
          aria-label={text}
          {...description(lockReason)}
          checked={isOn}
          disabled={isDisabled}
          loading={isAwaited || isSaving}
          onChange={wanted => void save(wanted)}
        />
      </Tooltip>
    </div>
  );
}
