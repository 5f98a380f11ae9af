import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { planFromPreset } from '../../rules/course/plan/plan-edits.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { scriptDayOf } from '../../rules/print/script-day.ts';
import { firstLessonThings, sessionThings } from '../../rules/print/session-things.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock } from '../../testing/course/plans.ts';

const FIRST_DAY = sessionOfWeek(1, {}, { mode: 'WEEK1_BASELINE' });
const NGOZI = { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' } as const;
const PLACED = ['UGO_A1', 'UGO_A2', 'ODUM_B', 'ENYI_C'] as const;
const FOR_F2 = ['A seed', 'A green leaf', 'A piece of corn', 'A cloth'];

function dayOf(session: ClassSession, students: readonly Student[]) {
  return scriptDayOf(
    aClub(),
    { classSessions: [session], teams: [], students, teachers: [NGOZI] },
    { session: session.class_session_id, week: null },
    session.session_date,
    seasonRegistry,
    SAMPLE_LESSON,
  ).club!;
}

test('the first day needs what its short lessons at the end need, though nobody is placed yet', () => {
  expect(firstLessonThings(dayOf(FIRST_DAY, [aChild()]))).toEqual([
    'Card #1A (INT)',
    'Bookmark “My reading bookmark” (ADV)',
    'Bottle caps',
  ]);
});

test('the second Saturday needs what its lessons speak of, and no more than the adults there can use', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  const second = sessionOfWeek(2);
  const all = ['Bottle caps', ...FOR_F2, 'BLACK pencil'];
  expect(sessionThings(dayOf(second, students))).toEqual(all);
  expect(sessionThings(dayOf(second, students.slice(0, 3)))).toEqual(all.slice(0, -1));

  const alone = {
    ...planFromPreset('club_standard_120', null, undefined, '2_ADULTS'),
    adults: { T2: null, T3: null },
  };
  const club_plan = { ...alone, blocks: [...alone.blocks, aBlock('fold_and_bookbank')] };
  expect(sessionThings(dayOf({ ...second, club_plan }, students))).toEqual([
    'Bottle caps',
    'BLACK pencil',
    'Scissors',
    'Little-book sheets, one per child',
  ]);
});

test('a class without children needs nothing at its table, and the buddies need their books', () => {
  const students = PLACED.map(current_group => aChild({ current_group }));
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = { ...preset, blocks: [...preset.blocks, aBlock('buddy_reading')] };
  const thingsOf = (week: number, placed: number) =>
    sessionThings(dayOf(sessionOfWeek(week, {}, { club_plan }), students.slice(0, placed)));
  const maps = 'Paper for the mind maps on the Intermediate table';
  expect(thingsOf(10, 4)).toContain(maps);
  expect(thingsOf(10, 2)).not.toContain(maps);
  expect(thingsOf(10, 2)).toContain('Little books: Ugo’s Horn; A Sheep on a Ship');
});
