/*
 * Builds the ordered steps of the web tour, and gives some of them callbacks that prepare the
 * screen for their neighbours. A step's beforeNext sets up the step after it and beforeBack the
 * one before it, so adding, removing or moving a step means checking the callbacks on both sides.
 * The options are read once, while the list is built: a later change of the track, the queue or
 * the window width needs a new list. Steps that don't apply are entered as false and dropped at
 * the end.
 */
import { ANCHOR_CLASSES, ANCHORS } from '../../core/pages/anchors';
import type { AppDispatch } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import {
  AddCircleIcon,
  AddIcon,
  AddToQueueIcon,
  BanIcon,
  HeartIcon,
  TrashIcon,
} from '../../kit/icons/actionIcons';
import { LibraryIcon, SearchIcon, StoreIcon, ZonesIcon } from '../../kit/icons/navigationIcons';
import { SyncIcon, ZonesSectionIcon } from '../../kit/icons/packageIcons';
import { QueueIcon } from '../../kit/icons/playerIcons';
import { byId, explain, profile, welcome, type ProductStep, type Say } from './productSteps';
import { TourLine } from './TourLine';

type WebTourOptions = {
  say: Say;
  dispatch: AppDispatch;
  /** In narrow windows, the panels on the right would cover the page, so the tour leaves them closed. */
  isNarrow: boolean;
  /**
   * Chooses the anchor of the step about likes and bans: the playing bar renders those buttons
   * only for a current track, so without one the step points at the whole bar.
   */
  hasTrack: boolean;
  /**
   * Without a queue, the step about the queue remains in wide windows, but points at the queue
   * button, and openQueue does nothing.
   */
  hasQueue: boolean;
  mayAddLocations: boolean;
  /**
   * Called on the way forward from the zones button or panel, and on the way back from the first
   * step about a zone's page.
   */
  openLocations: () => void;
  /**
   * Called when the user goes on from the ZONE_DETAIL step, and when they go back from the profile
   * step.
   */
  openZone: () => void;
};

/** Returns the steps of the tour, from the navigation and the player to the page of a zone. */
export function buildWebTour(options: WebTourOptions): ProductStep[] {
  const { say, dispatch, isNarrow, hasTrack, hasQueue, mayAddLocations, openLocations, openZone } = options;
  // Shared by the steps on both sides of the queue section. In narrow windows that section is left
  // out, so the two steps are neighbours and no panel may open between them.
  const openQueue = () => !isNarrow && hasQueue && dispatch(uiActions.openQueue());
  const openZones = () => dispatch(uiActions.openZones());
  /** Closes the right panel, and opens the library, which had collapsed to make room for it. */
  const closePanel = () => {
    // Both panels are collapsed, whichever was open, so the queue and zones sections can use the
    // same function in both directions.
    dispatch(uiActions.collapseQueue());
    dispatch(uiActions.collapseZones());
    dispatch(uiActions.openLibrary());
  };
  const zones = <ZonesIcon size={25} />;

  // Conditions sit at the place of the step, which keeps the order readable. A step next to a
  // conditional one has to prepare for either neighbour, as ZONES_BUTTON does with isNarrow.
  const steps: (ProductStep | false)[] = [
    welcome(say),
    { ...explain(say, 'NAVIGATION_SECTION'), anchors: byId('mainNavigation'), placement: 'right' },
    {
      ...explain(say, 'LIBRARY_SECTION', <LibraryIcon size={38} />),
      anchors: byId('yourLibrarySection'),
      placement: 'right',
    },
    { ...explain(say, 'SEARCH', <SearchIcon size={30} />), anchors: byId('searchInput') },
    {
      ...explain(say, 'PLAY_CONTROLS'),
      anchors: [`.${ANCHOR_CLASSES.playingBarCenter}`],
      placement: 'top',
    },
    {
      title: say('TOUR_LIKE_BAN_SECTION_TITLE'),
      description: (
        <>
          <TourLine icon={<HeartIcon size={20} />}>{say('TOUR_LIKE_SECTION_DESCRIPTION')}</TourLine>
          <TourLine icon={<BanIcon size={20} />}>{say('TOUR_BAN_SECTION_DESCRIPTION')}</TourLine>
          <TourLine>{say('TOUR_LIKE_BAN_SECTION_DESCRIPTION')}</TourLine>
        </>
      ),
      ...(hasTrack
        ? { anchors: byId('linkBanTrackButton'), placement: 'topRight' }
        : { anchors: [`.${ANCHOR_CLASSES.playingBarDesktop}`], placement: 'top' }),
    },
    {
      ...explain(say, 'QUEUE_BUTTON', <QueueIcon size={22} />),
      anchors: byId('playbackQueueButton'),
      beforeNext: openQueue,
    },
    !isNarrow && {
      title: say('TOUR_QUEUE_SECTION_TITLE'),
      description: (
        <>
          <TourLine icon={<AddToQueueIcon size={30} />}>{say('TOUR_QUEUE_SECTION_ADD_DESCRIPTION')}</TourLine>
          <TourLine icon={<TrashIcon size={25} />}>{say('TOUR_QUEUE_SECTION_REMOVE_DESCRIPTION')}</TourLine>
          <TourLine>{say('TOUR_QUEUE_SECTION_DESCRIPTION')}</TourLine>
        </>
      ),
      ...(hasQueue
        ? { anchors: byId('queueSection'), placement: 'left' }
        : { anchors: byId('playbackQueueButton'), placement: 'top' }),
      beforeBack: closePanel,
      beforeNext: closePanel,
    },
    {
      ...explain(say, 'ZONES_BUTTON', zones),
      anchors: byId('zonesButton'),
      beforeBack: openQueue,
      beforeNext: isNarrow ? openLocations : openZones,
    },
    !isNarrow && {
      ...explain(say, 'ZONES_SECTION', <ZonesSectionIcon size={40} />),
      anchors: byId('zonesSection'),
      placement: 'left',
      beforeBack: closePanel,
      // In narrow windows this step is missing, and the zones button calls openLocations itself.
      beforeNext() {
        closePanel();
        openLocations();
      },
    },
    {
      ...explain(say, 'MY_LOCATION_BUTTON', <StoreIcon size={25} />),
      anchors: byId('myLocationsButton'),
      placement: 'right',
      // Going back leads to the zones section, which needs its panel open. In narrow windows it
      // leads to the zones button, which needs none.
      beforeBack: () => !isNarrow && openZones(),
    },
    mayAddLocations && {
      ...explain(say, 'ADD_LOCATION', <AddIcon size={25} />),
      anchors: byId('tourAddLocationButton'),
      placement: 'bottom',
    },
    {
      ...explain(say, 'ADD_ZONE_LOCATION', zones),
      anchors: byId('tourAddZoneLocation'),
      placement: 'top',
    },
    {
      ...explain(say, 'LOCATIONS_FILTERS', <SearchIcon size={25} />),
      anchors: byId('tourLocationsFilters'),
      placement: 'bottom',
    },
    { ...explain(say, 'ZONE_NOW_PLAYING'), anchors: byId('tourZoneNowPlaying'), placement: 'bottom' },
    { ...explain(say, 'ZONE_DEVICE'), anchors: byId('tourZoneDevice'), placement: 'bottom' },
    {
      ...explain(say, 'ZONE_MEDIA_SELECTOR', zones),
      anchors: byId('tourZoneMediaSelector'),
      placement: 'top',
    },
    {
      ...explain(say, 'GLOBAL_ACTIONS', <SyncIcon size={25} />),
      anchors: byId('tourGlobalActions'),
      placement: 'bottomLeft',
    },
    {
      ...explain(say, 'ZONE_DETAIL', zones),
      anchors: byId('tourZoneNameLink'),
      placement: 'bottom',
      beforeNext: openZone,
    },
    {
      ...explain(say, 'ZONE_CURRENTLY_PLAYING', zones),
      anchors: byId('tourCurrentlyPlaying'),
      placement: 'top',
      beforeBack: openLocations,
    },
    {
      ...explain(say, 'ALLOWED_SECTION', <AddCircleIcon size={25} />),
      anchors: [`#${ANCHORS.tourAllowedSection} .${ANCHOR_CLASSES.playlistHeader}`],
      placement: 'top',
    },
    { ...profile(say), beforeBack: openZone },
  ];
  // In a narrow window, for a user who may not add locations, 3 of the 22 entries are false and 19
  // steps remain.
  return steps.filter(step => step !== false);
}
