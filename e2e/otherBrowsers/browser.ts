import { type ChildProcess, spawn } from 'node:child_process';

/** What a user's hands do, in the words that all drivers of browsers understand. */
export type InputSource =
  | { type: 'key'; id: string; actions: { type: 'keyDown' | 'keyUp'; value: string }[] }
  | { type: 'pointer'; id: string; parameters: { pointerType: 'mouse' }; actions: PointerStep[] };

export type PointerStep =
  | { type: 'pointerMove'; x: number; y: number; duration: number }
  | { type: 'pointerDown' | 'pointerUp'; button: number }
  | { type: 'pause'; duration: number };

/** A window of a browser that is driven from outside. */
export type Browser = {
  open(address: string): Promise<void>;
  resize(width: number, height: number): Promise<void>;
  /** Gives what the expression does, as JSON would hold it; a promise is waited for. */
  evaluate(expression: string): Promise<unknown>;
  act(sources: InputSource[]): Promise<void>;
  /** As PNG, in base64. */
  takePicture(): Promise<string>;
  close(): Promise<void>;
};

/** Starts a program and waits until it has said where it can be found. Its end before that is a failure. */
export function startProgram([command = '', ...args]: string[], place: RegExp) {
  // The fourth stream is for those that tell it there.
  const program = spawn(command, args, { stdio: ['ignore', 'ignore', 'pipe', 'pipe'] });
  return new Promise<{ program: ChildProcess; place: string }>((resolve, reject) => {
    let output = '';
    for (const stream of program.stdio.slice(2)) {
      stream?.on('data', text => {
        output += text;
        const found = place.exec(output)?.[1];
        if (found) resolve({ program, place: found });
      });
    }
    program.once('error', reject);
    program.once('exit', code => reject(new Error(`${command} ended with ${code}: ${output.trim()}`)));
  });
}
