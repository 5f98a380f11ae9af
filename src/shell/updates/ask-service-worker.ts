const ANSWER_WITHIN_MS = 5000;

/** Sends a message to the offline worker and gives the data of its answer. */
export function askServiceWorker(worker: ServiceWorker, message: unknown): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const { port1, port2 } = new MessageChannel();
    const timer = setTimeout(() => {
      port1.close();
      reject(new Error('service worker did not answer'));
    }, ANSWER_WITHIN_MS);
    port1.onmessage = event => {
      clearTimeout(timer);
      port1.close();
      resolve(event.data);
    };
    worker.postMessage(message, [port2]);
  });
}
