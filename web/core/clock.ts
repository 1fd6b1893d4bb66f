type Cancel = () => void;
type Every = (ms: number, run: () => void) => Cancel;

export type Clock = {
  /** Monotonic, in milliseconds: a change of the computer's clock doesn't matter. */
  now: () => number;
  every: Every;
  after: Every;
};

const WORKER_CODE = `const timers = new Map();
onmessage = ({ data: [id, ms] }) => {
  clearInterval(timers.get(id));
  if (ms) timers.set(id, setInterval(postMessage, ms, id));
  else timers.delete(id);
};`;

function createWorkerTimers(): Every {
  const runs = new Map<number, () => void>();
  const worker = new Worker(URL.createObjectURL(new Blob([WORKER_CODE], { type: 'text/javascript' })));
  worker.onmessage = ({ data: id }: MessageEvent<number>) => runs.get(id)?.();
  let lastId = 0;
  return (ms, run) => {
    const id = (lastId += 1);
    runs.set(id, run);
    worker.postMessage([id, Math.max(1, ms)]);
    return () => {
      if (runs.delete(id)) worker.postMessage([id]);
    };
  };
}

const everyOnPage: Every = (ms, run) => {
  const timer = setInterval(run, ms);
  return () => clearInterval(timer);
};

/**
 * Browsers throttle the timers of a hidden page to one a second, or one a minute without sound. Timers of a worker run
 * on time.
 */
function createClock(): Clock {
  const every = globalThis.Worker ? createWorkerTimers() : everyOnPage;
  return {
    now: () => performance.now(),
    every,
    after(ms, run) {
      const cancel = every(ms, () => {
        cancel();
        run();
      });
      return cancel;
    },
  };
}

let shared: Clock | undefined;

/** One clock for the whole window, so that its timers share a worker. */
export const pageClock = () => (shared ??= createClock());
