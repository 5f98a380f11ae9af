import { askLaptop } from './ask-laptop.ts';
import { BridgeSession } from './bridge-session.ts';
import { linkToOpener } from './opener.ts';
import { say } from './state-line.ts';

const origin = new URLSearchParams(location.hash.slice(1)).get('origin') ?? '';

void linkToOpener(origin).then(app => {
  if (!app) return;
  // When the application cannot make its pack, this page hears nothing more.
  say('careful', 'Waiting for the app… If this stays, go back to the app.');
  const session = new BridgeSession(app.post, askLaptop, say);
  app.listen(data => session.receive(data));
  // The application may have stopped greeting: phones slow down a tab that is not in front.
  app.post({ t: 'qv-bridge-hello' });
});
