type Metric = 'TTFB' | 'FCP' | 'LCP';

function report(name: Metric, milliseconds: number) {
  // oxlint-disable-next-line no-console -- for developers who look into a slow start
  console.log(`${name}: ${Math.round(milliseconds)} ms`);
}

function observe(type: string, onEntry: (entry: PerformanceEntry) => void) {
  if (!globalThis.PerformanceObserver?.supportedEntryTypes?.includes(type)) return;
  new PerformanceObserver(list => list.getEntries().forEach(onEntry)).observe({ type, buffered: true });
}

/** Logs when the first byte, the first content and the largest content of the page have arrived. */
export function reportWebVitals() {
  const [navigation] = performance.getEntriesByType('navigation');
  if (navigation instanceof PerformanceNavigationTiming) report('TTFB', navigation.responseStart);
  observe('paint', ({ name, startTime }) => {
    if (name === 'first-contentful-paint') report('FCP', startTime);
  });

  let largest = 0;
  observe('largest-contentful-paint', ({ startTime }) => {
    largest = startTime;
  });
  // Content that is rendered after the first interaction no longer counts.
  const known = new AbortController();
  for (const event of ['pointerdown', 'keydown', 'pagehide'])
    addEventListener(
      event,
      () => {
        known.abort();
        if (largest) report('LCP', largest);
      },
      { signal: known.signal, capture: true },
    );
}
