/*
 * Draws the top of the profile page: a sticky bar with the account's name, and below it the large
 * header with avatar and name on a gradient of the given color. Both show the same name from the
 * store.
 */
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { nameAccount } from '../../core/auth/userRules';
import { useAppSelector } from '../../core/store/hooks';
import type { PageHeaderRefs } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { ProfileAvatar } from './ProfileAvatar';
import './ProfileHeader.css';

type ProfileHeaderProps = PageHeaderRefs & { color: string };

/**
 * Everything except `color` is passed on untouched to the sticky header.
 */
export function ProfileHeader({ color, ...containers }: ProfileHeaderProps) {
  const { t } = useTranslation('profile');
  // The selector returns a string, so the header is drawn again only if the name itself changes,
  // not with each change of the user record. Without a user the name is empty.
  const name = useAppSelector(state => {
    const user = selectUser(state);
    return user ? nameAccount(user) : '';
  });
  return (
    <>
      <StickyPageHeader color={color} hiddenContent {...containers}>
        <div className="profile-header-bar">{name}</div>
      </StickyPageHeader>
      <header className="profile-header" style={{ background: `linear-gradient(transparent, ${color} 90%)` }}>
        <ProfileAvatar />
        <div>
          <h1>{name}</h1>
          <p>{t('Profile')}</p>
        </div>
      </header>
    </>
  );
}
