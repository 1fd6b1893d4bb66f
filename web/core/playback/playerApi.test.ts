import { expect, it, vi } from 'vitest';
import { createTestStore, refuse } from '../store/testStore';
import { playerApi } from './playerApi';

it.each([
  { reply: { success: true, message: 'Command sent' }, outcome: 'sent' },
  { reply: { success: false }, outcome: 'Zone command failed' },
  { reply: { message: 'Device NOT LINKED' }, outcome: 'Device NOT LINKED' },
])('a command with the response $reply: $outcome', async ({ reply, outcome }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  createTestStore({ answers: { 'POST /zones/:id/command': reply } });
  const command = playerApi.sendZoneCommand('z', { type: 'pause', params: {} });
  expect(
    await command.then(
      () => 'sent',
      (error: Error) => error.message,
    ),
  ).toBe(outcome);
});

it("a change of media rejects if it can't be saved, but not if the device can't be reached", async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const mediaToPlay = { type: 'station', id: 's' } as const;
  const { sentTo } = createTestStore({
    answers: {
      'PATCH /zones/device': { id: 'device', hasStreamingDevice: true },
      'PATCH /zones/page': { id: 'page', hasStreamingDevice: false },
      'PATCH /zones/refused': refuse(403),
      'POST /zones/:id/command': { success: false },
    },
  });
  const update = (id: string) => playerApi.updateZoneMusicContext(id, { mediaToPlay });
  expect(await update('device')).toEqual({ commandFailed: true });
  expect(await update('page')).toEqual({});
  await expect(update('refused')).rejects.toMatchObject({ status: 403 });
  expect(sentTo('POST /zones/:id/command').map(({ body }) => body)).toEqual([
    { type: 'refresh_content', params: {} },
  ]);
});

it("requests the next tracks with the zone's time zone", async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 1, 9, 5) });
  const next = { _id: 't', title: 'T', genres: ['explicit'], isExplicit: false };
  const { requests } = createTestStore({ answers: { 'GET /next': [next] } });
  const query = { count: 20, zone: 'z', playNormalized: true, playWithSchedule: false };
  const [track] = await playerApi.fetchNextTracks({ ...query, reject: ['a', 'b'], timezone: 'Europe/Rome' });
  vi.useRealTimers();
  expect(track).toMatchObject({ id: 't', type: 'TRACK', isExplicit: true, queueId: expect.any(Number) });
  expect(requests[0]?.query.toString()).toBe(
    'count=20&zone=z&playNormalized=true&playWithSchedule=false&reject%5B%5D=a&reject%5B%5D=b' +
      '&now=01-03-2026+09%3A05&timezone=Europe%2FRome',
  );
});
