import { Dropdown } from 'antd';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ProfileAvatar } from '../../account/profile/ProfileAvatar';
import { ANCHORS } from '../../core/anchors';
import { ChevronRightIcon } from '../../kit/icons/signIcons';
import { keepKeyInMenu } from '../../kit/menus/menuKeys';
import { MenuShade } from '../../kit/menus/MenuShade';
import { useUserMenu } from './useUserMenu';

/** A phone has no room beside the menu: the next one then lies over it. */
const SUBMENU_PLACES = {
  rightTop: { points: ['tl', 'tr'], overflow: { adjustX: true, adjustY: true, shiftX: true } },
};

/** The user's picture and what a press on it offers. */
export function AccountMenu() {
  const { t } = useTranslation('home');
  const items = useUserMenu();
  const button = useRef<HTMLButtonElement>(null);
  const label = t('Open account menu');
  const [isOpen, setIsOpen] = useState(false);
  const follow = (opens: boolean) => {
    setIsOpen(opens);
    if (!opens) button.current?.focus();
  };
  return (
    <>
      {isOpen && <MenuShade onClose={() => follow(false)} />}
      <Dropdown
        open={isOpen}
        autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the arrow keys belong to an open menu
        trigger={['click']}
        placement="bottomRight"
        destroyOnHidden // an open submenu would outlast it
        menu={{
          id: 'user-menu',
          items,
          expandIcon: <ChevronRightIcon size={14} />,
          builtinPlacements: SUBMENU_PLACES,
          onKeyDown: keepKeyInMenu,
        }}
        onOpenChange={follow}
      >
        <button
          ref={button}
          type="button"
          id={ANCHORS.profileButton}
          className="avatar-container"
          aria-label={label}
          aria-haspopup="menu"
          title={label}
        >
          <ProfileAvatar size="small" disableImageUpload />
        </button>
      </Dropdown>
    </>
  );
}
