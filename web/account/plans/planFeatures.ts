/*
 * Holds the texts and feature lists behind the plan cards and the comparison table. The strings
 * are text keys, and a feature is identified by its key alone: the same string finds its
 * translation and its tooltip. Cards list what a tier adds to the one below, while the table names
 * the lowest tier for a feature and derives the rest from the order of `TIERS`. These two sources
 * are independent, so a feature that moves to another tier has to be changed in both.
 */
import type { PlanTier } from './planTiers';

/** The text keys of features, each with that of its explanation. Features without an explanation are not listed. */
const FEATURE_TOOLTIPS: Record<string, string> = {
  'Licensed for business use': 'tooltipLicensed',
  readyToUseStations: 'tooltipStations',
  'AI station creation': 'tooltipAIStation',
  'Explicit content strictly filtered': 'tooltipExplicitFilter',
  'Time-of-day scheduling via calendar': 'tooltipScheduling',
  'Crossfade between tracks': 'tooltipCrossfade',
  'Offline playback': 'tooltipOfflinePlayback',
  'Build custom playlists, track by track': 'tooltipBuildPlaylists',
  importMatchPlaylists: 'tooltipSpotifyImport',
  'Multi-location admin dashboard': 'tooltipDashboard',
  'Role-based user access': 'tooltipUserAccess',
  'Expert-crafted Brand Music Identity': 'tooltipBrandIdentity',
  'In-store audio messaging': 'tooltipAudioMessaging',
  'White-glove onboarding assistance': 'tooltipOnboarding',
  'Multi-region licensing activation': 'tooltipMultiRegion',
};

/**
 * The key must match exactly. 'Offline playback' finds its tooltip, whereas 'Custom SLA' has no
 * entry and gives undefined, which callers have to expect.
 */
export const getFeatureTooltip = (feature: string) => FEATURE_TOOLTIPS[feature];

/**
 * The lists for Summit and Harbor begin with a line that refers to the tier below, so its features
 * aren't repeated. The order is that on the card, and a feature may occur only once per list
 * because it serves as the React key. Rewording a key here also detaches it from its tooltip and
 * its translation.
 */
export const PLAN_CARD_FEATURES: Record<PlanTier, readonly string[]> = {
  meadow: [
    'Licensed for business use',
    'readyToUseStations',
    'Fresh tracks added weekly',
    'AI station creation',
    'Time-of-day scheduling via calendar',
    'Works with any sound system (including Sonos)',
    'Explicit content strictly filtered',
    'Crossfade between tracks',
  ],
  summit: [
    'Everything in Meadow, plus:',
    'Search among & play instantly millions of tracks',
    'Build custom playlists, track by track',
    'importMatchPlaylists',
    'Multi-location admin dashboard',
    'Full playback history per zone',
    'Role-based user access',
    'Offline playback',
    'Priority support',
  ],
  harbor: [
    'Everything in Summit, plus:',
    'Expert-crafted Brand Music Identity',
    'In-store audio messaging',
    'Dedicated account manager',
    'White-glove onboarding assistance',
    'Multi-region licensing activation',
    'Volume pricing & flexible scaling terms',
    'Custom SLA',
  ],
};

/**
 * The keys are the capitalized tier names, unlike the lowercase slugs of `PLAN_CARD_FEATURES`. For
 * a name that is absent here, the card shows the description of the plan.
 */
export const PLAN_TAGLINES: Record<string, string> = {
  Meadow: 'For individual businesses, with one or more zones.',
  Summit: 'For companies with multiple locations and music zones.',
  Harbor: 'For brands with multiple regions, locations and music zones.',
};

/** Text keys, from the lowest to the highest tier. */
export const TIER_NAMES: Record<string, string> = {
  Meadow: 'planNameMeadow',
  Summit: 'planNameSummit',
  Harbor: 'planNameHarbor',
};

/** From the lowest to the highest tier, which includes all features. */
export const TIERS: readonly PlanTier[] = ['meadow', 'summit', 'harbor'];

/** `from`: the lowest tier with this feature. Higher tiers include it, too. */
type ComparisonRow = readonly [feature: string, from: PlanTier];
/**
 * Titles must differ between groups and features within a group, because the table uses them as
 * React keys.
 */
type ComparisonGroup = { title: string; rows: readonly ComparisonRow[] };

/**
 * A row such as 'Offline playback' from 'summit' gets a cross for Meadow and a check for Summit
 * and Harbor. A feature that a higher tier lacks can't be expressed this way. The title of a group
 * has no influence on the marks: 'Priority support' stands under 'Harbor Services', but starts at
 * 'summit', which agrees with the Summit card.
 */
export const PLAN_COMPARISON_GROUPS: readonly ComparisonGroup[] = [
  {
    title: 'Music Experience',
    rows: [
      ['Licensed for business use', 'meadow'],
      ['readyToUseStations', 'meadow'],
      ['Fresh tracks added weekly', 'meadow'],
      ['AI station creation', 'meadow'],
      ['Explicit content strictly filtered', 'meadow'],
    ],
  },
  {
    title: 'Playback & Control',
    rows: [
      ['Multi-zone music scheduling', 'meadow'],
      ['Time-of-day scheduling via calendar', 'meadow'],
      ['Crossfade between tracks', 'meadow'],
      ['Offline playback', 'summit'],
      ['Full playback history per zone', 'summit'],
    ],
  },
  {
    title: 'Music Catalog Access',
    rows: [
      ['Search among & play instantly millions of tracks', 'summit'],
      ['Build custom playlists, track by track', 'summit'],
      ['importMatchPlaylists', 'summit'],
    ],
  },
  {
    title: 'Multi-Location Management',
    rows: [
      ['Multi-zone dashboard', 'meadow'],
      ['Multi-location admin dashboard', 'summit'],
      ['Role-based user access', 'summit'],
      ['Alerts when music stops', 'summit'],
    ],
  },
  {
    title: 'Integrations',
    rows: [
      ['Works with any sound system', 'meadow'],
      ['Sonos integration', 'meadow'],
      ['Loxone integration', 'meadow'],
    ],
  },
  {
    title: 'Harbor Services',
    rows: [
      ['Priority support', 'summit'],
      ['Expert-crafted Brand Music Identity', 'harbor'],
      ['In-store audio messaging', 'harbor'],
      ['Dedicated account manager', 'harbor'],
      ['White-glove onboarding assistance', 'harbor'],
      ['Multi-region licensing activation', 'harbor'],
      ['Volume pricing & flexible scaling terms', 'harbor'],
      ['Custom SLA', 'harbor'],
    ],
  },
];
