/*
 * Drives a simulated lesson screen through commands, waits and timeline changes, then compares its
 * state, or the status derived from it, with what the class should see. The screen keeps its state
 * between calls, so the order of a chain is part of each test. Timeline tests call `reach` or
 * `change` to set the position, while `send` plays the part of an adult. Waits are in seconds and
 * state times in milliseconds, so sums of the waits explain the expected numbers. The last table
 * checks that a command that does not fit leaves the very same state object.
 */
import { describe, expect, test } from 'vitest';
import {
  A_LESSON_STORY,
  aLessonScreen,
  lessonContent,
} from '../../testing/course/lesson-screen.ts';
import { fixedPacings, type LessonModule } from '../course/plan/fixed-pacings.ts';
import type { LessonCommand } from './messages/lesson-command.ts';
import { timelinePositionOf } from './state/timeline-position.ts';

const inScene = (scene: LessonModule, content = lessonContent('G1W3')) =>
  aLessonScreen(content).send({ type: 'SCENE', scene });
/**
 * Hands-on time opens dark, and a column chosen in the dark is ignored, so the screen must be
 * woken first.
 */
const onColumns = () => inScene('MOD_UTILITY').send({ type: 'WAKE' });
/**
 * `fill` puts the same command object in every place. It also makes the places real ones, without
 * which a `map` over the list would skip them.
 */
const times = (count: number, command: LessonCommand) => Array<LessonCommand>(count).fill(command);

describe('following the timeline', () => {
  test('the hour-long lesson runs by itself, and each cue plays once', () => {
    const pacing = new Map(fixedPacings()).get('BIGSCREEN_60')!;
    const screen = aLessonScreen();
    // Each index stands for one part of the lesson, and the same screen goes through them in
    // order.
    const seen = pacing.segments.map((_, index) => {
      const timeline = timelinePositionOf(pacing, { current: { index } });
      // The status is read straight after the change, before the next line clears what the cue has
      // brought up.
      const { step_kind, overlay, eye_rest, dark } = screen.change({ timeline }).status;
      // Overlay and rest are ended by hand, then a minute passes within the same part. Were the
      // cue tied to the scene and not to a new part, it would come back here.
      screen.send({ type: 'RITUAL', overlay: null }, { type: 'EYE_REST', on: false }).wait(60);
      expect(screen.status).toMatchObject({ overlay: null, eye_rest: false, follow: true });
      // `filter` drops null and false, so a part with a song step and an eye rest reads "SONG
      // rest".
      return [step_kind, overlay, eye_rest && 'rest', dark && 'dark'].filter(Boolean).join(' ');
    });
    // DARK in capitals is the kind of step. A screen that was really dark would add a small
    // "dark", so the hands-on parts are lit here.
    expect(seen).toEqual([
      'MOUTH CHAKPII',
      'TRAP',
      'PANEL',
      'WRITE',
      'DARK',
      'SONG rest',
      'DARK',
      'GAME',
      'EXIT_TREE',
    ]);
  });

  test('a segment without a scene keeps the one before, but not its entry or cue', () => {
    const segments = [
      {},
      { lesson_scene: 'CLOSING', lesson_entry: 'SONG', lesson_cue: 'WAKE' },
      {},
    ] as const;
    const at = (index: number) => timelinePositionOf({ segments }, { current: { index } });
    // Nothing before the first segment names a scene, so there is a position but no scene to
    // follow.
    expect(at(0)?.scene).toBeNull();
    // Segment 2 takes CLOSING from segment 1. Its entry and cue stay behind, or the new part would
    // jump to the song and wake the screen a second time.
    expect(at(2)).toEqual({ part: 2, scene: 'CLOSING', entry: null, cue: null });
    // An index past the three segments still finds the last scene that was named.
    expect(at(9)?.scene).toBe('CLOSING');
    // Without a current segment there is no position at all, unlike the first case, where only the
    // scene is null.
    expect(timelinePositionOf({ segments }, { current: null })).toBeNull();
  });

  test('an adult who takes over keeps the screen until the next part, or until "follow"', () => {
    const phonics = { scene: 'MOD_PHONICS_BASE', entry: 'SONG' } as const;
    const screen = aLessonScreen().reach(2, phonics).send({ type: 'SCENE', scene: 'CLOSING' });
    // Time alone must not pull the screen back: the part is still 2 and `follow` is off, so the
    // timeline leaves the state as it is.
    expect(screen.wait(5).status).toMatchObject({ scene: 'CLOSING', follow: false });
    // The part has not changed, but following while in another scene is enough to enter the
    // timeline's scene, at its entry step.
    expect(screen.send({ type: 'FOLLOW' }).status).toMatchObject({
      step_kind: 'SONG',
      follow: true,
    });
    // Part 3 wins although the adult has taken over once more. It brings no cue, so the hands-on
    // scene stays dark.
    screen.send({ type: 'SCENE', scene: 'CLOSING' }).reach(3, { scene: 'MOD_UTILITY' });
    expect(screen.status).toMatchObject({ scene: 'MOD_UTILITY', follow: true, dark: true });
  });

  test('a new part of the same scene keeps the step, and a game that is in play', () => {
    const screen = aLessonScreen().reach(0, { scene: 'MOD_GAME_QUIZ' });
    screen.send({ type: 'GAME', game: 'BASKET' }, { type: 'GOTO', step: 2 });
    // The GAME cue starts the first game only when none is in play, so BASKET survives. With no
    // entry and no new scene, the step stays at 2 as well.
    screen.reach(1, { scene: 'MOD_GAME_QUIZ', cue: 'GAME' });
    expect(screen.status).toMatchObject({ step: 2, game: { id: 'BASKET' }, follow: true });
  });

  test('content that shrinks takes the step, the page and the pointer with it', () => {
    const screen = inScene('MOD_PHONICS_BASE').goTo('ELKONIN');
    // Only one step is left without a lesson, so the step is clamped to 0. That is no sound box
    // step, and the boxes go too.
    expect(screen.change({ content: lessonContent(null) }).state).toMatchObject({
      step: 0,
      elkonin: null,
    });
    // Page 1 and word 3 both exist in the full content, so both have something to lose when it
    // shrinks.
    const columns = onColumns().send({ type: 'T4_PAGE', delta: 1 }, { type: 'WORD_AT', index: 3 });
    expect(columns.change({ content: lessonContent(null) }).state).toMatchObject({
      t4_page: 0,
      active_word: null,
    });
  });
});

describe('the song', () => {
  test.each<LessonCommand>([{ type: 'DARK' }, { type: 'EYE_REST' }, { type: 'RITUAL' }])(
    '$type pauses it, and it goes on from there',
    pause => {
      // Seven seconds are sung. The three seconds after the pause must not count, so the offset
      // stays at 7000 and not 10,000.
      const screen = inScene('MOVEMENT_BREAK').send({ type: 'SONG' }).wait(7).send(pause).wait(3);
      expect(screen.state.song).toEqual({ status: 'PAUSED', offset_ms: 7000, started_at_ms: null });
      // The song is ignored in the dark and in an eye rest, so the screen is woken before the
      // second press. By then 7 + 3 seconds have passed, which gives the start time of 10,000.
      screen.send({ type: 'WAKE' }, { type: 'SONG' });
      expect(screen.state.song).toEqual({
        status: 'PLAYING',
        offset_ms: 7000,
        started_at_ms: 10_000,
      });
    },
  );

  test('one press starts a song that has run out again', () => {
    // After 60 seconds the song is over though nobody stopped it. The press must start it from 0
    // and not be spent on pausing it.
    const screen = inScene('MOVEMENT_BREAK').send({ type: 'SONG' }).wait(60).send({ type: 'SONG' });
    expect(screen.state.song).toEqual({ status: 'PLAYING', offset_ms: 0, started_at_ms: 60_000 });
  });
});

describe('eyes and ears', () => {
  test('only lit time counts, and an eye rest starts the count again', () => {
    const screen = aLessonScreen().wait(100).send({ type: 'DARK' }).wait(500);
    // 100 lit seconds before the dark and 20 after it make 120; the 500 dark ones are left out.
    expect(screen.send({ type: 'WAKE' }).wait(20).status.screen_sec).toBe(120);
    // A plain EYE_REST switches the rest on or off, while `on: true` keeps it on. The second
    // command comes at 100 + 500 + 20 + 5 = 625 seconds, and the rest then ends at 645.
    screen.send({ type: 'EYE_REST' }).wait(5).send({ type: 'EYE_REST', on: true });
    expect(screen.state.eye_rest).toEqual({ until_ms: 645_000 });
    // At 635 seconds the rest is still running, so the plain command ends it early. The count
    // begins at 0 and reaches 3.
    screen.wait(10).send({ type: 'EYE_REST' }).wait(3);
    expect(screen.status).toMatchObject({ eye_rest: false, screen_sec: 3 });
  });

  test('the call lights the screen, is answered, and closes', () => {
    const screen = inScene('MOD_UTILITY');
    // The same command sent three times moves the call one stage on each time; the results come
    // from one screen, in order.
    const shown = times(3, { type: 'RITUAL' }).map(call => screen.send(call).state.overlay);
    expect(shown).toEqual(['CHAKPII', 'WAA', null]);
    // The scene opened dark, and closing the call does not put the light out again.
    expect(screen.state.dark).toBe(false);
  });

  test('choosing the shown scene again keeps the step and lights all but hands-on time', () => {
    // The warm-up is left at step 1 and dark, so the test can tell keeping the step from entering
    // the scene afresh.
    const warmUp = aLessonScreen().send({ type: 'STEP', delta: 1 }, { type: 'DARK' });
    expect(warmUp.send({ type: 'SCENE', scene: 'MOD_WARMUP' }).state).toMatchObject({
      step: 1,
      dark: false,
    });
    // This scene is dark from the start, and choosing it again must not light it.
    expect(inScene('MOD_UTILITY').send({ type: 'SCENE', scene: 'MOD_UTILITY' }).state.dark).toBe(
      true,
    );
  });

  test('the station board comes up lit from anywhere, and its clock runs on in other scenes', () => {
    // An open call lies over the warm-up, so the board has an overlay to remove as well as a scene
    // to leave.
    const screen = aLessonScreen().send({ type: 'RITUAL' }, { type: 'STATIONS', action: 'SHOW' });
    expect(screen.status).toMatchObject({
      step_kind: 'STATIONS',
      dark: false,
      overlay: null,
      follow: false,
    });
    // The clock starts with GO, and 601 seconds then pass in another scene. The TICK finds that
    // time used up and moves the rotation on.
    screen.send({ type: 'STATIONS', action: 'GO' }, { type: 'SCENE', scene: 'CLOSING' }).wait(601);
    expect(screen.send({ type: 'STATIONS', action: 'TICK' }).status.stations.rotation).toBe(1);
  });
});

describe('phonics steps', () => {
  test('sound boxes, drills and writing act on their own step and start afresh on return', () => {
    const screen = inScene('MOD_PHONICS_BASE').goTo('ELKONIN');
    expect(screen.send({ type: 'ELKONIN', action: { type: 'blend' } }).status.elkonin_blend).toBe(
      'SLOW',
    );
    // The writing runs from the moment its step comes up, so GO two seconds later stops it.
    screen.goTo('WRITE').wait(2).send({ type: 'WRITE', action: 'GO' });
    expect(screen.status.write).toEqual({ graphemes: ['p', 'n'], stopped: true });
    // Boxes and writing live only as long as their step is shown. Coming back builds new boxes, so
    // the SLOW stage is gone.
    expect(screen.goTo('ELKONIN').status).toMatchObject({ elkonin_blend: 'SEGMENT', write: null });

    const drill = aLessonScreen(lessonContent('G1W2')).goTo('TRAP');
    // The random number travels inside the command, which keeps the rules repeatable: 0.7 gives
    // "sit" on the right hand here.
    drill.send({ type: 'TRAP', action: { type: 'quiz', rand: 0.7 } });
    expect(drill.status.trap_quiz).toEqual({ word: 'sit', hand: 'RIGHT' });
  });

  test('the adults are told the word that the class only hears, and no other', () => {
    const screen = inScene('MOD_PHONICS_BASE').goTo('ELKONIN');
    const { step } = screen;
    // The check of the kind narrows the type so that `word` can be read. On any other step it
    // would give false and fail the test.
    expect(screen.status.say).toBe(step.kind === 'ELKONIN' && step.word);
    expect(screen.goTo('SOUND').status.say).toBeUndefined();

    const drill = aLessonScreen(lessonContent('G1W2')).goTo('TRAP');
    // Before the quiz the adults are given the drill's word "seat"; once a quiz runs, its own word
    // takes over.
    expect(drill.status.say).toBe('seat');
    drill.send({ type: 'TRAP', action: { type: 'quiz', rand: 0.7 } });
    expect(drill.status.say).toBe('sit');
  });
});

describe('reading along', () => {
  test('the pointer reads a page word by word and then turns it', () => {
    const screen = inScene('MOD_STORY_ALL').goTo('STORY_PAGE');
    // The pointer starts at null, so three moves bring it to index 2, the last of three words.
    expect(screen.send(...times(3, { type: 'WORD', delta: 1 })).status).toMatchObject({
      active_word: 2,
      words: 3,
    });
    // One move past the last word goes to the next step, where the pointer starts from nothing
    // again.
    expect(screen.send({ type: 'WORD', delta: 1 }).status).toMatchObject({
      step: 2,
      active_word: null,
      words: 0,
    });
  });

  test('it reads the Advanced story through to the station board; another column just ends', () => {
    const screen = onColumns();
    // One move for each word reaches the last one, and one more leaves the page. The count is read
    // anew at each call, since pages differ in length.
    const readPage = () =>
      screen.send(...times(screen.status.words + 1, { type: 'WORD', delta: 1 }));
    screen.send({ type: 'TIER', tier: 'ODUM' });
    // In a chosen column the extra move only clears the pointer; neither the page nor the step
    // changes.
    expect(readPage().status).toMatchObject({ step_kind: 'DARK', t4_page: 0, active_word: null });
    // Choosing the same column again lets go of it, and the loop below relies on that: only
    // without a focused column do the pages turn.
    screen.send({ type: 'TIER', tier: 'ODUM' });
    for (let page = 0; page < screen.status.t4_pages; page++) {
      expect(screen.status).toMatchObject({ t4_page: page, focused_tier: null });
      readPage();
    }
    // The last page has no next one, so its extra move goes on to the next step.
    expect(screen.step.kind).toBe('STATIONS');
  });

  test('the same kind of word again ends the highlight', () => {
    const screen = onColumns().send(
      { type: 'GRAMMAR', tag: 'NOUN' },
      { type: 'GRAMMAR', tag: 'VERB' },
    );
    expect(screen.state.grammar_tag).toBe('VERB');
    expect(screen.send({ type: 'GRAMMAR', tag: 'VERB' }).state.grammar_tag).toBeNull();
  });

  test('the stages of a story go round and skip one without steps', () => {
    const stagesWith = (questions: number) => {
      const screen = inScene(
        'MOD_STORY_ALL',
        lessonContent('G1W3', { story: { ...A_LESSON_STORY, questions } }),
      );
      return times(3, { type: 'PVR' }).map(next => screen.send(next).status.pvr);
    };
    // A story opens at PREVIEW, so the first command leads to VIEW.
    expect(stagesWith(2)).toEqual(['VIEW', 'REVIEW', 'PREVIEW']);
    // Without questions REVIEW has no steps, and VIEW goes straight back to PREVIEW.
    expect(stagesWith(0)).toEqual(['VIEW', 'PREVIEW', 'VIEW']);
  });

  test('opening a story leaves the timeline unless that is at the story', () => {
    const open = (scene: LessonModule) =>
      aLessonScreen().reach(0, { scene }).send({ type: 'STORY', story_id: 'cat' }).state;
    expect(open('MOD_STORY_ALL')).toMatchObject({ story_id: 'cat', follow: true });
    expect(open('MOD_WARMUP')).toMatchObject({ scene: 'MOD_STORY_ALL', follow: false });
  });
});

describe('quiz and games', () => {
  test('a phone chooses the questions and shows one, also over a game', () => {
    const screen = aLessonScreen()
      .reach(0, { scene: 'MOD_GAME_QUIZ', cue: 'GAME' })
      .send({ type: 'DARK' });
    // The middle question belongs to another lesson and is dropped. Two remain, so index 1 is
    // G1W3-q2.
    screen.send({ type: 'QUIZ_SET', quiz_item_ids: ['G1W3-q9', 'G2W1-q1', 'G1W3-q2'] });
    screen.send({ type: 'QUIZ_SHOW', index: 1 }, { type: 'FEEDBACK', feedback: 'CELEBRATE' });
    expect(screen.step).toMatchObject({ item: { quiz_item_id: 'G1W3-q2' } });
    expect(screen.status).toMatchObject({
      steps: 2,
      game: null,
      dark: false,
      follow: false,
      feedback: 'CELEBRATE',
    });
    // Drawing again raises the seed and forgets the chosen questions, and the praise goes with the
    // old ones.
    screen.send({ type: 'QUIZ_REDRAW' });
    expect(screen.state).toMatchObject({
      step: 0,
      feedback: null,
      quiz: { seed: 1, item_ids: null },
    });
  });

  test('the other team starts the scene again, without the chosen questions', () => {
    // The song plays only on its own step, so the screen goes there before it is started.
    const screen = aLessonScreen()
      .send({ type: 'QUIZ_SET', quiz_item_ids: ['G1W3-q9'] })
      .goTo('SONG');
    screen.send({ type: 'SONG' }, { type: 'TEAM', team: 'ODUM' });
    expect(screen.state).toMatchObject({
      team: 'ODUM',
      step: 0,
      song: { status: 'STOPPED' },
      quiz: { item_ids: null },
    });
  });

  test('a game goes on at its first open round after a look at another scene', () => {
    const screen = aLessonScreen().send(
      { type: 'GAME', game: 'MIND_MAP' },
      { type: 'GAME_NOTE', text: 'goat' },
    );
    expect(screen.status.game?.board).toEqual({ kind: 'NOTES', mode: 'ZONES', count: 1 });
    // GAME_CYCLE from another scene returns to the game in play; it moves to the next game only
    // when the game is already shown.
    screen.send({ type: 'GAME_NEXT' }, { type: 'SCENE', scene: 'CLOSING' }, { type: 'GAME_CYCLE' });
    expect(screen.status).toMatchObject({
      step: 1,
      game: { id: 'MIND_MAP', progress: 1, phase: 'PLAY' },
    });
    // Far more commands than there is room for: progress stops at three rounds, the step at the
    // last index 2 and the stars at 12.
    screen.send(...times(20, { type: 'GAME_NEXT' }), ...times(13, { type: 'STAR', delta: 1 }));
    expect(screen.status).toMatchObject({
      step: 2,
      class_stars: 12,
      game: { progress: 3, phase: 'DONE' },
    });
    expect(screen.send({ type: 'GAME_RESTART' }).status).toMatchObject({
      step: 0,
      game: { progress: 0 },
    });
  });

  test('the game key leads through all games and back to the quiz', () => {
    const screen = aLessonScreen();
    // Six games and then none, so the seventh press closes the round.
    const games = times(7, { type: 'GAME_CYCLE' }).map(next => screen.send(next).state.game?.id);
    expect(games).toEqual([
      'TRAP_BUSTER',
      'BASKET',
      'LETTER_JUMP',
      'FLIP',
      'MIND_MAP',
      'CORRECT_NEXT',
      undefined,
    ]);
    expect(screen.step.kind).toBe('QUIZ');
  });
});

test('the exit tree grows with the steps seen, and adults add leaves up to twelve', () => {
  // Seven steps in all: one in each of five scenes, and two of hands-on time.
  const screen = inScene('MOD_UTILITY', lessonContent(null, { story: null }));
  screen.send({ type: 'SCENE', scene: 'CLOSING' }).goTo('EXIT_TREE');
  // Warm-up and hands-on time have each shown one step, and the closing scene does not count: 12 ×
  // 2 / 7 is 3.4, rounded up to 4.
  expect(screen.status.exit_leaves).toBe(4);
  // 4 + 11 would be 15, but the tree holds 12.
  expect(screen.send(...times(11, { type: 'LEAF', delta: 1 })).status.exit_leaves).toBe(12);
  // One leaf less shows at once, so the surplus was never stored. A bonus kept at 11 would still
  // give 12 here.
  expect(screen.send({ type: 'LEAF', delta: -1 }).status.exit_leaves).toBe(11);
});

// Each row opens its screen through a function, so no row starts from a state that another has
// changed. The type "constructor" stands for names that every plain object inherits, which a
// careless lookup would find.
test.each<[string, () => ReturnType<typeof aLessonScreen>, LessonCommand]>([
  ['back from the first step', aLessonScreen, { type: 'STEP', delta: -1 }],
  ['on from the last step', () => inScene('MOVEMENT_BREAK'), { type: 'STEP', delta: 1 }],
  ['a step that the scene lacks', aLessonScreen, { type: 'GOTO', step: 40 }],
  ['the song on another step', aLessonScreen, { type: 'SONG' }],
  [
    'the song in the dark',
    () => inScene('MOVEMENT_BREAK').send({ type: 'DARK' }),
    { type: 'SONG' },
  ],
  [
    'the song in an eye rest',
    () => inScene('MOVEMENT_BREAK').send({ type: 'EYE_REST' }),
    { type: 'SONG' },
  ],
  ['a column in the dark', () => inScene('MOD_UTILITY'), { type: 'TIER', tier: 'UGO' }],
  ['a word past the text', () => inScene('MOD_PHONICS_BASE'), { type: 'WORD_AT', index: 99 }],
  ['questions of another lesson', aLessonScreen, { type: 'QUIZ_SET', quiz_item_ids: ['G2W1-q1'] }],
  ['a sixth question of five', aLessonScreen, { type: 'QUIZ_SHOW', index: 5 }],
  ['praise outside the quiz', aLessonScreen, { type: 'FEEDBACK', feedback: 'CELEBRATE' }],
  ['a story stage outside the story', aLessonScreen, { type: 'PVR', stage: 'VIEW' }],
  ['a star outside a game', aLessonScreen, { type: 'STAR', delta: 1 }],
  ['the timeline', aLessonScreen, { type: 'TIMELINE', action: 'SKIP' }],
  ['a type that nobody knows', aLessonScreen, { type: 'constructor' } as never],
])('ignored: %s', (_, open, command) => {
  const screen = open();
  const before = screen.state;
  // `toBe` compares identity: an equal copy would fail, because a new object makes the screen draw
  // again.
  expect(screen.send(command).state).toBe(before);
});
