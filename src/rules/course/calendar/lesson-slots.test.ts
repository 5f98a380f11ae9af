/*
 * Checks which lesson a class takes in a club week. Without a jump it follows from the start week;
 * with one, from the latest jump at or before the week, counted on from there. Broken settings are
 * skipped or replaced by a default.
 */
import { describe, expect, it } from 'vitest';
import type { LessonKey } from './lesson-slots.ts';
import {
  type CalendarConfig,
  lessonJumpAt,
  lessonSlot,
  slotWithoutJumpAt,
  wholeClassSlot,
} from './lesson-slots.ts';

/** `2·L05`: lesson 5 of the second season. */
function lessonIn(config: CalendarConfig, week: number, key: LessonKey = 'WHOLE'): string | null {
  const slot = lessonSlot(config, week, key);
  return slot && `${slot.season}·${slot.lesson}`;
}

const jumpTo = (week: number, lesson_no: number, season = 1) => ({ week, season, lesson_no });

describe('the lesson of a week', () => {
  it('runs from lesson 1 to 12 and starts again, all through three cycles of 24 weeks', () => {
    const weeks = Array.from({ length: 72 }, (_, i) => i + 1);
    const course = [1, 2, 3, 4, 5, 6].flatMap(season =>
      weeks.slice(0, 12).map(no => `${season}·L${String(no).padStart(2, '0')}`),
    );
    expect(weeks.map(week => lessonIn(null, week))).toEqual(course);
  });

  // Week -11 has index -12, whose remainder by twelve would point at lesson 1; only the check for
  // a negative index gives null. A start week that is no whole number from 1 counts as 1.
  it.each([
    [undefined, 0, null],
    [undefined, -11, null],
    [undefined, 2.5, null],
    [3, 2, null],
    [3, 3, '1·L01'],
    [0, 1, '1·L01'],
    [2.5, 1, '1·L01'],
    ['3' as unknown as number, 1, '1·L01'],
  ])('with the course starting in week %s, week %s has %s', (start, week, lesson) => {
    expect(lessonIn({ club_season_start_week: start }, week)).toBe(lesson);
  });
});

describe('a class that jumps', () => {
  // A jump to lesson 9 in week 5 reaches lesson 12 in week 8, so week 9 opens the next season.
  // Lesson 13, season 0 and null are dropped, so week 4 goes on from the jump of week 3.
  it.each<[string, unknown, Record<number, string | null>]>([
    [
      'goes on from the lesson it jumped to',
      [jumpTo(5, 9)],
      { 4: '1·L04', 5: '1·L09', 8: '1·L12', 9: '2·L01' },
    ],
    ['follows the last of two jumps of one week', [jumpTo(3, 7), jumpTo(3, 8)], { 3: '1·L08' }],
    [
      'follows no broken jump',
      [jumpTo(3, 8), jumpTo(4, 13), jumpTo(4, 1, 0), null],
      { 3: '1·L08', 4: '1·L09' },
    ],
    ['follows no broken list of jumps', 'none', { 3: '1·L03' }],
  ])('%s', (_, club_lesson_jumps, lessons) => {
    const config = { club_lesson_jumps } as CalendarConfig;
    for (const [week, lesson] of Object.entries(lessons)) {
      expect(lessonIn(config, Number(week)), `week ${week}`).toBe(lesson);
    }
  });

  it('keeps its own jump until a later one of the whole class', () => {
    const config = {
      club_lesson_jumps: [jumpTo(5, 9), jumpTo(10, 2, 2)],
      club_track_lesson_jumps: { B1: [jumpTo(5, 3), jumpTo(14, 1)] },
    };
    // In week 5 the track's own jump wins over the class's, and week 7 is two lessons on. The
    // class's jump of week 10 then takes over until the track's next one in week 14.
    expect([5, 7, 10, 14].map(week => lessonIn(config, week, 'B1'))).toEqual([
      '1·L03',
      '1·L05',
      '2·L02',
      '1·L01',
    ]);
    expect(lessonIn(config, 7, 'B2')).toBe('1·L11');
    expect(lessonIn(config, 7, 'MENTOR')).toBe('1·L11');
  });

  it('can do so before the course starts', () => {
    const config = { club_season_start_week: 6, club_lesson_jumps: [jumpTo(2, 4)] };
    // Week 1 has no jump yet and is before the course. Week 6 counts from the jump, 4 + 4 = 8, and
    // not from the start week.
    expect([1, 2, 6].map(week => lessonIn(config, week))).toEqual([null, '1·L04', '1·L08']);
  });

  it('can be told what the week would have been without its jump', () => {
    const config = { club_lesson_jumps: [jumpTo(5, 9), jumpTo(7, 1)] };
    expect(lessonJumpAt(config, 7, 'B1')).toEqual(jumpTo(7, 1));
    // The jump of week 5 is still in force in week 6, but only a jump set at exactly that week is
    // returned.
    expect(lessonJumpAt(config, 6, 'B1')).toBeNull();
    // Without the jump of week 7 the one of week 5 applies: 9 + 2 = 11.
    expect(slotWithoutJumpAt(config, 7, 'B1')?.lesson).toBe('L11');
    expect(wholeClassSlot(config, 7)?.lesson).toBe('L01');
  });
});
