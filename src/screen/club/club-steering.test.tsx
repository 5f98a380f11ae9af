/*
 * Checks how a club screen's steering, music and phone status react to commands, keys and moves
 * from another window. `aScreen` stores a started run, loads it and puts in a player that logs its
 * requests in `asked`; `aPhone` mounts the stage and returns the phone's status and command
 * function. A test then steers by either route and reads the status, the page, the store or the
 * log. `goToStop` and `block_no` count from 1, whereas steps, segments and a stop's `place` count
 * from 0. Results that depend on loading, drawing or storing are polled for.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { CurrentTrack } from '../../media/audio/music/music-player.ts';
import type { MusicPlayer } from '../../media/audio/music/use-music.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { decodeClubStatus, encodeClubStatus } from '../../rules/screen/club/club-status.ts';
import { router } from '../../shell/routing/router.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { LaterSlots, SlotView } from '../slots/SlotView.tsx';
import type { ClubMusic } from './club-music.ts';
import { ClubShow } from './club-show.ts';
import { ClubSteering } from './club-steering.ts';
import { followClass } from './follow-class.ts';
import { PhoneSteering } from './phone-steering.ts';

/**
 * The order matters to the tests, which go to these blocks by number: 2 has groups, 3 is the
 * story, 4 the questions, and 5 the last block, with music of its own.
 */
const PLAN = aPlan([
  aBlock('silent_signal'),
  aBlock('station_split', { content: { left_group: 'B2' } }),
  aBlock('storytelling'),
  aBlock('tiered_qa'),
  aBlock('break'),
]);

/** A screen at the first block, whose player notes what it is asked for. Its effects end when the test says so. */
async function aScreen({ on = true, plan = PLAN } = {}) {
  // Without fake timers this replaces the date alone, so polling and the timer of the music hint
  // still run in real time.
  vi.setSystemTime('2026-01-17T12:00:00.000Z');
  onTestFinished(() => void vi.useRealTimers());
  await signInAs('TEACHER');
  const timeline_run = startPlanRunAtSegment(plan, 0, '2026-01-17T10:00:00.000Z', null);
  await getStore().classSessions.put(aSession({ timeline_run }));
  router.query = new URLSearchParams({ session: 'session-1' });
  const steering = new ClubSteering(new ClubShow('club-1'));
  await steering.show.sessions.load();
  // Clears the timer of a hint that is still showing, which would otherwise outlive the test.
  onTestFinished(() => steering.music.close());

  const asked: string[] = [];
  // One promise serves all effects of a screen: once it is resolved, later effects end at once
  // too.
  const effect = heldPromise<boolean>();
  let current: CurrentTrack | null = null;
  // Tracks are marked `here`, because `moved` and `stepped` leave a track alone that plays
  // elsewhere.
  steering.music.player = {
    current: () => current,
    musicSettings: () => ({ on, volume: 1, transitions: true }),
    async play(id: string) {
      asked.push(id);
      current = { id, here: true };
      return true;
    },
    sfx(id: string) {
      asked.push(id);
      return effect.promise;
    },
    // Logs a stop just when a track was playing, so 'stop' in the log means that a song was really
    // cut off.
    stop() {
      if (current) asked.push('stop');
      current = null;
    },
  } as MusicPlayer;
  return { steering, asked, endEffect: () => effect.resolve(true) };
}

/** A phone, and the stage that it steers. */
async function aPhone(steering: ClubSteering) {
  const { show } = steering;
  await LaterSlots.fetchCode();
  // Reads the signals while drawing, so that it follows the steering. The key mounts a new
  // SlotView when the slot changes, together with that slot's new state.
  const Stage = () => (
    <SlotView
      key={show.slotKey.value}
      slot={show.slot.value!}
      state={show.slotState.value}
      game={show.game.value}
      onstep={steering.step}
    />
  );
  mount(<Stage />);
  const { status, handleClubCommand: send } = new PhoneSteering(steering);
  return { status, send };
}

test('a phone steers the board and hears where it is', async () => {
  const { steering } = await aScreen();
  const { stage } = steering;
  const { status, send } = await aPhone(steering);
  send({ type: 'STEP', delta: 1 });
  expect(status.value).toMatchObject({
    block: 'Warm-up',
    block_no: 1,
    blocks: 5,
    step: 1,
    action: 'Play the sound',
    dots: null,
    next: 'Groups, round 2',
  });
  // The status must survive the trip to the phone whole, including fields that are null, such as
  // `dots` here.
  expect(decodeClubStatus(encodeClubStatus(status.value!))).toEqual(status.value);

  stage.menu.value = 'POINTER';
  send({ type: 'BLOCK', delta: 1 });
  expect(stage.menu.value).toBeNull();
  await expect
    .poll(() => status.value)
    .toMatchObject({ layout: 'SPLIT_STATION', step: 0, dots: true });
  // Sent twice on purpose: the command sets the dots to a value, and a toggle would have turned
  // them on again.
  send({ type: 'DOTS', on: false });
  send({ type: 'DOTS', on: false });
  expect(status.value?.dots).toBe(false);

  // While the screen asks whether to leave, a block command does nothing, so the class is still in
  // block 2 afterwards.
  stage.askToLeave();
  send({ type: 'BLOCK', delta: 1 });
  stage.isAsking.value = false;
  expect(status.value?.block_no).toBe(2);
  // One move more than there are blocks left: 2 to 3, 4 and 5, and the fourth has nowhere to go.
  for (let count = 0; count < 4; count += 1) send({ type: 'BLOCK', delta: 1 });
  expect(status.value).toMatchObject({ block_no: 5, next: null, steps: 0, action: null });
  // Four moves changed the block, from 1 up to 5, which with the run's start makes five events.
  // The writes run one after another behind the screen, hence the poll.
  await expect
    .poll(
      async () => (await getStore().classSessions.get('session-1'))?.timeline_run?.events.length,
    )
    .toBe(5);
});

test('a card that names a child goes by its kind on the phone, too', async () => {
  const card = (card_title: string) =>
    aBlock('custom_card', { instance_id: card_title, content: { card_title } });
  const { steering } = await aScreen({ plan: aPlan([card('Well done, Ngozi'), card('Song')]) });
  await getStore().students.put(aChild({ display_name: 'Ngozi' }));
  // The child was stored after the first load, so the records must be read again before the screen
  // can know the name.
  await steering.show.sessions.load();
  const { status } = await aPhone(steering);
  expect(status.value).toMatchObject({ block: 'Custom card', next: 'Song' });
});

test('where the class hears a word that it does not see yet, the phone says which', async () => {
  const plan = aPlan([aBlock('silent_signal'), aBlock('station_split')]);
  const { steering } = await aScreen({ plan });
  const { status, send } = await aPhone(steering);
  steering.goToStop(2);
  // The groups' pages arrive some time after the move; until then there are no steps to walk
  // through.
  await expect.poll(() => status.value?.steps).toBeGreaterThan(1);
  const hidden = '[data-testid="arm-tap"], [data-testid="mask-dictation"]';
  const said = new Set<string>();
  for (;;) {
    await effectsDone();
    const word = document.querySelector<HTMLElement>(hidden)?.dataset['word'];
    const note = status.value?.prompt.lines[0]?.text ?? '';
    if (word) said.add(word);
    // Holds in both directions: with no hidden word on the page both sides are undefined, so the
    // phone must not say one either.
    expect(note.match(/^Say “(.*)”\.$/)?.[1]).toBe(word);
    if (status.value!.step >= status.value!.steps - 1) break;
    send({ type: 'STEP', delta: 1 });
  }
  // Keeps the loop from passing without having met a hidden word, or with the same one throughout.
  expect(said.size).toBeGreaterThan(1);
});

test('the phone tells the action of a card, the word of a pair that counts as right, and an answer', async () => {
  const { steering } = await aScreen();
  const { status, send } = await aPhone(steering);
  const told = () => status.value?.prompt.lines[0]?.text;
  expect(told()).toContain('hiss sss');

  steering.goToStop(2);
  await expect.poll(() => status.value?.steps).toBeGreaterThan(1);
  while (status.value?.action !== 'Show the pair') send({ type: 'STEP', delta: 1 });
  const rightWord = () =>
    document.querySelector<HTMLElement>('[data-verdict="HEARD"]')?.dataset['word'];
  const random = vi.spyOn(Math, 'random');
  onTestFinished(() => random.mockRestore());
  // The first round takes the pair as it comes; the others press the key with the random number
  // fixed near either end of its range.
  for (const drawn of [null, 0, 0.9]) {
    if (drawn !== null) {
      random.mockReturnValue(drawn);
      steering.key('x', false);
    }
    // Read before the action, since the phone has to name the word before the page reveals which
    // one was right.
    const line = told();
    send({ type: 'ACTION' });
    await effectsDone();
    expect(line).toBe(`Say “${rightWord()}”.`);
  }

  steering.goToStop(4);
  expect(told()).not.toContain('Answer');
  // The callback sends a step before it reads the line, so the list follows four steps in order:
  // one answer, then three things to listen for.
  const tips = ['Answer', 'Listen for', 'Listen for', 'Listen for'].map(tip => {
    send({ type: 'STEP', delta: 1 });
    return told()?.startsWith(`${tip}: `);
  });
  expect(tips).toEqual([true, true, true, true]);
});

test('in the class game the phone spins and ticks with one button', async () => {
  const plan = aPlan([aBlock('silent_signal'), aBlock('learning_game')]);
  const { steering } = await aScreen({ plan });
  const { status, send } = await aPhone(steering);
  steering.goToStop(2);
  await expect.poll(() => steering.show.slotState.value.game.value).not.toBeNull();
  const button = page.getByTestId('club-spin');
  expect(status.value?.action).toBe('Spin');
  // The same command does what the button offers at that moment: first it spins, then it ticks the
  // word as read.
  send({ type: 'ACTION' });
  await expect.element(button).toHaveTextContent('We read it ✓');
  send({ type: 'ACTION' });
  await expect.element(button).toHaveTextContent('SPIN');
});

test('a step waits for the picture book that is being opened, not for one that is missing', async () => {
  const book = { src: 'LIBRARY', story_id: 'imported-story' } as const;
  const plan = aPlan([aBlock('storytelling', { content: { book } }), aBlock('tiered_qa')]);
  const { steering } = await aScreen({ plan });
  const { show } = steering;
  // Nothing here opens the book, so `openedStory` stays null and `isOpening` holds the step back
  // at place 0.
  const blockAfterStep = () => {
    steering.step(1);
    return show.stop.value?.place;
  };
  expect(blockAfterStep()).toBe(0);
  // The right id with a null story means looked for and not found, which ends the waiting.
  show.openedStory.value = { id: book.story_id, story: null };
  expect(blockAfterStep()).toBe(1);
});

test('the theme song is for the start, and a step ends it', async () => {
  const { steering, asked } = await aScreen();
  await steering.music.toggle();
  steering.step(1);
  // Stepping back does not clear `hasMoved`, so the second toggle finds no theme although the
  // class is at the first block again.
  steering.step(-1);
  await steering.music.toggle();
  expect([asked, steering.music.hint.value]).toEqual([
    ['theme', 'stop'],
    'No music on this screen',
  ]);
});

test('a story has its own tune the first time; a move back has none', async () => {
  const { steering, asked } = await aScreen();
  // Stop 3 plays the intro, going back to 2 stops it without a new tune, and the second visit to 3
  // gets the ordinary transition.
  for (const stop of [3, 2, 3]) steering.goToStop(stop);
  expect(asked).toEqual(['story-intro', 'stop', 'transition']);
});

test('a move from the teacher’s window ends the song of the block before, as a move here does', async () => {
  const { steering, asked } = await aScreen();
  onTestFinished(followClass(steering));
  await steering.music.toggle();
  const timeline_run = startPlanRunAtSegment(PLAN, 1, '2026-01-17T10:00:00.000Z', null);
  // Written straight to the store, so the screen learns of the move through the message alone.
  await getStore().classSessions.put(aSession({ timeline_run }));
  // A channel object does not receive its own messages, so the other window needs one of its own.
  const teachersWindow = new BroadcastChannel(SCREEN_CHANNEL);
  onTestFinished(() => teachersWindow.close());
  teachersWindow.postMessage({ kind: 'timeline', class_session_id: 'session-1' });
  await expect.poll(() => asked).toEqual(['theme', 'stop', 'transition']);
});

test.each([
  ['nothing', () => {}, ['sfx-badge', 'goodbye']],
  ['the music key', (music: ClubMusic) => music.toggle(), ['sfx-badge']],
  ['a hush', (music: ClubMusic) => music.hush(), ['sfx-badge', 'sfx-hush']],
])('with %s during the effect before the last song', async (_, interrupt, played) => {
  const { steering, asked, endEffect } = await aScreen();
  steering.goToStop(5);
  // The move to the last block has started a tune, and this first press merely silences it. The
  // next press then begins the song with its leading effect.
  await steering.music.toggle();
  asked.length = 0;
  // Not awaited yet: the toggle hangs on the held effect, which leaves time to interrupt. An
  // interruption raises the request number, so the song is dropped once the effect ends.
  const leading = steering.music.toggle();
  await interrupt(steering.music);
  endEffect();
  await leading;
  expect(asked).toEqual(played);
});

test('with music off the key only says so', async () => {
  const { steering, asked } = await aScreen({ on: false });
  await steering.music.toggle();
  expect([asked, steering.music.hint.value]).toEqual([[], 'Music is off']);
});
