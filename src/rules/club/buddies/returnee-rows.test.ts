import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { returneeRows } from './returnee-rows.ts';

const { config } = aClub();
const teams = [aClass({ team_id: 'sun' })];
const students = ['ada', 'obi'].map((student_id, i) =>
  aChild({ student_id, learner_code: `ZLM-${i}`, team_id: 'sun', current_group: 'UGO_A1' }),
);

function taught(week: number, lesson: LessonId | null, ada: 'P' | 'A') {
  const lessons = { 'station_split-1@sun': lesson && ({ pack: 'SEASON_A', lesson } as const) };
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  return sessionOfWeek(week, { ada, obi: 'P' }, { club_plan });
}

test.each([
  { name: 'the next lesson', away: ['L05'], today: 'L06', missed: 'L05: g, o, u' },
  { name: 'the same lesson again', away: ['L05'], today: 'L05', missed: 'L05: g, o, u' },
  { name: 'a lesson further on', away: ['L05'], today: 'L09', missed: 'L05: g, o, u' },
  {
    name: 'the next after a week without',
    away: ['L05', null],
    today: 'L06',
    missed: 'L05: g, o, u',
  },
  // L07 brings tricky words alone.
  { name: 'a week after new sounds', away: ['L06', 'L07'], today: 'L08', missed: 'L06: l, f, b' },
  { name: 'what it would have had', away: [null], today: 'L05', missed: undefined },
] as const)('a child comes back to $name', ({ away, today, missed }) => {
  const before = [taught(4, 'L04', 'P'), ...away.map((lesson, i) => taught(5 + i, lesson, 'A'))];
  const current = taught(5 + away.length, today, 'P');
  const facts = { current, students, sessions: [...before, current], teams, config };
  const [row, ...others] = returneeRows(facts, seasonRegistry);
  expect([row?.student_id, ...others]).toEqual(['ada']);
  expect(row?.text?.sounds ?? undefined).toBe(missed && `Sounds from SA-F1-${missed}`);
});

test('a new child who missed its first day catches up on no lesson from before it joined', () => {
  const before = sessionOfWeek(4, { obi: 'P' }, { club_plan: taught(4, 'L04', 'P').club_plan });
  const current = taught(6, 'L05', 'P');
  const facts = { current, students, teams, config };
  const soundsAfter = (firstDay: ReturnType<typeof taught>) =>
    returneeRows({ ...facts, sessions: [before, firstDay, current] }, seasonRegistry).map(
      ({ text }) => text?.sounds,
    );
  expect(soundsAfter(taught(5, null, 'A'))).toEqual([undefined]);
  expect(soundsAfter(taught(5, 'L05', 'A'))).toEqual(['Sounds from SA-F1-L05: g, o, u']);
});
