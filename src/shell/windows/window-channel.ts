/** Messages between the application's windows on one device. A window never hears itself. */
export interface WindowChannel<Message> {
  post(message: Message): void;
  /** Hears the sound messages of the other windows; gives the function that stops it. */
  listen(handler: (message: Message) => void): () => void;
}

/** It opens on first use and stays open. Where a browser has no such channels, nothing travels. */
export function windowChannel<Message>(
  name: string,
  parse: (data: unknown) => Message | null,
): WindowChannel<Message> {
  // One object for sending and hearing: a second one would hear the first.
  let shared: BroadcastChannel | null = null;
  const channel = (): BroadcastChannel | null => {
    if (typeof BroadcastChannel === 'undefined') return null;
    shared ??= new BroadcastChannel(name);
    return shared;
  };

  return {
    // Records from a screen's state may carry what can't be cloned; only their JSON values travel.
    post: message => channel()?.postMessage(JSON.parse(JSON.stringify(message))),
    listen: handler => {
      const listened = channel();
      const hear = (event: MessageEvent): void => {
        const message = parse(event.data);
        if (message) handler(message);
      };
      listened?.addEventListener('message', hear);
      return () => listened?.removeEventListener('message', hear);
    },
  };
}
