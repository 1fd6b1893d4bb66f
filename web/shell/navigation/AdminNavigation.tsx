import { memo } from 'react';
import { useIsOffline } from '../../core/service/network';
import { NavigationList } from './NavigationList';
import { useNavigationEntries } from './useNavigationEntries';

/** The lower part of the sidebar for brand admins. */
export const BrandAdminNavigation = memo(function BrandAdminNavigation() {
  const isOffline = useIsOffline();
  const entries = useNavigationEntries();
  if (isOffline) return null;
  const { brandLibrary, history, alerts, account, permissions, support, download, logout } = entries;
  return (
    <>
      <NavigationList id="brand-library-navigation" entries={[brandLibrary, history, alerts]} />
      <NavigationList id="account-navigation" entries={[account, permissions]} />
      <NavigationList id="logout-navigation" entries={[support, download, logout]} />
    </>
  );
});

/** The sidebar of resellers, who manage other accounts. */
export const ResellerNavigation = memo(function ResellerNavigation() {
  const isOffline = useIsOffline();
  const entries = useNavigationEntries();
  if (isOffline) return null;
  const { customers, browse, create, brandLibrary, account, support, download, logout } = entries;
  const music = [customers, browse, create, entries.import, brandLibrary];
  return (
    <>
      <NavigationList
        id="brand-library-navigation"
        entries={music.map(entry => ({ ...entry, visible: true }))}
      />
      <NavigationList id="account-navigation" entries={[account]} />
      <NavigationList id="logout-navigation" entries={[support, download, logout]} />
    </>
  );
});
