import { LayoutModals, GlobalUserModals } from './ModalHosts';
import { useOnboardingGuideRefresh } from './useOnboardingGuideRefresh';

/** The signed-in frame: a module of its own, fetched once a user is known. */
export function AppLayout() {
  useOnboardingGuideRefresh();
  return (
    <>
      <LayoutModals />
      <main id="main-content" className="main-container" />
      <GlobalUserModals />
    </>
  );
}
