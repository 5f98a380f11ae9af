/*
 * Pins the attendance figures on small hand-made histories: the class rate, the grid with its
 * totals, the text on missed weeks and the list of expected children. Most cases share three
 * children and four sessions, in which one session has no check-in and one child joins late. The
 * case of a child who changed class goes through the whole class model and also through the class
 * overview rows, as both must give the same percentages.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { classOverviewRows } from '../figures/class-figures.ts';
import { attendanceGrid, attendanceRate, expectedList, missedText } from './class-attendance.ts';
import { cellAt, classesContext, classModel } from './class-model.ts';
import { doneColumn } from './session-split.ts';

const ada = aChild({ student_id: 'ada' });
const obi = aChild({ student_id: 'obi' });
const late = aChild({ student_id: 'late', created_at: '2026-01-28T12:00:00.000Z' });
/**
 * Week 4 has no marks and so no check-in. The mark of uzo in week 3 belongs to nobody in the
 * rosters used with this list, and must not show in a count.
 */
const newestFirst = [
  sessionOfWeek(5, { ada: 'P', obi: 'A', late: 'P' }),
  sessionOfWeek(4),
  sessionOfWeek(3, { ada: 'A', obi: 'A', uzo: 'P' }),
  sessionOfWeek(2, { ada: 'P' }),
];

// The counts are added up before dividing: 3 of 7 is 42.9, so 43. The late child is left out of
// weeks 2 and 3, which came before it joined.
test('a child without a mark counts as away, from the day on which it joined', () => {
  // Here: 2 of 3, 0 of 2, 1 of 2.
  expect(attendanceRate(newestFirst, [ada, obi, late])).toBe(43);
  // Without week 5 there is no check-in left since the child joined, so the rate is null and not
  // 0.
  expect(attendanceRate(newestFirst.slice(1), [late])).toBeNull();
  expect(attendanceRate([], [ada])).toBeNull();
});

// Week 7 has no check-in and takes no place among the eight, which are weeks 11 to 8 and 6 to 3.
// Ada was away only in week 3 of these: 7 of 8 is 87.5, so 88. Week 2 is the ninth and falls out.
test('the rate reaches back over eight sessions with a check-in', () => {
  const weeks = [11, 10, 9, 8, 7, 6, 5, 4, 3, 2];
  const sessions = weeks.map(week =>
    sessionOfWeek(week, week === 7 ? {} : { ada: week <= 3 ? 'A' : 'P', obi: 'P' }),
  );
  expect(attendanceRate(sessions, [ada])).toBe(88);
});

// The columns run oldest first while the count of missed weeks needs newest first. Obi's run of 2
// goes on across week 4, which had no check-in.
test('the grid has each child’s marks and its absences since it was last here', () => {
  const columns = [...newestFirst].reverse();
  const roster = [ada, obi, late];
  const grid = attendanceGrid(roster, columns, newestFirst, newestFirst);
  const { rows, totals } = grid;
  expect(rows.map(({ marks, missed }) => [marks.join(' '), missedText(missed)])).toEqual([
    ['HERE AWAY NONE RETURNEE', null],
    ['NONE AWAY NONE AWAY', 'Missed 2 in a row'],
    ['NOT_YET NOT_YET NONE HERE', null],
  ]);
  expect(totals.map(({ here, of, checked_in }) => checked_in && `${here}/${of}`)).toEqual([
    '1/2',
    '0/2',
    false,
    '2/3',
  ]);
});

// Ada's marks count in Comets although it was assigned there only after the check-in of week 5.
// Comets has 2 of 2 and 1 of 2, so 3 of 4 or 75; class-1 has only obi left, with 1 of 2.
test('a child who has moved up takes its marks along to its new class', () => {
  const teams = [aClass(), aClass({ team_id: 'comets', name: 'Comets', level: 'B2' })];
  const group_assigned_at = `${saturdayOf(5)}T15:00:00.000Z`;
  const moved = { current_group: 'UGO_A2', group_assigned_at } as const;
  const students = [
    aChild({ student_id: 'ada', team_id: 'comets', ...moved }),
    aChild({ student_id: 'obi', team_id: 'class-1' }),
    aChild({ student_id: 'uzo', team_id: 'comets' }),
  ];
  const sessions = [
    sessionOfWeek(5, { ada: 'P', obi: 'A', uzo: 'P' }),
    sessionOfWeek(4, { ada: 'P', obi: 'P', uzo: 'A' }),
  ];
  const others = { assessments: [], diagnostics: [], plans: [], observations: [] };
  const data = { sessions, students, teams, ...others };
  const read = { data, teachers: [], seasons: seasonRegistry, catchUp: null };
  const context = classesContext(aClub(), saturdayOf(6), read);
  const shown = teams.map(team => {
    const model = classModel(context, team);
    const { totals } = attendanceGrid(model.roster, sessions, sessions, sessions);
    const cells = sessions.map(session => cellAt(context, model, doneColumn(session)));
    return [totals, cells]
      .map(of => of.map(({ here, of }) => `${here}/${of}`))
      .concat([[`${model.rate}%`]]);
  });
  expect(shown).toEqual([
    [['0/1', '1/1'], ['0/1', '1/1'], ['50%']],
    [['2/2', '1/2'], ['2/2', '1/2'], ['75%']],
  ]);
  const unused = { matrix: null, todos: [], lessonOf: () => null, hadBy: () => null };
  const { rows } = classOverviewRows({ ...data, ...unused, today: saturdayOf(6) });
  expect(rows.map(({ attendance }) => attendance)).toEqual([50, 75]);
});

test('a child who was away is expected as a returnee', () => {
  const roster = [0, 1, 3].map(consecutive_absences => aChild({ consecutive_absences }));
  expect(expectedList(roster).map(({ note }) => note)).toEqual([
    null,
    'Missed 1 week · returnee if here',
    'Missed 3 weeks · returnee if here',
  ]);
});
