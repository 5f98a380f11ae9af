import { afterEach, expect, test, vi } from 'vitest';
import { openBigScreen, openClubScreen } from './big-screen-window.ts';
import { onScreenMessage, SCREEN_CHANNEL } from './screen-channel.ts';

afterEach(() => vi.restoreAllMocks());

test('the big screen is one window, whatever it shows, and covers the page behind it', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  openClubScreen(null, 0);
  openClubScreen('S1', null, 'class-1');
  openBigScreen('/screen/groups');
  const fragments = open.mock.calls.map(([address]) => String(address).split('#')[1]);
  expect(fragments).toEqual([
    '/screen/club?block=0',
    '/screen/club?session=S1&class=class-1',
    '/screen/groups',
  ]);
  expect(new Set(open.mock.calls.map(([, name]) => name))).toEqual(new Set(['quorvel-big-screen']));
  const [width, height] = open.mock.calls[0]![2]!.match(/\d+/g)!.map(Number);
  expect([width, height]).toEqual([screen.availWidth, screen.availHeight]);
});

test('only whole messages of other windows are heard', async () => {
  const heard = vi.fn();
  const stop = onScreenMessage(heard);
  const otherWindow = new BroadcastChannel(SCREEN_CHANNEL);
  otherWindow.postMessage('hello');
  otherWindow.postMessage({ kind: 'hello', screen: 'kitchen' });
  otherWindow.postMessage({ kind: 'hello', screen: 'story', extra: true });
  await expect.poll(() => heard).toHaveBeenCalled();
  expect(heard.mock.calls).toEqual([[{ kind: 'hello', screen: 'story' }]]);
  stop();
  otherWindow.close();
});
