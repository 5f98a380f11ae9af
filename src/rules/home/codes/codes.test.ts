/*
 * Pins both code formats with fixed texts, so that links and codes already handed out keep their
 * meaning. The two builders, `linkWith` and `childCodeWith`, change fields of a good code and work
 * out its check values again; without that, a bad field would stop at CHECK and never reach its
 * own test. The last cases cover names, focus and telling the two kinds apart.
 */
import { describe, expect, test } from 'vitest';
import { parentTipById } from '../../course/cards/home-packs.ts';
import { CODE_ALPHABET, luhnMod32 } from '../home-codes.ts';
import { hasProgress } from '../home-payload.ts';
import { CHILD_CODE_FIELDS, readChildCodeText, weightedMod32 } from './child-code.ts';
import {
  CLASS_LINK_FIELDS,
  type ClassLink,
  decodeClassLink,
  encodeClassLink,
  linkCheckValue,
} from './class-link.ts';
import { classLinkPayload, classLinkRecord, tipForWeek } from './class-practice.ts';
import { codeValues, packFields, unpackFields } from './code-bits.ts';
import { readChildCode, readPracticeText } from './read-practice.ts';

/**
 * The lowest level, pack, lesson and week; day 4 and a stored cap of 5 make its code 00G0G08MM.
 */
const FIRST: ClassLink = {
  level: 'B1',
  theme_pack: 'SEASON_A',
  lesson: 'L01',
  week: 1,
  issued_on: '2026-01-05',
  cap: 15,
};
const LATER: ClassLink = {
  level: 'INT',
  theme_pack: 'SEASON_B',
  lesson: 'L07',
  week: 30,
  issued_on: '2026-07-20',
  cap: 12,
};
/**
 * Thirteen data characters, then the check characters 1 and N.
 */
const CHILD = '01RSG73F050281N';

const written = (values: number[]) => values.map(value => CODE_ALPHABET[value]).join('');

function linkWith(change: object): string {
  // The eight data characters of `FIRST` without the check character.
  const fields = unpackFields(codeValues('00G0G08M')!, CLASS_LINK_FIELDS);
  const data = packFields({ ...fields, ...change }, CLASS_LINK_FIELDS);
  return written([...data, linkCheckValue(data)]);
}

function childCodeWith(change: object): string {
  // `unpackFields` stops after 65 bits, so the two check characters at the end are ignored.
  const fields = unpackFields(codeValues(CHILD)!, CHILD_CODE_FIELDS);
  const data = packFields({ ...fields, ...change }, CHILD_CODE_FIELDS);
  // Must be pushed before the next line, since the second check value covers this one.
  data.push(luhnMod32(data));
  return written([...data, weightedMod32(data)]);
}

describe('class links', () => {
  test.each([
    [FIRST, '00G0G08MM'],
    [LATER, '2BGF0CG80'],
  ])('are written and read as they were sent before', (link, code) => {
    // Comparing with a written-out code matters: a round trip alone would still pass if both
    // directions changed together.
    expect(encodeClassLink(link)).toBe(code);
    expect(decodeClassLink(code)).toEqual({ ok: true, ...link });
  });

  test.each(['oog0g-08mm', 'https://club.org/#/home?x=1&k=00G0G%2008MM&y=2 sent by Ada'])(
    'are found in %s',
    text => expect(decodeClassLink(text)).toEqual({ ok: true, ...FIRST }),
  );

  test('no mistyped, swapped or missing character passes', () => {
    const code = encodeClassLink(LATER);
    // For each place: the code cut off there, without that character, with it and the next
    // swapped, and with each alphabet character in its stead.
    const spoilt = [...code].flatMap((own, i) => [
      code.slice(0, i),
      code.slice(0, i) + code.slice(i + 1),
      code.slice(0, i) + (code[i + 1] ?? '') + own + code.slice(i + 2),
      ...[...CODE_ALPHABET].map(other => code.slice(0, i) + other + code.slice(i + 1)),
    ]);
    // Some variants equal the code itself, such as the swap at the last place, and are left out.
    expect(spoilt.filter(text => text !== code && decodeClassLink(text).ok)).toEqual([]);
  });

  // U is not in the alphabet. A short code is CHECK whatever its version; a long one is VERSION
  // only when its first three bits are not 0, so it is for 4 but not for 3. Week 0 with a bad skin
  // shows that the week is tested first.
  test.each([
    ['#/home?k=', 'EMPTY'],
    ['00G0G08MU', 'FORMAT'],
    ['?k=%E0%A4%A', 'FORMAT'],
    ['00G0G08MN', 'CHECK'],
    ['40G0G08M', 'CHECK'],
    ['30G0G08MM0', 'CHECK'],
    ['40G0G08MM0', 'VERSION'],
    [linkWith({ version: 1 }), 'VERSION'],
    [linkWith({ week: 0, skin: 3 }), 'WEEK'],
    ...[{ skin: 3 }, { lesson: 0 }, { lesson: 13 }, { cap: 11 }, { reserved: 1 }].map(change => [
      linkWith(change),
      'RANGE',
    ]),
  ])('%s is refused: %s', (text, error) => {
    expect(decodeClassLink(text)).toMatchObject({ ok: false, error });
  });

  // The dates lie one day before day 0, one day after day 8191, and on no calendar day.
  test.each([
    ['level', 'MENTOR'],
    ['theme_pack', 'SEASON_D'],
    ['lesson', 'L13'],
    ['week', 0],
    ['week', 1024],
    ['week', 2.5],
    ['issued_on', '2025-12-31'],
    ['issued_on', '2048-06-06'],
    ['issued_on', '2026-02-30'],
    ['cap', 21],
  ])('have no room for %s %s', (field, value) => {
    // The other fields stay good, so the message must name the changed one.
    expect(() => encodeClassLink({ ...FIRST, [field]: value })).toThrow(
      new RangeError(`class link ${field} ${value}`),
    );
  });

  test('hold the last week, day and cap', () => {
    const lesson = { pack: 'SEASON_C', lesson: 'L12' } as const;
    const link = classLinkRecord({
      level: 'ADV',
      lesson,
      week: 1023,
      today: '2048-06-05',
      cap: 25,
    });
    // The record has already brought the cap of 25 down to 20; writing 20 here pins that.
    expect(decodeClassLink(encodeClassLink(link))).toEqual({ ok: true, ...link, cap: 20 });
  });

  test('stand for a practice without a child, with another tip each week', () => {
    expect(classLinkPayload(FIRST)).not.toHaveProperty('theme_pack');
    const payload = classLinkPayload(LATER);
    // Week 30 is 29 weeks on, and 29 % 4 = 1 picks the second INT tip, 3.
    expect(payload).toMatchObject({ theme_pack: 'SEASON_B', track: 'INT', minutes: 12, tip: 3 });
    expect(hasProgress(payload)).toBe(false);
    expect([1, 2, 3, 4, 5, 0, 2.5].map(week => tipForWeek('B2', week))).toEqual([
      0, 2, 1, 3, 0, 0, 0,
    ]);
    // Only the Fundamental classes have little books.
    const tips = [1, 2, 3, 4].map(week => parentTipById(tipForWeek('INT', week))!.en);
    expect(tips.filter(tip => tip.includes('little book'))).toEqual([]);
  });
});

describe('child codes', () => {
  test('give all their fields, however they are typed', () => {
    // The letter O is read as 0, and case, dash and space don't count. The strict comparison also
    // fails on a `theme_pack` or `focus` key that is present but undefined.
    expect(readChildCodeText('O1rsg-73F05 O281N')).toStrictEqual({
      ok: true,
      first_name: '',
      ref: 'C07',
      week: 3,
      lesson: 'L03',
      track: 'B1',
      pack: 'HP_WEEK',
      minutes: 12,
      progress: ['STRONG', 'GROWING', 'PRACTISING_NEXT', null, null],
      tip: 0,
      cap: 15,
      issued_on: '2026-01-19',
    });
    // Tip 63 is the most that six bits hold; the decoder passes it on without a range test.
    expect(readChildCodeText(childCodeWith({ ref: 123, skin: 2, tip: 63 }))).toMatchObject({
      ref: 'C123',
      theme_pack: 'SEASON_C',
      tip: 63,
    });
  });

  // One VERSION row comes from the number after QVH, the other from the field inside the code.
  test.each([
    [' - ', 'EMPTY'],
    ['00G0G08MM', 'FORMAT'],
    ['K7Q2M-9XAD3-TRPWZ', 'CHECK'],
    ['01RSG73F050281M', 'CHECK'],
    [`QVH3:${CHILD}`, 'VERSION'],
    [childCodeWith({ version: 1 }), 'VERSION'],
    [childCodeWith({ week: 25 }), 'WEEK'],
    ...[{ ref: 0 }, { ref: 1000 }, { lesson: 13 }, { pack: 6 }, { cap: 11 }, { skin: 3 }].map(
      change => [childCodeWith(change), 'RANGE'],
    ),
  ])('%s is refused: %s', (text, error) => {
    expect(readChildCodeText(text)).toMatchObject({ ok: false, error });
  });

  // In the second row `tas` comes both plain and starred and counts as made up; `sat` is the
  // fourth different word and is dropped. A capital S loses the whole focus, and version 1 brings
  // none.
  test.each([
    [
      `QVH2:${CHILD}:Ada%20Obi:s.a.t:sat.*tas`,
      'Ada',
      { sounds: ['s', 'a', 't'], words: ['sat'], alien_words: ['tas'] },
    ],
    [
      `QVH2:${CHILD}:::tas.at.*tas.*ast.sat`,
      '',
      { sounds: [], words: ['at'], alien_words: ['tas', 'ast'] },
    ],
    [`QVH2:${CHILD}:Ada:S.a:sat`, 'Ada', undefined],
    [`QVH1:${CHILD}:%E0%A4%A:s.a:sat`, '', undefined],
  ])('%s brings its name and focus', (text, first_name, focus) => {
    const read = readChildCodeText(text);
    // A refused code gives false here, so it can't pass as an empty name without focus.
    expect(read.ok && [read.first_name, read.focus]).toEqual([first_name, focus]);
  });

  test('take a typed name only when they bring none', () => {
    expect(readChildCode(CHILD, ' Ada Obi')).toMatchObject({ payload: { first_name: 'Ada' } });
    expect(readChildCode(`QVH1:${CHILD}:Uche`, 'Ada')).toMatchObject({
      payload: { first_name: 'Uche' },
    });
  });
});

// The child's address has no `k=`, and its code is found in the middle of the text.
test('the camera tells the two kinds apart', () => {
  expect(readPracticeText('https://club.org/#/home?k=00G0G08MM')).toMatchObject({ kind: 'CLASS' });
  expect(readPracticeText(`https://club.org/#/home?c=QVH2:${CHILD}`)).toMatchObject({
    kind: 'CHILD',
  });
});
