import { Dropdown } from 'antd';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ANCHORS } from '../../core/anchors';
import { formatFullName } from '../../core/auth/userRules';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { LoginButton } from '../../kit/base/buttons/LoginButton';
import { ZonesIcon } from '../../kit/base/icons/navigationIcons';
import { CaretDownIcon, ChevronRightIcon } from '../../kit/base/icons/signIcons';
import { keepKeyInMenu } from '../../kit/base/menus/menuKeys';
import { MenuShade } from '../../kit/base/menus/MenuShade';
import { useIsUpTo } from '../../kit/base/screen/windowWidth';
import { useActingAs } from '../../core/auth/actingAs';
import { loadedComponent } from '../loadedPage';
import { early, lazy } from '../modules';
import { LoggedOutPrompt } from './LoggedOutPrompt';
import { useUserMenu } from './useUserMenu';
import './UserSection.css';

const ProfileAvatar = loadedComponent(
  early(lazy(() => import('../../account/profile/ProfileAvatar'), 'ProfileAvatar')),
  { isQuiet: true },
);

export function UserSection() {
  const isSignedIn = useAppSelector(({ auth }) => Boolean(auth.user));
  return (
    <div className="user-section">
      {isSignedIn ? (
        <SignedInUser />
      ) : (
        <LoggedOutPrompt>
          <LoginButton />
        </LoggedOutPrompt>
      )}
    </div>
  );
}

function SignedInUser() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const name = useAppSelector(
    ({ auth: { user } }) => user?.company_name || formatFullName(user?.first_name, user?.last_name),
  );
  const isAtHeadOffice = useAppSelector(({ auth }) => auth.user?.role === 'brand-admin');
  const zone = useAppSelector(({ zones }) => zones.currentZone?.name ?? '');
  const { isAdminActing, isBrandAdminActing } = useActingAs();
  const isActing = isAdminActing || isBrandAdminActing;
  const isPhone = useIsUpTo('phone');
  return (
    <>
      <div className="user-text">
        <div className={`user-name ${isActing ? 'is-acting' : ''}`}>
          {isActing && <span className="acting-tag">{t('Impersonating')}</span>}
          <span className="user-name-text" title={name}>
            {name}
          </span>
        </div>
        {!isAtHeadOffice && zone && (
          <button
            type="button"
            className="zone-name"
            title={zone}
            onClick={() => dispatch(uiActions.toggleZones())}
          >
            {isPhone && <ZonesIcon size={16} />}
            <span>{zone}</span>
            {isPhone && <CaretDownIcon size={14} />}
          </button>
        )}
      </div>
      <AccountMenu />
    </>
  );
}

/** A phone has no room beside the menu: the next one then lies over it. */
const SUBMENU_PLACES = {
  rightTop: { points: ['tl', 'tr'], overflow: { adjustX: true, adjustY: true, shiftX: true } },
};

function AccountMenu() {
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
