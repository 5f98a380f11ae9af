import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan, withTypes } from '../../testing/course/plans.ts';
import type { Cohort } from '../model/club-config.ts';
import { classLines } from './class-lines.ts';
import { scriptCards } from './script-cards.ts';
import { scriptDayOf, sessionScriptOf } from './script-day.ts';

const ROUND_2 = { instance_id: 'station_split-2', content: { left_group: 'B2' } } as const;

test.each([
  { today: '2026-01-21', lesson: 'L03' },
  { today: '2026-01-24', lesson: 'L04' },
])('cards printed on $today are for the next of the week’s two sessions', ({ today, lesson }) => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  const friday = aSession({
    class_session_id: 'friday',
    session_date: '2026-01-23',
    week_number: 3,
    club_plan: aPlan([aBlock('station_split')], { lessons }),
  });
  const records = { classSessions: [friday, sessionOfWeek(3)], teams: [aClass()], students: [] };
  const asked = { session: null, week: null };
  const day = scriptDayOf(aClub(), records, asked, today, seasonRegistry, SAMPLE_LESSON);
  expect(day.lesson?.lesson).toBe(lesson);
});

test('cards printed the evening after a move up was approved name the class of the next Saturday', () => {
  const f2 = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
  const moving = aChild({
    team_id: 'class-1',
    current_group: 'UGO_A2',
    last_assessed_at: '2026-01-17T10:00:00.000Z',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const session = aSession({
    session_date: '2026-01-24',
    club_plan: aPlan([aBlock('station_split')]),
  });
  const records = { classSessions: [session], teams: [aClass(), f2], students: [moving] };
  const asked = { session: session.class_session_id, week: null };
  const day = scriptDayOf(aClub(), records, asked, '2026-01-17', seasonRegistry, SAMPLE_LESSON);
  expect(classLines(day.club!.records)).toEqual([{ name: 'Comets (square)', children: 'Ada' }]);
});

test('before a session is planned, its cards leave out the parts that the club has removed', () => {
  const config = withTypes({ storytelling: { removed_at: '2026-01-10T10:00:00.000Z' } });
  const session = aSession();
  const records = { classSessions: [session], teams: [aClass()], students: [aChild()] };
  const asked = { session: session.class_session_id, week: null };
  const screensIn = (club: Cohort) => {
    const today = session.session_date;
    const day = scriptDayOf(club, records, asked, today, seasonRegistry, SAMPLE_LESSON);
    const { cards } = scriptCards({
      season: seasonRegistry.seasonOf('SEASON_A'),
      lesson_id: 'L02',
      adults: ['A1'],
      template: 'CLUB_120',
      plan: day.plan,
      session: sessionScriptOf(day, { pack: 'SEASON_A', lesson: 'L02' }, null),
      config: club.config,
      sample: SAMPLE_LESSON,
    });
    return cards[0]!.rows.map(({ screen_id }) => screen_id);
  };
  const usual = screensIn(aClub());
  expect(usual).toContain('P2');
  expect(screensIn({ ...aClub(), config: { ...aClub().config, ...config } })).toEqual(
    usual.filter(screen => screen !== 'P2'),
  );
});

test('the card dictates to each class the words of its own season', () => {
  const rounds = [aBlock('station_split'), aBlock('station_split', ROUND_2)];
  const lessons = Object.fromEntries(
    rounds.flatMap(({ instance_id }) => [
      [`${instance_id}@class-1`, { pack: 'SEASON_A', lesson: 'L12' } as const],
      [`${instance_id}@class-2`, { pack: 'SEASON_B', lesson: 'L01' } as const],
    ]),
  );
  const session = aSession({ club_plan: aPlan(rounds, { lessons }) });
  const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })];
  const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));
  const asked = { session: session.class_session_id, week: null };
  const records = { classSessions: [session], teams, students };
  const today = session.session_date;
  const day = scriptDayOf(aClub(), records, asked, today, seasonRegistry, SAMPLE_LESSON);
  const { cards } = scriptCards({
    season: seasonRegistry.seasonOf('SEASON_A'),
    lesson_id: 'L12',
    adults: ['A1'],
    template: 'CLUB_120',
    plan: day.plan,
    session: sessionScriptOf(day, { pack: 'SEASON_A', lesson: 'L12' }, null),
    config: null,
    sample: SAMPLE_LESSON,
  });
  expect(cards[0]?.dictation).toBe('Dictation (M to show): P4 rain, jug, toad.');
});
