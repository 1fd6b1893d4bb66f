// What translations do otherwise than the English texts on purpose, for the check of the catalogues.

/** Keys that only translations have: English shows the key itself. */
export const OWN_KEYS = ['playlist/Schedule', 'locations/No matching invitations'];

/** "This week" is another word than the days before have only there. */
export const SPANISH_KEYS = ['locations/This week'];

/**
 * The variables and tags of sentences that are built differently. Those that aren't listed have exactly
 * the English ones.
 */
const OWN_MARKS: readonly (readonly [languages: string, key: RegExp, marks: string])[] = [
  ['de fr it nl cs sv', /^account\/Invite a location/, '{{locations}}'],
  ['de fr', /^account\/locationSubscriptions/, '{{locations}}'],
  ['it', /^account\/yearlyFeePerZone/, ''],
  [
    'de fr it nl cs sv',
    /^locations\/brandAdminPendingInvitesMessage_(few|many|other)/,
    '{{count}} {{locations}}',
  ],
  ['fr it', /^locations\/brandAdminFilteredEmptyTitle/, '{{location}}'],
  ['nl sv', /^locations\/View the history of \{\{zone}}/, '{{zones}}'],
  ['sv', /^locations\/.*delete this zone\?.*subscription of the location/, '{{zone}}'],
  ['fr', /^locations\/Each of your site.*“location”/, '{{location}} {{zones}}'],
  ['fr', /^dashboard\/incompleteLocationsTitle/, ''],
  ['de', /^pricing\/For (brands|companies|individual)/, ''],
  ['it', /^pricing\/(For individual businesses|per month per zone)/, ''],
  ['de fr it', /^pricing\/Dashboard to centrally/, '{{locations}}'],
  ['de fr', /^zones\/(Allowed (playlists|schedules|stations)|Available in all zones)/, ''],
  ['de', /^titles\/locations/, ''],
  ['it', /^titles\/edit_location/, ''],
  ['fr it nl', /^playingBar\/Click on a zone below/, '{{zone}}'],
  ['cs sv', /^playingBar\/Click on a zone below/, ''],
  ['de', /^playingBar\/Zones/, ''],
  ['de fr', /^playlist\/Zones/, ''],
  ['it', /^playingBar\/(Music plays on the device|DevodoZu only)/, ''],
  ['it', /^playlist\/This item cannot be deleted/, ''],
  ['de fr', /^userManagement\/Select a client/, '{{locations}}'],
  ['de fr it', /^tour\/TOUR_NAVIGATION_SECTION_DESCRIPTION/, '{{location}} {{zones}}'],
  ['fr', /^tour\/TOUR_ZONES_BUTTON_TITLE/, '{{zones}}'],
  ['fr', /^tour\/TOUR_ADMIN_PLAYBACK_HISTORY_DESCRIPTION/, '{{locations}}'],
  ['it', /^tour\/TOUR_ADMIN_BRAND_LIBRARY_DESCRIPTION/, ''],
  // Nothing is stressed in these.
  ['fr', /^creation\/CREATE_\w+_\d/, ''],
  ['de', /^creation\/CREATE_(PLAYLIST_2|SCHEDULE_5)/, ''],
  ['es', /^creation\/CREATE_(PLAYLIST_1|PLAYLIST_5|STATION_2)/, ''],
];

export const ownMarks = (language: string, key: string) =>
  OWN_MARKS.find(([languages, pattern]) => languages.split(' ').includes(language) && pattern.test(key))?.[2];
