/*
 * Draws the account page: the profile header, a menu of tabs and the content of the chosen tab.
 * `useAccountTab` supplies the tabs that this user may see, the current one and the function that
 * switches. The tab's key then selects the component from `CONTENT` and the label from `names`.
 */
import { useRef, type ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUserId } from '../../core/auth/authSelectors';
import { isStoreBuild } from '../../core/config';
import { leavePage } from '../../core/pages/unsavedWork';
import { useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { SectionMenu } from '../../kit/pageParts/SectionMenu';
import { BillingAddressTab } from '../billing/BillingAddressTab';
import { BusinessDetailsTab } from '../details/BusinessDetailsTab';
import { PrivacyTab } from '../privacy/PrivacyTab';
import { ProfileHeader } from '../profile/ProfileHeader';
import { AdvancedSettingsTab } from '../settings/AdvancedSettingsTab';
import { LanguageTab } from '../settings/LanguageTab';
import { SubscriptionTab } from '../subscription/SubscriptionTab';
import type { AccountTab } from './accountTabs';
import { useAccountTab } from './useAccountTab';
import './Account.css';

/**
 * Holds every tab, also those that the current user doesn't get: `getAccountTabs` decides that.
 * The `Record` type makes the compiler demand an entry for each new tab.
 */
const CONTENT: Record<AccountTab, ComponentType> = {
  business: BusinessDetailsTab,
  'billing-address': BillingAddressTab,
  language: LanguageTab,
  privacy: PrivacyTab,
  subscription: SubscriptionTab,
  advanced: AdvancedSettingsTab,
};

/** The user's own settings. */
export function Account({ container }: PageProps) {
  const { t } = useTranslation(['account', 'home']);
  const page = useRef<HTMLElement>(null);
  const userId = useAppSelector(selectUserId);
  const { tabs, tab, show } = useAccountTab();
  // Stands after the hooks, because React needs the same hooks in each render, with or without a
  // user.
  if (!userId) return null;

  // Built while rendering, so that the labels follow the current language. In a store build, the
  // label of the subscription tab doesn't mention billing.
  const names: Record<AccountTab, string> = {
    business: t('Business details'),
    'billing-address': t('Billing address'),
    language: t('Language'),
    privacy: t('LoginPrivacyLabel'),
    subscription: t(isStoreBuild() ? 'Account Settings' : 'Account & Billing', { ns: 'home' }),
    advanced: t('Advanced settings'),
  };
  // The switch is passed as a callback, so tab and scroll position stay as they are until
  // `leavePage` runs it.
  const change = (next: AccountTab) =>
    leavePage(() => {
      show(next);
      // The new tab starts at the top instead of the old tab's scroll position. Without a
      // container, nothing is scrolled.
      container?.current?.scrollTo({ top: 0 });
    });
  // The capital letter matters: JSX would take a lower-case name for an HTML element.
  const Content = CONTENT[tab];
  return (
    <section ref={page} className="account-page">
      <ProfileHeader key={userId} color="#303030" container={container} sectionContainer={page} />
      <div className="sectioned-body">
        <SectionMenu sections={tabs.map(key => ({ key, label: names[key] }))} value={tab} onChange={change} />
        <div>
          {/* `userId` is in the key, so that nobody sees what another user has typed. */}
          <Content key={`${userId} ${tab}`} />
        </div>
      </div>
    </section>
  );
}
