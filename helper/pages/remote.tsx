import { render } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { WsTransport } from '../../src/data/devices/links/ws-transport.ts';
import {
  canPhoneOpenApp,
  lastRoomText,
  type RoomTarget,
  roomTarget,
} from '../../src/rules/devices/helper/phone-links.ts';
import {
  BACK_TO_APP_TEXT,
  LINK_STATE_TEXTS,
  linkState,
  linkStateTone,
  NO_ROOM_TEXT,
  type RemoteLinkState,
} from '../../src/rules/devices/remote/link-state.ts';
import { helperSocketUrl } from '../../src/rules/devices/remote/relay.ts';
import { lastRoom } from '../../src/shell/phones/last-room.ts';
import './page.css';

/* `/r/<room>#<key>` is what the big screen's code holds; `/remote` is the last such room of this phone. */

const [, folder, room] = location.pathname.split('/');
const isLink = folder === 'r';
const target = isLink ? roomTarget(room, location.hash.slice(1)) : lastRoom.read();
if (target) lastRoom.write(lastRoomText(target));
const app = new URLSearchParams(location.search).get('app');

// A key that was mistyped and then mended changes only the fragment, which loads nothing.
addEventListener('hashchange', () => location.reload());

render(
  <>
    {target || isLink ? <Remote target={target} /> : <p class="state">{NO_ROOM_TEXT}</p>}
    {app && canPhoneOpenApp(app) && (
      <a class="back" href={app}>
        {BACK_TO_APP_TEXT}
      </a>
    )}
  </>,
  document.getElementById('page')!,
);

function Remote({ target }: { target: RoomTarget | null }) {
  const [state, setState] = useState<RemoteLinkState>(linkState(target, null, null));
  useEffect(() => {
    const url = target && helperSocketUrl(location.origin, target.room, 'phone', target.key);
    if (!url) return;
    const transport = new WsTransport({ url });
    transport.onState(now => setState(linkState(target, now, transport.reason, transport.attempt)));
    transport.open();
    return () => transport.close();
  }, []);
  return (
    <p
      class="state"
      role="status"
      data-tone={linkStateTone(state)}
      data-state={state}
      data-testid="remote-entry-state"
    >
      {LINK_STATE_TEXTS[state]}
    </p>
  );
}
