/*
 * Drives a lesson screen through long random runs and checks after each command that the parts of
 * its state still agree. Between commands the content, the clock or the place on the timeline may
 * change too. The seed fixes the whole run, so a failure comes back at the same turn as long as
 * the order of the random draws stays the same.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../base/seeded-random.ts';
import {
  A_LESSON_STORY,
  aLessonScreen,
  lessonContent,
} from '../../testing/course/lesson-screen.ts';
import { everyLessonCommand, oneAtRandom } from '../../testing/course/random-lesson-commands.ts';
import { LESSON_CUES, LESSON_ENTRIES, LESSON_MODULES } from '../course/plan/fixed-pacings.ts';
import { LESSON_UNITS } from '../course/weekly/lesson-units.ts';
import { parseLessonStatus } from './messages/lesson-status.ts';
import { STEP_KINDS } from './messages/lesson-terms.ts';
import { followTimeline } from './reduce-lesson.ts';

/**
 * Null stands for a screen without a lesson; each unit comes once with a story and once without.
 */
const CONTENTS = [null, ...LESSON_UNITS.slice(0, 24)].flatMap(unit =>
  [A_LESSON_STORY, null].map(story => lessonContent(unit, { story })),
);
/** Only two lessons have any, so this one comes up more often. */
const WITH_TRICKY_WORDS = lessonContent('G6W3');

test.each([1, 2, 3])('6,000 random commands and changes keep the state sound (seed %i)', seed => {
  const random = seededRandom(seed);
  const any = <Item>(items: readonly Item[]) => oneAtRandom(random, items);
  const screen = aLessonScreen();
  const kindsSeen = new Set<string>();

  for (let turn = 0; turn < 6000; turn++) {
    const chance = random();
    if (chance < 0.03) screen.change({ content: any([any(CONTENTS), WITH_TRICKY_WORDS]) });
    else if (chance < 0.06) screen.wait(any([1, 30, 700]));
    else if (chance < 0.09) {
      const entry = any([null, ...LESSON_ENTRIES]);
      const cue = any([null, ...LESSON_CUES]);
      screen.reach(any([0, 1, 2]), { scene: any([null, ...LESSON_MODULES]), entry, cue });
    }
    // Most commands don't fit the step: steering the lesson on more often reaches every kind.
    const commands = everyLessonCommand(random);
    // The same draw decides here as above, so steering turns, about one in five, never coincide
    // with a change of content, time or timeline.
    const command = any(chance > 0.8 ? commands.slice(0, 4) : commands);
    const before = screen.state;
    // The text is taken before the command, since `before` itself would show any change made in
    // place.
    const text = JSON.stringify(before);
    const { state, step, status } = screen.send(command);
    kindsSeen.add(step.kind);

    // Each entry is true when its rule is broken. A command without effect must return the very
    // same state object, and following the timeline again must change nothing. `statusRefused`
    // compares JSON text, so the status must also list its fields in the parser's order.
    const faults = {
      changedInPlace: JSON.stringify(before) !== text,
      newObjectForNothing: state !== before && JSON.stringify(state) === text,
      neverSettles: followTimeline(state, screen.context) !== state,
      statusRefused: JSON.stringify(parseLessonStatus(status)) !== JSON.stringify(status),
      boxes: (state.elkonin !== null) !== (step.kind === 'ELKONIN'),
      drill: (state.trap !== null) !== (step.kind === 'TRAP'),
      writing: (state.write !== null) !== (step.kind === 'WRITE'),
      round: step.kind === 'GAME' && state.game?.round !== step.index,
      screenTime: (state.screen_since_ms === null) !== (state.dark || state.eye_rest !== null),
      stationClock:
        (state.stations.clock === 'RUNNING') !== (state.stations.started_at_ms !== null),
    };
    const found = Object.entries(faults).flatMap(([name, isFault]) => (isFault ? name : []));
    expect(found, `turn ${turn}: ${JSON.stringify(command)}`).toEqual([]);
  }
  // Each seed must reach every kind of step, or the rules above would go untested for some.
  expect(STEP_KINDS.filter(kind => !kindsSeen.has(kind))).toEqual([]);
});
