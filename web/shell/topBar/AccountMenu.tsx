import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ProfileAvatar } from '../../account/profile/ProfileAvatar';
import { ANCHORS } from '../../core/pages/anchors';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { useUserMenu } from './useUserMenu';

/** The user's picture, which opens the account menu. */
export function AccountMenu() {
  const { t } = useTranslation('home');
  const label = t('Open account menu');
  const [isOpen, setIsOpen] = useState(false);
  return (
    <ActionMenuDropdown
      menuId="user-menu"
      trigger={['click']}
      placement="bottomRight"
      items={show => <AccountEntries>{show}</AccountEntries>}
      onOpenChange={setIsOpen}
    >
      <button
        type="button"
        id={ANCHORS.profileButton}
        className="avatar-container"
        aria-label={label}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        title={label}
      >
        <ProfileAvatar size="small" disableImageUpload />
      </button>
    </ActionMenuDropdown>
  );
}

const AccountEntries = ({ children: show }: { children: ShowMenu }) => show(useUserMenu());
