/*
 * Checks the words that the B1 or B2 class away from the big screen gets in a group split. Each
 * case builds a plan with a single split, runs it through classTimelines with the lesson in every
 * slot, and reads the text of the waiting class's rows. The table varies the lesson, the levels
 * without children and the number of adults, and the last test varies the lessons that the plan
 * itself shares.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../../content/seasons/registry.ts';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import type { Track } from '../../../model/tracks.ts';
import { everySlot } from '../lessons/lessons-by-slot.ts';
import { classTimelines } from './class-timelines.ts';

const OF_LESSON = 'Offline: feel it, say it, build it: seed, soap, corn.';
const BUILD = 'Build words with bottle caps.';
const READ = 'Read a little book to your family.';

test.each<[LessonId, Track, Track[], 1 | 2, string]>([
  ['L02', 'B2', [], 2, OF_LESSON],
  ['L02', 'B2', [], 1, BUILD],
  ['L02', 'B2', ['B1', 'INT', 'ADV'], 1, OF_LESSON],
  ['L12', 'B2', [], 1, 'F2 families to the front. F2 children listen and breathe.'],
  ['L12', 'B2', ['B1'], 2, READ],
  ['L12', 'B1', ['B2', 'INT', 'ADV'], 2, READ],
  ['L12', 'B1', ['B2'], 2, 'Sit with F1 and their families. Clap for the second show.'],
])(
  '%s: the row of %s away from the screen, without %j, with %i adults',
  (id, waiting, empty, adults, task) => {
    // The class at the screen must be the other Fundamental one: with B2 waiting, B1 is the left
    // group.
    const content = { left_group: waiting === 'B1' ? 'B2' : 'B1' } as const;
    // The staff mode stays at two adults in every case; the lone adult is told through isAlone
    // alone.
    const plan = aPlan([aBlock('station_split', { content })], { staff_mode: '2_ADULTS' });
    const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', id)!);
    const rows = classTimelines(plan, lessons, { empty, isAlone: adults === 1 }).get(waiting);
    // Comparing whole arrays also proves that the waiting class has one row for the split, not two
    // halves.
    expect(rows?.map(({ what }) => what)).toEqual([task]);
  },
);

test('a class that is behind has its show without families, whom nobody has invited', () => {
  const content = { left_group: 'B2' } as const;
  const taskWith = (lesson: LessonId) => {
    const lessons = { 'storytelling-1': { pack: 'SEASON_B', lesson } } as const;
    const plan = aPlan([aBlock('station_split', { content })], { lessons });
    // The day's lesson stays L12 in both calls, so only the plan's shared lesson can change the
    // answer.
    const ofDay = everySlot(seasonRegistry.lessonOf('SEASON_A', 'L12')!);
    return classTimelines(plan, ofDay).get('B1')?.[0]?.what;
  };
  expect(taskWith('L12')).toMatch(/^Sit with F1 and their families/);
  expect(taskWith('L01')).toBe(BUILD);
});
