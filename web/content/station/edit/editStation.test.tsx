// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Route, Routes, useLocation } from 'react-router';
import { expect, it, vi } from 'vitest';
import type { User } from '../../../core/auth/authTypes';
import { fetchMyStations } from '../../../core/library/libraryOperations';
import { hasUnsavedWork } from '../../../core/pages/unsavedWork';
import { normalizePlaylist } from '../../../core/playlists/playlistRecords';
import { normalizeStation } from '../../../core/stations/stationRecords';
import { refuse, type Answers } from '../../../core/store/testStore';
import { normalizeTrack } from '../../../core/tracks/trackRecords';
import { playerActions } from '../../../playback/state/playerActions';
import { anna, draw, zone } from '../../../library/rows/rowTesting';
import { startTexts } from '../../../texts/language';
import { EditStationPage } from './EditStationPage';

// Has to run before the tests, because they find fields and buttons by their displayed texts.
startTexts();

/**
 * Each range starts where the one before ends, so neighbours join without a gap: Chill and Happy
 * together give 65 to 105.
 */
const MOODS = [
  { name: 'Calm', bpmRange: [0, 65] },
  { name: 'Chill', bpmRange: [65, 85] },
  { name: 'Happy', bpmRange: [85, 105] },
];

/**
 * A 204 response may not have a body, hence the null. With nothing to read from it, one object can
 * answer several requests.
 */
const noBody = new Response(null, { status: 204 });

/**
 * The range equals that of Chill, so this is the one mood selected at first. The genre "withdrawn"
 * is missing from the genres that `edit` offers by default, which lets a test check that saving
 * keeps it.
 */
const station = normalizeStation({
  _id: 's1',
  name: 'Slow Tide',
  bpmRange: [65, 85],
  genres: ['pop', 'withdrawn'],
  languages: ['english'],
  targetGroup: { gender: 'man', styles: ['trendy'], ageGroup: ['25-34'] },
  coverImage: 'https://pictures.example/own.jpg',
  hasCustomCover: true,
});

/**
 * What a test can change about the page; whatever it leaves out gets the defaults of `edit`.
 */
type Options = {
  /**
   * Replaces fields of the station that the service returns, on top of `station`.
   */
  fields?: Partial<typeof station>;
  user?: User;
  /**
   * Keyed by method and path, like "PATCH /stations/s1"; an entry here replaces the default answer
   * with the same key.
   */
  answers?: Answers;
  /**
   * An empty list stands for moods that haven't loaded yet.
   */
  moods?: typeof MOODS;
  genres?: string[];
  /**
   * Ids of the playlists in the user's library.
   */
  playlists?: string[];
};

/**
 * Puts the current path into the document, so that a test can tell whether the page was left.
 */
const Address = () => <output>{useLocation().pathname}</output>;

/**
 * Draws the page at its route with a filled store and prepared answers, and returns once the form
 * is visible. The result adds two readers to what `draw` returns: the bodies of the save requests,
 * and the current path.
 */
async function edit({
  fields,
  user = { ...anna, isBrandAdmin: true },
  answers,
  moods = MOODS,
  genres: genreIds = ['pop', 'rock', 'jazz'],
  playlists = ['p1'],
}: Options = {}) {
  const genres = genreIds.map(id => ({ id, img: '', subLabel: '' }));
  // The answers of the test are spread last, so they win over the defaults above them. The route
  // has to contain `:stationId`, from which the page learns the station.
  const made = draw(
    <>
      <Address />
      <Routes>
        <Route path="/station/:stationId/edit" element={<EditStationPage />} />
      </Routes>
    </>,
    {
      auth: { user },
      enums: { genres, moods, businessTypes: [{ name: 'bar', image: '', genres: ['rock'] }] },
      yourLibrary: { myPlaylists: playlists.map(_id => normalizePlaylist({ _id })) },
      zones: { zones: [zone], currentZone: { ...zone, authorizedPlaylists: ['p1'] }, loading: false },
    },
    {
      'PATCH /stations/s1': noBody,
      'DELETE /stations/s1/cover': noBody,
      // The library doesn't list the new station yet.
      'GET /stations': [],
      'GET /stations/s1': { ...station, ...fields },
      ...answers,
    },
    // The URL, and the state that the create page passes with it.
    '/station/s1/edit',
    { showAiCreate: true },
  );
  // The title field is missing until the form is drawn; without this wait, the tests would look
  // for fields too early.
  await screen.findByLabelText('Title');
  return {
    ...made,
    // Has one body for each save request, in the order sent, so an empty list means that nothing
    // was saved.
    saved: () => made.sentTo('PATCH /stations/s1').map(({ body }) => body),
    readAddress: () => document.querySelector('output')?.textContent,
  };
}

/** Much faster than `getByRole()` in a form of this size. */
const button = (name: string) => {
  // Reads the document anew on each call, since a render may have replaced buttons.
  const buttons = [...document.querySelectorAll('button')];
  // The label takes precedence over the text, and the match is exact: a mood needs its tempo too,
  // as in "Happy 85–105 BPM". Without a match, `fail` throws, so callers never get undefined.
  return buttons.find(each => (each.getAttribute('aria-label') ?? each.textContent) === name) ?? fail(name);
};
/**
 * Throws instead of returning, which lets `button` use it after `??` and still have an element as
 * its result type.
 */
const fail = (name: string) => {
  throw new Error(`There is no button "${name}"`);
};
/**
 * The async `act` also lets updates that follow from resolved promises finish before the test goes
 * on.
 */
const press = (name: string) => act(async () => fireEvent.click(button(name)));
/**
 * Returns the texts of the pressed buttons in the group with this label, in document order; an
 * empty list if none is pressed.
 */
const chosen = (group: string) =>
  [...document.querySelectorAll(`[role=group][aria-label="${group}"] [aria-pressed=true]`)].map(
    each => each.textContent,
  );
const title = () => screen.getByLabelText<HTMLInputElement>('Title');
/**
 * Replaces the whole value in one event rather than typing key by key.
 */
const type = (field: HTMLElement, value: string) => fireEvent.change(field, { target: { value } });

it('keeps the typed name when the moods and the library load', async () => {
  // The promise hands out its `resolve` function, so the test decides when the moods arrive: here,
  // after the name was typed.
  let arrive = (_moods: unknown) => {};
  const later = new Promise(resolve => (arrive = resolve));
  // Without moods in the store, the form can't select any at first.
  const { store } = await edit({ moods: [], answers: { 'GET /enums/mood': () => later } });
  type(title(), 'High Tide');
  await act(async () => arrive(MOODS));
  // Shows that the late moods did reach the form: the stored range of 65 to 85 now selects Chill.
  await waitFor(() => expect(chosen('Moods')).toEqual(['Chill 65–85 BPM']));
  // The library answers with an empty list, which must not reset the form either.
  await act(async () => void (await store.dispatch(fetchMyStations())));
  expect(title().value).toBe('High Tide');
});

it('keeps the typed name while the genres are retried', async () => {
  // The refused request is expected, so its error is kept out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  // The prepared answer calls this variable on each request, so assigning another function makes
  // the retry succeed.
  let answer: () => unknown = () => refuse(500);
  await edit({ genres: [], answers: { 'GET /enums/genreV2': () => answer() } });
  type(title(), 'High Tide');
  answer = () => [{ name: 'pop' }];
  await press('Try again');
  await screen.findByText('Pop');
  expect(title().value).toBe('High Tide');
});

it('saves only changes, and keeps genres that are no longer available', async () => {
  // The changes start from man, Chill, English and the genres pop and withdrawn.
  const { saved, readAddress } = await edit();
  await press('Woman');
  await press('Happy 85–105 BPM');
  await press('French');
  await press('Rock');
  await press('Save');
  // The page goes to the station only after saving, so the request can be checked from here on.
  await waitFor(() => expect(readAddress()).toBe('/station/s1'));
  // Name and description are absent because they are unchanged. The target group is sent whole
  // although only the gender differs, and Chill with Happy gives [65, 105].
  expect(saved()).toEqual([
    {
      genres: ['pop', 'withdrawn', 'rock'],
      languages: ['english', 'french'],
      bpmRange: [65, 105],
      targetGroup: { gender: 'woman', styles: ['trendy'], ageGroup: ['25-34'] },
    },
  ]);
});

it('has unsaved work only while something is different', async () => {
  await edit();
  await press('Rock');
  expect(hasUnsavedWork()).toBe(true);
  // The second click restores the stored genres. What counts is the difference in values, not
  // whether a field was touched.
  await press('Rock');
  expect(hasUnsavedWork()).toBe(false);
});

it('disables the fields while saving', async () => {
  // A promise that never settles keeps the page in the middle of saving.
  await edit({ answers: { 'PATCH /stations/s1': () => new Promise(() => {}) } });
  type(title(), 'High Tide');
  await press('Save');
  const fields = [title(), button('Rock'), button('French')];
  // The second selector covers controls that are disabled through a surrounding fieldset and not
  // by an attribute of their own.
  expect(fields.map(field => field.matches(':disabled, fieldset[disabled] *'))).toEqual([true, true, true]);
});

it('the next track follows the new settings if the station is playing', async () => {
  const { store } = await edit({ answers: { 'GET /next': [{ _id: 'new' }] } });
  // The queue starts with only this track, so its replacement by "new" shows that the queue was
  // renewed.
  const old = { ...normalizeTrack({ id: 'old' }), queueId: 1 };
  // The same id as the edited station; this is what makes it the one that is playing.
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  store.dispatch(playerActions.setInstantPlayback({ currentTrack: old, mediaToPlay, queue: [old] }));
  await press('Happy 85–105 BPM');
  await press('Save');
  await waitFor(() => expect(store.getState().player.queue.map(({ id }) => id)).toEqual(['new']));
});

it('stays on the page if the cover can not be removed', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The settings are saved first and succeed; only the removal of the cover that follows is
  // refused.
  const { saved, readAddress } = await edit({ answers: { 'DELETE /stations/s1/cover': refuse(500) } });
  type(title(), 'High Tide');
  await press('Remove image');
  await press('Save');
  await screen.findByText('Failed to update station');
  await press('Save');
  // One request after two clicks on Save: the name was stored the first time and is no longer a
  // change.
  expect(saved()).toEqual([{ name: 'High Tide' }]);
  expect(readAddress()).toBe('/station/s1/edit');
});

it('keeps the typed name if saving fails with 404, for example because the playlist was deleted', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await edit({ answers: { 'PATCH /stations/s1': refuse(404) } });
  type(title(), 'High Tide');
  await press('Save');
  // Waiting for the message makes sure that the failure was handled before the name is checked.
  await screen.findByText('Failed to update station');
  expect(title().value).toBe('High Tide');
});

it('a new name changes nothing else, and lists that were empty are still optional', async () => {
  // With no stored lifestyle, the empty list must not block saving.
  const targetGroup = { ...station.targetGroup, styles: [] };
  const { saved } = await edit({
    fields: { bpmRange: [56, 105], languages: [], targetGroup, playlist: 'p2' },
    playlists: [],
  });
  // The range of 56 to 105 contains Chill and Happy, but not Calm, which starts at 0. These two
  // moods would give 65 to 105, yet the next check shows that the stored range isn't overwritten.
  expect(chosen('Moods')).toEqual(['Chill 65–85 BPM', 'Happy 85–105 BPM']);
  type(title(), 'High Tide');
  await press('Save');
  // The playlist p2 isn't in the library, and still it isn't sent as cleared.
  await waitFor(() => expect(saved()).toEqual([{ name: 'High Tide' }]));
});

it('requires a lifestyle if there was one, and expands a collapsed section with an error', async () => {
  const { saved } = await edit();
  // Deselects the only stored lifestyle, which makes the required field empty.
  await press('Trendy');
  // Collapses the section, so that the error arises in hidden fields.
  await press('Target Audience');
  await press('Save');
  await screen.findByRole('group', { name: 'Lifestyle', description: 'Select at least a lifestyle' });
  expect(button('Target Audience').getAttribute('aria-expanded')).toBe('true');
  expect(saved()).toEqual([]);
});

it('does not save for a location admin without permission', async () => {
  const { saved, store } = await edit({ user: { ...anna, role: 'location-admin', permissions: [] } });
  await press('Save');
  // Wait for the dialog first: an empty list of requests proves nothing before the click was
  // handled.
  await waitFor(() => expect(store.getState().ui.permissionsModalOpen).toBe(true));
  expect(saved()).toEqual([]);
});

it('fills the form from a description of at least 20 characters', async () => {
  const { sentTo } = await edit({
    answers: {
      'POST /stations/suggest': {
        name: 'Harbour',
        languages: ['English', 'Spanish'],
        genres: ['jazz', 'polka'],
        bpmRange: [70, 100],
        targetGroup: { gender: 'woman', styles: ['mainstream'], ageRange: { start: 25, end: 34 } },
      },
    },
  });
  await press('Create with AI');
  const prompt = screen.getByLabelText('What is your station about?');
  // 19 characters once the spaces around them are trimmed, one fewer than the minimum.
  type(prompt, '  nineteen characters  ');
  // Takes the focus away, so that the check below can only pass if the failed attempt brings it
  // back.
  prompt.blur();
  await press('Generate suggestion');
  expect(document.activeElement).toBe(prompt);
  expect(sentTo('POST /stations/suggest')).toEqual([]);
  type(prompt, 'A fish restaurant by the harbour. ');
  await press('Generate suggestion');
  await waitFor(() => expect(title().value).toBe('Harbour'));
  // The space at the end was trimmed before sending.
  expect(sentTo('POST /stations/suggest')[0]?.body).toEqual({ prompt: 'A fish restaurant by the harbour.' });
  // Spanish is dropped as the form doesn't offer it. The range of 70 to 100 overlaps Chill (65 to
  // 85) and Happy (85 to 105), but not Calm, which ends at 65.
  expect(['Gender', 'Lifestyle', 'Age group', 'Vocals language', 'Moods'].map(chosen)).toEqual([
    ['Woman'],
    ['Mainstream'],
    ['25–34'],
    ['English'],
    ['Chill 65–85 BPM', 'Happy 85–105 BPM'],
  ]);
});

it('accepts a suggestion without an audience', async () => {
  // The audience is explicitly null here, not just absent.
  await edit({ answers: { 'POST /stations/suggest': { name: 'Harbour', targetGroup: null } } });
  await press('Create with AI');
  type(screen.getByLabelText('What is your station about?'), 'A fish restaurant by the harbour.');
  await press('Generate suggestion');
  expect(title().value).toBe('Harbour');
  expect(chosen('Gender')).toEqual([]);
});

it('keeps the typed name if a suggestion arrives after its dialog was closed', async () => {
  // Answers the request by hand, after the dialog was closed and a name typed.
  let answer = (_fields: unknown) => {};
  const later = new Promise(resolve => (answer = resolve));
  await edit({ answers: { 'POST /stations/suggest': () => later } });
  await press('Create with AI');
  type(screen.getByLabelText('What is your station about?'), 'A fish restaurant by the harbour.');
  await press('Generate suggestion');
  await press('Close');
  type(title(), 'By hand');
  // Resolving within `act` gives a late suggestion the chance to change the form before the check.
  await act(async () => answer({ name: 'Harbour' }));
  expect(title().value).toBe('By hand');
});
