/*
 * Checks which earlier club days count for a day's children, and which children are expected on
 * that day. Registers are written as short texts, a date followed by one letter for each child who
 * came, and the day in question stands last. They are turned round before use, because both
 * functions are given the earlier days with the latest first. An empty register means that no
 * check-in was taken.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../testing/club/club.ts';
import { heldOn } from '../../testing/club/club-weeks.ts';
import { childrenExpectedOn, daysOfTheseChildren } from './childrens-days.ts';

/** Tuesdays and Thursdays in turn, from 6 January 2026. */
const DATES = ['06', '08', '13', '15', '20'].map(day => `2026-01-${day}`);

/** The latest first. */
const daysOf = (registers: readonly string[]) =>
  [...registers].reverse().map(register => {
    // A register such as "01-27 " splits into the date and an empty text, which gives a day with
    // nobody checked in.
    const [day, here = ''] = register.split(' ');
    return heldOn(`2026-${day}`, here);
  });

/** Places in the list from which the days come, the latest first. */
const placesOf = (days: readonly { session_date: string }[]) =>
  days.map(day => DATES.indexOf(day.session_date) + 1).join('');

// The digits name days by their place in DATES: "31" keeps 13 and 6 January and drops both
// Thursdays, while "4321" keeps all four days. A few shared or missing children must not split a
// club into two groups.
test.each([
  ['little ones on Tuesdays, older children on Thursdays', ['abcd', 'wxyz', 'abcd', 'wxyz'], '31'],
  ['a little sister who came along once', ['abcd', 'wxyza', 'abcd', 'wxyz'], '31'],
  ['the same children twice a week', ['abcd', 'abcd', 'abcd', 'abcd'], '4321'],
  ['the same, often away', ['abcdef', 'efghij', 'abcdef', 'efghij'], '4321'],
  ['one class that comes twice, and one on each day', ['abcde', 'abxyz', 'abcde', 'abxyz'], '4321'],
  [
    'one extra day, to which only those came who are often away',
    ['abcde', 'de', 'abc', ''],
    '4321',
  ],
  ['a Thursday without a check-in', ['abcd', '', 'abcd', ''], '4321'],
])('%s: these days count before a Tuesday', (_, here, expected) => {
  const days = here.map((children, i) => heldOn(DATES[i]!, children));
  // The day in question is 20 January, with no check-in yet, so the choice can rest only on its
  // date and the earlier registers.
  const tuesday = heldOn(DATES[4]!, '');
  const counted = daysOfTheseChildren(tuesday, days.reverse());
  expect(placesOf(counted)).toBe(expected);
});

// A day on which both groups met counts for either of them, whatever its weekday: Thursday 22
// January stands before the Tuesdays 13 and 6, and the other group's own days stay out.
test.each([
  [
    'a holiday’s children who come with the others on the next day',
    ['01-06 abcd', '01-08 wxyz', '01-13 abcd', '01-15 wxyz', '01-22 abcwxyz', '01-27 '],
    ['22', '13', '06'],
  ],
  [
    'older children who come on a Tuesday for all, before their own day',
    ['01-06 abcd', '01-08 wxyz', '01-13 abcd', '01-15 wxyz', '01-20 abcdwxyz', '01-22 '],
    ['20', '15', '08'],
  ],
])('%s have had its lesson', (_, registers, expected) => {
  const [next, ...earlier] = daysOf(registers);
  const counted = daysOfTheseChildren(next!, earlier);
  // The last two characters are the day of the month, which is enough because all these registers
  // are from January.
  expect(counted.map(day => day.session_date.slice(-2))).toEqual(expected);
});

// Extra days and a thin first day look like a second group but are not one. A weekday counts as
// that of other children only on better grounds than these few registers give.
test.each([
  [
    'two extra Sundays, weeks apart, to which the same child came',
    ['01-11 ef', '01-24 abcd', '01-31 abcd', '02-07 abcd', '02-15 abe'],
  ],
  [
    'two extra days on other weekdays, to which a few came',
    ['01-10 abcdefgh', '01-17 abcdefgh', '01-25 ab', '02-04 gh'],
  ],
  [
    'a show on a Sunday, and after the holidays mostly new children',
    ['01-10 abcd', '01-17 abcd', '01-25 abcd', '04-11 aefghijk'],
  ],
  [
    'hardly anybody on the very first day',
    ['01-05 a', '01-07 bcdefg', '01-12 abcdefgh', '01-14 bcdefgh', '01-19 '],
  ],
])('%s: that is no weekday of other children', (_, registers) => {
  const [last, ...earlier] = daysOf(registers);
  // Every earlier day must come back, in the same order, latest first.
  expect(daysOfTheseChildren(last!, earlier)).toEqual(earlier);
});

/** Little ones on Tuesdays, older children on Thursdays. */
const TWO_WEEKS = ['01-06 abcd', '01-08 wxyz', '01-13 abcd', '01-15 wxyz'];

// Each last register is the day asked about. A child who changes days is expected on both for a
// while: after "01-20 bcd" and "01-22 awxyz", a is expected on Tuesday 27 as well as on Thursday
// 29. Being checked in is enough too, as x shows on 20 January. A day moved to Friday keeps the
// Thursday children if Tuesday was held that week, but an extra Wednesday without a Tuesday before
// it is for all.
test.each([
  ['little ones on Tuesdays, older children on Thursdays', [...TWO_WEEKS, '01-20 '], 'abcd'],
  ['the same in the second week', [...TWO_WEEKS.slice(0, 2), '01-13 '], 'abcd'],
  ['the first Thursday', ['01-06 abcd', '01-08 '], 'abcd'],
  ['an older child who is checked in with the little ones', [...TWO_WEEKS, '01-20 ax'], 'abcdx'],
  [
    'a little one who came with the older children instead, for once or for good',
    [...TWO_WEEKS, '01-20 bcd', '01-22 awxyz', '01-27 '],
    'abcd',
  ],
  [
    'the second Thursday of that child',
    [...TWO_WEEKS, '01-20 bcd', '01-22 awxyz', '01-29 '],
    'awxyz',
  ],
  [
    'a little one who was ill for weeks',
    [...TWO_WEEKS, '01-20 abc', '01-27 abc', '02-03 '],
    'abcd',
  ],
  [
    'a little one who came along with a sister once, and is often ill',
    [
      ...['01-06 abcd', '01-08 wxyz', '01-13 bcd', '01-15 wxyz', '01-20 bcd', '01-22 awxyz'],
      ...['01-27 bcd', '01-29 wxyz', '02-03 bcd', '02-05 wxyz', '02-10 '],
    ],
    'abcd',
  ],
  [
    'a Thursday for all, as Tuesday was a holiday, of whom one never went back to Tuesdays',
    [...TWO_WEEKS, '01-22 abcdwxyz', '01-27 bcd', '01-29 '],
    'awxyz',
  ],
  [
    'a Tuesday for all, with Thursday as usual',
    [...TWO_WEEKS, '01-20 abcd', '01-22 wxyz', '01-27 abcdwxyz', '01-29 wxyz', '02-03 '],
    'abcd',
  ],
  ['a Thursday that is held on Friday', [...TWO_WEEKS, '01-20 abcd', '01-23 '], 'wxyz'],
  ['a new child on the Tuesday of this week', [...TWO_WEEKS, '01-20 abcde', '01-22 '], 'wxyz'],
  ['an extra Wednesday for all', [...TWO_WEEKS, '01-21 '], 'abcdwxyz'],
  ['the same children twice a week', ['01-06 abcd', '01-08 abcx', '01-13 '], 'abcdx'],
  ['hardly anybody on the very first day', ['01-06 a', '01-08 bcdwx', '01-13 '], 'abcdwx'],
  [
    'Saturdays, after a make-up Sunday and a Saturday on which a class was not marked',
    ['01-10 a', '01-18 bcdwx', '01-24 ayz', '02-07 '],
    'abcdwxyz',
  ],
  [
    'Saturdays, and new children who first came to a make-up Friday',
    ['01-10 abcd', '01-16 awxyz', '01-24 '],
    'abcdwxyz',
  ],
])('%s: these children are expected, and whoever never came', (_, registers, expected) => {
  // The children are the letters found in the registers; digits and hyphens fall away. Sorting
  // puts them in the order in which the expected letters are written.
  const known = [...new Set(registers.join('').match(/[a-z]/g))].sort();
  // The child "new" is in no register, so nothing speaks against its coming, and it must be
  // expected in every case.
  const children = [...known, 'new'].map(student_id => aChild({ student_id }));
  const [session, ...earlier] = daysOf(registers);
  // Only children who are still active in the result count as expected.
  const coming = childrenExpectedOn(session!, children, earlier).filter(child => child.active);
  expect(coming.map(child => child.student_id)).toEqual([...expected, 'new']);
});

// Here the classes matter as well as the weekdays: abc come on both days, mnop on Tuesdays and xyz
// on Thursdays. Taking either day's children as one closed group would lose abc on the other day.
test.each([
  [
    'each of the others is expected on its own',
    ['abc', 'mnop', 'xyz'],
    ['01-06 abmnop', '01-08 bcxyz', '01-13 acmno', '01-15 abcxz', '01-20 bcmnop', '01-22 acxyz'],
    ['abcxyz', 'abcmnop'],
  ],
  [
    'the little ones are expected on Tuesdays only',
    ['abcd', 'xyz'],
    ['01-06 abcxyz', '01-08 abd', '01-13 abcdxz', '01-15 acd', '01-20 bcdxyz', '01-22 abcd'],
    ['abcd', 'abcdxyz'],
  ],
])('where one class comes on both weekdays, %s', (_, classes, days, expected) => {
  const children = classes.flatMap((ids, i) =>
    [...ids].map(student_id => aChild({ student_id, team_id: `class-${i}` })),
  );
  // The result keeps the order of the classes, so the letters can be joined and compared as one
  // text.
  const expectedOn = (registers: string[]) => {
    const [session, ...earlier] = daysOf(registers);
    const coming = childrenExpectedOn(session!, children, earlier).filter(child => child.active);
    return coming.map(child => child.student_id).join('');
  };
  // The same registers are asked about twice: first for Thursday 22 January, which already has its
  // check-in, then for the Tuesday after it. In the first case b is expected on the 22nd although
  // it was not checked in.
  const before = [days, [...days, '01-27 ']].map(expectedOn);
  expect(before).toEqual(expected);
});

// Absence alone must not turn a class away from a weekday. In the first case x and y came to
// neither earlier Thursday, yet they are expected on the 22nd; in the last, c and d are in no
// register at all and are expected too.
test.each([
  [
    'two of a small class who missed the last Thursdays, where all come twice a week',
    ['01-06 abcdxy', '01-08 abcd', '01-13 abcx', '01-15 abd', '01-20 abcdy', '01-22 '],
  ],
  [
    'all of a Saturday club on an extra Sunday, weeks after one for two who had missed a Saturday',
    [
      '01-10 abcdxy',
      '01-17 acxy',
      '01-18 bd',
      '01-24 abcdxy',
      '01-31 abcdxy',
      '02-07 abcdxy',
      '02-15 ',
    ],
  ],
  [
    'three who missed two Saturdays and came on extra Sundays instead',
    ['01-10 abcdxy', '01-17 abc', '01-18 dxy', '01-24 abcdxy', '01-31 abc', '02-01 dxy', '02-07 '],
  ],
  [
    'two of a small class who missed the make-up Sundays, on another one',
    ['01-10 abxy', '01-17 abxy', '01-25 ab', '01-31 abxy', '02-08 ab', '02-14 abxy', '02-22 '],
  ],
])('%s: they are expected', (_, registers) => {
  // x and y form a class of two, so a couple of absences is enough to leave the whole class out of
  // a day.
  const children = [...'abcdxy'].map(student_id =>
    aChild({ student_id, team_id: 'xy'.includes(student_id) ? 'small' : 'large' }),
  );
  const [session, ...earlier] = daysOf(registers);
  // Comparing with the full list proves that nobody is dropped, changed or set inactive.
  expect(childrenExpectedOn(session!, children, earlier)).toEqual(children);
});
