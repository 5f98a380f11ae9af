/*
 * Checks the texts and the link for a class's lesson in a week; without sessions, the calendar in
 * the config decides the slot. The expected codes rest on twelve lessons a season: week 16 is
 * lesson 4 of the second season, and week 14 its lesson 2.
 */
import { expect, test } from 'vitest';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf } from '../../../testing/club/club-weeks.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Track } from '../../model/tracks.ts';
import { classSlotFor } from './class-lessons.ts';
import {
  lessonChangedText,
  lessonsLink,
  lessonTitleText,
  sameLevelClasses,
  sharedWithText,
} from './lesson-texts.ts';

const { config } = aClub();
const ofWeek = (of: ClubConfig, level: Track, week_number: number) =>
  classSlotFor({ config: of, sessions: [] }, aClass({ level }), {
    session_date: saturdayOf(week_number),
    week_number,
  });

// Without a jump the lesson number here equals the week. Moving week 4 to lesson 7 leaves out 4 to
// 6, and moving week 11 to season 2, lesson 1 leaves out 11 and 12. A jump to lesson 4 in week 4
// moves nothing and gives null.
test.each([
  [4, 1, 7, 'Skipped SA-F1-L04–SA-F1-L06 (changed)'],
  [4, 1, 5, 'Skipped SA-F1-L04 (changed)'],
  [11, 2, 1, 'Skipped SA-F1-L11–SA-F1-L12 (changed)'],
  [7, 1, 5, 'Back to SA-F1-L05 (changed)'],
  [4, 1, 4, null],
])('a jump in week %i to season %i, lesson %i reads %s', (week, season, lesson_no, text) => {
  const jumped = { ...config, club_track_lesson_jumps: { B1: [{ week, season, lesson_no }] } };
  expect(lessonChangedText(jumped, 'B1', week, 'SEASON_A')).toBe(text);
  // A jump is told in its own week and for its own track.
  expect(lessonChangedText(jumped, 'B1', week + 1, 'SEASON_A')).toBeNull();
  expect(lessonChangedText(jumped, 'B2', week, 'SEASON_A')).toBeNull();
});

test('the lesson line names code and theme, except in week 1 and before the course starts', () => {
  const slot = { season: 1, lesson: 'L04', lesson_no: 4 } as const;
  // The slot's `pack` wins over that of the week: the code begins with SB though the slot is in
  // season 1.
  const picked = { slot, week1: true, pack: 'SEASON_B', picked: true } as const;
  const late = { ...config, club_season_start_week: 5 };
  expect(lessonTitleText(config, 'B2', 16, ofWeek(config, 'B2', 16))).toBe(
    'SB-F2-L04 · The Wood Bridge',
  );
  expect(lessonTitleText(config, 'B2', 1, ofWeek(config, 'B2', 1))).toBe(
    'Week 1: first assessments',
  );
  expect(lessonTitleText(config, 'B2', 1, picked)).toBe('SB-F2-L04 · The Wood Bridge');
  expect(lessonTitleText(late, 'B2', 3, ofWeek(late, 'B2', 3))).toBe('No lesson yet');
  expect(lessonsLink(late, 'B2', 3, ofWeek(late, 'B2', 3))).toBeNull();
});

test('the link to a lesson names its season', () => {
  expect(lessonsLink(config, 'INT', 14, ofWeek(config, 'INT', 14))).toEqual({
    path: '/curriculum',
    query: { lesson: 'L02', level: 'INT', season: 'B' },
    lesson: 'SB-INT-L02',
  });
});

test('a class shares its level with the other live classes of that level', () => {
  const teams = [
    ...['Sunrise', 'Kites', 'Boats', 'Stars'].map(name => aClass({ team_id: name, name })),
    aClass({ team_id: 'gone', name: 'Gone', deleted_at: '2026-02-01T08:00:00.000Z' }),
    aClass({ team_id: 'other', name: 'Comets', level: 'B2' }),
  ];
  // Index 5 is Comets, the one class of B2.
  const text = (i: number) => sharedWithText(sameLevelClasses(teams[i]!, teams));
  expect(text(0)).toBe('Shared with Boats, Kites and Stars (same level)');
  expect(text(5)).toBeNull();
});
