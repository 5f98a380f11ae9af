/*
 * Checks when whenIdle() lets a window go on to a reload, with a vi.fn() standing for that reload.
 * Each test signs in as a teacher, brings the window into a state, starts the wait and moves a
 * faked setTimeout forward, so that many rounds of looking again pass at once. The sign-in comes
 * before the clock is faked.
 */
import type { Signal } from '@preact/signals';
import { render } from 'preact';
import { expect, onTestFinished, test, vi } from 'vitest';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { replaceRoute, router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { useKeptSignal } from '../session/use-kept.ts';
import { whenIdle } from './when-idle.ts';

/**
 * Ten of the one-second waits in whenIdle(), so a window that has become idle is noticed within
 * it.
 */
const PAUSE_MS = 10_000;

test.each([
  ['/phone/checkin', '/students'],
  ['/class', '/'],
  ['/home/play', '/home/parent'],
  ['/cards', '/assessment'],
])('a window on %s is not reloaded between two taps, but on %s it may be', async (busy, quiet) => {
  const open = async (path: string) => {
    replaceRoute(path);
    await expect.poll(() => router.path).toBe(path);
  };
  await signInAs('TEACHER');
  await open(busy);
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const reload = vi.fn();
  void whenIdle().then(reload);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).not.toHaveBeenCalled();
  // The same wait is still running; it asks for the path anew in each round, so leaving the busy
  // page is enough.
  await open(quiet);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).toHaveBeenCalled();
});

test('a window with typed work that nobody has saved is not reloaded, not even while it is locked', async () => {
  await signInAs('TEACHER');
  replaceRoute('/students/new');
  let name!: Signal<string>;
  const Form = () => {
    name = useKeptSignal('name', '');
    return null;
  };
  const host = mount(<Form />);
  await effectsDone();
  name.value = 'Zikọra';
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const reload = vi.fn();
  void whenIdle().then(reload);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).not.toHaveBeenCalled();

  vi.useRealTimers();
  await session.lock();
  render(null, host);
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // The first wait hung on a timer of the earlier fake clock, which is gone, so a new one is
  // started.
  void whenIdle().then(reload);
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).not.toHaveBeenCalled();

  // Emptied again, it holds nothing that a reload would lose.
  name.value = '';
  await vi.advanceTimersByTimeAsync(PAUSE_MS);
  expect(reload).toHaveBeenCalled();
});
