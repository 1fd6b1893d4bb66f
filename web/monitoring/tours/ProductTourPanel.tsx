/*
 * Runs the product tour: picks the steps for the given tour name, prepares the page behind them
 * and leaves display and anchoring to `AnchoredTour`. `useSteps` rebuilds the steps on each render
 * from the window width, the player, the zones and the user's rights, so they can change while the
 * tour is open. The panel therefore stores just the chosen index and derives the shown one from
 * it.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useIsReseller } from '../../core/auth/impersonation';
import { selectMayAddLocations } from '../../core/auth/permissions';
import { useLabelPreferences } from '../../core/labels';
import { locationsPath, zonePath } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { selectZones } from '../../core/zones/zonesSelectors';
import { useIsNarrowScreen } from '../../kit/screen/windowWidth';
import { buildAdminTour } from './adminTour';
import { AnchoredTour } from './AnchoredTour';
import type { TourName } from './ProductTour';
import { buildWebTour } from './webTour';

type ProductTourPanelProps = { name: TourName; onClose: () => void };

export function ProductTourPanel({ name, onClose }: ProductTourPanelProps) {
  const dispatch = useAppDispatch();
  const isNarrow = useIsNarrowScreen();
  const steps = useSteps(name, isNarrow);
  const [chosen, setChosen] = useState(0);
  // In a narrow window the tour has fewer steps, and the user may make the window narrower at any time.
  const current = Math.min(chosen, steps.length - 1);

  // Runs on opening and again whenever `isNarrow` changes, so widening the window also opens the
  // library. In a narrow window the library is left as it is.
  useEffect(() => {
    if (!isNarrow) dispatch(uiActions.openLibrary());
    dispatch(uiActions.collapseZones());
    dispatch(uiActions.collapseQueue());
  }, [dispatch, isNarrow]);

  // The callback of the step being left runs before the index changes. The comparison uses the
  // clamped `current`, not `chosen`: with `chosen` 5 and four steps left, step 3 is shown, and
  // going to 2 counts as back.
  const goTo = (index: number) => {
    if (index > current) steps[current]?.beforeNext?.();
    else steps[current]?.beforeBack?.();
    setChosen(index);
  };
  return (
    <AnchoredTour
      className="product-tour"
      type="primary"
      zIndex={1150}
      disabledInteraction
      steps={steps}
      current={current}
      onChange={goTo}
      onClose={onClose}
    />
  );
}

function useSteps(name: TourName, isNarrow: boolean) {
  const { t } = useTranslation('tour');
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const { nouns } = useLabelPreferences();
  const hasTrack = useAppSelector(({ player }) => player.currentTrack !== null);
  const hasQueue = useAppSelector(({ player }) => player.queue.length > 0);
  const firstZoneId = useAppSelector(state => selectZones(state)[0]?.id);
  const labels = useAppSelector(state => selectUser(state)?.labelPreferences);
  const isReseller = useIsReseller();
  const mayAddLocations = useAppSelector(selectMayAddLocations);

  const say = (key: string) => t(key, nouns);
  const locations = locationsPath(labels);
  const steps =
    name === 'web'
      ? buildWebTour({
          say,
          dispatch,
          isNarrow,
          hasTrack,
          hasQueue,
          mayAddLocations,
          openLocations: () => void navigate(locations),
          // Without any zone there is no zone page to open, so the locations page takes its place.
          openZone: () => void navigate(firstZoneId ? zonePath(labels, firstZoneId) : locations),
        })
      : buildAdminTour(say, isReseller);
  // The labels depend on the position in the finished list, so the last step says finish whichever
  // steps the builder left out.
  return steps.map((step, index) => ({
    ...step,
    nextButtonProps: { children: say(index === steps.length - 1 ? 'TOUR_FINISH' : 'TOUR_NEXT') },
    prevButtonProps: { children: say('TOUR_PREVIOUS') },
  }));
}
