import { expect, it, vi } from 'vitest';
import { loadModule } from './loadModule';

const module = 'data:text/javascript,export%20const%20name="arrived"//';
const refused = (address: string) => new TypeError(`Failed to fetch dynamically imported module: ${address}`);

it('tries a second time, then with a new URL', async () => {
  const once = vi.fn().mockRejectedValueOnce(refused(module)).mockResolvedValue('second');
  expect(await loadModule(once)).toBe('second');

  const remembered = vi.fn().mockRejectedValue(refused(module));
  expect(await loadModule(remembered)).toMatchObject({ name: 'arrived' });
});

it('uses another URL after each failure', async () => {
  const gone = vi.fn().mockRejectedValue(refused('file:///gone.js'));
  await expect(loadModule(gone)).rejects.toThrow('gone.js?attempt=1');
  await expect(loadModule(gone)).rejects.toThrow('gone.js?attempt=2');
});

it('throws the errors of the module itself', async () => {
  const broken = vi.fn().mockRejectedValue(new Error('x is not defined'));
  await expect(loadModule(broken)).rejects.toThrow('x is not defined');
});
