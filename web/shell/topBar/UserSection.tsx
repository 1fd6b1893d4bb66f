import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { useImpersonation } from '../../core/auth/impersonation';
import { formatFullName } from '../../core/auth/userRules';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { LoginButton } from '../../kit/buttons/LoginButton';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { uiActions } from '../../core/ui/uiActions';
import { nameZone, selectIsAtHeadOffice, selectLocationNames } from '../../core/zones/zoneNames';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { loadedComponent } from '../loadedPage';
import { lazy, preload } from '../modules';
import './UserSection.css';

const AccountMenu = loadedComponent(preload(lazy(() => import('./AccountMenu'), 'AccountMenu')), {
  whileLoading: <span className="avatar-container" />,
  isQuiet: true,
});
const LoggedOutPrompt = loadedComponent(
  lazy(() => import('./LoggedOutPrompt'), 'LoggedOutPrompt'),
  { whileLoading: <LoginButton />, isQuiet: true },
);

export function UserSection() {
  const isSignedIn = useAppSelector(({ auth }) => Boolean(auth.user));
  return <div className="user-section">{isSignedIn ? <SignedInUser /> : <LoggedOutPrompt />}</div>;
}

function SignedInUser() {
  const { t } = useTranslation('home');
  const dispatch = useAppDispatch();
  const name = useAppSelector(
    ({ auth: { user } }) => user?.company_name || formatFullName(user?.first_name, user?.last_name),
  );
  const isAtHeadOffice = useAppSelector(
    state => selectUser(state)?.role === 'brand-admin' && selectIsAtHeadOffice(state),
  );
  const zone = useAppSelector(state => {
    const current = selectCurrentZone(state);
    return current && nameZone(current, selectLocationNames(state));
  });
  const { isAdminImpersonating, isBrandAdminImpersonating } = useImpersonation();
  const isImpersonating = isAdminImpersonating || isBrandAdminImpersonating;
  const isPhone = useIsWindowUpTo('phone');
  return (
    <>
      <div className="user-text">
        <div className={`user-name ${isImpersonating ? 'is-acting' : ''}`}>
          {isImpersonating && <span className="acting-tag">{t('Impersonating')}</span>}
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
