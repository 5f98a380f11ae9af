import { askLaptop } from './ask-laptop.ts';
import { BridgeSession } from './bridge-session.ts';
import { linkToOpener } from './opener.ts';
import { say } from './state-line.ts';

const origin = new URLSearchParams(location.hash.slice(1)).get('origin') ?? '';

void linkToOpener(origin).then(app => {
  if (!app) return;
  const session = new BridgeSession(app.post, askLaptop, say);
  app.listen(data => session.receive(data));
  // The application may have stopped greeting: phones slow down a tab that is not in front.
  app.post({ t: 'qv-bridge-hello' });
});
