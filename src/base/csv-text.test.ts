/*
 * Pins down the exact text of cells and of a whole file, down to invisible characters.
 */
import { expect, test } from 'vitest';
import { type CsvCell, csvCell, csvText } from './csv-text.ts';

test('a file begins with a byte-order mark and ends every line with CR LF', () => {
  // 2.34567 is rounded to three decimals.
  expect(csvText(['a', 'b'], [['=1+1', 2.34567]])).toBe("\uFEFFa,b\r\n'=1+1,2.346\r\n");
});

// The number -5 stays bare while the text `-5` gets an apostrophe: only texts can pass for
// formulas.
test.each<[string, CsvCell, string]>([
  ['nothing', null, ''],
  ['an unknown number', Number.NaN, ''],
  ['a yes', true, 'TRUE'],
  ['a negative number', -5, '-5'],
  ['a text like a formula', '-5', "'-5"],
  ['a phone number', '+234 803', "'+234 803"],
  ['a quote', 'say "ah"', '"say ""ah"""'],
  ['a comma', 'Ada, Obi', '"Ada, Obi"'],
  ['a line end', 'one\ntwo', '"one\ntwo"'],
  ['white space at the end', 'Ada ', '"Ada "'],
  ['a letter with loose dots', 'o\u0323', 'ọ'],
])('%s is written so that a spreadsheet shows it as it is', (_name, cell, text) => {
  expect(csvCell(cell)).toBe(text);
});
