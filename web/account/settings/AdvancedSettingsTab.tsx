/*
 * Puts together the advanced settings and decides who sees which part. The organizational model is
 * there for everybody, the crossfade depends on a permission, and the demotion is for brand
 * admins. Both conditions come from the store, so a section appears or goes as soon as the user's
 * rights change there.
 */
import { Button } from 'antd';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { isGranted } from '../../core/auth/permissions';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { SettingsSection } from '../../kit/pageParts/SettingsSection';
import { CrossfadeSection } from './CrossfadeSection';
import { OrganizationalModelSection } from './OrganizationalModelSection';

export function AdvancedSettingsTab() {
  const mayEditCrossfade = useAppSelector(({ auth }) => isGranted(auth.user, 'crossfade:edit'));
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  return (
    <>
      <OrganizationalModelSection />
      {mayEditCrossfade && <CrossfadeSection />}
      {isBrandAdmin && <DemoteSection />}
    </>
  );
}

/**
 * The button demotes nobody by itself: it only sets the flag in the store that opens
 * `DemoteModal`, where the user has to confirm.
 */
function DemoteSection() {
  const { t } = useTranslation('account');
  const dispatch = useAppDispatch();
  return (
    <SettingsSection title={t('demoteSectionTitle')} collapsible={false}>
      <div className="settings-box settings-row" style={{ flexWrap: 'wrap' }}>
        <p style={{ flex: '1 1 200px' }}>{t('demoteSectionDescription')}</p>
        <Button danger onClick={() => dispatch(uiActions.openDemoteModal())}>
          {t('demoteButton')}
        </Button>
      </div>
    </SettingsSection>
  );
}
