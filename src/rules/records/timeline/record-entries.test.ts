/*
 * Checks the entries that recordEntries makes of one child's records: their order, wording, tone
 * and links, and which records make none. Tests state just the records they care about, and
 * entriesOf fills in the rest with empty lists. The records belong to child-1 unless a test says
 * otherwise. The last test turns to recordFacts and the number of weeks that make an ambassador.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aNote, anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aNewSkillCheck, aPlanOf, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { moveUpAdvice } from '../../club/move-up/move-up-advice.ts';
import type { AttendanceRecord } from '../../model/class-session.ts';
import type { Wave } from '../../model/club-constants.ts';
import { recordFacts } from '../record-facts.ts';
import { type RecordSource, recordEntries } from './record-entries.ts';
import { countByKind } from './record-entry.ts';

const NOTHING = {
  sessions: [],
  assessments: [],
  diagnostics: [],
  plans: [],
  observations: [],
};

/**
 * The source is spread last, so a test can replace the child, the advice or the level as well as
 * the lists.
 */
const entriesOf = (source: Partial<RecordSource>) =>
  recordEntries({ student: aChild(), ...NOTHING, advice: null, level: null, ...source });

/**
 * The date doubles as the id of the session, which is why keys such as att:2026-01-17 can be
 * foretold. The changes in mark touch child-1 alone; obi stays present, so a day on which child-1
 * is away still has a child who came.
 */
function inWeek(week: number, date: string, mark: Partial<AttendanceRecord> = {}) {
  return aSession({
    class_session_id: date,
    session_date: date,
    week_number: week,
    attendance_records: [
      { ...marks({ 'child-1': 'P' }, date)[0]!, ...mark },
      ...marks({ obi: 'P' }, date),
    ],
  });
}

test('within a day what has a time stands first, then attendance, then home', () => {
  const check = aSkillCheck({ updated_at: '2026-01-17T10:30:00.000Z' });
  // Its last change was on another day, so that time says nothing about the hour of the check. The
  // entry stays on 17 January, among those without a time. The same holds for the paper placement,
  // typed in on 1 February.
  const changedLater = aSkillCheck({ id: 'late', updated_at: '2026-02-01T08:00:00.000Z' });
  const onPaper = aPlacement({ assessment_id: 'paper', completed_at: '2026-02-01T08:00:00.000Z' });
  // The records go in out of order, with note b before note a and the late check before the early
  // one, so the expected order cannot come from the input.
  const entries = entriesOf({
    sessions: [inWeek(1, '2026-01-10'), inWeek(2, '2026-01-17', { home_practised: true })],
    observations: [aNote({ id: 'b' }), aNote({ id: 'a' })],
    assessments: [aPlacement(), onPaper],
    diagnostics: [changedLater, check],
    plans: [aPlanOf(check, { decision: 'APPROVED', decided_at: '2026-01-24T09:00:00.000Z' })],
  });
  expect(entries.map(({ key, date }) => `${date} ${key}`)).toEqual([
    '2026-01-24 plan:plan-1',
    '2026-01-17 diag:check-1',
    '2026-01-17 asm:placement-1',
    '2026-01-17 note:a',
    '2026-01-17 note:b',
    '2026-01-17 asm:paper',
    '2026-01-17 att:2026-01-17',
    '2026-01-17 diag:late',
    '2026-01-17 home:2026-01-17',
    '2026-01-10 att:2026-01-10',
  ]);
  // A kind without entries is counted as 0 and not left out.
  expect(countByKind(entries)).toMatchObject({ NOTE: 2, ATTENDANCE: 2, HOME: 1, WAVE: 0 });
});

test('of two results of a day the one that gives the level stands first', () => {
  const interrupted = {
    entered_at: '2026-01-17T09:00:00.000Z',
    completed_at: '2026-01-17T09:40:00.000Z',
  };
  // Lies wholly inside the other placement. By its start it would be the newer one, 09:10 against
  // 09:00; by its end the interrupted one is, 09:40 against 09:15. The expected order follows the
  // end.
  const between = {
    entered_at: '2026-01-17T09:10:00.000Z',
    completed_at: '2026-01-17T09:15:00.000Z',
  };
  const assessments = [
    aPlacement({ assessment_id: 'interrupted', ...interrupted }),
    aPlacement({ assessment_id: 'between', ...between }),
  ];
  const keys = entriesOf({ assessments }).map(({ key }) => key);
  expect(keys).toEqual(['asm:interrupted', 'asm:between']);
});

test('a plan leads to its skill check, unless that is on another device', () => {
  const check = aSkillCheck();
  const linkWith = (diagnostics: RecordSource['diagnostics']) =>
    entriesOf({ diagnostics, plans: [aPlanOf(check)] }).find(({ kind }) => kind === 'PLAN')?.link;
  expect(linkWith([check])?.query).toEqual({ id: 'child-1', diag: check.id });
  // The entry of the plan itself stays; without the check on this device it just has no link.
  expect(linkWith([])).toBeNull();
});

test('other children, scoring practice and what is unfinished make no entry', () => {
  const other = { student_id: 'child-2' };
  // Each record here fails for one reason: another child, practice, a stopped placement, a missing
  // result or a check just begun. A stopped placement and one without a result are separate cases.
  const entries = entriesOf({
    sessions: [aSession({ attendance_records: marks({ 'child-2': 'P' }) })],
    observations: [aNote(other)],
    assessments: [
      aPlacement(other),
      aPlacement({ is_irr_practice: true }),
      aPlacement({ status: 'ABANDONED', result: null }),
      aPlacement({ result: null }),
    ],
    diagnostics: [aSkillCheck(other), aNewSkillCheck()],
    plans: [aPlanOf(aSkillCheck(other))],
  });
  expect(entries).toEqual([]);
});

test('the scores of a session are one entry', () => {
  const skill_id = 'BLEND_CVC';
  // Two of the four scores remain: one was removed and one is another child's. The two share one
  // entry, with a line for each score.
  const scores = [
    anAttempt(),
    anAttempt({ skill_id, rating: 'NEEDS_SUPPORT' }),
    anAttempt({ removed_at: '2026-01-18T10:00:00.000Z' }),
    anAttempt({ student_id: 'child-2' }),
  ];
  // They outlast a session that is deleted.
  expect(entriesOf({ scores, sessions: [] })).toMatchObject([
    {
      title: 'Class scores · week 2',
      lines: ['Sound s: On their own', 'Blending short words: Needs more help'],
    },
  ]);
});

test('a child who is back after a week away is marked', () => {
  // On the day away the ticks for reading and home practice are set on purpose. They must give
  // neither a line nor an entry for home.
  const sessions = [
    inWeek(1, '2026-01-10', { read_to_three: true }),
    inWeek(2, '2026-01-17', { status: 'A', read_to_three: true, home_practised: true }),
    inWeek(3, '2026-01-24'),
  ];
  expect(entriesOf({ sessions }).map(({ title, lines, tone }) => [title, lines, tone])).toEqual([
    ['Here · week 3 · Returnee (back after a week away)', [], 'alert'],
    ['Away · week 2', [], 'plain'],
    ['Here · week 1', ['Brought the little book back: read it to 3 people'], 'plain'],
  ]);
  // Without week 1 the child's first day here is in week 3, and that is marked as a first time. A
  // first day in week 1, as above, gets no such mark.
  const [firstDay] = entriesOf({ sessions: sessions.slice(1) });
  expect(firstDay).toMatchObject({ title: 'Here · week 3 · First time', tone: 'alert' });
  // A new phone lacks the day on which the child was assessed.
  const student = aChild({ last_assessed_at: '2026-01-10T10:00:00.000Z' });
  // The assessment on 10 January shows that the child had been there before the sessions this
  // phone knows, so the same two sessions now give a returnee.
  const [onNewPhone] = entriesOf({ student, sessions: sessions.slice(1) });
  expect(onNewPhone?.title).toBe('Here · week 3 · Returnee (back after a week away)');
});

test('a child is back after a week away also where the day has two sessions', () => {
  // The child is marked present in both sessions of 24 January. Looking back by a single session
  // would find the other one of that day and miss the week away.
  const spare = { ...inWeek(3, '2026-01-24'), class_session_id: 'a' };
  const used = aSession({ ...spare, class_session_id: 'b', ended_at: '2026-01-24T12:00:00.000Z' });
  const sessions = [inWeek(1, '2026-01-10'), inWeek(2, '2026-01-17', { status: 'A' })];
  expect(entriesOf({ sessions: [...sessions, spare, used] })[0]!.title).toBe(
    'Here · week 3 · Returnee (back after a week away)',
  );
});

test('a class note names its lesson and says what became of its check', () => {
  const note = aNote({
    lesson_ref: 'L03',
    tags: ['b_d_mix'],
    suspected_items: { letters: ['b'], phonemes: ['th'], words: ['the'], grammar: ['plural'] },
    note: 'Tired today',
    trigger: { type: 'TYPE2_EGRA', mode: 'LAUNCH_NOW', status: 'QUEUED', prefill_subtests: [] },
  });
  const titleWith = (source: Partial<RecordSource>) =>
    entriesOf({ observations: [note], ...source })[0]!.title;
  expect(entriesOf({ observations: [note] })).toMatchObject([
    {
      title: 'Class note · Suspected gap',
      lines: ['Tags: b d mix', 'Watch: b, th, the, plural', '“Tired today”', 'Skill check waiting'],
      tone: 'alert',
    },
  ]);
  // Another device did the check, and only the list of children tells.
  const checked = aChild({ skill_checked_at: '2099-01-24T10:00:00.000Z' });
  // The note's own trigger still says QUEUED; the later date of a skill check on the child is what
  // turns waiting into done.
  expect(entriesOf({ observations: [note], student: checked })[0]!.lines).toContain(
    'Skill check done',
  );
  // No packOf is given here, so the code begins with SA for SEASON_A.
  expect(titleWith({ level: 'B1' })).toBe('Class note · Suspected gap · SA-F1-L03');
  expect(titleWith({ level: 'INT', packOf: () => 'SEASON_C' })).toMatch(/SC-INT-L03$/);
});

test('a round is named by the week in which it was held', () => {
  const titlesOf = (wave: Wave, week_number: number) =>
    entriesOf({ assessments: [aBigAssessment('L1', wave, { week_number })] })[0]?.title;
  // A midline held in week 13 still goes by week 12, but one in week 15 is named by its own week.
  expect(titlesOf('MIDLINE', 13)).toBe('Big assessment · Midline (week 12)');
  expect(titlesOf('MIDLINE', 15)).toBe('Big assessment · Midline (week 15)');
  expect(titlesOf('ENDLINE', 25)).toBe('Big assessment · Endline (week 24)');
  // Week 25 opens the second block of 24 weeks. A baseline held then belongs to the new block and
  // keeps 25, while an endline in the same week still closes the old one as week 24.
  expect(titlesOf('BASELINE', 25)).toBe('Big assessment · Baseline (week 25)');
  // A week before the club's first is shown as week 1.
  expect(titlesOf('BASELINE', -1)).toBe('Big assessment · Baseline (week 1)');
});

test('only the placement that the advice rests on carries it', () => {
  const student = aChild({ current_group: 'UGO_A2' });
  const assessments = [
    aPlacement({ assessment_id: 'old', assessed_on: '2026-01-10', week_number: 1 }),
    aPlacement({ assessment_id: 'new', assessed_on: '2026-01-24', week_number: 3 }),
    aBigAssessment('L0'),
  ];
  const advice = moveUpAdvice(student, assessments);
  // toMatchObject compares lists in full, so lines with just “Week 1” prove that the old placement
  // has no advice. The big assessment stands between the two placements and carries none either.
  expect(entriesOf({ student, assessments, advice })).toMatchObject([
    {
      title: 'Placement · L1 · Letters',
      lines: ['Week 3', 'Move-up advice: Skill check suggested'],
      tone: 'good',
      link: { path: '/assess', query: { id: 'new', back: 'record' } },
    },
    {
      title: 'Big assessment · Baseline (week 1)',
      lines: ['L0 · Pre-letters', 'Non-reader'],
      // There an adult can say that it was another child.
      link: {
        path: '/assess/wave',
        query: { id: aBigAssessment('L0').assessment_id, back: 'record' },
      },
    },
    { lines: ['Week 1'], tone: 'plain' },
  ]);
});

test('a skill check lists its parts and what to practise; a stopped one says so', () => {
  const check = aSkillCheck({
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { attempted: 5 } },
  });
  // The sound v has no error_type and must appear bare, while th shows what it turns into. The
  // rule plural_s loses its underscore in the text.
  const weakness_profile = {
    weak_letters: [],
    weak_phonemes: [{ phoneme: 'th', error_type: 'TH_TO_T_D' as const }, { phoneme: 'v' }],
    weak_words: { decodable: [{ word: 'thin', read_as: 'tin' }], nonwords: [], tricky: [] },
    weak_grammar: [{ category: 'spelling' as const, rule: 'plural_s' }],
  };
  // Has no computed result, so there is nothing to practise, yet its part is still listed.
  const stopped = aSkillCheck({
    id: 'x',
    status: 'ABANDONED',
    computed: null,
    parts: { '4A': {} },
  });
  const diagnostics = [{ ...check, computed: { ...check.computed!, weakness_profile } }, stopped];
  expect(entriesOf({ diagnostics })).toMatchObject([
    {
      title: '30-second made-up word check · Form A',
      lines: ['Possible memorisation alert', '3. Blend: Gap (made-up words 50%)'],
      more: [
        'Sounds to practise: th (th → t/d), v',
        'Words: thin (read “tin”)',
        'Grammar: plural s',
      ],
      tone: 'alert',
    },
    { title: 'Skill check · Form A · stopped', lines: ['4A Words: Mastered'], more: [] },
  ]);
});

test.each([
  [47, false],
  [48, true],
])('a child who came twice in each of %i weeks: ambassador %s', (weeks, ambassador) => {
  // i >> 1 halves the index and drops the rest, so 0 and 1 fall in week 1, and 94 and 95 in week
  // 48. With 47 weeks the child has come 94 times and is still no ambassador: weeks count, not
  // sessions. The dates need only differ from one another.
  const sessions = Array.from({ length: 2 * weeks }, (_, i) => inWeek(1 + (i >> 1), `day-${i}`));
  expect(recordFacts(aChild(), sessions)).toMatchObject({
    ambassador,
    sessions_attended: 2 * weeks,
  });
});
