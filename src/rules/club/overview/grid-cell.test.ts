/*
 * Checks the cell that the overview grid shows for one class on one club day: attendance figures,
 * lesson code and the note on a lesson jump. The helper cellOf fixes everything but the column,
 * whose own session is the only one known, so each test varies the attendance marks, the plan or
 * the column's kind.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { gridCell } from './grid-cell.ts';
import { doneColumn, type GridColumn } from './session-split.ts';

const config = { ...aClub().config, club_lesson_jumps: [{ week: 4, season: 1, lesson_no: 5 }] };
const cellOf = (column: GridColumn) =>
  gridCell({
    config,
    level: 'B1',
    team: aClass(),
    roster: [aChild()],
    column,
    sessions: [column.session!],
    lessons: { config, sessions: [column.session!] },
    observations: [],
    blocks: null,
    pack: 'SEASON_A',
  });

test('children are counted only once the session is done', () => {
  const done = doneColumn(sessionOfWeek(3, { 'child-1': 'P' }));
  expect(cellOf(done)).toMatchObject({ here: 1, of: 1 });
  // Same session, same mark: the kind of the column alone decides whether the figures are shown.
  expect(cellOf({ ...done, kind: 'COMING' })).toMatchObject({ here: null, of: null });
});

test('“No lesson” shows already before the day', () => {
  const lessons = { 'station_split-1@class-1': null };
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const column = doneColumn(sessionOfWeek(3, {}, { club_plan }));
  // As a DONE column this session without marks would show the dash anyway, so COMING is what puts
  // the plan's null to the test.
  expect(cellOf({ ...column, kind: 'COMING' }).lesson).toBe('—');
});

test('a lesson jump is noted in its week, unless the plan gave the class a lesson', () => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L04' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  // Without a mark both sessions would count as days on which nobody came and show no lesson.
  const here = { 'student-1': 'P' } as const;
  const sessions = [sessionOfWeek(4, here), sessionOfWeek(4, here, { club_plan })];
  expect(sessions.map(doneColumn).map(cellOf)).toMatchObject([
    { lesson: 'SA-F1-L05', changed: 'Skipped SA-F1-L04 (changed)' },
    { lesson: 'SA-F1-L04', changed: null },
  ]);
});

test('on a day on which nobody came the class had no lesson, whatever was planned', () => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L04' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  expect(cellOf(doneColumn(sessionOfWeek(4, {}, { club_plan }))).lesson).toBe('—');
});
