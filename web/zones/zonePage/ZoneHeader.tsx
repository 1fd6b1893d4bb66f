/*
 * Draws the title of a zone's page twice: in a sticky bar and in the full header, both with the
 * zone's menu. The name in the full header is a button that opens the edit modal, provided that
 * the user has the permission.
 */
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { editZoneModalActions } from '../../core/modals/editZoneModalSlice';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { findLocationName, selectLocationNames } from '../../core/zones/zoneNames';
import type { Zone } from '../../core/zones/zoneTypes';
import type { PageHeaderRefs } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { ZoneMenuButton } from '../zoneMenu/ZoneMenuButton';

type ZoneHeaderProps = PageHeaderRefs & {
  zone: Zone;
};

/**
 * `containers` collects the props of `PageHeaderRefs`, which go to the sticky header unchanged.
 */
export function ZoneHeader({ zone, ...containers }: ZoneHeaderProps) {
  const { t } = useTranslation('order');
  const { zoneLabelCapitalized } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // The name is worked out inside the selector, so other changes in the store don't render the
  // header again.
  const locationName = useAppSelector(state => findLocationName(zone, selectLocationNames(state)));
  // One element used in two places; React mounts it twice, so each menu opens on its own.
  // `hideManageZone` drops the link to the page that the user is already on, and makes a deletion
  // leave it.
  const menu = <ZoneMenuButton zone={zone} label={t('More options for')} hideManageZone size={24} />;
  return (
    <>
      <StickyPageHeader color="#303030" activeHeider={260} hiddenContent {...containers}>
        <div className="zone-page-bar">
          <span>{zone.name}</span>
          {menu}
        </div>
      </StickyPageHeader>
      <header className="zone-page-head">
        <div className="zone-page-titles">
          <p>{zoneLabelCapitalized}</p>
          <h1>
            <button
              type="button"
              title={zone.name}
              onClick={() =>
                requirePermission('zone:edit', () => dispatch(editZoneModalActions.setZone({ zone })))
              }
            >
              {zone.name}
            </button>
          </h1>
          <p>{locationName}</p>
        </div>
        {menu}
      </header>
    </>
  );
}
