import { setTimeout as pause } from 'node:timers/promises';
import { allOf, boolean, filled, number, someOf, texts, type Body } from './fields';
import { patternToExpression, withoutFinalSlash } from './routes';

/**
 * Changes the answers to matching requests. With `status`, `body` or `drop` the request itself does nothing; else it
 * does its work when it arrives, so a delayed or held answer shows the world of that moment.
 */
export interface Rule {
  method?: string;
  path: string;
  times?: number; // how many requests are left for it
  status?: number;
  body?: unknown; // text goes out as it is, anything else as JSON
  headers?: Record<string, string>;
  delayMs?: number;
  bytesPerSecond?: number;
  hold?: string;
  drop?: boolean;
}

// Between two released answers: enough for the receiver to see one before the other.
const GAP_MS = 10;

export class Rules {
  private rules: Rule[] = [];
  private held: { name: string; send: () => unknown }[] = [];
  private sending = Promise.resolve();

  add(body: Body) {
    this.rules.unshift({
      ...allOf(body, { path: filled }),
      ...someOf(body, {
        method: filled,
        times: number,
        status: number,
        headers: texts,
        delayMs: number,
        bytesPerSecond: number,
        hold: filled,
        drop: boolean,
      }),
      ...('body' in body && { body: body.body }),
    });
  }

  /** The newest rule for a request; `pattern` is the route that answers it. */
  take(method: string, path: string, pattern: string) {
    const rule = this.rules.find(
      rule => (rule.method ?? method).toUpperCase() === method && fits(rule.path, path, pattern),
    );
    if (rule?.times !== undefined && --rule.times <= 0)
      this.rules = this.rules.filter(other => other !== rule);
    return rule;
  }

  hold(name: string, send: () => unknown) {
    this.held.push({ name, send });
  }

  /** Lets held answers go in the order of their arrival, after all that were released before. */
  async release(name?: string) {
    const due = this.held.filter(answer => name === undefined || answer.name === name);
    this.held = this.held.filter(answer => !due.includes(answer));
    this.sending = this.sending.then(async () => {
      for (const answer of due) {
        answer.send();
        await pause(GAP_MS);
      }
    });
    await this.sending;
    return due.length;
  }

  async clear() {
    this.rules = [];
    await this.release();
  }
}

function fits(rulePath: string, path: string, pattern: string) {
  if (!patternToExpression(rulePath).test(withoutFinalSlash(path))) return false;
  // "/playlists/:id" means a playlist, not "/playlists/shared".
  const route = pattern.split('/');
  return rulePath
    .split('/')
    .every((segment, i) => !segment.startsWith(':') || !route[i] || route[i].startsWith(':'));
}
