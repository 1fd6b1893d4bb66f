import { mkdtempSync, readdirSync, renameSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, expect, it, onTestFinished, vi } from 'vitest';
import { startTestService } from './testService';
import { downloadFile } from './transfers';

vi.mock('node:fs', async load => {
  const fs = await load<typeof import('node:fs')>();
  return { ...fs, renameSync: vi.fn(fs.renameSync) };
});

const service = await startTestService();
afterAll(() => service.stop());

it.each([
  { code: 'EPERM', arrives: true },
  { code: 'ENOSPC', arrives: false },
])('a download ends successfully if renaming fails with $code: $arrives', async ({ code, arrives }) => {
  const folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-transfers-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  vi.mocked(renameSync).mockImplementationOnce(() => {
    throw Object.assign(new Error(code), { code });
  });
  const request = {
    url: `${service.origin}/covers/c1`,
    dest: path.join(folder, 'c1'),
    isScrambled: false,
    signal: new AbortController().signal,
  };
  const end = await downloadFile(request).catch((error: Error) => error.message);
  expect(end).toBe(arrives ? undefined : code);
  expect(readdirSync(folder)).toEqual(arrives ? ['c1'] : []);
});

it('does not save an HTML page that a firewall sends instead of a track', async () => {
  const folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-transfers-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  service.answers.set('/audio/t1', (_, response) =>
    response.setHeader('Content-Type', 'text/html').end('<p>Blocked</p>'),
  );
  const { signal } = new AbortController();
  const file = {
    url: `${service.origin}/audio/t1`,
    dest: path.join(folder, 't1'),
    isScrambled: true,
    signal,
  };
  await expect(downloadFile(file)).rejects.toThrow('A page came in place of data');
  expect(readdirSync(folder)).toEqual([]);
});
