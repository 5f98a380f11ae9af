import { expect, onTestFinished, test, vi } from 'vitest';
import { otherWindow } from '../../testing/other-window.ts';
import { shareScreenActivity } from './screen-activity.ts';

const CHANNEL = 'quorvel-screen-touched';

test('only keys on an open big screen keep the teacher’s window open', async () => {
  const onTouched = vi.fn();
  shareScreenActivity(() => true, onTouched);
  const posted: unknown[] = [];
  const listener = new BroadcastChannel(CHANNEL);
  onTestFinished(() => listener.close());
  listener.onmessage = ({ data }) => posted.push(data);

  const { load, globals } = await otherWindow();
  const there = await load<typeof import('./screen-activity.ts')>(
    'shell/session/screen-activity.ts',
  );
  let isUnlocked = false;
  there.shareScreenActivity(() => isUnlocked, vi.fn());
  const press = () => globals.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight' }));

  globals.location.hash = '#/screen/club';
  press();
  isUnlocked = true;
  globals.dispatchEvent(new Event('scroll'));
  globals.location.hash = '#/dashboard';
  press();
  new globals.BroadcastChannel(CHANNEL).postMessage('none of these');
  globals.location.hash = '#/screen/club';
  press();
  await expect.poll(() => posted).toEqual(['none of these', 'touched']);
  expect(onTouched).toHaveBeenCalledOnce();
});
