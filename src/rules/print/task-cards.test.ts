/*
 * Builds a first-day session for three staffings and checks the cards made from it. Each case
 * turns its seat plan into a session, has scriptDayOf and partsDayOf lay out the day, and passes
 * the result to taskCards. The assertions cover who owns the cards and how the rows read.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { SCRIPT_ADULTS } from '../course/lesson/lesson-script.ts';
import type { PlanAdults } from '../course/plan/lesson-plan.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import { partsDayOf, scriptDayOf } from './script-day.ts';
import { taskCards } from './task-cards.ts';

const PROFILES = (['T1', 'T2', 'T3'] as const).map((seat, i) => ({
  teacher_id: seat,
  display_name: ['Ngozi', 'Sani', 'Chidi'][i]!,
  seat,
}));

test.each<[PlanAdults, string[]]>([
  [{}, ['A1 · Ngozi', 'A2 · Sani', 'A3 · Chidi']],
  [{ T3: null }, ['A1 · Ngozi', 'A2 · Sani']],
  // One adult has both cards.
  [{ T2: null, T3: null }, ['A1 · Ngozi', 'A2']],
])('on a first day each seat has a card with its own tasks: %j', (adults, owners) => {
  // Only T3 sets the mode, so the last case still counts as two adults: A2 keeps a card, with no
  // name after the seat.
  const staff_mode = adults.T3 === null ? '2_ADULTS' : '3_ADULTS';
  const plan = planFromPreset('week1_baseline', null, '10:00', staff_mode);
  const club_plan = { ...plan, adults };
  const session = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE', club_plan });
  const read = { classSessions: [session], teams: [], students: [], teachers: PROFILES };
  const asked = { session: session.class_session_id, week: null };
  const today = session.session_date;
  const day = scriptDayOf(aClub(), read, asked, today, seasonRegistry, SAMPLE_LESSON);
  const cards = taskCards(partsDayOf(day)!, SCRIPT_ADULTS);
  // Cuts the session label off: “A2 · Sani · Sat 6 Feb 2027 · 10:00” leaves “A2 · Sani”.
  expect(cards.map(({ owner }) => owner.split(/ · (?=Sat)/)[0])).toEqual(owners);
  for (const { rows } of cards) {
    expect(rows.at(-1)!.doing).toMatch(/^5 min: .*first [A-Z0-9 and]+ lesson/);
    // A seat prefix such as “A2:” or a brace left in a task would show up here.
    expect(rows.map(({ doing }) => doing).join()).not.toMatch(/A\d:|[{}]/);
  }
});
