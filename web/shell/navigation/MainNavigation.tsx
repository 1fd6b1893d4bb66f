import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { ANCHORS } from '../../core/pages/anchors';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { NavigationList } from './NavigationList';
import { useNavigationEntries } from './useNavigationEntries';

export const MainNavigation = memo(function MainNavigation() {
  const { t } = useTranslation('navbar');
  const isOffline = useIsOffline();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const entries = useNavigationEntries();
  const { home, guide, browse, create, locations, history } = entries;
  const online = [guide, browse, create, entries.import, locations, ...(isBrandAdmin ? [] : [history])];
  return (
    <NavigationList
      id={ANCHORS.mainNavigation}
      landmark={t('Main navigation')}
      entries={isOffline ? [home] : [home, ...online]}
    />
  );
});
