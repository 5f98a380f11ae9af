/** Firefox ends a worker that has heard nothing for 30 s, and 30 s later even one that is still installing. */
const MESSAGE_EVERY_MS = 15_000;

/** Lets a worker take all the time that its download needs, as long as a window is open. */
export function keepAwakeWhileInstalling(worker: ServiceWorker): void {
  if (worker.state !== 'installing') return;
  const timer = setInterval(() => worker.postMessage({ type: 'KEEP_AWAKE' }), MESSAGE_EVERY_MS);
  worker.addEventListener('statechange', () => clearInterval(timer), { once: true });
}
