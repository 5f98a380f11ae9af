/*
 * Mounts the big-screen frame in a real browser and drives it by clicks and keys, as a teacher
 * would. What lands in a later render or effect is awaited with `expect.element` or `expect.poll`,
 * while a bare `query()` looks on the spot. The tests also touch state that outlives a frame, such
 * as `localStorage`, the system clock, the address and the window's name, so each of these is put
 * back after use.
 */
import { render } from 'preact';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { MusicPlayer } from '../../media/audio/music/use-music.ts';
import { fireSpeechEvent } from '../../media/audio/speech-event.ts';
import { STEP_HINTS } from '../../rules/course/lesson/screen-calls.ts';
import { session } from '../../shell/session/session.ts';
import { BIG_SCREEN_WINDOW } from '../../shell/session/unlock-handoff.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { hostHas, hum, touchWindow } from '../../testing/media/sounds.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { otherWindow } from '../../testing/other-window.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { loadReadingFont } from '../../ui/reading-font.ts';
import { ScreenShell } from './ScreenShell.tsx';
import { readScreenFocus } from './screen-focus.ts';
import { useScreenKeys } from './screen-keys.ts';

const FRAME = { screen: 'timer', exit: '#/sessions' } as const;
const shown = (testid: string) => page.getByTestId(testid);

// A mounted frame saves its focus mode, so without the removal one test's focus mode would hide
// the hint in the next.
afterEach(() => {
  localStorage.removeItem('qv.screen.focus');
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Stands in for a page inside the frame: `keys` collects what the frame lets through, and the
 * input gives the tests a field to type in.
 */
function Listener({ keys }: { keys: string[] }) {
  useScreenKeys(event => keys.push(event.key));
  return <input aria-label="Note" />;
}

test('the menu leads to the other screens, and closes on Escape or a press beside it', async () => {
  mount(
    <ScreenShell {...FRAME} tag="Class timer" links={{ timer: { session: 'w3' } }}>
      <p />
    </ScreenShell>,
  );
  await shown('shell-menu-button').click();
  await expect
    .element(page.getByRole('link', { name: 'Timer' }))
    .toHaveAttribute('href', '#/screen/timer?session=w3');
  await userEvent.keyboard('{Escape}');
  expect(shown('shell-menu').query()).toBeNull();
  await shown('shell-menu-button').click();
  await shown('shell-top').click();
  expect(shown('shell-menu').query()).toBeNull();
});

test('the timer counts down by the wall clock, whatever ticks it missed', async () => {
  // Stops the clock. Fake timers would not: every poll moves them on.
  vi.setSystemTime(Date.now());
  const timer = { status: 'RUNNING', remaining_sec: 90, at_ms: Date.now() } as const;
  mount(
    <ScreenShell {...FRAME} timer={timer}>
      <p />
    </ScreenShell>,
  );
  await expect.element(shown('shell-remaining')).toHaveTextContent('01:30');
  // 90 s less 65.5 s leaves 24.5 s, shown as 00:25: a second that has begun still counts whole.
  vi.setSystemTime(Date.now() + 65_500);
  await expect.element(shown('shell-remaining')).toHaveTextContent('00:25');
});

test('the key that lights the dark screen does nothing else', async () => {
  // Resolves without filling anything, so the calls can be counted while the window stays as it
  // is.
  const fullscreen = vi.spyOn(Element.prototype, 'requestFullscreen').mockResolvedValue();
  const keys: string[] = [];
  mount(
    <ScreenShell {...FRAME}>
      <Listener keys={keys} />
    </ScreenShell>,
  );
  // The first B reaches the page as well as the frame. Shift by itself and Ctrl+F are dropped by
  // `useScreenKeys`, so neither wakes the screen.
  await userEvent.keyboard('b{Shift}{Control>}f{/Control}');
  await expect.element(shown('screen-dark')).toBeVisible();
  expect(shown('shell-foot').query()).toBeNull();

  // This F is swallowed in the capture phase, before the page's listener and the frame's own
  // shortcuts; only the second F may ask for full screen.
  await userEvent.keyboard('f');
  await expect.element(shown('shell-foot')).toBeVisible();
  expect(keys).toEqual(['b']);
  expect(fullscreen).not.toHaveBeenCalled();
  await userEvent.keyboard('f');
  expect(fullscreen).toHaveBeenCalledOnce();
});

test('focus mode hides the hint and is remembered; typing never steers the frame', async () => {
  const host = mount(
    <ScreenShell {...FRAME} hint="Say it with me!">
      <Listener keys={[]} />
    </ScreenShell>,
  );
  expect(document.documentElement.dataset['theme']).toBe('projection');
  // Outside a field, M would hide the hint and B would darken the screen.
  await userEvent.type(page.getByLabelText('Note'), 'mb');
  await expect.element(shown('shell-hint')).toBeInTheDocument();

  await shown('shell-focus').click();
  // Polled because an effect does the saving, after the render that the click causes.
  await expect.poll(readScreenFocus).toBe(true);
  expect(shown('shell-hint').query()).toBeNull();
  // Space must reach the page again, and not press the button a second time.
  expect(document.activeElement).toBe(document.body);

  // Unmounted by hand, to see that the frame takes its theme off the document again.
  render(null, host);
  expect(document.documentElement.dataset['theme']).toBeUndefined();
});

test('a 4:3 projector shows Dez’s longest hint to its end', async () => {
  await page.viewport(800, 600);
  // The fit depends on the width of the letters, so the font must be there before anything is
  // measured.
  await loadReadingFont();
  const step = () => undefined;
  // The action and both step buttons are given so that the hint gets the least room.
  mount(
    <ScreenShell {...FRAME} hint={STEP_HINTS.STATIONS} action="REST" onprev={step} onnext={step}>
      {null}
    </ScreenShell>,
  );
  await expect.element(shown('shell-hint')).toBeVisible();
  // The mascot comes first in the hint; the last child is the fitted text.
  const words = shown('shell-hint').element().lastElementChild!;
  // Both heights are rounded to whole pixels, so a difference of 1 does not yet mean cut-off text.
  await expect.poll(() => words.scrollHeight - words.clientHeight).toBeLessThanOrEqual(1);
});

test('the teacher view takes the class’s place only after a question', async () => {
  await signInAs('TEACHER');
  const keys: string[] = [];
  const before = location.hash;
  mount(
    <ScreenShell {...FRAME}>
      <Listener keys={keys} />
    </ScreenShell>,
  );
  const leave = async () => {
    await shown('shell-menu-button').click();
    await shown('shell-exit').click();
  };
  await leave();
  await expect.element(shown('shell-leave')).toBeVisible();
  // While the question is open the page must not hear the X, and Enter must close the question
  // without leaving.
  await userEvent.keyboard('x{Enter}');
  await expect.element(shown('shell-leave')).not.toBeInTheDocument();
  expect([location.hash, keys]).toEqual([before, []]);

  await leave();
  await shown('shell-leave-go').click();
  await expect.poll(() => location.hash).toBe(FRAME.exit);
  // Puts the address back without a `hashchange`. If there was no hash before, path and query give
  // an address without one.
  history.replaceState(null, '', before || location.pathname + location.search);
});

test('who leaves the projector needs the PIN, unless the laptop is open: then she is who is signed in there', async () => {
  await signInAs('TEACHER');
  const { globals: laptop } = await otherWindow();
  // With an opener and this name the test window passes for the projector window that the laptop
  // opened.
  window.opener = laptop;
  window.name = BIG_SCREEN_WINDOW;
  onTestFinished(() => {
    window.opener = null;
    window.name = '';
  });
  const leave = async () => {
    await arriveAt('/screen/timer');
    const host = mount(<ScreenShell {...FRAME}>{null}</ScreenShell>);
    await shown('shell-menu-button').click();
    await shown('shell-exit').click();
    await shown('shell-leave-go').click();
    await expect.poll(() => location.hash).toBe(FRAME.exit);
    render(null, host);
  };
  const dek = getStore().currentDek();
  const obi = await getStore().addTeacher(
    { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] },
    TEST_PIN,
  );
  const grant = { type: 'qv-unlock-grant', dek, teacher: obi };
  // Built by the laptop window's own `Function`, so that the message counts as sent by that window
  // and not by this one.
  const answer = laptop.Function('to', 'grant', 'to.postMessage(grant, "*")');
  // Answers one message only: the first leaving gets a grant and signs in Obi, the second gets
  // none and ends locked.
  laptop.addEventListener('message', () => answer(window, grant), { once: true });
  await leave();
  expect(session.teacher?.display_name).toBe('Obi');
  await leave();
  expect(session.status).toBe('locked');
});

test('a sound of the page stops the music that another window plays', async () => {
  await touchWindow();
  hostHas({ 'audio/music/calm.opus': hum(40) });
  const laptop = await (await otherWindow()).load<MusicPlayer>('media/audio/music/music-player.ts');
  expect(await laptop.play('calm')).toBe(true);
  mount(
    <ScreenShell {...FRAME}>
      <p />
    </ScreenShell>,
  );
  // The speech event may only come once this window knows of the other's music; before that there
  // would be nothing to stop.
  await expect.poll(() => Reflect.get(globalThis, '__qvMusic')?.current?.id).toBe('calm');
  fireSpeechEvent();
  await expect.poll(laptop.current).toBeNull();
});
