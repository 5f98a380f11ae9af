/*
 * Checks when the note about missing sound goes away, and that it covers nothing in the frame's
 * upper bar. Both tests first make the browser look as if the window had never been touched and
 * may not sound.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { loadReadingFont } from '../../ui/reading-font.ts';
import { ScreenShell } from './ScreenShell.tsx';
import { SilentWindowNote } from './SilentWindowNote.tsx';
import { swallowKey } from './screen-keys.ts';

afterEach(() => vi.restoreAllMocks());

/**
 * The getter hands out this same object each time, so a test can change `hasBeenActive` later and
 * the note will see it.
 */
function keepSilent() {
  const activation = { hasBeenActive: false, isActive: false };
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue(activation);
  vi.spyOn(BaseAudioContext.prototype, 'state', 'get').mockReturnValue('suspended');
  return activation;
}

test('the note goes with the first key, also one that the screen keeps to itself', async () => {
  const activation = keepSilent();
  // Added before the note mounts and in the capture phase, this stops every `keydown`; the note
  // must go by another event.
  addEventListener('keydown', swallowKey, true);
  onTestFinished(() => removeEventListener('keydown', swallowKey, true));
  mount(<SilentWindowNote />);
  await expect.element(page.getByTestId('screen-silent')).toBeVisible();

  // Set before the key is pressed, because the note ignores a touch while this is still false.
  activation.hasBeenActive = true;
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByTestId('screen-silent')).not.toBeInTheDocument();
});

test.each([
  ['on', 1280, 720],
  ['off', 1280, 720],
  ['on', 800, 600],
  ['off', 800, 600],
])(
  'with focus mode %s it covers neither the dots nor the timer at %i × %i',
  async (focus, width, height) => {
    keepSilent();
    await page.viewport(width, height);
    await loadReadingFont();
    // 6000 seconds are 100 minutes, a long text that makes the timer wide; the nudge and the +1
    // button take further room.
    const timer = { status: 'RUNNING', remaining_sec: 6000, at_ms: Date.now() } as const;
    const frame = {
      screen: 'lesson',
      exit: '#/',
      phase: 1,
      timer,
      onextend: () => undefined,
    } as const;
    mount(
      <ScreenShell {...frame} nudge focus={focus === 'on'}>
        <SilentWindowNote besideDots />
      </ScreenShell>,
    );
    const edges = (testid: string) => page.getByTestId(testid).element().getBoundingClientRect();
    await expect.element(page.getByTestId('screen-silent')).toBeVisible();
    const note = edges('screen-silent');
    // The note must fit in the gap between the dots and the timer, and end no lower than the bar.
    expect(note.left).toBeGreaterThan(edges('shell-phases').right);
    expect(note.right).toBeLessThan(edges('shell-timer').left);
    expect(note.bottom).toBeLessThanOrEqual(edges('shell-top').bottom);
  },
);
