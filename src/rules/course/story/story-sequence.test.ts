/*
 * Checks which story a session tells next, which story block a later block goes on from, and how
 * stories are named for the adults. The builders turn a week number and a lesson into sessions and
 * plans, which nextStory reads with a constant pack. Expected lessons show which source decided:
 * one past the last story told, or the lesson of the calendar's week.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { LessonPlan, PlanBlock } from '../plan/lesson-plan.ts';
import {
  calendarStoryFor,
  nextStory,
  nextStoryLine,
  type StorySession,
  storyBlockBefore,
  storyKey,
  storyName,
} from './story-sequence.ts';

const library: PlanBlock['content'] = { book: { src: 'LIBRARY', story_id: 'hen' } };

const aStoryBlock = (fields: Partial<PlanBlock> = {}) => aBlock('storytelling', fields);

/**
 * The week doubles as the month, and the padding keeps dates in order when they are compared as
 * text.
 */
const sessionIn = (week: number, club_plan?: LessonPlan): StorySession => ({
  cohort_id: 'club-1',
  week_number: week,
  session_date: `2026-${String(week).padStart(2, '0')}-01`,
  ...(club_plan && { club_plan }),
});
const told = (lesson: LessonId) => aPlan([aStoryBlock({ content: { story: lesson } })]);

const packOf = () => 'SEASON_A' as const;
const calendar = calendarStoryFor(null, packOf);

test.each<[string, StorySession[], number, string]>([
  ['the story after last week’s', [sessionIn(2, told('L05'))], 3, 'SEASON_A L06'],
  ['the next pack after the last story', [sessionIn(2, told('L12'))], 3, 'SEASON_B L01'],
  [
    'the story after the last one also when a week fell out',
    [sessionIn(2, told('L05'))],
    4,
    'SEASON_A L06',
  ],
  ['the calendar’s story after a longer break', [sessionIn(2, told('L07'))], 5, 'SEASON_A L05'],
  [
    'the story after the last lesson’s, past a library book read this week',
    [sessionIn(2, told('L05')), sessionIn(3, aPlan([aStoryBlock({ content: library })]))],
    3,
    'SEASON_A L06',
  ],
  [
    'the calendar’s story after a session that told none',
    [sessionIn(1, told('L05')), sessionIn(2)],
    3,
    'SEASON_A L03',
  ],
])('a session tells %s', (_, sessions, week, story) => {
  // Only sessions dated strictly before this one count, so the late date lets a session of the
  // same week 3 be an earlier one. The break is still measured in weeks: from week 2, week 4 leads
  // on (2 >= 4 - 2) and week 5 does not.
  const now = { ...sessionIn(week), session_date: '2026-12-01' };
  const { pack, lesson } = nextStory(sessions, now, packOf, calendar);
  expect(`${pack} ${lesson}`).toBe(story);
});

test('without a calendar the last story told leads on however long ago it was', () => {
  // Week 2 has no plan, so without a calendar the search goes on past it to L03 in week 1.
  const sessions = [sessionIn(1, told('L03')), sessionIn(2)];
  expect(nextStory(sessions, sessionIn(9), packOf).lesson).toBe('L04');
  expect(nextStory([], sessionIn(9), packOf)).toEqual({ pack: 'SEASON_A', lesson: 'L01' });
  const otherClub = { ...sessionIn(1, told('L03')), cohort_id: 'club-2' };
  expect(nextStory([otherClub], sessionIn(9), packOf).lesson).toBe('L01');
});

test('the story of the plan’s own lesson counts, one for a single class does not', () => {
  const lessons = { 'storytelling-1': { pack: 'SEASON_B', lesson: 'L07' } } as const;
  // Blocks are read from the end, so block b would decide with L02 if its class did not rule it
  // out.
  const plan = aPlan(
    [aStoryBlock(), aStoryBlock({ instance_id: 'b', only: 'B1', content: { story: 'L02' } })],
    { lessons },
  );
  expect(nextStory([sessionIn(1, plan)], sessionIn(2), packOf)).toEqual({
    pack: 'SEASON_B',
    lesson: 'L08',
  });
});

test.each([
  ['storytelling-1@B1', 'L08'],
  ['storytelling-1@sunrise', 'L08'],
  ['storytelling-10@B1', 'L03'],
])('a story planned class by class under %s is followed by %s', (key, next) => {
  // The computed key comes first, which makes the sunrise class the first class found. For
  // storytelling-10 the prefix with its @ does not match, so the lookup ends at the null of INT
  // and the calendar's L03 stands.
  const lessons = {
    [key]: { pack: 'SEASON_A', lesson: 'L07' },
    'storytelling-1@INT': null,
  } as const;
  const last = sessionIn(2, aPlan([aStoryBlock()], { lessons }));
  expect(nextStory([last], sessionIn(3), packOf, calendar).lesson).toBe(next);
});

test('questions belong to the nearest story that the class heard', () => {
  const blocks = [
    aStoryBlock({ instance_id: 'all' }),
    aStoryBlock({ instance_id: 'b1', only: 'B1' }),
    aStoryBlock({ instance_id: 'off', enabled: false }),
    aBlock('tiered_qa', { instance_id: 'qa' }),
    aBlock('tiered_qa', { instance_id: 'qa-b1', only: 'B1' }),
  ];
  const before = ['qa', 'qa-b1', 'all', 'gone'].map(
    id => storyBlockBefore(blocks, id)?.instance_id,
  );
  // The search runs backwards from the block: qa skips the disabled block and the one for B1.
  // Nothing stands before the first block, and an unknown id finds no place at all.
  expect(before).toEqual(['all', 'b1', undefined, undefined]);
});

test('stories have a short name for the adults', () => {
  expect([storyName('SEASON_B', 'L10'), storyKey('SEASON_B', 'L10')]).toEqual([
    'Story B10',
    'SB-L10',
  ]);
  const ref = { pack: 'SEASON_A', lesson: 'L03' } as const;
  expect(nextStoryLine(ref, ' The Hen ', true)).toBe(
    'Next story: Story A3 “The Hen” (after last time)',
  );
  expect(nextStoryLine(ref)).toBe('Next story: Story A3 (this week’s story)');
});
