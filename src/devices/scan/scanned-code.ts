import {
  addressFromSyncLink,
  type FoundRoom,
  lastRoomText,
  parseRoomLink,
  roomOfLink,
} from '../../rules/devices/helper/phone-links.ts';
import { isNativeShell } from '../../shell/device.ts';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { lastRoom } from '../../shell/phones/last-room.ts';
import { openRoute } from '../../shell/routing/router.ts';

const OTHER_CODE_TEXT =
  'That is not the big-screen remote code. Scan the one from Pair a phone on the big screen.';

/** Null when the code was one of the laptop's, else what to tell the adult. */
export function takeScannedCode(text: string, onRoom: (room: FoundRoom) => void): string | null {
  const room = parseRoomLink(text);
  if (room) {
    storedHelperAddress.write(room.address);
    if (isNativeShell()) {
      lastRoom.write(lastRoomText(roomOfLink(room)));
      openRoute('/phone/remote');
    }
    onRoom(room);
    return null;
  }
  // The phone's own camera would open a sync link in the browser, not in the native application.
  const helper = isNativeShell() && addressFromSyncLink(text);
  if (!helper) return OTHER_CODE_TEXT;
  openRoute('/teacher/sync', { helper });
  return null;
}
