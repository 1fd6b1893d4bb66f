import { renameSync, writeFileSync } from 'node:fs';
import { obfuscateText } from './scramble';

const RETRY_DELAY_MS = 30_000;

/** Replaces the file in one step: after a crash or on a full disk, the old content is still complete. */
export function writeAtomically(file: string, text: string) {
  writeFileSync(`${file}.tmp`, text, { flush: true });
  renameSync(`${file}.tmp`, file);
}

/** Saves data that the host keeps in memory. If that fails, it is retried later. */
export class StateFile {
  private timer: NodeJS.Timeout | undefined;

  constructor(
    readonly path: string,
    private readonly name: string,
    private readonly read: () => unknown,
  ) {}

  save() {
    this.cancel();
    try {
      writeAtomically(this.path, obfuscateText(JSON.stringify(this.read())));
    } catch (error) {
      console.error(`Error saving ${this.name}:`, error);
      this.saveLater(RETRY_DELAY_MS);
    }
  }

  saveLater(delay: number) {
    this.timer ??= setTimeout(() => this.save(), delay).unref();
  }

  cancel() {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}
