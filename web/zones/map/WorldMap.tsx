/*
 * Draws land and pins in the Mercator projection as an SVG that can be dragged and zoomed. The
 * projection depends on `view` alone and turns coordinates into map units; zoom and pan are
 * applied afterwards as a transform of the whole group, so dragging doesn't compute the coasts
 * again. `useZoomAndPan` owns that state and supplies the pointer handlers, while `useLand` brings
 * in the shapes after the mount.
 */
import { geoMercator, geoPath, type GeoPermissibleObjects } from 'd3-geo';
import {
  useEffect,
  useEffectEvent,
  useId,
  useMemo,
  useRef,
  useState,
  type PointerEvent,
  type ReactNode,
  type RefObject,
} from 'react';
import { feature } from 'topojson-client';
import { IconButton } from '../../kit/buttons/IconButton';
import { MinusIcon, PlusIcon } from '../../kit/icons/actionIcons';
import { loadModule } from '../../texts/loadModule';
import { MAP_HEIGHT, MAP_WIDTH, type MapView } from './mapView';
import './WorldMap.css';

/**
 * From level 1, the buttons reach 0.5, 1, 1.5 and 2. The wheel also stops in between, and
 * `clampZoom` keeps both within the limits.
 */
const MIN_ZOOM = 0.5;
const MAX_ZOOM = 2;
const ZOOM_STEP = 0.5;

/** Land outside of this area is left out: nobody drags the map that far. */
const CLIP: [[number, number], [number, number]] = [
  [-2 * MAP_WIDTH, -2 * MAP_HEIGHT],
  [3 * MAP_WIDTH, 3 * MAP_HEIGHT],
];

/**
 * The tip is at 0 0 and the body lies above it, so moving the path to a projected point puts the
 * tip on the place.
 */
const PIN =
  'M0 0C-3-5.5-11-12-11-19.5a11 11 0 0 1 22 0C11-12 3-5.5 0 0zM0-15.25a4.25 4.25 0 1 0 0-8.5 4.25 4.25 0 0 0 0 8.5z';

type MapPin = { id: string; point: [number, number]; name?: string };

type WorldMapProps = {
  view: MapView;
  pins: readonly MapPin[];
  onPinEnter?: (id: string, event: PointerEvent) => void;
  onPinLeave?: () => void;
  texts: { zoomIn: string; zoomOut: string };
  /** Rendered on top of the map. */
  children?: ReactNode;
};

/** A world map with pins. Users can drag and zoom it. */
export function WorldMap({ view, pins, onPinEnter, onPinLeave, texts, children }: WorldMapProps) {
  const { scale, center } = view;
  // Taken apart into numbers, so that the memo and the key below compare values: a new `view`
  // object with the same numbers changes nothing.
  const [lng, lat] = center;
  const land = useLand();
  // `url(#...)` finds an id in the whole document, so each map needs a pattern id of its own.
  const dots = useId();
  const svg = useRef<SVGSVGElement>(null);
  const { zoom, setZoom, pan, dragHandlers } = useZoomAndPan(svg, `${scale} ${lng} ${lat}`);

  const projection = useMemo(
    () =>
      geoMercator()
        .scale(scale)
        .center([lng, lat])
        .translate([MAP_WIDTH / 2, MAP_HEIGHT / 2])
        .clipExtent(CLIP),
    [scale, lng, lat],
  );
  // One decimal per coordinate keeps the path string short. Until the land is loaded, the path is
  // empty.
  const coasts = useMemo(() => (land ? (geoPath(projection).digits(1)(land) ?? '') : ''), [land, projection]);
  // Scaling starts from the top left corner, so this offset holds the middle in place. At zoom 2
  // without pan, `left` is -MAP_WIDTH / 2, and the middle lands at 2 * MAP_WIDTH / 2 - MAP_WIDTH /
  // 2, where it was.
  const left = (MAP_WIDTH / 2) * (1 - zoom) + pan.x;
  const top = (MAP_HEIGHT / 2) * (1 - zoom) + pan.y;
  return (
    <div className="world-map">
      <svg ref={svg} viewBox={`0 0 ${MAP_WIDTH} ${MAP_HEIGHT}`} {...dragHandlers}>
        <pattern id={dots} width="4" height="4" patternUnits="userSpaceOnUse">
          <circle cx="2" cy="2" r=".5" />
        </pattern>
        <g transform={`translate(${left} ${top}) scale(${zoom})`}>
          <path className="world-map-land" d={coasts} fill={`url(#${dots})`} />
          {pins.map(({ id, point, name }) => {
            // The pin's own scale of 1.15 / zoom cancels the zoom of the group around it: at zoom
            // 2 it is 0.575, and doubled again 1.15. Pins thus keep their size at every level.
            const [x, y] = projection(point) ?? [0, 0];
            return (
              <g
                key={id}
                className="world-map-pin"
                role={name ? 'img' : undefined}
                aria-label={name}
                transform={`translate(${x} ${y}) scale(${1.15 / zoom})`}
                onPointerEnter={event => onPinEnter?.(id, event)}
                onPointerLeave={onPinLeave}
              >
                <path d={PIN} />
                {/* Fills the hole in the pin, so that it reacts to the pointer, too. */}
                <circle cy="-19.5" r="5" />
              </g>
            );
          })}
        </g>
      </svg>
      <div className="world-map-zoom" data-each-click>
        <IconButton
          label={texts.zoomIn}
          icon={<PlusIcon size={18} />}
          disabled={zoom >= MAX_ZOOM}
          onClick={() => setZoom(zoom + ZOOM_STEP)}
        />
        <IconButton
          label={texts.zoomOut}
          icon={<MinusIcon size={18} />}
          disabled={zoom <= MIN_ZOOM}
          onClick={() => setZoom(zoom - ZOOM_STEP)}
        />
      </div>
      {children}
    </div>
  );
}

/** Loads the shapes of the countries. Without them, the map still shows the pins. */
function useLand() {
  const [land, setLand] = useState<GeoPermissibleObjects>();
  useEffect(() => {
    let isWanted = true;
    loadModule(() => import('virtual:countries')).then(
      ({ default: topology }) => isWanted && setLand(feature(topology, topology.objects.countries)),
      () => {},
    );
    // If the map is unmounted during loading, the shapes that arrive later are ignored.
    return () => {
      isWanted = false;
    };
  }, []);
  return land;
}

const clampZoom = (level: number) => Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, level));

const CENTRED = { x: 0, y: 0 };

/** Zoom level and position of the map. A new zoom level or another view centres it again. */
function useZoomAndPan(svg: RefObject<SVGSVGElement | null>, viewKey: string) {
  const [{ zoom, pan }, setPlace] = useState({ zoom: 1, pan: CENTRED });
  const [shownKey, setShownKey] = useState(viewKey);
  // Set while rendering and not in an effect: React renders again right away, before the new view
  // could appear with the old pan. Storing the key ends the repetition. The zoom level is kept.
  if (shownKey !== viewKey) {
    setShownKey(viewKey);
    setPlace({ zoom, pan: CENTRED });
  }
  const setZoom = (level: number) => setPlace({ zoom: clampZoom(level), pan: CENTRED });

  // An effect event sees the zoom of the latest render, so the listener below needn't be replaced
  // when the level changes.
  const zoomByWheel = useEffectEvent((event: WheelEvent) => {
    // Equal turns of the wheel multiply the level by equal factors: a `deltaY` of -400 doubles it,
    // one of 400 halves it.
    const next = clampZoom(zoom * 2 ** (-event.deltaY / 400));
    if (next === zoom) return; // at the last zoom level, the wheel scrolls the page
    event.preventDefault();
    setZoom(next);
  });
  useEffect(() => {
    const element = svg.current;
    const listen = (event: WheelEvent) => zoomByWheel(event);
    // Added by hand, because React registers its wheel listeners as passive, and `preventDefault`
    // has no effect in those.
    element?.addEventListener('wheel', listen, { passive: false });
    return () => element?.removeEventListener('wheel', listen);
  }, [svg]);

  const drag = (event: PointerEvent) => {
    // `buttons` is 1 while the primary button alone is held; other moves just pass over the map.
    if (event.buttons !== 1 || !svg.current) return;
    // Screen pixels per map unit. With a factor of 2, 60 pixels become 30 units, so the map stays
    // under the pointer. A missing matrix or a factor of 0 counts as 1, which avoids a division by
    // zero.
    const unit = svg.current.getScreenCTM()?.a || 1;
    const { movementX, movementY } = event;
    // Several moves can arrive before the next render, so each one adds to the latest place and
    // not to the rendered one.
    setPlace(before => ({
      zoom: before.zoom,
      pan: { x: before.pan.x + movementX / unit, y: before.pan.y + movementY / unit },
    }));
  };
  const dragHandlers = {
    // With the capture, a drag goes on when the pointer leaves the map.
    onPointerDown: (event: PointerEvent) => event.currentTarget.setPointerCapture(event.pointerId),
    onPointerMove: drag,
  };
  return { zoom, setZoom, pan, dragHandlers };
}
