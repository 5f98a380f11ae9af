import { expect, test } from 'vitest';
import { isSent, readSentMarks, sentMarksText } from './sent-marks.ts';
import { homeWhatText, whatsAppMessage } from './weekly-message.ts';

test.each([
  [' Sunbirds ', 'Hello, Sunbirds families! ', 'Ndewo, ndị nne na nna Sunbirds! '],
  [' ', 'Hello, families! ', 'Ndewo, ndị nne na nna! '],
  ['L1 slow', 'Hello, families! ', 'Ndewo, ndị nne na nna! '],
])('the message for "%s" greets in both languages and ends with the link', (className, en, ig) => {
  const parts = whatsAppMessage({ className, lessonCode: 'SA-F1-L03', link: 'LINK' }).split('\n\n');
  expect(parts).toEqual([
    expect.stringMatching(`^${en}.*SA-F1-L03`),
    expect.stringMatching(`^${ig}.*SA-F1-L03`),
    'LINK',
  ]);
});

test.each([
  [
    'B1',
    { sounds: ['c_k', 'oo_long', 'oo_short'], bookTitle: 'Tap' },
    'Sounds ck, oo · little book “Tap”',
  ],
  ['B2', { tricky: ['the', ' the', ''], bookTitle: ' ' }, 'Tricky words the'],
  ['B2', { patterns: ['ay'] }, 'All our sounds'],
  ['INT', { patterns: ['ay', 'ea'], cardTitle: 'Rain' }, 'Spelling ay, ea · card “Rain”'],
  ['INT', { patterns: ['-y', 'y_ie'] }, 'Spelling -y, y as in “my”'],
  ['ADV', { sounds: ['s'] }, 'Words and a short reading'],
] as const)('%s with %o practises "%s"', (level, material, text) => {
  expect(homeWhatText({ level, sounds: [], patterns: [], tricky: [], ...material })).toBe(text);
});

test.each([
  ['{"cohort_id":"c","week":2,"teams":["a","",7,"b"]}', ['a', 'b']],
  ['{"cohort_id":"c","week":1,"teams":["a"]}', []],
  ['{"cohort_id":"other","week":2,"teams":["a"]}', []],
  ['{"cohort_id":"c","week":2,"teams":"a"}', []],
  ['{"cohort', []],
  [null, []],
])('the sent marks in %s are %o', (text, marks) => {
  expect([...readSentMarks(text, { cohort_id: 'c', week: 2 }).keys()]).toEqual(marks);
});

test('a message stays sent when the start date is put right, which gives its week another number', () => {
  const text = sentMarksText(
    { cohort_id: 'c', week: 2, monday: '2026-01-12' },
    new Map([['a', '']]),
  );
  const marksIn = (week: number, monday: string) =>
    readSentMarks(text, { cohort_id: 'c', week, monday }).size;
  expect([marksIn(3, '2026-01-12'), marksIn(2, '2026-01-05')]).toEqual([1, 0]);
});

test('a message counts as sent while the class takes the lesson that it was for', () => {
  const text = '{"cohort_id":"c","week":2,"teams":["a","older"],"lessons":{"a":"SA-F1-L03"}}';
  const sent = readSentMarks(text, { cohort_id: 'c', week: 2 });
  expect(isSent(sent, 'a', 'SA-F1-L03')).toBe(true);
  expect(isSent(sent, 'a', 'SA-F1-L02')).toBe(false);
  expect(isSent(sent, 'older', 'SA-F1-L02')).toBe(true);
  expect(isSent(sent, 'b', undefined)).toBe(false);
});
