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

/** One line for each serious finding, with the element that shows it. */
export async function findSeriousProblems(page: Page) {
  await page.evaluate(script => {
    if (!('axe' in window)) (0, eval)(script);
  }, axeScript);
  const findings = await page.evaluate(async () => {
    const { axe } = window as unknown as {
      axe: { run(context: Document, options: object): Promise<{ violations: Finding[] }> };
    };
    const { violations } = await axe.run(document, { resultTypes: ['violations'], iframes: false });
    return violations;
  });
  return findings
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, help, nodes }) =>
      nodes.slice(0, 3).map(({ html }) => `accessibility: ${id}, ${help}: ${html.slice(0, 200)}`),
    );
}
