/*
 * Takes a token from the application that opened the page, posts it to the helper, and reports the
 * outcome both to the application and on the page. The opener's first message only serves to learn
 * its origin; `listen` starts after that.
 */
import { isFields } from '../../src/base/fields.ts';
import type { ProbeMessage } from '../../src/rules/devices/helper/probe.ts';
import { askLaptop } from './ask-laptop.ts';
import { linkToOpener, originOfFirstMessage } from './opener.ts';
import { say } from './state-line.ts';

void linkToOpener(originOfFirstMessage()).then(app => {
  if (!app) return;
  const post: (message: ProbeMessage) => void = app.post;
  app.listen(async data => {
    if (!isFields(data)) return;
    if (data.t === 'qv-probe-hello') post({ t: 'qv-probe-ready' });
    if (data.t !== 'qv-probe-data' || typeof data.token !== 'string') return;
    // Sent before the request, so the application can tell a token that never came here from one
    // the helper did not take.
    post({ t: 'qv-probe-got', token: data.token });
    say('careful', 'Sending…');
    const request = { url: '/api/probe', method: 'POST', body: data.token };
    const { ok, status, text } = await askLaptop(request);
    post({ t: 'qv-probe-sent', ok, status, error: ok ? null : text });
    say(ok ? 'good' : 'alert', `${ok ? 'Done.' : text} Go back to the app.`);
  });
  // The answer to the greeting that named the origin.
  post({ t: 'qv-probe-ready' });
});
