import { expect, it } from 'vitest';
import { createTestStore, refuse } from '../store/testStore';
import { normalizeSearchTitle, normalizeTrack } from './trackRecords';
import {
  canOverridePlaylistExplicit,
  filterExplicitForUser,
  findObstacle,
  isInternalTrackId,
} from './trackRules';
import { tracksApi } from './tracksApi';

it.each([
  { served: { genres: ['explicit'] }, isExplicit: true, isInstrumental: false },
  { served: { title: 'Rain (INSTRUMENTAL Version)' }, isExplicit: false, isInstrumental: true },
  {
    served: { isExplicit: true, genreTags: [], genres: ['instrumental'] },
    isExplicit: true,
    isInstrumental: false,
  },
])('reads the flags of $served', ({ served, ...flags }) => {
  expect(normalizeTrack({ id: 't', url: 'u', file: 'f', ...served })).toMatchObject({
    _id: 't',
    url: '',
    file: 'f',
    ...flags,
  });
});

it('filters search results that are only tagged as explicit', () => {
  const title = normalizeSearchTitle({ id: 't', artist: 'Ada', genresTags: ['explicit'] });
  expect(title).toMatchObject({ artistName: 'Ada', genreTags: ['explicit'], isExplicit: false });
  expect(filterExplicitForUser([title], { role: 'brand-admin', permissions: [] })).toEqual([]);
});

const rude = { id: 'rude', isExplicit: true };
const mayHearAll = { permissions: ['track:explicit:play' as const], role: 'location' as const };

it.each([
  { track: rude, to: { user: mayHearAll }, obstacle: null },
  { track: rude, to: { user: mayHearAll, skipExplicit: true }, obstacle: 'playlist' },
  { track: rude, to: { user: { ...mayHearAll, permissions: [] }, skipExplicit: true }, obstacle: 'right' },
  { track: { id: 'a' }, to: { user: null, skipExplicit: true }, obstacle: null },
  { track: { id: 'a' }, to: { user: mayHearAll, banned: { a: true as const } }, obstacle: 'ban' },
])('why $track is excluded for $to: $obstacle', ({ track, to, obstacle }) => {
  expect(findObstacle(track, to)).toBe(obstacle);
});

it.each([
  { role: 'brand-admin' as const, may: true },
  { role: 'location' as const, may: false },
])('$role may let a playlist play explicit tracks: $may', ({ role, may }) => {
  expect(canOverridePlaylistExplicit({ role, permissions: ['track:explicit:play'] })).toBe(may);
});

it.each([
  { id: '', isInternal: false },
  { id: '   ', isInternal: false },
  { id: '4uLU6hMCjMI75M1A2tKUQC', isInternal: false },
  { id: ' 4uLU6hMCjMI75M1A2tKUQC', isInternal: true },
  { id: '65f0c0ffee65f0c0ffee65f0', isInternal: true },
])('"$id" belongs to our catalogue: $isInternal', ({ id, isInternal }) => {
  expect(isInternalTrackId(id)).toBe(isInternal);
});

it('sends no requests for tracks of other catalogues', async () => {
  const { requests } = createTestStore();
  expect(await tracksApi.getTrackUrl('4uLU6hMCjMI75M1A2tKUQC')).toBe('');
  await expect(tracksApi.getTrack('')).rejects.toThrow('Cannot fetch track for external or invalid ID: ');
  expect(requests).toEqual([]);
});

it('a malformed ISRC does not affect the previews of other tracks', async () => {
  const { sentTo } = createTestStore({
    answers: {
      'GET /tracks/previews': ({ query }) => {
        const isrcs = query.get('isrcs')?.split(',') ?? [];
        if (isrcs.includes('BAD')) return refuse(400);
        return { previews: isrcs.map(isrc => ({ isrc, url: 'u', available_preview: true })) };
      },
    },
  });
  const previews = await tracksApi.getPreviews([' a ', 'A', 'b', '', 'bad', 'c']);
  expect(previews.map(({ isrc }) => isrc)).toEqual(['A', 'B', 'C']);
  expect(sentTo('GET /tracks/previews')[0]?.query.get('isrcs')).toBe('A,B,BAD,C');
  await expect(tracksApi.getPreviews(['bad'])).rejects.toMatchObject({ status: 400 });
});
