const WORKER = `let timer;
onmessage = ({ data }) => {
  clearTimeout(timer);
  timer = setTimeout(() => postMessage(null), data);
};`;
const address = URL.createObjectURL(new Blob([WORKER], { type: 'text/javascript' }));

/**
 * Calls `run` at once, and again after the milliseconds that it gives, until that is null. The browser holds back
 * the timers of a window that is minimised or covered, in the end by a minute each, but not those of a worker.
 */
export function startSteadyTimer(run: () => number | null): () => void {
  const worker = newWorker();
  let timer: number | undefined;
  const go = () => {
    clearTimeout(timer);
    const wait = run();
    if (wait === null) return;
    worker?.postMessage(wait);
    // A worker may also be refused without a word.
    timer = window.setTimeout(go, wait);
  };
  worker?.addEventListener('message', go);
  go();
  return () => {
    clearTimeout(timer);
    worker?.terminate();
  };
}

/** Null where the host's rules or the browser allow none. */
function newWorker(): Worker | null {
  try {
    return new Worker(address);
  } catch {
    return null;
  }
}
