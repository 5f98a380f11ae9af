/*
 * Compares the cues that the planner shows for a block with the cards of the club day itself. Both
 * sides are built from the same blocks, teams and children, and each stop of the day is checked in
 * turn. A second test covers a library book with and without an approval.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { type PresetId, presetBlocks } from '../../course/plan/session-presets.ts';
import type { AdultCueCard } from '../../course/run/adult-cue-cards.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import { blockOfStop, clubViewOf } from '../../screen/club/club-day.ts';
import { adultCardsOf } from '../../screen/club/club-notes.ts';
import { setStoryReview } from '../../stories/story-reviews.ts';
import { cuesOfBlock } from './cues-of-block.ts';

const ALL = { B1: 'L05', B2: 'L05', INT: 'L05', ADV: 'L05' } as const;

// The last column names the lesson of each level that has children. A level left out gets no class
// and no child, and the first day has none at all.
test.each<[string, PresetId, StaffMode, Partial<Record<Track, LessonId>>]>([
  ['three adults', 'club_standard_120', '3_ADULTS', ALL],
  ['two adults', 'club_standard_120', '2_ADULTS', ALL],
  [
    'classes at different lessons',
    'club_standard_120',
    '3_ADULTS',
    { ...ALL, B2: 'L03', ADV: 'L04' },
  ],
  ['levels without children', 'club_standard_120', '3_ADULTS', { B2: 'L05', ADV: 'L04' }],
  ['a first day', 'week1_baseline', '3_ADULTS', {}],
])('the planner tells each adult what the phone will say: %s', (_, preset, staff_mode, taught) => {
  const levels = Object.keys(taught) as Track[];
  const teams = levels.map(level => aClass({ team_id: `of-${level}`, level }));
  const students = levels.map(level => aChild({ student_id: level, team_id: `of-${level}` }));
  // A picked game makes the planner take its path for changed lessons, which must still agree with
  // the phone.
  const blocks = presetBlocks(preset).map(
    (block): PlanBlock =>
      block.block_type === 'learning_game' ? { ...block, content: { game: 'STAND_UP' } } : block,
  );
  // Lessons are stored for the group splits alone, one entry per class, such as B2 at L03 beside
  // B1 at L05.
  const lessons = Object.fromEntries(
    blocks
      .filter(({ block_type }) => block_type === 'station_split')
      .flatMap(({ instance_id }) =>
        levels.map(level => [
          `${instance_id}@of-${level}`,
          { pack: 'SEASON_A', lesson: taught[level]! } as const,
        ]),
      ),
  );
  const club_plan = aPlan(blocks, { staff_mode, lessons });
  const session = sessionOfWeek(5, {}, { club_plan });

  const planned = aPlanDay(session, { teams, students });
  const ofDay = { ...session, timeline_run: undefined };
  const day = aClubDay(blocks, { session: ofDay, records: { teams, students } });
  for (const stop of day.run.stops) {
    const { instance_id } = blockOfStop(day.run, stop)!;
    const block = club_plan.blocks.find(each => each.instance_id === instance_id)!;
    // The comparison covers the adult, the text and the addition; a difference in another field of
    // a card would pass unnoticed.
    const told = (cards: readonly AdultCueCard[]) =>
      cards.map(({ adult, text, also }) => `${adult} ${text} ${also}`);
    // No library book is picked in these plans, so the lookup can answer null.
    expect(told(cuesOfBlock(planned, club_plan, block, () => null))).toEqual(
      told(adultCardsOf(day, clubViewOf(day, stop), null).cards),
    );
  }
});

test('with a library book nobody is told of the lesson’s own story', () => {
  const pack = aStoryPack();
  const content = { book: { src: 'LIBRARY', story_id: pack.story_id } } as const;
  const block = aBlock('storytelling', { content });
  const plan = aPlan([block]);
  const story_reviews = setStoryReview(
    {},
    pack,
    'APPROVED',
    'T1',
    '2026-01-10T10:00:00.000Z',
    'Read.',
  );
  // The book is on the device both times. The two calls differ only in whether the config holds
  // its review.
  const toldWith = (config: Partial<ClubConfig>) =>
    cuesOfBlock(aPlanDay(sessionOfWeek(4), { config }), plan, block, () => pack)[0]?.text;
  expect(toldWith({ story_reviews })).toContain(pack.title);
  // Without a stored approval the first card gives the reason in place of the story.
  expect(toldWith({})).toMatch(/^This book is not approved for class/);
});
