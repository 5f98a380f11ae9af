/*
 * Checks a family card from the choice of sentence to the place of its lines. The first table lays
 * pieces of evidence over an otherwise empty record and compares the ids offered. The later tests
 * cover what the texts may reveal, and how the layout copes with long ones.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { cardLines } from './card-layout.ts';
import { CARD_SENTENCES } from './card-sentences.ts';
import { cardTextLines, familyCardText } from './card-text.ts';
import { type CardEvidence, cardSentencesFor } from './earned-sentences.ts';

const TODAY = '2026-03-07';
/**
 * Days before `TODAY`. 27 and 28 stand on either side of the four-week limit: the first still
 * counts, the second doesn't.
 */
const DAYS_AGO = { 27: '2026-02-08', 28: '2026-02-07', 40: '2026-01-26' };

const check = (assessed_on: string, subtasks: object, fields: Partial<Assessment> = {}) =>
  ({ ...aPlacement({ student_id: 'ada', assessed_on, subtasks }), ...fields }) as Assessment;
const sounds = (correct_count: number) => ({ letter_sounds: { correct_count } });
/**
 * The index counts from zero, so 60 words read give 59, the last word of the 60-word story used
 * below.
 */
const story = (words: number) => ({
  story_orf: { attempted: true, last_word_read_index: words - 1 },
});
/**
 * Null makes a session without marks, as in a holiday week. "obi" is present in the others, so an
 * absence of "ada" falls in a week when the club was really held.
 */
const weeks = (statuses: Record<number, 'P' | 'A' | null>) =>
  Object.entries(statuses).map(([week, ada]) =>
    sessionOfWeek(Number(week), ada ? { ada, obi: 'P' } : {}),
  );
/**
 * The move leads to ENYI_C, the child's group by default. The case of the mistake sets the group
 * back to ODUM_B, and the move then earns nothing.
 */
const moved = (id: string, date: string) => [
  aSession(anApprovedMove(id, 'ENYI_C', `${date}T10:00:00Z`, 'ODUM_B')),
];

function bigCheck(asked: number, correct: number): Assessment {
  const record = aBigAssessment('L0', 'BASELINE', { student_id: 'ada', assessed_on: TODAY });
  return { ...record, wave: { ...record.wave!, comprehension: { asked, correct, items: [] } } };
}

// Each row has a title, the evidence and the ids earned. In the holiday row, weeks 5, 7, 8 and 9
// make the four: the unheld week 6 doesn't break them. Counted from the start date, week 9 is
// today, so the absence in week 10 lies ahead.
test.each<[string, Partial<CardEvidence>, string[]]>([
  ['no records', {}, []],
  ['a move-up', { sessions: moved('ada', DAYS_AGO[27]) }, ['MOVED_UP_TEAM']],
  ['an old move-up', { sessions: moved('ada', DAYS_AGO[28]) }, []],
  [
    'a move-up by mistake, after which the child was put back',
    { sessions: moved('ada', TODAY), group: 'ODUM_B' },
    [],
  ],
  ["another child's move-up", { sessions: moved('obi', TODAY) }, []],
  [
    'more sounds',
    { assessments: [check(DAYS_AGO[27], sounds(15)), check(DAYS_AGO[40], sounds(12))] },
    ['LEARNED_LETTER_SOUNDS'],
  ],
  [
    'more sounds long ago',
    { assessments: [check(DAYS_AGO[28], sounds(15)), check(DAYS_AGO[40], sounds(12))] },
    [],
  ],
  [
    'as many sounds',
    { assessments: [check(TODAY, sounds(15)), check(DAYS_AGO[40], sounds(15))] },
    [],
  ],
  [
    'more sounds at the second check of one day',
    {
      assessments: [
        check(TODAY, sounds(12), { entered_at: `${TODAY}T09:00:00.000Z` }),
        check(TODAY, sounds(15), { entered_at: `${TODAY}T09:30:00.000Z` }),
      ],
    },
    [],
  ],
  [
    'scoring practice',
    {
      assessments: [
        check(TODAY, sounds(15), { is_irr_practice: true }),
        check(DAYS_AGO[27], sounds(12)),
      ],
    },
    [],
  ],
  [
    'more made-up words',
    {
      assessments: [0, 3].map((correct_count, i) =>
        check(`2026-03-0${i + 1}`, { nonwords: { correct_count } }),
      ),
    },
    ['READS_NEW_WORDS'],
  ],
  ['a whole story', { assessments: [check(TODAY, story(60))] }, ['READ_WHOLE_STORY']],
  ['nearly a whole story', { assessments: [check(TODAY, story(59))] }, []],
  [
    'an old story before a new check',
    { assessments: [check(DAYS_AGO[40], story(60)), check(TODAY, sounds(3))] },
    [],
  ],
  ['answers in a big assessment', { assessments: [bigCheck(4, 2)] }, ['ANSWERED_STORY_QUESTIONS']],
  [
    'answers before a big assessment without questions',
    { assessments: [bigCheck(0, 0), check(DAYS_AGO[27], { comprehension: { correct_count: 2 } })] },
    ['ANSWERED_STORY_QUESTIONS'],
  ],
  [
    'four weeks around a holiday',
    { sessions: weeks({ 4: 'A', 5: 'P', 6: null, 7: 'P', 8: 'P', 9: 'P', 10: 'A' }) },
    ['CAME_EVERY_WEEK'],
  ],
  ['four weeks before long holidays', { sessions: weeks({ 2: 'P', 3: 'P', 4: 'P', 5: 'P' }) }, []],
  [
    'the first day after long holidays',
    { sessions: weeks({ 1: 'P', 2: 'P', 3: 'P', 9: 'P' }) },
    [],
  ],
  ['a missed week', { sessions: weeks({ 5: 'P', 6: 'A', 7: 'P', 8: 'P', 9: 'P' }) }, []],
  ['three weeks', { sessions: weeks({ 7: 'P', 8: 'P', 9: 'P' }) }, []],
])('the sentences earned by %s', (_, evidence, earned) => {
  const offered = cardSentencesFor({
    studentId: 'ada',
    group: 'ENYI_C',
    assessments: [],
    sessions: [],
    startDate: '2026-01-10',
    today: TODAY,
    storyWordCounts: new Map([[aPlacement().form_id, 60]]),
    ...evidence,
  });
  // The last two sentences need no record, so they follow in every case, even after no evidence at
  // all.
  expect(offered.map(({ id }) => id)).toEqual([...earned, 'WORKED_HARD', 'HELPED_A_FRIEND']);
});

test('the card has the first name only, or stands in for it', () => {
  const [sentence] = CARD_SENTENCES;
  // The name comes with its dot below as a separate character and has to leave as one composed
  // letter. The blank class name must not take up a line.
  expect(familyCardText(' O\u0323binna Eze ', ' ', sentence, TODAY)).toMatchObject({
    firstName: 'Ọbinna',
    className: null,
    en: 'Ọbinna worked hard and joined a new group!',
    date: '7 Mar 2026',
  });
  expect(familyCardText('', null, sentence, TODAY)).toMatchObject({
    firstName: 'Your child',
    ig: expect.stringMatching(/^Nwa gị /),
  });
});

test.each([
  ['Drummers', 'Drummers'],
  ['Fundamental 2', null],
  ['Advanced readers', null],
])('a child in the class "%s" gets a card that tells no level', (className, shown) => {
  const card = familyCardText('Ada', className, CARD_SENTENCES[0], TODAY);
  expect(card.className).toBe(shown);
  // The joined lines are searched as well, since a level could slip in through another text than
  // the class.
  expect(cardTextLines(card).join()).not.toMatch(/Fundamental|Advanced/);
});

test('long texts get smaller letters and never push the cheer off the card', () => {
  const card = familyCardText('Ada', 'Sunbirds', CARD_SENTENCES[1], TODAY);
  const lineOf = (start: string, change: object) =>
    cardLines({ ...card, ...change }, '#000', (text, { size }) => (text.length * size) / 2).find(
      line => line.text.startsWith(start),
    );
  expect([lineOf('Ada', {})?.y, lineOf('Ada', { className: null })?.y]).toEqual([658, 588]);
  // These 18 letters are 864 wide at size 96, just over the 860 allowed, and 828 at size 92.
  expect(lineOf('Chi', { firstName: 'Chimamandaobiageli' })?.size).toBe(92);
  const long = { ig: 'okwu '.repeat(50) };
  // Fifty words fill nine lines in the large font, well past the limit of five, so the English
  // shrinks too, though its own text is unchanged.
  expect([lineOf('Ada learned', {})?.size, lineOf('Ada learned', long)?.size]).toEqual([58, 50]);
  // In small letters the text takes seven lines and would put the cheer at 1266, so the cap
  // applies.
  expect(lineOf('Well done!', long)?.y).toBe(1200);
});
