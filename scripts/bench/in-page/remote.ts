import { createRoom } from '../../../src/data/devices/find-helper.ts';
import { makeTransport } from '../../../src/data/devices/links/make-transport.ts';
import { screenLink } from '../../../src/devices/pairing/screen-link.ts';
import { drawn, find, projectorToday, setUpClub } from '../harness/application.ts';

/** Opens the club screen in a room of the helper at that address; gives the phone's link. */
export async function openRoom(base: string): Promise<string> {
  await setUpClub();
  location.assign(await projectorToday());
  await drawn(() => find('club-class-state')?.getAttribute('data-run') === 'on');
  const { room, screen_key, phone_key } = (await createRoom(base))!;
  screenLink.connect(makeTransport({ kind: 'ws', base, room, role: 'screen', key: screen_key })!);
  return `${base}/r/${room}#${phone_key}`;
}

/** When the next change of the stage has been painted, by the clock that all windows share. */
export function nextPicture(): Promise<number> {
  return new Promise(resolve => {
    const watch = new MutationObserver(async () => {
      watch.disconnect();
      await drawn(() => true);
      setTimeout(() => resolve(performance.timeOrigin + performance.now()));
    });
    watch.observe(find('screen')!, { subtree: true, childList: true, characterData: true });
  });
}
