/*
 * Pins the texts that a teacher copies or reads each week: the bilingual family message and the
 * one-line summary of the material. It also covers how stored sent marks are read back. Each test
 * is a table of inputs with the expected result.
 */
import { expect, test } from 'vitest';
import { readSentMarks } from './sent-marks.ts';
import { homeWhatText, whatsAppMessage } from './weekly-message.ts';

// The last two rows greet alike: a blank name and one that tells a level are both left out.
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

// The two oo sounds come out as one "oo", and B2 ignores its patterns as ADV ignores its sounds.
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

// Another week, another club, a wrong shape and broken JSON all read as no marks.
test.each([
  ['{"cohort_id":"c","week":2,"teams":["a","",7,"b"]}', ['a', 'b']],
  ['{"cohort_id":"c","week":1,"teams":["a"]}', []],
  ['{"cohort_id":"other","week":2,"teams":["a"]}', []],
  ['{"cohort_id":"c","week":2,"teams":"a"}', []],
  ['{"cohort', []],
  [null, []],
])('the sent marks in %s are %o', (text, marks) => {
  expect(readSentMarks(text, { cohort_id: 'c', week: 2 })).toEqual(marks);
});
