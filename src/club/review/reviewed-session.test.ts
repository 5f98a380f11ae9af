/*
 * Checks how sessionReview turns club records into the picture of one session: who came, what was
 * tested, which notes need follow-up and which reading errors lead. The club helper supplies one
 * session and one child in class-1, and a test replaces just the lists it cares about.
 * Expectations mostly use toMatchObject, which ignores fields that aren't named but does compare
 * the length of arrays, so a child too many in a list still fails. Several tests are about which
 * day or session a record belongs to when ids, dates and clocks disagree.
 */
import { describe, expect, test } from 'vitest';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aSession, marks } from '../../testing/club/club.ts';
import { sessionReview } from './reviewed-session.ts';

/**
 * Shared by the tests that need no attendance. Those tests rely on the defaults of the builders
 * fitting together: a plain placement, skill check or note belongs to this session and to child-1.
 */
const session = aSession();
const inClass = (student_id: string) =>
  aChild({ student_id, learner_code: student_id, team_id: 'class-1' });

/**
 * The spread comes last, so a list that is passed in replaces the default one as a whole. A test
 * that passes students must therefore name child-1 again if it still needs that child.
 */
function club(records: Partial<ClassesData> = {}): ClassesData {
  return {
    sessions: [session],
    students: [inClass('child-1')],
    teams: [aClass()],
    assessments: [],
    diagnostics: [],
    plans: [],
    observations: [],
    ...records,
  };
}

/**
 * Reads the first class, which is class-1 here. A child of whom there is nothing to say isn't in
 * the list, so an empty list is a real result and not a missing class.
 */
const kidsOf = (records: Partial<ClassesData>) =>
  sessionReview(club(records), session).classes[0]?.kids;

test('a class shows who was here, who practised at home and for how long the others are away', () => {
  const [here, away] = marks({ ada: 'P', obi: 'A' });
  const today = aSession({ attendance_records: [{ ...here!, home_practised: true }, away!] });
  const earlier = ['2026-01-10', '2026-01-03'].map(session_date =>
    aSession({
      class_session_id: session_date,
      session_date,
      attendance_records: marks({ ada: 'P', obi: 'A' }),
    }),
  );
  // Obi is present a week after the reviewed day. That mark must not end his run of absences,
  // because only days up to the reviewed one are looked at.
  const later = aSession({
    class_session_id: 'later',
    session_date: '2026-01-24',
    attendance_records: marks({ obi: 'P' }),
  });
  const records = { students: ['ada', 'obi'].map(inClass), sessions: [later, ...earlier, today] };
  // Obi missed the 3rd, the 10th and today, which makes 3. The list of kids stays empty: coming,
  // practising at home or being away doesn't by itself make a child one to mention.
  expect(sessionReview(club(records), today)).toMatchObject({
    recorded: true,
    classes: [{ here: 1, of: 2, home: 1, away: [{ student_id: 'obi', missed: 3 }], kids: [] }],
    totals: { here: 1, of: 2, home: 1, checks: 0, notes: 0 },
  });
});

test('only a child who has been here before is back after time away', () => {
  const week = (n: number, day: string, statuses: Record<string, 'P' | 'A'>) =>
    aSession({
      class_session_id: day,
      session_date: day,
      week_number: n,
      attendance_records: marks(statuses, day),
    });
  // Ada goes P, A, P and so returns after a gap. Obi goes A, A, P: he also comes after missed
  // weeks, but for the first time, so he is a newcomer and not back.
  const sessions = [
    week(1, '2026-01-03', { ada: 'P', obi: 'A' }),
    week(2, '2026-01-10', { ada: 'A', obi: 'A', eze: 'P' }),
    week(3, '2026-01-17', { ada: 'P', obi: 'P' }),
  ];
  const review = sessionReview(
    club({ students: ['ada', 'obi'].map(inClass), sessions }),
    sessions[2]!,
  );
  // The array must match in length too, so this also proves that obi isn't mentioned.
  expect(review.classes[0]?.kids).toMatchObject([{ student_id: 'ada', back: true }]);
});

test('of two sessions for one day each shows its own check-in, and both count as one day', () => {
  const before = aSession({
    class_session_id: 'before',
    session_date: '2026-01-10',
    week_number: 1,
    attendance_records: marks({ ada: 'P', obi: 'A', eze: 'P' }),
  });
  // Both devices made a session for the same day. Ada was checked in on the laptop only and eze on
  // the phone only, while obi is away on both.
  const laptops = aSession({
    class_session_id: 'laptop',
    attendance_records: marks({ ada: 'P', obi: 'A' }),
  });
  const phones = aSession({
    class_session_id: 'phone',
    attendance_records: marks({ obi: 'A', eze: 'P' }),
  });
  // The placement names the phone's session, yet the reviews of both sessions have to show it,
  // since they share the day.
  const records = club({
    students: ['ada', 'eze', 'obi'].map(inClass),
    sessions: [before, laptops, phones],
    assessments: [aPlacement({ student_id: 'obi', class_session_id: 'phone' })],
  });
  // Obi has missed 2: the earlier day and the shared one. Counting sessions in place of days would
  // give 3. In either review one child is here out of three, because the child whom that device
  // didn't mark counts in the total but is neither here nor away.
  for (const held of [laptops, phones]) {
    expect(sessionReview(records, held)).toMatchObject({
      classes: [
        {
          away: [{ student_id: 'obi', missed: 2 }],
          kids: [{ student_id: 'obi', checks: ['Placement L1'] }],
        },
      ],
      totals: { here: 1, of: 3, checks: 1 },
    });
  }
});

describe('the result of the session', () => {
  const before = aPlacement({
    assessment_id: 'before',
    class_session_id: 'session-0',
    assessed_on: '2026-01-10',
  });
  const today = aPlacement({ result: { assigned_level: 'L2' } });
  // Names no session, so only its date can tie it to the day.
  const onPaper = { ...today, class_session_id: null };
  // Entered at midnight of the same day, which makes it the older of the two tests, so its level
  // ends up in the brackets.
  const earlier = aPlacement({
    assessment_id: 'earlier',
    entered_at: `${today.assessed_on}T00:00:00Z`,
  });
  // Each row gives a name, the assessments and the expected texts. Undefined means that the child
  // isn't mentioned at all. The empty wave is enough for a big assessment, because the text only
  // depends on whether a wave is set.
  test.each([
    ['a first placement', [today], ['Placement L2']],
    ['another level than before', [today, before], ['Placement L1 → L2']],
    ['the same level as before', [aPlacement(), before], ['Placement L1']],
    ['a big assessment', [{ ...today, wave: {} as never }], ['Big assessment L2']],
    ['two of the day that differ', [earlier, today], ['Placement L2 (another test that day: L1)']],
    [
      'two of one moment: the one that gives the level on every device',
      [aPlacement({ assessment_id: 'a' }), today],
      ['Placement L2 (another test that day: L1)'],
    ],
    ['two of the day that agree', [{ ...today, assessment_id: 'again' }, today], ['Placement L2']],
    ['typed in from paper on the day', [onPaper], ['Placement L2']],
    ['of a deleted session of the day', [{ ...today, class_session_id: 'gone' }], ['Placement L2']],
    ['taken in another session', [before], undefined],
    ['scoring practice', [{ ...today, is_irr_practice: true }], undefined],
  ])('%s', (_, assessments, checks) => {
    expect(kidsOf({ assessments })?.[0]?.checks).toEqual(checks);
  });
});

test('the skill checks of the session are listed, the made-up word check with its percent', () => {
  const ofSession = { session_id: 'session-1' };
  // Belongs to another session and another day, so it must not appear in the list.
  const ofNote = { id: 'late', session_id: 'session-0', assessed_on: '2026-01-10' };
  // Three wrong answers give 70%, so the check is scored out of ten words.
  const wordCheck = aSkillCheck({
    ...ofSession,
    id: 'words',
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong: [0, 1, 2] } },
  });
  // Sets no answers of its own and is still listed, as 0%, rather than dropped.
  const withoutWords = aSkillCheck({ ...ofSession, id: 'none', purpose: 'MOVE_UP_CHECK' });
  const diagnostics = [wordCheck, withoutWords, aSkillCheck(ofSession), aSkillCheck(ofNote)];
  expect(kidsOf({ diagnostics })).toMatchObject([
    { checks: ['Nonword check 70%', 'Nonword check 0%', 'Skill check'] },
  ]);
});

// The fields overwrite those of a default check, and the last value says whether it is listed. The
// session that a check names doesn't decide alone: one asked for last week but done today counts
// for today. A single odd date doesn't push a check out either, as the rows with a date ahead and
// with a slow clock show.
test.each([
  ['that names no session', {}, true],
  ['that was asked for a week ago', { session_id: 'last-week' }, true],
  [
    'that was asked for today and done a week later',
    { assessed_on: '2026-01-24', updated_at: '2026-01-24T10:00:00.000Z' },
    false,
  ],
  [
    'that is dated ahead, after a result from a clock that was',
    { assessed_on: '2026-06-06' },
    true,
  ],
  ['made by a clock that is years behind', { updated_at: '2015-01-01T10:00:00.000Z' }, true],
  ['typed in today from last week’s paper', { assessed_on: '2026-01-10' }, false],
  ['of the session that a phone made for today', { session_id: 'phone' }, true],
])('a skill check %s belongs to the day on which it was done', (_, fields, isListed) => {
  // The phone's session shares the day of the reviewed one, while last-week lies on an earlier
  // day.
  const sessions = [
    session,
    aSession({ class_session_id: 'phone' }),
    aSession({ class_session_id: 'last-week', session_date: '2026-01-10' }),
  ];
  // The check is the only thing that could be said of the one child, so the number of kids tells
  // whether it was listed.
  const kids = kidsOf({ sessions, diagnostics: [aSkillCheck(fields)] });
  expect(kids).toHaveLength(isListed ? 1 : 0);
});

test('only notes to follow up are listed, the most frequent first', () => {
  // The b / d tag occurs twice and leads with ×2. The tags focused and new_tag are left out:
  // neither counts as something to follow up.
  const notes = [['focused', 'needs_encouragement'], ['letter_b_d', 'new_tag'], ['letter_b_d']];
  const observations = notes.map((tags, i) => aNote({ id: `note-${i}` }, { tags }));
  const elsewhere = aNote({ id: 'old', session_id: 'session-0' }, { tags: ['tricky_word'] });
  // Without tags, a suspected gap still gets a line of its own, while strong progress needs no
  // follow-up.
  const untagged = [aNote({ id: 'gap' }), aNote({ id: 'progress' }, { signal: 'STRONG_PROGRESS' })];
  expect(kidsOf({ observations: [...observations, elsewhere, ...untagged] })).toMatchObject([
    { notes: ['b / d mix-up ×2', 'Needs encouragement', 'Suspected gap'] },
  ]);
});

test('a child is said to read from memory when it is first found', () => {
  const result = { diagnostic_flags: ['FLAG_ROTE_MEMORIZER' as const] };
  const before = aPlacement({
    assessment_id: 'a0',
    class_session_id: 's0',
    assessed_on: '2026-01-10',
    result,
  });
  // Alone, this result is the first with the flag. With an earlier flagged result it is no news,
  // but the child is still listed because of the placement text, so the false can be seen.
  const today = aPlacement({ result });
  expect(kidsOf({ assessments: [today] })).toMatchObject([{ rote: true }]);
  expect(kidsOf({ assessments: [today, before] })).toMatchObject([{ rote: false }]);
});

test('the three most frequent reading errors name the children who made them', () => {
  // E-ep adds up to 2 + 1 = 3 and ties with E-nm. A-th has the highest count, 9, but isn't among
  // the decoding errors and must not show up. Obi isn't in the list of students here, yet his
  // errors count, since they come from the results and not from the classes.
  const assessments = [
    aPlacement({ tags: { 'E-cd': 1, 'E-ep': 2, 'E-bd': 4 } }),
    aPlacement({
      assessment_id: 'p2',
      student_id: 'obi',
      tags: { 'E-ep': 1, 'E-nm': 3, 'A-th': 9 },
    }),
  ];
  expect(sessionReview(club({ assessments }), session).errors).toEqual({
    assessed: 2,
    top: [
      { tag: 'E-bd', count: 4, student_ids: ['child-1'] },
      { tag: 'E-ep', count: 3, student_ids: ['child-1', 'obi'] },
      { tag: 'E-nm', count: 3, student_ids: ['obi'] },
    ],
  });
});

test('children without a class are shown once something was recorded for one of them', () => {
  // The second child has no class. Nothing is recorded and nobody checked in, so at first only
  // class-1 is shown.
  const students = [inClass('child-1'), aChild({ student_id: 'new' })];
  expect(sessionReview(club({ students }), session)).toMatchObject({
    recorded: false,
    classes: [{ team: { team_id: 'class-1' } }],
  });
  const observations = [aNote({ student_id: 'new' })];
  expect(sessionReview(club({ students, observations }), session)).toMatchObject({
    recorded: true,
    classes: [{ team: { team_id: 'class-1' } }, { team: null, of: 1 }],
  });
  // The check-in passed over the child without a class. That child still counts in the total, so
  // the group appears with 0 of 1 and the totals read 1 of 2.
  const checkedIn = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
  expect(sessionReview(club({ students }), checkedIn)).toMatchObject({
    classes: [
      { here: 1, of: 1 },
      { team: null, here: 0, of: 1 },
    ],
    totals: { here: 1, of: 2 },
  });
});
