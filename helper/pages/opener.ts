import { askLaptop } from './ask-laptop.ts';
import { say } from './state-line.ts';

/** The application that opened this page. */
export interface OpenerLink {
  post(message: object): void;
  listen(onMessage: (data: unknown) => void): void;
}

/** Any web page can open this one, so the helper must know the origin. Null after saying why not. */
export async function linkToOpener(origin: string | Promise<string>): Promise<OpenerLink | null> {
  const opener: Window | null = window.opener;
  if (!opener) {
    say('alert', 'The Lumbrel app opens this page by itself. Go back to the app and try again.');
    return null;
  }
  say('careful', 'Connecting…');
  const app = await origin;
  const answer = await askLaptop({ url: `/api/app?origin=${encodeURIComponent(app)}` });
  if (!answer.ok) {
    say('alert', answer.text);
    return null;
  }
  return {
    post: message => opener.postMessage(message, app),
    listen: onMessage =>
      addEventListener('message', event => {
        if (event.source === opener && event.origin === app) onMessage(event.data);
      }),
  };
}

/** For a page whose address does not name its opener. */
export function originOfFirstMessage(): Promise<string> {
  return new Promise(resolve => {
    addEventListener('message', ({ source, origin }) => {
      if (source === window.opener) resolve(origin);
    });
  });
}
