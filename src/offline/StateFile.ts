import { renameSync, writeFileSync } from 'node:fs';
import { obfuscateText } from './scramble';

const RETRY_DELAY_MS = 30_000;

/** A crash or a full disk leaves the file as it was before, never half of it. */
export function writeAtomically(file: string, text: string) {
  writeFileSync(`${file}.tmp`, text, { flush: true });
  renameSync(`${file}.tmp`, file);
}

/** The file of something that the host holds in memory. What the disk refuses is written later. */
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
