/*
 * Checks when a form falls due, which of several forms counts, and which time point is offered
 * first, then how forms look side by side. Days are counted from one enrolment date, so the limits
 * in the tables can be worked out from 7 days a week and 14 days either side. The tests with
 * sessions probe a few days around each limit and list those on which some form is due.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { aVrnhForm } from '../../../testing/assessment/vrnh-forms.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { VRNH_FORM_TYPES } from '../../model/vrnh-form-record.ts';
import { compareVrnhForms } from './comparison.ts';
import {
  defaultVrnhFormType,
  latestVrnhForms,
  vrnhFormDueFor,
  vrnhFormDueOn,
  vrnhFormDueText,
  vrnhFormsDue,
} from './time-points.ts';

const ENROLLED = '2026-01-05';
const onDay = (day: number) => dateOfDay(dayNumberOf(ENROLLED) + day);

// Due days are 0, 13 × 7 = 91 and 26 × 7 = 182, each with 14 days either side: 91 gives 77 to 105.
// The day before and the day after must give nothing.
test.each([
  ['INITIAL', -14, 14],
  ['PROGRESS', 77, 105],
  ['FINAL', 168, 196],
])('the %s form is due from day %i to day %i', (type, first, last) => {
  const dueOn = (day: number) => vrnhFormDueOn(ENROLLED, onDay(day), [])?.form_type;
  expect([first - 1, first, last, last + 1].map(dueOn)).toEqual([undefined, type, type, undefined]);
});

// Day 14 is due through enrolment alone. The club's first day, 23, opens a second window up to 23
// + 14 = 37, but not before 23, since sessions later than the day asked about are ignored.
test('a child put in weeks early is asked for around the club’s first day, too', () => {
  const student = aChild({ created_at: `${ENROLLED}T12:00:00Z` });
  const held = (day: number, week_number: number, status: 'P' | 'A' = 'P') =>
    aSession({
      session_date: onDay(day),
      week_number,
      attendance_records: marks({ other: status }),
    });
  const daysDue = (...sessions: ClassSession[]) =>
    [14, 15, 22, 23, 37, 38].filter(day => vrnhFormDueFor(student, [], onDay(day), sessions));
  // If this day counted as the club's first, day 15 would be due as well.
  const nobodyCame = held(2, 1, 'A');
  // The sessions are out of order on purpose; the code sorts them before it looks for the first.
  expect(daysDue(held(30, 2), nobodyCame, held(23, 1))).toEqual([14, 23, 37]);
  // After the holidays.
  expect(daysDue(held(-9, 20), held(23, 25))).toEqual([14, 23, 37]);
  // A device that has only the last sessions can't tell.
  expect(daysDue(held(23, 3))).toEqual([14]);
  // A club that met only 12 weeks later has nothing to report on three months yet.
  expect(vrnhFormDueFor(student, [], onDay(84), [held(84, 1)])?.form_type).toBe('INITIAL');
});

// The final form is due on day 182, so its normal window ends on day 196. The search for a club
// day starts at day 168. In the first case it finds day 210, more than 14 days from 182, which
// opens a window up to 224. In the second it finds day 168, within the normal window, so there was
// no gap and nothing is added.
test('a form that fell into the holidays is due once they are over', () => {
  const student = aChild({ created_at: `${ENROLLED}T12:00:00Z` });
  const daysDue = (...heldOn: number[]) => {
    const sessions = heldOn.map(day =>
      aSession({
        session_date: onDay(day),
        week_number: 1,
        attendance_records: marks({ ada: 'P' }),
      }),
    );
    return [196, 197, 210, 224, 225].filter(day =>
      vrnhFormDueFor(student, [], onDay(day), sessions),
    );
  };
  expect(daysDue(5, 160, 210, 217)).toEqual([196, 210, 224]);
  expect(daysDue(5, 168, 210, 217)).toEqual([196]);
});

// Day 90 lies in the 3-month window. Ada's finished form outweighs her draft for the same time
// point and takes her off the list. Zikọra's finished form is for another time point and doesn't.
// The child with an unreadable creation date is left out instead of causing an error.
test('due are the active children without a finished form of their own, by name', () => {
  const child = (display_name: string, fields = {}) =>
    aChild({
      student_id: display_name,
      display_name,
      created_at: `${ENROLLED}T12:00:00Z`,
      ...fields,
    });
  const children = [
    child('Zikọra'),
    child('Ọlụchi'),
    child('Ada'),
    child('Paused', { active: false }),
    child('Undated', { created_at: 'once' }),
  ];
  const forms = [
    aVrnhForm({ student_id: 'Ada', form_type: 'PROGRESS', status: 'FINAL' }),
    aVrnhForm({ student_id: 'Ada', form_type: 'PROGRESS' }),
    aVrnhForm({ student_id: 'Ọlụchi', form_type: 'PROGRESS' }),
    aVrnhForm({ student_id: 'Zikọra', status: 'FINAL' }),
  ];
  const lines = vrnhFormsDue(children, forms, onDay(90)).map(
    ({ student, due }) => `${student.display_name}: ${vrnhFormDueText(due)}`,
  );
  expect(lines).toEqual([
    'Ọlụchi: 3-month assessment due (draft started)',
    'Zikọra: 3-month assessment due',
  ]);
});

test('of several forms for one time point a finished one counts, then the newer', () => {
  const form = (vrnh_form_id: string, status: 'DRAFT' | 'FINAL', day: number) =>
    aVrnhForm({ vrnh_form_id, status, updated_at: onDay(day) });
  const chosen = (...forms: ReturnType<typeof form>[]) =>
    latestVrnhForms(forms).INITIAL?.vrnh_form_id;
  // `b` and `c` are equally new, and the sort keeps their given order.
  expect(chosen(form('a', 'DRAFT', 1), form('b', 'DRAFT', 2), form('c', 'DRAFT', 2))).toBe('b');
  // The finished form wins although it is the oldest of the three.
  expect(chosen(form('a', 'DRAFT', 5), form('b', 'FINAL', 1), form('c', 'DRAFT', 9))).toBe('b');
});

test('offered first is the time point that is due, else the first that is not finished', () => {
  const finished = VRNH_FORM_TYPES.map(form_type => aVrnhForm({ form_type, status: 'FINAL' }));
  // With two finished the third is offered; with all three finished there is none left, and the
  // choice falls back to the first.
  expect([0, 2, 3].map(count => defaultVrnhFormType(null, finished.slice(0, count)))).toEqual([
    'INITIAL',
    'FINAL',
    'INITIAL',
  ]);
  // The due time point wins even though the initial form was never finished.
  expect(defaultVrnhFormType({ form_type: 'PROGRESS', has_draft: false }, [])).toBe('PROGRESS');
});

// Item 7 was answered once and is blank later, which is not a change. Item 8 differs between the
// first and last form; the missing middle form shows as an empty text and is no obstacle.
test('side by side, a row has changed only where two written answers differ', () => {
  const sections = compareVrnhForms(
    latestVrnhForms([
      aVrnhForm({ answers: { 7: 'some', 8: 'with help' }, observations: { 3: 'cat' } }),
      aVrnhForm({ form_type: 'FINAL', assessed_on: onDay(180), answers: { 8: 'alone' } }),
    ]),
  );
  const rows = sections.flatMap(section => section.rows);
  expect(rows).toHaveLength(20);
  expect(rows.filter(row => row.changed)).toMatchObject([
    { item: { no: 8 }, answers: ['with help', '', 'alone'] },
  ]);
  expect(sections.flatMap(({ observations }) => observations ?? [])).toEqual(['cat', '', '']);
});
