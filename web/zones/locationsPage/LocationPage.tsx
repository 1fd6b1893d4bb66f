/*
 * Lays out the page of the locations: a header, optional main tabs and the content for the chosen
 * section and view mode. One hook supplies the state and the handlers, and the components below
 * receive them as props and report changes back through callbacks. The ref of the section is
 * created by that hook too, and is shared with the sticky header.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppSelector } from '../../core/store/hooks';
import { InfoTip } from '../../kit/hints/InfoTip';
import type { PageHeaderRefs, PageProps } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { LocationsMainTabs, type LocationsMainTabsProps } from './LocationsMainTabs';
import { LocationsPageMain } from './LocationsPageMain';
import type { LocationsSection } from './locationsSection';
import { useLocationsPage } from './useLocationsPage';
import './LocationPage.css';

/** The account's locations and their zones. */
export function LocationPage({ container }: PageProps) {
  // The single source for the section, the view mode and the counts. The tabs and the main content
  // get the same mainSection, so they can't disagree.
  const page = useLocationsPage();
  return (
    <section ref={page.sectionContainerRef} className="locations-page">
      <LocationsHeader container={container} sectionContainer={page.sectionContainerRef} />
      <LocationsPageBody
        withMainTabs={page.showNetworkTab}
        mainSection={page.mainSection}
        onMainSectionChange={page.setMainSection}
        pendingInvitationCount={page.pendingInvitationCount}
        showDiagramTab={page.showDiagramTab}
        diagramAvailable={page.diagramAvailable}
      >
        <LocationsPageMain
          showNetworkTab={page.showNetworkTab}
          mainSection={page.mainSection}
          viewMode={page.viewMode}
          onViewModeChange={page.handleViewModeChange}
          totalLocationsCount={page.totalLocationsCount}
          totalZonesCount={page.totalZonesCount}
        />
      </LocationsPageBody>
    </section>
  );
}

/**
 * Memoized because its props are only the two containers. Switching the section or the view mode
 * changes neither the section's ref nor the container by itself, so the header can be left alone.
 */
const LocationsHeader = memo(function LocationsHeader(containers: PageHeaderRefs) {
  const { t } = useTranslation('navbar');
  const { tLabel, locationPhraseOptions } = useLabelPreferences();
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Brand admins read the plural, all others the singular. The phrase options come from the label
  // preferences and are passed to the translation. The result is used for the sticky title and for
  // the heading, so both read the same.
  const title = t(isBrandAdmin ? 'My locations' : 'My location', locationPhraseOptions);
  return (
    <>
      <StickyPageHeader color="#303030" hiddenContent {...containers}>
        <div className="locations-sticky-title">{title}</div>
      </StickyPageHeader>
      <header className="locations-header">
        <h1>{title}</h1>
        <InfoTip
          size={18}
          text={tLabel(
            'Each of your site which broadcasts Orvalia is described here as a "location". In each location, you can define different music zones.',
          )}
        />
      </header>
    </>
  );
});

/**
 * Two of the props are picked from those of the tabs, so that their types follow when the tabs
 * change.
 */
type LocationsPageBodyProps = Pick<LocationsMainTabsProps, 'showDiagramTab' | 'diagramAvailable'> & {
  /**
   * Receives showNetworkTab from the page, so the whole tab bar depends on whether there is a
   * network tab.
   */
  withMainTabs: boolean;
  mainSection: LocationsSection;
  onMainSectionChange: (section: LocationsSection) => void;
  /**
   * Only shown by the tabs, so it is without effect when they are hidden.
   */
  pendingInvitationCount: number;
  children: ReactNode;
};

/**
 * Without the tabs, the content still sits in the same two wrappers, so the layout has one
 * structure in both cases.
 */
const LocationsPageBody = ({
  withMainTabs,
  mainSection,
  onMainSectionChange,
  pendingInvitationCount,
  showDiagramTab,
  diagramAvailable,
  children,
}: LocationsPageBodyProps) => (
  <div className="sectioned-body">
    {withMainTabs && (
      <LocationsMainTabs
        value={mainSection}
        onChange={onMainSectionChange}
        pendingCount={pendingInvitationCount}
        showDiagramTab={showDiagramTab}
        diagramAvailable={diagramAvailable}
      />
    )}
    <div className="locations-main">{children}</div>
  </div>
);
