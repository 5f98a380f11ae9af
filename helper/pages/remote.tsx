import { render } from 'preact';
import { RemoteEntry } from '../../src/devices/remote/club/RemoteEntry.tsx';
import {
  canPhoneOpenApp,
  lastRoomText,
  roomTarget,
} from '../../src/rules/devices/helper/phone-links.ts';
import {
  BACK_TO_APP_TEXT,
  NO_ROOM_HOW,
  NO_ROOM_TEXT,
} from '../../src/rules/devices/remote/link-state.ts';
import { lastRoom } from '../../src/shell/phones/last-room.ts';
import './remote.css';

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
    {target || isLink ? (
      <RemoteEntry target={target} origin={location.origin} />
    ) : (
      <p class="state">
        {NO_ROOM_TEXT} {NO_ROOM_HOW}
      </p>
    )}
    {app && canPhoneOpenApp(app) && (
      <a class="back" href={app}>
        {BACK_TO_APP_TEXT}
      </a>
    )}
  </>,
  document.getElementById('page')!,
);
