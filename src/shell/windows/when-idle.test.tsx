import { expect, onTestFinished, test, vi } from 'vitest';
import { signInAs } from '../../testing/sign-in.ts';
import { replaceRoute, router } from '../routing/router.ts';
import { whenIdle } from './when-idle.ts';

const PAUSE_MS = 10_000;

test.each([
  ['/phone/checkin', '/students'],
  ['/class', '/'],
  ['/home/play', '/home/parent'],
])('a window on %s is not reloaded between two taps, but on %s it may be', async (busy, quiet) => {
  const open = async (path: string) => {
    replaceRoute(path);
    await vi.waitFor(() => expect(router.path).toBe(path));
  };
  await signInAs('TEACHER');
  await open(busy);
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const reload = vi.fn();
  void whenIdle().then(reload);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).not.toHaveBeenCalled();
  await open(quiet);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).toHaveBeenCalled();
});
