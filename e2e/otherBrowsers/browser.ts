import { type ChildProcess, spawn } from 'node:child_process';

/** Input actions, as WebDriver defines them. */
type InputSource =
  | { type: 'key'; id: string; actions: { type: 'keyDown' | 'keyUp'; value: string }[] }
  | { type: 'pointer'; id: string; parameters: { pointerType: 'mouse' }; actions: PointerStep[] };

export type PointerStep =
  | { type: 'pointerMove'; x: number; y: number; duration: number }
  | { type: 'pointerDown' | 'pointerUp'; button: number }
  | { type: 'pause'; duration: number };

/** A browser window that is controlled through WebDriver. */
export type Browser = {
  open(address: string): Promise<void>;
  resize(width: number, height: number): Promise<void>;
  /** Returns the expression's value as JSON would keep it. Waits for promises. */
  evaluate(expression: string): Promise<unknown>;
  act(sources: InputSource[]): Promise<void>;
  /** Returns a PNG, encoded as base64. */
  takePicture(): Promise<string>;
  close(): Promise<void>;
};

/** Starts a program and waits until its output contains its address. Rejects if it ends before that. */
export function startProgram([command = '', ...args]: string[], place: RegExp) {
  // Some programs write their address to file descriptor 3.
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
