/*
 * Draws locations as pins on a `WorldMap`, in two forms that both derive view and pins from
 * coordinates with the helpers of `mapView`. `LocationMap` takes its locations from the store,
 * adds a note if some have no pin, and shows a tooltip with name and number of zones. The pin
 * events of the map start and end that tooltip through `useHint`, which moves it with the pointer
 * in between. `SimpleLocationMap` gets a single place through its props and has neither note nor
 * tooltip.
 */
import { memo, useEffect, useMemo, useRef, useState, type PointerEvent } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { selectLocationsWithZones } from '../../core/locations/locationsSelectors';
import { locationsPath } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { WarningIcon } from '../../kit/icons/signIcons';
import { fitMapToLocations, readCoordinates } from './mapView';
import { WorldMap } from './WorldMap';
import './LocationMap.css';

/** How long a tooltip stays after the pointer has left its pin, so that it doesn't flicker between two pins. */
const HIDE_DELAY_MS = 100;

/**
 * `id` is that of the location and its pin; `x` and `y` are the pointer's position in the
 * viewport.
 */
type Hint = { id: string; x: number; y: number };

type LocationMapProps = { selectedLocation?: string | null };

/** A map of all locations, or of the selected one. */
export const LocationMap = memo(function LocationMap({ selectedLocation }: LocationMapProps) {
  const { t } = useTranslation('dashboard');
  const { nouns, locationPhraseOptions, getZoneLabel } = useLabelPreferences();
  const navigate = useNavigate();
  const words = useAppSelector(selectUser)?.labelPreferences;
  const all = useAppSelector(selectLocationsWithZones);
  // While a tooltip is shown, each pointer move renders this component. The memo keeps the list
  // the same meanwhile, and with it the pins and the view that are computed from it.
  const locations = useMemo(
    () => (selectedLocation ? all.filter(({ id }) => id === selectedLocation) : all),
    [all, selectedLocation],
  );
  const pins = useMemo(
    () =>
      locations.flatMap(location => {
        // A location without readable coordinates adds no pin. With 5 locations and 4 pins, the
        // shorter list brings up the note on the map.
        const point = readCoordinates(location);
        return point ? [{ id: location.id, point, name: location.location_name }] : [];
      }),
    [locations],
  );
  const view = useMemo(() => fitMapToLocations(locations), [locations]);
  const { hint, show, hide } = useHint();
  // Looked up in the current list on each render, so the tooltip goes away with its location. A
  // location without a name gets none.
  const hinted = locations.find(({ id, location_name }) => id === hint?.id && location_name);
  const zoneCount = hinted?.zones.length ?? 0;
  return (
    <section className="location-map">
      <h3>{t('locationMapTitle', nouns)}</h3>
      <WorldMap
        view={view}
        pins={pins}
        onPinEnter={show}
        onPinLeave={hide}
        texts={{ zoomIn: t('Zoom in'), zoomOut: t('Zoom out') }}
      >
        {pins.length < locations.length && (
          <div className="location-map-note">
            <WarningIcon />
            <strong>{t('incompleteLocationsTitle', locationPhraseOptions)}</strong>
            <span>{t('incompleteLocationsTip', nouns)}</span>
            <WhiteButton
              size="small"
              title={t('Complete addresses')}
              onClick={() => void navigate(locationsPath(words))}
            />
          </div>
        )}
      </WorldMap>
      {hint &&
        hinted &&
        createPortal(
          <div className="location-map-hint" role="tooltip" style={{ left: hint.x, top: hint.y }}>
            <strong>{hinted.location_name}</strong>
            {`${zoneCount} ${getZoneLabel(zoneCount)}`}
          </div>,
          document.body,
        )}
    </section>
  );
});

/** A tooltip that follows the pointer. */
function useHint() {
  const [hint, setHint] = useState<Hint | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Stops a hide that is still waiting when the map is unmounted.
  useEffect(() => () => clearTimeout(timer.current), []);
  // The effect depends on this flag and not on `hint`, which changes with every move; so the
  // listener is added once each time a tooltip appears.
  const isShown = hint !== null;
  useEffect(() => {
    if (!isShown) return undefined;
    // `before &&` leaves null as it is, so a move that arrives after the hiding can't create a
    // hint without an id.
    const follow = ({ clientX, clientY }: globalThis.PointerEvent) =>
      setHint(before => before && { ...before, x: clientX, y: clientY });
    // On the window, because the tooltip still follows during the delay after the pointer has left
    // the pin.
    addEventListener('pointermove', follow);
    return () => removeEventListener('pointermove', follow);
  }, [isShown]);
  return {
    hint,
    show: (id: string, { clientX, clientY }: PointerEvent) => {
      // Without this, the hide that the previous pin has started would remove the new tooltip
      // within 100 ms.
      clearTimeout(timer.current);
      setHint({ id, x: clientX, y: clientY });
    },
    hide: () => {
      // The timer passes the `null` on to `setHint` when the delay is over.
      timer.current = setTimeout(setHint, HIDE_DELAY_MS, null);
    },
  };
}

type SimpleLocationMapProps = { lat?: number; lng?: number };

/** A map of one location, or of the world if there are no coordinates. */
export const SimpleLocationMap = memo(function SimpleLocationMap({ lat, lng }: SimpleLocationMapProps) {
  const { t } = useTranslation('dashboard');
  // Shaped like a location, so that the same helpers accept it. It depends on the two numbers, so
  // the view is only computed again when one of them changes.
  const places = useMemo(() => [{ company_address: { lat, lng } }], [lat, lng]);
  const view = useMemo(() => fitMapToLocations(places), [places]);
  // A constant id will do, as there is at most one pin and no pointer handler that would receive
  // it.
  const pins = useMemo(() => {
    const point = places[0] && readCoordinates(places[0]);
    return point ? [{ id: 'place', point }] : [];
  }, [places]);
  return <WorldMap view={view} pins={pins} texts={{ zoomIn: t('Zoom in'), zoomOut: t('Zoom out') }} />;
});
