/*
 * Checks which notes hiddenPartNotes gives once a part is hidden or deleted. Each test opens a
 * plan with openedPlan, edits it, runs it through settledPlan and reads the notes from the settled
 * schedule, because settling may change what a class is taught.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { removeBlock, setBlockEnabled } from '../../course/plan/plan-edits.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { hiddenPartNotes } from './hidden-parts.ts';
import { openedPlan, settledPlan } from './settled-plan.ts';

const teams = [aClass(), aClass({ team_id: 'comets', level: 'B2' })];

test.each([
  [5, 'station_split-2', [/^F2 has no turn at the big screen.* repeats its last lesson/]],
  [5, 'station_split-1', [/^F1 has no turn at the big screen.* repeats its last lesson/]],
  // Before the first lesson there is none to repeat.
  [4, 'station_split-2', [/^F2 has no turn at the big screen.* first lesson comes again/]],
  [5, 'learning_game-1', []],
  [11, 'learning_game-1', [/invite the families/]],
  [12, 'learning_game-1', [/certificates/]],
  [12, 'tiered_qa-1', []],
])('in week %i hiding %s is told with what it takes along', (week, id, notes) => {
  // Week 5 builds on week 4 and week 11 on week 10. Week 4 has no week before it here, so Math.max
  // keeps the number at 4 and the next step leaves the earlier list empty.
  const last = sessionOfWeek(Math.max(4, week - 1));
  const { plan: club_plan } = openedPlan(aPlanDay(last, { teams }), []);
  const earlier = week > 4 ? [{ ...last, club_plan }] : [];
  const day = aPlanDay(sessionOfWeek(week), { earlier, teams });
  const { plan } = openedPlan(day, earlier);
  // The untouched plan must give no notes, so that whatever is told later comes from the hiding.
  expect(hiddenPartNotes(plan, day)).toEqual([]);
  const at = plan.blocks.findIndex(({ instance_id }) => instance_id === id);
  const settled = settledPlan(setBlockEnabled(plan, at, false), day);
  // A plan that fails to settle gives null, which equals no list of notes, so the test fails
  // instead of passing as an empty result.
  const told = settled.ok ? hiddenPartNotes(settled.schedule, day) : null;
  expect(told).toEqual(notes.map(note => expect.stringMatching(note)));
});

test('deleting the second groups is told once: after that it is how the club meets', () => {
  const earlier: ClassSession[] = [];
  const told = [4, 5, 6, 7].map(week => {
    const session = sessionOfWeek(week);
    const day = aPlanDay(session, { earlier: [...earlier], teams });
    const { plan } = openedPlan(day, earlier);
    // Week 4 stays whole, so week 5 is the first meeting without the block and the one that gives
    // a note.
    const settled = settledPlan(week > 4 ? removeBlock(plan, 2) : plan, day);
    if (!settled.ok) throw new Error(settled.problems.join());
    // The settled plan becomes the history that the next week opens from; without it no week could
    // know that the block was gone before.
    earlier.push({ ...session, club_plan: settled.schedule });
    return hiddenPartNotes(settled.schedule, day).length;
  });
  expect(told).toEqual([0, 1, 0, 0]);
});
