/*
 * Shows a single-step tour beside the zones list to users who have other zones to switch to.
 * `useStart` checks role, zones and earlier showings, waits for the list and sets a flag in the
 * store. The component renders the tour from that flag and clears it when the list is collapsed or
 * the billing dialog opens. Both buttons close the tour, and one of them also records a dismissal
 * for the user.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { isImpersonating } from '../../core/auth/impersonation';
import { useLabelPreferences } from '../../core/labels';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { RootState } from '../../core/store/rootState';
import { uiActions } from '../../core/ui/uiActions';
import { selectCurrentZone, selectOtherZones, selectZones } from '../../core/zones/zonesSelectors';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { ZonesSectionIcon } from '../../kit/icons/packageIcons';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { AnchoredTour } from './AnchoredTour';
import { awaitAnchor } from './awaitAnchor';
import { dismissZoneSelectionTour, isZoneSelectionTourDismissed, openedTours } from './tourDismissals';
import { TourLine } from './TourLine';

const LIST = `#${ANCHORS.zonesListContainer}`;
const POLLING = { everyMs: 100, maxChecks: 6 };

/** Points to the list of zones in which users switch to another one. */
export function ZoneSelectionTour() {
  const { t } = useTranslation('playingBar');
  const dispatch = useAppDispatch();
  const isPhone = useIsMobile();
  const userId = useAppSelector(selectUserId);
  const isOpen = useAppSelector(({ ui }) => ui.zoneSelectionTourOpen);
  /** The dialog about a missing billing address opens a little later, and replaces this tour. */
  const isOver = useAppSelector(({ ui }) => ui.zonesCollapsed || ui.billingAddressModalOpen);
  const hasOthers = useAppSelector(state => selectOtherZones(state).length > 0);
  const currentName = useAppSelector(state => selectCurrentZone(state)?.name);
  const { nouns } = useLabelPreferences();
  useStart(isPhone);

  // Clears the flag instead of just hiding the tour, which would otherwise pop up again once the
  // list is expanded or the dialog closed.
  useEffect(() => {
    if (isOpen && isOver) dispatch(uiActions.closeZoneSelectionTour());
  }, [dispatch, isOpen, isOver]);

  // `isOver` is checked here as well, because the effect above runs after rendering and the tour
  // would still be drawn once. Having no other zones hides the tour but leaves the flag set.
  if (isPhone || !isOpen || isOver || !hasOthers) return null;
  const close = () => dispatch(uiActions.closeZoneSelectionTour());
  const dismiss = () => {
    if (userId) dismissZoneSelectionTour(userId);
    close();
  };
  const text = currentName ? (
    <>
      {t('Your current zone is', nouns)} <strong>{currentName}</strong>.
      <br />
      {t('Select any zone from the list below to switch playback to that zone.', nouns)}
    </>
  ) : (
    t('Select any zone from the list below to choose where you want to play.', nouns)
  );
  return (
    <AnchoredTour
      className="zone-selection-tour"
      current={0}
      steps={[
        {
          title: t('Want to play somewhere else?'),
          description: <TourLine icon={<ZonesSectionIcon size={40} />}>{text}</TourLine>,
          anchors: [LIST],
          placement: 'left',
        },
      ]}
      actionsRender={() => (
        <>
          <BaseButton size="small" title={t("Don't show again")} onClick={dismiss} />
          <WhiteButton size="small" title={t('Close')} onClick={close} />
        </>
      )}
      onClose={close}
    />
  );
}

/**
 * True if at least two zones share a location, since the set drops duplicates: places a, b, a give
 * 2 < 3, while a, b give 2 < 2 and no tour. Zones without a location all count as the same place.
 */
function hasZonesAtOnePlace(state: RootState) {
  const places = selectZones(state).map(({ locationId }) => locationId || '');
  return new Set(places).size < places.length;
}

function useStart(isPhone: boolean) {
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectUserId);
  const zoneCount = useAppSelector(state => selectZones(state).length);
  const otherCount = useAppSelector(state => selectOtherZones(state).length);
  // False while zones load, so the tour isn't judged by an incomplete list. When it turns false
  // during a wait, the effect below runs again and ends that wait.
  const isWanted = useAppSelector(state => {
    const role = selectUser(state)?.role;
    const { zones, ui } = state;
    const isBusy = zones.loading || ui.zonesCollapsed || ui.tourOpen;
    return !isBusy && (role === 'location' || role === 'location-admin') && hasZonesAtOnePlace(state);
  });

  // `zoneCount` isn't read in the effect. As a dependency it starts a new attempt when the number
  // of zones changes.
  useEffect(() => {
    if (!isWanted || isPhone || !userId || otherCount === 0 || isImpersonating()) return;
    if (isZoneSelectionTourDismissed(userId) || openedTours().has('zones')) return;
    // Unlike the device tour, this one makes no sense without its anchor. If the list doesn't
    // appear, nothing is noted in `openedTours`, so a later change of the dependencies can try
    // again.
    return awaitAnchor([LIST], POLLING, isThere => {
      if (!isThere) return;
      openedTours().add('zones');
      dispatch(uiActions.openZoneSelectionTour());
    });
  }, [dispatch, userId, isPhone, isWanted, zoneCount, otherCount]);
}
