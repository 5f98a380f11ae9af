/*
 * Mounts widgets in a real browser and checks what a child or an adult would meet: text, size,
 * visibility, running animations and clicks. Two of the stroke guide tests fake the clock, because
 * the guide places its pen by Date.now(). Where a change matters, a test renders a second time
 * into the same host, which keeps the component's state.
 */
import { signal } from '@preact/signals';
import { render } from 'preact';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LETTER_STROKES } from '../../content/media/letter-strokes.ts';
import { letterStrokesFor } from '../../rules/media/writing/letter-rows.ts';
import { writingTiming } from '../../rules/media/writing/writing-plan.ts';
import type { WritingRun } from '../../rules/media/writing/writing-run.ts';
import { mount } from '../../testing/mount.tsx';
import { ClassStars } from './ClassStars.tsx';
import { DotDashHeartWord } from './DotDashHeartWord.tsx';
import { LetterCaps } from './LetterCaps.tsx';
import { RedAlertBanner } from './RedAlertBanner.tsx';
import { StrokeGuide } from './StrokeGuide.tsx';

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const textsOf = (host: Element, selector: string) =>
  [...host.querySelectorAll(selector)].map(node => node.textContent);

describe('the stroke guide', () => {
  // Three letters with four strokes in all: one each for s and h, two for t, as the number texts
  // and the four animations below show.
  const groups = ['sh', 't'].map(grapheme => letterStrokesFor([grapheme], LETTER_STROKES));
  const plan = writingTiming(groups.flat());
  const moving = signal(false);
  const guide = (change: Partial<WritingRun>) => {
    const write = { key: 'sh t', run: 0, started_at_ms: 100_000, stopped: false, ...change };
    return (
      <StrokeGuide groups={groups} plan={plan} write={write} label="How to write" moving={moving} />
    );
  };
  const timesOf = (host: Element) =>
    host.getAnimations({ subtree: true }).map(ink => ink.currentTime);

  it('joins a run where it is, starts afresh with the next, and stops at once', () => {
    // Only Date is faked: 105 000 less the start at 100 000 puts the four strokes at 5000 ms.
    vi.useFakeTimers({ now: 105_000, toFake: ['Date'] });
    const host = mount(guide({}));
    expect([timesOf(host), moving.value]).toEqual([Array(4).fill(5000), true]);
    const letters = [...host.querySelectorAll('[data-letter]')];
    expect(letters.map(g => g.getAttribute('transform'))).toEqual(
      [22, 62, 128].map(x => `translate(${x} 0)`),
    );
    expect(letters.map(g => g.textContent)).toEqual(['', '', '12']);

    // A new run number changes the keys of the ink paths, so they are mounted anew, and a start
    // equal to now gives time 0.
    render(guide({ run: 1, started_at_ms: 105_000 }), host);
    expect(timesOf(host)).toEqual(Array(4).fill(0));
    // A stopped run swaps the ink for still paths, and unmounting the ink cancels its animations.
    render(guide({ run: 1, started_at_ms: 105_000, stopped: true }), host);
    expect([timesOf(host), moving.value]).toEqual([[], false]);
  });

  it('turns still by itself after the third play', async () => {
    vi.useFakeTimers({ now: 100_000, toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    const host = mount(guide({}));
    // The guide's timer is due at total_ms + 30: one millisecond before the end the pen still
    // moves, and 31 more reach the timer exactly.
    await vi.advanceTimersByTimeAsync(plan.total_ms - 1);
    expect(moving.value).toBe(true);
    await vi.advanceTimersByTimeAsync(31);
    expect([host.querySelector('figure')?.dataset.state, moving.value]).toEqual(['still', false]);
  });

  it('never moves where less motion is wanted', () => {
    vi.spyOn(globalThis, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
    // The run starts now, so by the clock it would be playing; only the media query keeps it
    // still.
    const host = mount(guide({ started_at_ms: Date.now() }));
    expect([timesOf(host), moving.value]).toEqual([[], false]);
  });
});

it('only a new star is cheered, and a chime that is refused does no harm', async () => {
  // A rejection that nobody catches would make Vitest fail the run, so the refused chime is a
  // check in itself.
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValue(new Error('refused'));
  const host = mount(<ClassStars stars={2} />);
  // A first show and a fall from 2 to 1 bring neither cheer nor chime; the rise back to 2 brings
  // both.
  render(<ClassStars stars={1} />, host);
  await expect.element(page.getByTestId('class-stars')).toHaveAccessibleName('Our class: 1 star');
  expect([textsOf(host, '[lang="ig"]'), play.mock.calls.length]).toEqual([[], 0]);

  render(<ClassStars stars={2} />, host);
  await Promise.resolve();
  expect([textsOf(host, '[lang="ig"]'), play.mock.calls.length]).toEqual([['Ọ dị mma!'], 1]);
  expect(host.querySelector('[data-new]')).toBe([...host.querySelectorAll('[data-lit]')][1]);
  await expect.element(page.getByTestId('class-stars-cheer')).not.toBeInTheDocument();
});

it('a word keeps its size when its marks are hidden, and highlights only its heart', () => {
  const word = {
    word: 'the',
    segments: [
      { text: 'th', mark: 'dash' },
      { text: 'e', mark: 'heart' },
    ],
  } as const;
  // One mount with marks and one without: the sizes must match, because visibility hides a mark
  // but leaves its room.
  const [shown, hidden] = [true, false].map(marks => {
    const host = mount(<DotDashHeartWord word={word} marks={marks} tricky />);
    const { offsetWidth, offsetHeight } = host.firstElementChild as HTMLElement;
    const heart = getComputedStyle(host.querySelector('svg')!).visibility;
    return { offsetWidth, offsetHeight, heart, tricky: textsOf(host, '.tricky-mark') };
  });
  expect(shown).toMatchObject({ heart: 'visible', tricky: ['e'] });
  expect(hidden).toEqual({ ...shown, heart: 'hidden' });
});

it('letter caps arch from the vowel to its e, and every group can be tapped', async () => {
  const ontap = vi.fn();
  // The positions count the parts from 0: 1 is a and 3 is e, so the bridge spans a, p and e, and
  // the s after it stays outside.
  const marks = { magic_e: { vowel: 1, e: 3 } };
  const host = mount(
    <LetterCaps
      parts={['sh', 'a', 'p', 'e', 's']}
      marks={marks}
      lit={[2]}
      ontap={ontap}
      tapLabel={group => `Sound ${group}`}
    />,
  );
  const selectors = [
    '[data-testid="magic-e-bridge"]',
    '[data-linked]',
    '[data-lit]',
    '[data-magic]',
  ];
  expect(selectors.map(selector => textsOf(host, selector))).toEqual([
    ['ape'],
    ['sh'],
    ['p'],
    ['a', 'e'],
  ]);
  await page.getByRole('button', { name: 'Sound 4' }).click();
  expect(ontap.mock.calls).toEqual([[4]]);
});

it('the alert on the projector is one line without the adults’ notes', () => {
  // Long enough to wrap if it could; the equal top and height of the heading and the text then
  // show a single line.
  const text = 'Say the last sound. '.repeat(12);
  const banner = (variant?: 'teacher') =>
    mount(
      <RedAlertBanner text={text} variant={variant} labels={['Blends']} notes={['Model it.']} />,
    ).firstElementChild as HTMLElement;
  const strip = banner();
  expect(strip.textContent).toBe(`IGBO ALERT: ${text}`);
  expect(strip.dataset.focus).toBe('FINAL_CONSONANT');
  expect(strip.querySelector('b')!.offsetTop).toBe(strip.querySelector('span')!.offsetTop);
  expect(strip.querySelector('span')!.offsetHeight).toBe(strip.querySelector('b')!.offsetHeight);
  expect(banner('teacher').textContent).toBe(`Blends${text}Model it.`);
});
