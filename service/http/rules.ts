import { setTimeout as pause } from 'node:timers/promises';
import { allOf, boolean, filled, number, someOf, texts, type Body } from './fields';
import { patternToExpression, withoutFinalSlash } from './routes';

/**
 * Changes the responses to matching requests. With `status`, `body` or `drop`, the request itself isn't executed.
 * Otherwise it is executed when it arrives, so a delayed or held response shows the data of that moment.
 */
export interface Rule {
  method?: string;
  path: string;
  times?: number; // the number of further requests that the rule applies to
  status?: number;
  body?: unknown; // strings are sent as they are, anything else as JSON
  headers?: Record<string, string>;
  delayMs?: number;
  bytesPerSecond?: number;
  hold?: string;
  drop?: boolean;
}

// The pause between two released responses, so that they arrive in order.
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

  /** Returns the newest rule for a request. `pattern` is the path of its route. */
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

  /** Sends held responses in the order of their requests, after those of an earlier release. */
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
  // A rule for "/playlists/:id" doesn't apply to "/playlists/shared".
  const route = pattern.split('/');
  return rulePath
    .split('/')
    .every((segment, i) => !segment.startsWith(':') || !route[i] || route[i].startsWith(':'));
}
