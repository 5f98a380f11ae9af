/*
 * Follows a story from the plan to the adults' cues in the warm-up: the storytellers may be called
 * only if the story told earlier in the session is that of the lesson being warmed up for. The
 * cues are read as one text from the finished prompt.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';

test.each<[LessonId | null, boolean]>([
  ['L11', true],
  ['L10', false],
  [null, false],
])('with the story of %s the warm-up of lesson 11 calls the storytellers: %s', (told, isCalled) => {
  const lesson = (id: LessonId) => ({ pack: 'SEASON_A' as const, lesson: id });
  const teams = [aClass({ team_id: 'stars', level: 'ADV' })];
  const blocks = [
    aBlock('silent_signal'),
    ...(told ? [aBlock('storytelling')] : []),
    aBlock('station_split', { content: { left_group: 'B1' } }),
  ];
  const lessons = {
    'station_split-1@stars': lesson('L11'),
    ...(told && { 'storytelling-1': lesson(told) }),
  };
  const club_plan = aPlan(blocks, { lessons });
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-04-04T10:00:00.000Z', null);
  const day = aClubDay([], {
    session: { club_plan, timeline_run },
    records: { teams, students: [aChild({ team_id: 'stars' })] },
  });
  const { lines } = clubPromptOf(day, clubViewOf(day, day.run.stops[0]!), null);
  const cues = lines.map(({ text }) => text).join(' ');
  // This cue is expected in all three cases, so a missing call can't simply come from an empty
  // prompt.
  expect(cues).toContain('as a mouse, then as a lion.');
  expect(cues.includes('Storytellers who want to: come!')).toBe(isCalled);
});
