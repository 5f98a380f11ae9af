/*
 * Checks through saveClubSettings that moving the first week of the course moves the lessons of
 * sessions already planned. One store is used for both moves, so the second starts from what the
 * first has saved.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { lessonOfClassOnDay, withComingLessons } from '../../rules/club/classes/session-lessons.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { deviceWith } from '../../testing/sync/stored-club.ts';
import { saveClubSettings } from './club-settings.ts';

test('planned sessions follow the week in which the course starts, there and back', async () => {
  // The clock stands before the sessions of weeks 2 to 4, so they are still to come. The real
  // clock returns even when an expectation fails.
  vi.setSystemTime('2026-01-12T10:00:00');
  onTestFinished(() => void vi.useRealTimers());
  const planned = { club_plan: planFromPreset('club_standard_120', null) };
  const sessions = [2, 3, 4].map(week => sessionOfWeek(week, {}, planned));
  const store = await deviceWith({ class_sessions: sessions });
  const lessonsFrom = async (club_season_start_week: number) => {
    const change = ({ name, config }: Cohort) => ({
      name,
      config: { ...config, club_season_start_week },
    });
    // An empty object means that nothing was refused and the change was written. The store holds
    // no assessments, so no earlier round can speak against a later start.
    expect(await saveClubSettings('club-1', change, store)).toEqual({});
    const { config } = (await store.cohorts.list())[0]!;
    const stored = { config, sessions: await store.classSessions.list() };
    const facts = withComingLessons(stored, planClasses([aClass()]), '2026-01-12');
    const cls = classOfTeam(aClass());
    return sessions.map(session => lessonOfClassOnDay(facts, cls, session)?.lesson);
  };
  // With the start in week 3, week 2 comes before the course and has no lesson, week 3 gets L01
  // and week 4 gets L02.
  expect(await lessonsFrom(3)).toEqual([undefined, 'L01', 'L02']);
  // Back at week 1, the same sessions are the second, third and fourth weeks of the course.
  expect(await lessonsFrom(1)).toEqual(['L02', 'L03', 'L04']);
});
