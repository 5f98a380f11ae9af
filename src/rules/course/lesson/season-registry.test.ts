/*
 * Builds registries from made-up packs and checks which pack and lesson a week gets. The packs
 * differ in one point: a whole one has a red alert for each lesson, an unfinished one lacks that
 * of L05. That single gap is enough for the registry to treat a pack as not written and to use
 * Season A in its place.
 */
import { expect, test } from 'vitest';
import { SEASON_A_RED_ALERTS } from '../../../content/seasons/season-a/red-alerts.ts';
import { aSeasonPack } from '../../../testing/course/lessons.ts';
import { aMissionCard } from '../../../testing/course/mission-cards.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { findMissionCard } from '../cards/mission-cards.ts';
import { SeasonRegistry } from './season-registry.ts';

const { L05: _, ...withoutOneAlert } = SEASON_A_RED_ALERTS;
const whole = (pack: ThemePackId) => aSeasonPack(pack, SEASON_A_RED_ALERTS);
const unfinished = (pack: ThemePackId) => aSeasonPack(pack, withoutOneAlert);

const START_IN_WEEK_5 = { club_season_start_week: 5 };

test('the packs follow each other every twelve weeks; a jump moves the lesson, not the pack', () => {
  const seasons = new SeasonRegistry([whole('SEASON_A'), whole('SEASON_B'), whole('SEASON_C')]);
  const slotIn = (week: number, config: object) => {
    const { pack, slots } = seasons.lessonSetForWeek(config, week);
    // A track without a slot prints as "undefined", which is what the week before the start
    // expects.
    return `${pack} ${slots.WHOLE?.lesson} ${slots.B2?.lesson}`;
  };
  // With the start in week 5, the next packs begin in weeks 17 and 29, twelve weeks apart.
  expect([4, 5, 17, 29].map(week => slotIn(week, START_IN_WEEK_5))).toEqual([
    'SEASON_A undefined undefined',
    'SEASON_A L01 L01',
    'SEASON_B L01 L01',
    'SEASON_C L01 L01',
  ]);
  expect(seasons.lessonForWeek(START_IN_WEEK_5, 4)).toBeNull();

  // The whole class jumps to lesson 8 in week 10, so it reaches L10 in week 12 and L11 in week 13,
  // though the pack has changed by then. B2 has its own jump to lesson 5 in week 12 and so stands
  // at L06 a week later.
  const jumps = {
    club_lesson_jumps: [{ week: 10, season: 1, lesson_no: 8 }],
    club_track_lesson_jumps: { B2: [{ week: 12, season: 1, lesson_no: 5 }] },
  };
  expect([10, 12, 13].map(week => slotIn(week, jumps))).toEqual([
    'SEASON_A L08 L08',
    'SEASON_A L10 L05',
    'SEASON_B L11 L06',
  ]);
  expect(seasons.lessonForTrack(jumps, 13, 'B2')?.lesson_id).toBe('L06');
});

test('lessons come in order however a pack lists them', () => {
  const pack = whole('SEASON_A');
  const seasons = new SeasonRegistry([{ ...pack, lessons: [...pack.lessons].reverse() }]);
  expect(seasons.lessonsOf('SEASON_A').map(({ lesson_id }) => lesson_id)).toEqual(LESSON_IDS);
});

test('Season A stands in for packs that are not finished, whose content is still listed', () => {
  // Handed in out of order on purpose: the lists below come in the order of the pack ids.
  const seasons = new SeasonRegistry([
    unfinished('SEASON_C'),
    whole('SEASON_A'),
    unfinished('SEASON_B'),
  ]);
  expect(seasons.written).toEqual(['SEASON_A']);
  expect(seasons.seasonOf('SEASON_B').pack).toBe('SEASON_A');
  expect([1, 13, 25, 61].map(week => seasons.skinForWeek(null, week))).toEqual(
    Array(4).fill('SEASON_A'),
  );
  expect(seasons.with_content.map(({ pack }) => pack)).toEqual([
    'SEASON_A',
    'SEASON_B',
    'SEASON_C',
  ]);
});

test('a course without Season A, or with a pack given twice, does not start', () => {
  expect(() => new SeasonRegistry([unfinished('SEASON_A'), whole('SEASON_B')])).toThrow(
    'Season A must be written: unwritten seasons fall back to it',
  );
  // The repeated id is refused while the packs are being collected, before any is checked for
  // gaps.
  expect(
    () => new SeasonRegistry([whole('SEASON_A'), whole('SEASON_B'), whole('SEASON_B')]),
  ).toThrow('season SEASON_B is given twice');
});

test('a class that fell behind finds the card of the season before', () => {
  const behind = aMissionCard('INT', '11A', 'L11');
  const current = aMissionCard('INT', 'B01', 'L01');
  const seasons = new SeasonRegistry([
    { ...whole('SEASON_A'), mission_cards: [behind] },
    { ...whole('SEASON_B'), mission_cards: [current] },
  ]);
  // The week belongs to Season B, yet the Season A card is found, because the registry joins the
  // cards of its written packs.
  expect(seasons.skinForWeek(null, 13)).toBe('SEASON_B');
  expect(findMissionCard(seasons.mission_cards, 'INT', '#11A')).toBe(behind);
  expect(findMissionCard(seasons.mission_cards, 'INT', '#B01')).toBe(current);
});
