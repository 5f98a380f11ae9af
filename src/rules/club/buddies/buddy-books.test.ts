/*
 * Checks which lesson's little book is picked for B1 when two classes of that level are at
 * different lessons.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { buddyBooks } from './buddy-books.ts';

test('classes of one level that are a lesson apart read the book that both can read', () => {
  const { config } = aClub();
  const teams = ['moon', 'sun'].map(team_id => aClass({ team_id, name: team_id }));
  // Each key joins a block of the plan to a class: moon is at L09, sun one lesson behind at L08.
  const lessons = {
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L09' },
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L08' },
  } as const;
  const today = sessionOfWeek(9, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
  const facts = { config, sessions: [today] };
  const of = (shown: typeof teams) =>
    buddyBooks(facts, shown, today, today.session_date, seasonRegistry, SAMPLE_LESSON).B1.code;
  // Both classes together get the earlier lesson, L08. Moon alone gets its own L09, which shows
  // that the first answer came from sun being there.
  expect([of(teams), of(teams.slice(0, 1))]).toEqual(['SA-F1-L08', 'SA-F1-L09']);
});
