/*
 * Mounts `GatePlayer` in a real browser and taps through it as a family would. `hostHas` sets
 * which recordings can be fetched and `listenTo` collects the clips that are played, so the tests
 * can hold back an answer and see what the page does meanwhile. Much of it is about timing: sounds
 * that are late, missing or still playing when the step changes. Others cover the single report of
 * a finished gate, scrolling, and the screen wake lock.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { clipPathForText } from '../../data/media/clip-lookup.ts';
import { soundButtonWord } from '../../rules/course/lesson/lesson-builders.ts';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { bookSession } from '../../rules/home/play/book-session.ts';
import { PACKED_CLIPS } from '../../rules/media/audio/spoken-text.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { hostHas, hum, listenTo } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { GatePlayer } from './GatePlayer.tsx';

// With `spy` the real lookup keeps running, and a single test can still replace it.
vi.mock('../../data/media/clip-lookup.ts', { spy: true });

const id = (testid: string) => page.getByTestId(testid);

/**
 * Puts all the steps into a session with one gate to play, and returns the spy that is told when
 * it ends.
 */
function play(...steps: HomeStep[]) {
  const onGateDone = vi.fn();
  const session = bookSession({ lesson: 'L01', title: '', steps }, aPayload());
  mount(<GatePlayer session={session} finished={[]} gateIndex={0} onGateDone={onGateDone} />);
  return onGateDone;
}

test('the tone note and a shown answer end with their step, and a gate ends once', async () => {
  // No recording can be had, so the letter sound falls back to the practice tone.
  hostHas({});
  const onGateDone = play(
    { kind: 'SOUND', phoneme: 's' },
    { kind: 'WORD', word: soundButtonWord('t|a|s'), alien: true },
    { kind: 'QUESTION', question: 'Who sat?', answer: 'Sam.' },
  );
  await expect.element(id('home-next-preview')).toHaveTextContent('Next: Alien word “tas”');
  await id('home-listen').click();
  await expect.element(id('home-placeholder')).toBeVisible();
  await page.getByText('Next word →').click();
  // The made-up word has nothing to play. Going back from it must show the first step without the
  // tone's note.
  await expect.element(id('home-listen')).toBeDisabled();
  await id('home-back').click();
  expect(id('home-placeholder').query()).toBeNull();

  await id('home-next').click();
  await id('home-next').click();
  await id('home-show-answer').click();
  await expect.element(id('home-answer')).toHaveTextContent('Sam.');
  // Leaving the question and returning must hide the answer again, so the button to show it is
  // back.
  await id('home-back').click();
  await id('home-next').click();
  await expect.element(id('home-show-answer')).toBeVisible();
  await page.getByText('Finish for today ✓').click();
  await expect.element(id('home-next')).toBeDisabled();
  // One call, with the index of the gate that ended.
  expect(onGateDone.mock.calls).toEqual([[0]]);
});

test('a letter sound that hangs on a weak line gives way to the tone', async () => {
  // This promise never settles, so only a time limit in the player can bring the tone.
  hostHas({ 'audio/phonemes/m.opus': () => new Promise(() => {}) });
  play({ kind: 'SOUND', phoneme: 'm' });
  await id('home-listen').click();
  await expect.element(id('home-placeholder')).toBeVisible();
});

// Unlike a letter sound, a word gets no tone in its place: Listen is switched off and the note
// asks the family to read.
test('a word whose recording is not to be had is read together', async () => {
  hostHas({});
  play({ kind: 'WORD', word: soundButtonWord('b|a|g'), alien: false });
  onTestFinished(() => void dispatchEvent(new Event('online')));
  await id('home-listen').click();
  await expect.element(page.getByText('Not loaded yet: read it together.')).toBeVisible();
  await expect.element(id('home-listen')).toBeDisabled();
});

test('what this page and the next one say is fetched before anybody taps', async () => {
  const asked = hostHas({});
  const texts = ['Obi sat.', 'Titi sat.', 'Ugo sat.'];
  const steps = texts.map(text => ({ kind: 'TEXT' as const, text, size: 'line' as const }));
  const session = bookSession({ lesson: 'L01', title: '', steps }, aPayload());
  const gate = session.gates[0]!;
  // Splits the three pages into a gate of two and a gate of one; the copies keep the other fields
  // of the built gate.
  session.gates = [steps.slice(0, 2), steps.slice(2)].map(part => ({ ...gate, steps: part }));
  mount(<GatePlayer session={session} finished={[]} gateIndex={0} onGateDone={vi.fn()} />);
  // Counts different paths, so asking twice for the same pack does not raise the number.
  const packs = () => new Set(asked.filter(path => path.startsWith(PACKED_CLIPS))).size;
  // The first page and the one after it, with nothing tapped yet.
  await expect.poll(packs).toBe(2);
  // The last page of this gate: the next one is the first of the next gate.
  await id('home-next').click();
  await expect.poll(packs).toBe(3);
});

test('a word that comes late is not said over the next one', async () => {
  // A placeholder until the promise below hands over its `resolve`, which happens at once as the
  // promise is made.
  let answer = (_: Response) => {};
  const late = new Promise<Response>(resolve => {
    answer = resolve;
  });
  hostHas({ 'audio/words/bag.opus': () => late });
  const words = ['b|a|g', 'b|i|g'].map(word => soundButtonWord(word));
  play(...words.map(word => ({ kind: 'WORD' as const, word, alien: false })));
  const { clips } = listenTo();
  await id('home-listen').click();
  await id('home-next').click();
  // The recording arrives while the second word is on the page. Played now, it would be a clip too
  // many.
  answer(new Response(hum(0.1)));
  await id('home-back').click();
  await id('home-listen').click();
  // Waits for the clip of the second tap; the count of one after it then shows that the late
  // answer was not played.
  await expect.poll(() => clips().length).toBeGreaterThan(0);
  expect(clips()).toHaveLength(1);
});

test('what is being said ends as the page is turned', async () => {
  hostHas({ 'audio/words/bag.opus': hum(20) });
  const words = ['b|a|g', 'b|i|g'].map(word => soundButtonWord(word));
  play(...words.map(word => ({ kind: 'WORD' as const, word, alien: false })));
  const { clips } = listenTo();
  await id('home-listen').click();
  // A clip that has not started is paused too, so it must be seen running before the page is
  // turned.
  await expect.poll(() => clips()[0]?.currentTime).toBeGreaterThan(0);
  await id('home-next').click();
  await expect.poll(() => clips()[0]!.paused).toBe(true);
});

test('words that would lie behind the buttons are brought into sight', async () => {
  hostHas({});
  const steps: HomeStep[] = [
    { kind: 'TEXT', text: 'One.', size: 'line' },
    { kind: 'TEXT', text: 'The goat is in the garden. '.repeat(6), size: 'line' },
  ];
  // The second text is six sentences long, so the card grows when its step appears.
  const session = bookSession({ lesson: 'L01', title: '', steps }, aPayload());
  mount(
    <div style={{ width: 360, paddingTop: 'calc(100dvh - 22rem)' }}>
      <GatePlayer session={session} finished={[]} gateIndex={0} onGateDone={vi.fn()} />
    </div>,
  );
  // The padding above leaves the card little room at the bottom of the screen, so without
  // scrolling the longer text would reach down behind the buttons.
  await id('home-next').click();
  // The boxes are measured only after the new text is there; before that they would be those of
  // the short step.
  await expect.element(id('home-text')).toHaveTextContent(/goat/);
  const box = (testid: string) => id(testid).element().getBoundingClientRect();
  expect(box('home-text').bottom).toBeLessThan(box('home-next').top);
});

test('a clip found for an earlier step does not switch Listen on', async () => {
  // Holds each lookup open under its text, so the test picks the order of the answers. A text
  // asked for twice keeps its latest resolver.
  const answers = new Map<string, (path: string) => void>();
  vi.mocked(clipPathForText).mockImplementation(
    text => new Promise(resolve => answers.set(text, resolve)),
  );
  // Otherwise the lookups of later tests would hang as well.
  onTestFinished(() => void vi.mocked(clipPathForText).mockReset());
  play({ kind: 'TEXT', text: 'One.', size: 'line' }, { kind: 'TEXT', text: 'Two.', size: 'line' });
  await expect.poll(() => answers.has('One.')).toBe(true);
  await id('home-next').click();
  await expect.poll(() => answers.has('Two.')).toBe(true);
  answers.get('One.')!('one.opus');
  // Gives a wrong update one frame to show, as a check made at once could pass too early.
  await new Promise(requestAnimationFrame);
  expect(id('home-listen').element()).toBeDisabled();
  answers.get('Two.')!('two.opus');
  await expect.element(id('home-listen')).toBeEnabled();
});

test('the display stays awake while a child reads, but not for a phone that is left lying', async () => {
  hostHas({});
  // Set before mounting, so that the timer started for the first step is already a fake one.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Stands in for the browser's lock, so that its release can be counted.
  const lock = { released: false, release: vi.fn(async () => undefined) };
  const request = vi.spyOn(navigator.wakeLock, 'request').mockResolvedValue(lock as never);
  onTestFinished(() => request.mockRestore());
  play({ kind: 'SOUND', phoneme: 's' }, { kind: 'SOUND', phoneme: 'm' });
  await expect.poll(() => request.mock.calls.length).toBe(1);

  vi.advanceTimersByTime(2 * 60_000);
  await id('home-next').click();
  // Four minutes have passed in all, but only two since the page was turned: a new step starts the
  // wait again.
  vi.advanceTimersByTime(2 * 60_000);
  expect(lock.release).not.toHaveBeenCalled();
  // Now three minutes have gone by without a turn, and the display may sleep.
  vi.advanceTimersByTime(60_000);
  await expect.poll(() => lock.release.mock.calls.length).toBe(1);

  // Turning a page after the release asks for a new lock, hence the second request.
  await id('home-back').click();
  await expect.poll(() => request.mock.calls.length).toBe(2);
});

test('a word that hangs on a weak line is read together, until it comes', async () => {
  const recording = heldPromise<Response>();
  hostHas({ 'audio/words/pin.opus': () => recording.promise });
  play({ kind: 'WORD', word: soundButtonWord('p|i|n'), alien: false });
  // Faked after mounting but before the tap, so the limit that the tap starts can be run out
  // without waiting.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  await id('home-listen').click();
  vi.advanceTimersByTime(4000);
  // Real timers come back before the page is checked, so that anything later that waits can go on.
  vi.useRealTimers();
  await expect.element(page.getByText('Not loaded yet: read it together.')).toBeVisible();
  recording.resolve(new Response(hum(0.1)));
  // Nobody taps again: the first tap is still answered when the recording comes, and Listen is
  // switched on again.
  await expect.element(id('home-listen')).toHaveAttribute('data-played', 'RECORDING');
  await expect.element(id('home-listen')).toBeEnabled();
});
