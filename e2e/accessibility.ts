import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from 'playwright-core';

const axeScript = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

type Finding = {
  id: string;
  impact?: string | null;
  help: string;
  nodes: { html: string; target: unknown[] }[];
};

/** Waits until no fade is running: half-transparent text has too little contrast. */
const waitForFades = (page: Page) =>
  page.evaluate(async () => {
    const fades = ({ playState, effect }: Animation) =>
      playState === 'running' &&
      effect instanceof KeyframeEffect &&
      effect.getTiming().iterations !== Infinity &&
      effect
        .getKeyframes()
        .some(frame => 'opacity' in frame || 'color' in frame || 'backgroundColor' in frame);
    // The animation of a dialog starts up to three frames after the dialog has opened.
    for (let still = 0; still < 4; still += 1) {
      await new Promise(requestAnimationFrame);
      if (document.getAnimations().some(fades)) still = 0;
    }
  });

/** Describes each element and its parent by what matters for accessibility and for the style sheets. */
const readKinds = (page: Page) =>
  page.evaluate(() => {
    const describe = (element: Element | null) => {
      if (!element) return '';
      const states = element
        .getAttributeNames()
        .filter(name => /^(aria-|role|disabled|tabindex|alt|title)/.test(name))
        .map(name => (element.getAttribute(name) ? name : `${name}=""`));
      return [element.tagName, element.getAttribute('role'), element.className, ...states].join(' ');
    };
    const kinds = [...document.body.querySelectorAll('*')].map(
      element =>
        `${describe(element.parentElement)} > ${describe(element)} ${element.textContent ? 'text' : ''}`,
    );
    return [...new Set(kinds)];
  });

const soundKinds = new Set<string>();

/**
 * Returns a line for each serious problem. Skips the check if earlier pages without problems had the same kinds of
 * elements.
 */
export async function findSeriousProblems(page: Page) {
  await waitForFades(page);
  const kinds = await readKinds(page);
  if (kinds.every(kind => soundKinds.has(kind))) return [];
  const problems = await runAxe(page);
  if (problems.length === 0) for (const kind of kinds) soundKinds.add(kind);
  return problems;
}

async function runAxe(page: Page) {
  await page.evaluate(script => {
    if (!('axe' in window)) (0, eval)(script);
  }, axeScript);
  const findings = await page.evaluate(async () => {
    const { axe } = window as unknown as {
      axe: { run(context: Document, options: object): Promise<{ violations: Finding[] }> };
    };
    // Only looks for violations, and doesn't load style sheets and sounds again.
    const options = { resultTypes: ['violations'], iframes: false, preload: false };
    const { violations } = await axe.run(document, { ...options, rules: { region: { enabled: false } } });
    return violations;
  });
  return findings
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, help, nodes }) =>
      nodes.slice(0, 3).map(({ html }) => `accessibility: ${id}, ${help}: ${html.slice(0, 200)}`),
    );
}
