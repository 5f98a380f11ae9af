/*
 * Checks that the order of the two big-screen turns leaves the tables' tasks unchanged. A helper
 * builds a plan with one round for each turn, runs it, and collects what the tables get from both
 * the screens and the planner rows. The test then compares those results across turn orders.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../../content/seasons/registry.ts';
import { aChild, aClass } from '../../../../testing/club/club.ts';
import { aClubDay } from '../../../../testing/club/club-day.ts';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import { sessionPlanRows } from '../../../club/classes/plan-rows.ts';
import { TRACKS } from '../../../model/tracks.ts';
import { clubViewOf } from '../../../screen/club/club-day.ts';
import { screenOf } from '../../lesson/lesson-script.ts';
import { startPlanRunAtSegment } from '../../run/plan-run.ts';
import type { LeftGroup } from '../block-types/block-catalogue.ts';

const teams = TRACKS.map(level => aClass({ team_id: level, name: level, level }));
const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));

/** What the tables do and A3 is told in each round, on the big screen and in the planner. */
function tablesIn(turns: readonly LeftGroup[]) {
  const club_plan = aPlan(
    turns.map(left_group =>
      aBlock('station_split', { instance_id: left_group, content: { left_group } }),
    ),
  );
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-01-17T10:00:00.000Z', null);
  const day = aClubDay([], { session: { club_plan, timeline_run }, records: { teams, students } });
  const shown = day.run.stops.map(stop => {
    const { view, content } = clubViewOf(day, stop);
    const { big_screen_ui, teacher_actions } = screenOf(content.lesson, view as 'P3' | 'P4')!;
    // The left half is left out: it belongs to the group whose turn it is, so it would differ
    // between the orders.
    return { cards: big_screen_ui.right, A3: teacher_actions.A3 };
  });
  const facts = { config: day.config, sessions: [day.session] };
  // INT stays at the tables in every round here, so its rows show the tables' tasks.
  const rows = sessionPlanRows(facts, day.session, { key: 'INT', level: 'INT' }, seasonRegistry);
  return { shown, rows: rows!.rows.map(({ what, who, half }) => ({ what, who, half })) };
}

test('the tables begin with their first task, whichever class is at the big screen', () => {
  const usual = tablesIn(['B1', 'B2']);
  // Without two different tasks, the comparison below would pass even if nothing were swapped.
  expect(usual.rows[0]!.what).not.toBe(usual.rows.at(-1)!.what);
  expect(tablesIn(['B2', 'B1'])).toEqual(usual);
  // A round that stands alone keeps its own.
  expect(tablesIn(['B2']).shown).toEqual([usual.shown[1]]);
});
