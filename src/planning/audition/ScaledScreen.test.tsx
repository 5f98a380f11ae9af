/*
 * Checks that keys pressed inside the framed preview count as activity for the idle lock of the
 * session around it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { session } from '../../shell/session/session.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { ScaledScreen } from './ScaledScreen.tsx';

afterEach(() => void vi.useRealTimers());

test('an adult who steps through the preview is not locked out, one who leaves it is', async () => {
  await signInAs('TEACHER');
  // The club's own time-out holds again.
  session.holdIdleLock(0);
  const ready = heldPromise<HTMLIFrameElement>();
  mount(
    <ScaledScreen address="about:blank" title="Preview" testid="preview" onReady={ready.resolve} />,
  );
  const preview = (await ready.promise).contentDocument!.body;
  await effectsDone();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  // The idle lock takes a timer of the faked clock.
  await session.refreshCohort();
  const minutes = (count: number) => vi.advanceTimersByTime(count * 60_000);

  // The key at minute 9 restarts the idle time: at minute 18 only 9 have passed since, at minute
  // 20 it is 11, so the lock must fall between those two.
  minutes(9);
  preview.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight', bubbles: true }));
  minutes(9);
  expect(session.status).toBe('unlocked');
  minutes(2);
  expect(session.status).toBe('locked');
});
