/** Firefox ends a worker that has heard nothing for 30 s, and 30 s later even one that is still installing. */
const MESSAGE_EVERY_MS = 15_000;

/** Lets a worker take all the time that its download needs, as long as a window is open. */
export function keepAwakeWhileInstalling(worker: ServiceWorker): void {
  if (worker.state !== 'installing') return;
  const timer = setInterval(() => worker.postMessage({ type: 'KEEP_AWAKE' }), MESSAGE_EVERY_MS);
  worker.addEventListener('statechange', () => clearInterval(timer), { once: true });
}

/** Completes the offline copy. The worker answers at the end, and is asked again until then. */
export function refillCopy(worker: ServiceWorker): void {
  const ask = () => {
    if (worker.state === 'redundant') return clearInterval(timer);
    // Open until the answer: were that lost, a copy that can't be completed would be tried for ever.
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      clearInterval(timer);
      port1.close();
    };
    worker.postMessage({ type: 'REFILL' }, [port2]);
  };
  const timer = setInterval(ask, MESSAGE_EVERY_MS);
  ask();
}
