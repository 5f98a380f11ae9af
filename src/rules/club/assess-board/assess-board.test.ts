/*
 * Checks the board that tells whom to assess in a session: who is on it, in what order, for which
 * reasons and with which button. A case changes a few fields of a default club through boardOf and
 * reads the result back as short text, such as bc|ad for the children of the session and those for
 * later. Date and week are passed in, so the clock plays no part. Further cases hand a session to
 * the functions that change its queue and lists, and look at what comes back.
 */
import { describe, expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import {
  aBigAssessment,
  anOpenBigAssessment,
} from '../../../testing/assessment/big-assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aReview, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock } from '../../../testing/course/plans.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import type { CheckTrigger, LiveObservation } from '../../assessment/notes/observations.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { nextPlacementForm } from '../../assessment/placement/placement-result.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type AssessBoard, buildAssessBoard } from './assess-board.ts';
import { type BoardFilter, boardColumns } from './board-columns.ts';
import type { BoardInput } from './board-records.ts';
import { cardAction, joinsQueue } from './card-action.ts';
import { moveToList, refillSessionQueue } from './queue-changes.ts';

/**
 * The cases count from this date and week together: 2026-02-07 is week 5, a session back. Moving
 * one constant means moving the other, and the literal dates in the cases.
 */
const TODAY = '2026-02-14';
const WEEK = 6;
/** A session has time for two children. */
const CONFIG = { ...aClub().config, queue_window_min: 8, min_per_student: 4 };
const ROUNDS = { ...CONFIG, wave_windows: DEFAULT_WAVE_WINDOWS };

const child = (id: string, fields: Partial<Student> = {}) =>
  aChild({ student_id: id, learner_code: `ZLM-${id}`, ...fields });
const children = (ids: string) => [...ids].map(id => child(id));

const today = (fields: Partial<ClassSession> = {}) =>
  aSession({ class_session_id: 's', session_date: TODAY, week_number: WEEK, ...fields });
/**
 * Takes one letter per child. A child in neither string gets no mark, so two empty strings mean
 * that nobody has been checked in. A letter in both counts as absent.
 */
const checkIn = (present: string, absent = '') => ({
  attendance_records: marks(
    Object.fromEntries([...present, ...absent].map(id => [id, absent.includes(id) ? 'A' : 'P'])),
  ),
});

const placed = (id: string, fields: Parameters<typeof aPlacement>[0] = {}) =>
  aPlacement({ assessment_id: `p-${id}`, student_id: id, ...fields });
const placedToday = (id: string, fields: Parameters<typeof aPlacement>[0] = {}) =>
  placed(id, { assessed_on: TODAY, week_number: WEEK, class_session_id: 's', ...fields });

/**
 * The minute gives the note both its id and its time: 3 makes n3, recorded at 10:03, so it sets
 * the order of the notes. It must be a single digit, as it follows a fixed 0 in the timestamp.
 */
function asksFor(
  type: 'skill' | 'placement',
  student_id: string,
  minute: number,
  trigger: Partial<CheckTrigger> = {},
  fields: Partial<LiveObservation> = {},
): LiveObservation {
  const input = { trigger: { type: type === 'skill' ? 'TYPE2_EGRA' : 'TYPE1_TARL' } } as const;
  const note = aNote({ id: `n${minute}`, student_id, ...fields }, input);
  const recorded_at = `2026-02-07T10:0${minute}:00.000Z`;
  return { ...note, recorded_at, trigger: { ...(note.trigger as CheckTrigger), ...trigger } };
}

/**
 * The input is spread last and replaces whole fields: a case that passes a config must bring the
 * queue times along, as ROUNDS does by building on CONFIG.
 */
function boardOf(input: Partial<BoardInput>): AssessBoard {
  return buildAssessBoard({
    students: children('abcd'),
    teams: [],
    sessions: [],
    assessments: [],
    diagnostics: [],
    observations: [],
    config: CONFIG,
    today: TODAY,
    week: WEEK,
    chooseForm: nextPlacementForm,
    deviceLastForm: null,
    teacherNames: new Map([['teacher-1', 'Ngozi']]),
    sessionId: null,
    block: { blocks: [], id: null },
    ...input,
  });
}

/** The children of the session, a bar, then those for later. */
function order({ cards }: AssessBoard): string {
  const of = (slot: string) => cards.filter(card => card.slot === slot).map(c => c.student_id);
  // The text returned below would hide a card for later that stands among those of the session, or
  // one with some other slot. Comparing with the cards in their own order makes both fail here.
  expect(cards.map(card => card.student_id)).toEqual([...of('SESSION'), ...of('LATER')]);
  return `${of('SESSION').join('')}|${of('LATER').join('')}`;
}

const cardOf = (board: AssessBoard, id: string) => board.cards.find(c => c.student_id === id)!;
const todosOf = (board: AssessBoard, id: string) =>
  cardOf(board, id).todos.map(({ kind, reason, detail }) => `${kind} ${reason}: ${detail}`);

function buttonOf(board: AssessBoard, id: string): string {
  const card = cardOf(board, id);
  const { label, launch } = cardAction(card, card.todos[0]!, board.session);
  const values = Object.entries(launch.query ?? {}).filter(([, value]) => value !== undefined);
  return `${label} ${launch.path}?${values.map(pair => pair.join('=')).join('&')}`;
}

const toHearAgain = (day: string, ids: string) =>
  aSession({
    class_session_id: `review-${day}`,
    session_date: day,
    ended_at: `${day}T12:00:00.000Z`,
    ...aReview(
      ...[...ids].map(student_id => ({
        student_id,
        decision: 'REASSESS' as const,
        assessment_id: null,
        decided_at: `${day}T11:00:00.000Z`,
      })),
    ),
  });

const TESTS = ['t1', 't2'].map(instance_id => aBlock('one_to_one_tests', { instance_id }));

describe('who is placed in this session, and who later', () => {
  const queued = (queue: string, present: string, absent = '') => [
    today({ ...checkIn(present, absent), scheduled_assessment_queue: [...queue] }),
  ];
  // CONFIG leaves room for two, 8 minutes at 4 each, so with a away the pick is bc|ad. Nominated
  // children do not use up that room: in dabc| the note on d is from minute 1 and that on a from
  // minute 2, and b and c still fill the two places behind them.
  test.each<[string, Partial<BoardInput>, string]>([
    ['no session', {}, '|abcd'],
    ['before check-in: as many as there is time for', { sessions: [today()] }, 'ab|cd'],
    ['checked in, no queue yet', { sessions: [today(checkIn('bcd', 'a'))] }, 'bc|ad'],
    [
      'nominated children come on top, in the order of their notes',
      {
        sessions: [today()],
        observations: [asksFor('placement', 'a', 2), asksFor('placement', 'd', 1)],
      },
      'dabc|',
    ],
    [
      'whom the lead teacher wants to hear again comes first, until it has read since',
      {
        students: [
          child('a'),
          ...[...'bcd'].map(id => child(id, { active_flags: ['FLAG_PROMOTION_WATCH'] })),
          child('e', { active_flags: ['FLAG_PROMOTION_WATCH'], last_assessed_at: '2026-02-08' }),
        ],
        sessions: [toHearAgain('2026-02-07', 'de'), today()],
      },
      'dab|ce',
    ],
    ['a stored queue keeps its order', { sessions: queued('db', 'abcd') }, 'db|ac'],
    ['a queue does not count before check-in', { sessions: queued('db', '') }, 'ab|cd'],
    ['an absent child on the queue', { sessions: queued('db', 'abc', 'd') }, 'b|dac'],
    [
      'a nominated child goes before the queue, if it is here',
      {
        sessions: queued('db', 'bcd', 'a'),
        observations: [asksFor('placement', 'a', 1), asksFor('placement', 'c', 2)],
      },
      'cdb|a',
    ],
    [
      'from a block of tests, all who are here',
      { sessions: queued('d', 'bcd', 'a'), block: { blocks: TESTS, id: 't1' } },
      'dbc|a',
    ],
    [
      'of those who are done, only the queued stay',
      { sessions: queued('db', 'abcd'), assessments: [placedToday('d'), placedToday('a')] },
      'db|c',
    ],
    [
      'children who left or are gone are on no list',
      {
        students: [child('a'), child('b', { active: false })],
        sessions: queued('bza', 'abz'),
        observations: [asksFor('skill', 'b', 1)],
      },
      'a|',
    ],
  ])('%s', (_, input, expected) => {
    // In dab|ce both d and e were to be heard again from 2026-02-07, but e has read on 2026-02-08
    // and drops to the end. In db|c both d and a are done today: d stays because it is queued,
    // while a has no card at all.
    expect(order(boardOf(input))).toBe(expected);
  });

  test('new children, then those who missed their turn, then the watched, then the longest wait', () => {
    // The children go in as a to e and have to come out in reverse. b, c and d share the same
    // default placement, so only their flags can set them apart.
    const board = boardOf({
      students: [
        child('a'),
        child('b'),
        child('c', { active_flags: ['FLAG_PROMOTION_WATCH'] }),
        child('d', { active_flags: ['FLAG_ABSENT_CATCHUP'], last_form_used: 'FORM_B' }),
        child('e'),
      ],
      assessments: [
        placed('a', { assessed_on: '2026-02-13' }),
        ...[...'bcd'].map(id => placed(id)),
      ],
      deviceLastForm: 'FORM_A',
    });
    // The device used FORM_A last, so the first card gets FORM_B, and from there the forms
    // alternate down the list.
    expect(board.cards.map(({ todos: [todo] }) => `${todo!.detail} ${todo!.form}`)).toEqual([
      'Not placed yet FORM_B',
      'On the list last time, not assessed FORM_A',
      'May be ready to move up FORM_B',
      'Last placed 28 days ago FORM_A',
      'Last placed 1 day ago FORM_B',
    ]);
  });
});

test('a child whom another phone placed today is done here, too', () => {
  // The board gets no assessments here, so the DONE of a can only come from the fields of the
  // child itself.
  const last_assessed_at = `${TODAY}T09:00:00.000Z`;
  const students = [child('a', { current_level: 'L1', last_assessed_at }), ...children('bcd')];
  const sessions = [today({ ...checkIn('abcd'), scheduled_assessment_queue: ['a', 'b'] })];
  const board = boardOf({ students, sessions });
  expect(board.cards.map(({ student_id, status }) => `${student_id} ${status}`)).toEqual([
    'a DONE',
    'b TODO',
    'c TODO',
    'd TODO',
  ]);
  const refilled = refillSessionQueue(
    sessions[0]!,
    { students, assessments: [], device: {} },
    CONFIG,
  );
  expect(refilled).toBe(sessions[0]);
  // Though a is done, there is no record on this phone whose id a View button could open, so the
  // button still offers a placement.
  expect(buttonOf(board, 'a')).toMatch(/^Start placement \/assess\?student=a/);
});

const LAST_WEEK = { today: '2026-02-07', now: '2026-02-07T09:10:00.000Z' };

describe('the session of the board', () => {
  const past = today({
    class_session_id: 'past',
    session_date: '2026-02-07',
    week_number: 5,
    ...checkIn('bc', 'a'),
    scheduled_assessment_queue: ['c'],
  });
  const next = today({ class_session_id: 'next', session_date: '2026-02-21', ...checkIn('d') });

  test('after today’s has ended it is the next, which takes no assessments yet', () => {
    const board = boardOf({ sessions: [past, today({ ended_at: 'noon' }), next] });
    expect(board.session).toMatchObject({ class_session_id: 'next', live: false });
    // The word next in the link is not the id of this session: boards of the session s say
    // board=next as well. It means the session that the board shows by itself; a board asked for
    // by sessionId can carry the id instead, as board=past does.
    expect(buttonOf(board, 'a')).toBe('Start placement /assess?student=a&board=next');
    // d has a mark in the coming session, yet here is null for all four, since that session is not
    // live. a was away in the past session, the last one with a check-in.
    expect(board.cards.map(card => [card.here, card.missed_last])).toEqual([
      [null, true],
      [null, false],
      [null, false],
      [null, false],
    ]);
  });

  test('however far off it is, the days since a placement are those up to now', () => {
    const board = boardOf({
      sessions: [{ ...next, week_number: WEEK + 1 }],
      assessments: [placedToday('a'), placedToday('b', { assessed_on: '2026-02-13' })],
    });
    // The session is a week off, on 2026-02-21. Counted up to it the two placements would be 7 and
    // 8 days old; counted up to TODAY they are 0 and 1.
    expect(todosOf(board, 'a')).toEqual(['PLACEMENT DUE: Last placed today']);
    expect(todosOf(board, 'b')).toEqual(['PLACEMENT DUE: Last placed 1 day ago']);
  });

  test('a past one that is asked for counts with its check-in and its queue', () => {
    const board = boardOf({
      sessions: [past, next],
      sessionId: 'past',
      assessments: [placedToday('b')],
    });
    // c is here and on the queue. b was here too but is not queued, and its placement of
    // 2026-02-14 puts it behind a and d, who have none.
    expect(order(board)).toBe('c|adb');
    expect(buttonOf(board, 'c')).toBe('Start placement /assess?student=c&class_session=past');
    expect(todosOf(board, 'b')).toEqual(['PLACEMENT DUE: Last placed today']);
  });

  test('a run that is not stored with the session names the board to go back to', () => {
    const sessions = [past, next];
    const observations = [asksFor('skill', 'c', 1)];
    // The placement of c from this same session carries class_session=past. Its skill check has to
    // name the board instead, or the way back would be lost.
    const ofPast = boardOf({ sessions, sessionId: 'past', observations });
    expect(buttonOf(ofPast, 'c')).toMatch(/^Start skill check .*&board=past$/);
    const later = today({ class_session_id: 'later', session_date: '2026-03-07' });
    const ofLater = boardOf({ sessions: [next, later], sessionId: 'later' });
    expect(buttonOf(ofLater, 'a')).toBe('Start placement /assess?student=a&board=later');
  });
});

describe('skill checks', () => {
  const ready = { ...aPlacementRun('L4'), assessment_id: 'p-b', student_id: 'b' };
  // Each child has a claim of its own: a was placed below its class level, b has a run that makes
  // it ready to move up, and c has no placement yet.
  const input = {
    students: [
      child('a', { current_group: 'ENYI_C' }),
      child('b', { current_group: 'UGO_A1' }),
      child('c'),
    ],
    assessments: [placedToday('a'), { ...ready, assessed_on: TODAY, week_number: WEEK }],
    sessions: [today()],
  };

  test('a class note comes first, then a move up; a closer look can wait', () => {
    const board = boardOf({
      ...input,
      observations: [
        asksFor('skill', 'c', 1, { status: 'DONE' }),
        asksFor('skill', 'c', 2, { status: 'CANCELLED' }),
        asksFor('skill', 'c', 5),
        asksFor('placement', 'c', 4, {}, { observer_teacher_id: 'elsewhere' }),
        asksFor(
          'skill',
          'c',
          3,
          { prefill_subtests: ['subtest2_sounds', 'subtest3_blend'] },
          { note: 'Guesses' },
        ),
      ],
    });
    expect(order(board)).toBe('cb|a');
    expect([...'cba'].flatMap(id => [...todosOf(board, id), buttonOf(board, id)])).toEqual([
      'SKILL NOMINATED: Guesses (Ngozi)',
      'PLACEMENT NOMINATED: Suggested in class',
      'Start skill check /student/assess?id=c&obs=n3&prefill=subtest2_sounds,subtest3_blend&board=next',
      'SKILL MOVE_UP_CHECK: Ready for F2? 30-second made-up word check first',
      'Start skill check /student/assess?id=b&purpose=MOVE_UP_CHECK&board=next',
      'SKILL STUCK: Last placement is below the class level',
      'Start skill check /student/assess?id=a&board=next',
    ]);
  });

  test.each([
    ['ENYI_C', 'L4', 'No progress in 4 weeks'],
    ['UGO_A1', 'L1', 'No progress in 4 weeks'],
  ] as const)('a child who stays in %s at %s: %s', (current_group, level, detail) => {
    const result = (week_number: number, assessed_on: string) =>
      aPlacement({ student_id: 'a', week_number, assessed_on, result: { assigned_level: level } });
    // The level is the same in weeks 2 and 6. The dates lie only 21 days apart, so it is the week
    // numbers that agree with the 4 weeks of the expected text.
    const assessments = [
      { ...result(WEEK, TODAY), assessment_id: 'newest' },
      result(WEEK - 4, '2026-01-24'),
    ];
    const board = boardOf({ ...input, students: [child('a', { current_group })], assessments });
    expect(todosOf(board, 'a')).toEqual([`SKILL STUCK: ${detail}`]);
  });

  test.each([
    ['ON_DEMAND', TODAY, 'bc|'],
    ['MOVE_UP_CHECK', TODAY, 'c|a'],
    ['ON_DEMAND', '2026-02-13', 'bc|a'],
  ] as const)('after a check %s on %s', (purpose, assessed_on, expected) => {
    const parts = { subtest3_blend: {} };
    // Both a and b get the same check, and each row shows whose need it meets. ON_DEMAND today
    // takes a off the board but leaves b, whose move up wants a check of its own kind;
    // MOVE_UP_CHECK does the reverse. An ON_DEMAND check of the day before leaves a on the list
    // for later.
    const diagnostics = [...'ab'].map(student_id =>
      aSkillCheck({ id: student_id, student_id, purpose, assessed_on, parts }),
    );
    expect(order(boardOf({ ...input, diagnostics }))).toBe(expected);
  });
});

describe('big assessments', () => {
  // boardOf still passes week 6, so the round has to be found from the week_number of the session.
  const inRound = { config: ROUNDS, sessions: [today({ week_number: 12 })] };
  const big = (student_id: string, week_number: number) =>
    aBigAssessment('L2', 'BASELINE', {
      assessment_id: `big-${student_id}`,
      student_id,
      week_number,
    });

  test('in a round nobody is placed, and a child who has had none starts with the first', () => {
    const board = boardOf({
      ...inRound,
      students: [
        child('a', { wave_form_sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'] }),
        ...children('bc'),
      ],
      assessments: [big('a', 1), big('c', 12)],
      observations: [asksFor('placement', 'c', 1)],
    });
    // c had its big assessment in week 12, within this round, so it has no card, and its
    // nomination for a placement does not bring it back.
    expect(order(board)).toBe('ab|');
    expect(todosOf(board, 'a')).toEqual(['BIG BIG_ROUND: Middle round']);
    expect(todosOf(board, 'b')).toEqual(['BIG BIG_ROUND: Middle round']);
    expect([...'ab'].map(id => buttonOf(board, id))).toEqual([
      'Start big assessment /assess/wave?student=a&wave=MIDLINE&form=WAVE_B&class_session=s',
      'Start big assessment /assess/wave?student=b&wave=BASELINE&form=WAVE_B&class_session=s',
    ]);
    expect(board.cards.map(card => card.todos[0]!.wave_sequence)).toEqual([
      undefined,
      ['WAVE_B', 'WAVE_C', 'WAVE_A'],
    ]);
  });

  const week2 = aSession({ class_session_id: 'week-2', ...checkIn('a', 'c') });

  test('between rounds a child who has had none gets one in place of its placement', () => {
    const board = boardOf({
      config: ROUNDS,
      students: [child('a'), child('b', { created_at: '2026-01-24T09:00:00.000Z' }), child('c')],
      sessions: [week2, today({ ...checkIn('abc'), scheduled_assessment_queue: ['a', 'b'] })],
      assessments: [big('a', 1)],
      observations: [asksFor('placement', 'b', 1)],
    });
    // c comes in without being on the queue, and a, who has had a big assessment, goes last
    // although it was queued first. The note asked for a placement of b, but the card offers the
    // big assessment in its place.
    expect(order(board)).toBe('bca|');
    expect(todosOf(board, 'b')).toEqual(['BIG ENTRY_BASELINE: Joined after the start round']);
    expect(todosOf(board, 'c')).toEqual(['BIG ENTRY_BASELINE: Joined after the start round']);
  });

  test.each<[string, Partial<BoardInput>, string]>([
    ['one who missed the start round', { assessments: [big('a', 1)] }, 'BIG PLACEMENT'],
    [
      'one who missed the middle round, too',
      {
        assessments: [
          big('a', 1),
          aBigAssessment('L2', 'MIDLINE', { student_id: 'a', week_number: 12 }),
        ],
        sessions: [week2, today({ week_number: 15 })],
      },
      'BIG PLACEMENT',
    ],
    [
      'one of them away',
      { assessments: [big('a', 1)], sessions: [week2, today(checkIn('a', 'bcd'))] },
      'PLACEMENT',
    ],
    ['no start round held', {}, 'BIG'],
    ['a club without rounds', { config: CONFIG }, 'PLACEMENT'],
    ['an open round', { sessions: [today({ week_number: 12 })] }, 'BIG'],
  ])('what the children on the list read first: %s', (_, given, kinds) => {
    const { students, ...input } = {
      ...{
        config: ROUNDS,
        students: children('abcd'),
        sessions: [week2, today()],
        assessments: [],
      },
      ...given,
    };
    const board = boardOf({ ...input, students });
    // Absent children are left out, while those with null, before check-in, still count. Repeats
    // then fall away in order, so BIG PLACEMENT means that big assessments head the list and
    // placements follow.
    const first = board.cards.filter(card => card.here !== false).map(card => card.todos[0]!.kind);
    expect([...new Set(first)].join(' ')).toBe(kinds);
  });

  const START = /^Start big assessment \/assess\/wave\?student=a&/;
  test.each<[string, Assessment, string, RegExp]>([
    ['a placement of this morning', placedToday('a', { week_number: 12 }), 'TODO', START],
    ['a placement left open', placed('a', { status: 'IN_PROGRESS' }), 'TODO', START],
    [
      'an open big assessment',
      anOpenBigAssessment({ student_id: 'a', ...LAST_WEEK }),
      'IN_PROGRESS',
      /^Resume \/assess\/wave\?id=big-1&board=next&class_session=s$/,
    ],
    [
      'a big assessment that was refused',
      placedToday('a', { form_id: 'WAVE_A', status: 'ABORTED_NO_ASSENT' }),
      'SAID_NO',
      /^Try again \/assess\/wave\?student=a&/,
    ],
  ])('the card of a child who is due, with %s', (_, record, status, button) => {
    const board = boardOf({ ...inRound, assessments: [record] });
    expect(cardOf(board, 'a').status).toBe(status);
    expect(buttonOf(board, 'a')).toMatch(button);
  });
});

test('a nomination ends with its check, wherever that was started', () => {
  const input = {
    sessions: [today()],
    observations: [
      asksFor('placement', 'a', 1),
      asksFor('skill', 'b', 2),
      asksFor('skill', 'c', 3),
    ],
  };
  const reasons = (board: AssessBoard) =>
    [...'abc'].map(id =>
      cardOf(board, id)
        .todos.map(todo => todo.reason)
        .join(),
    );
  // The notes were recorded from 10:01 to 10:03 on this day and the checks are timed at 11:00.
  // That was a week before the session of the board, so a nomination must not wait for a check
  // made in that session.
  const lastWeek = { assessed_on: '2026-02-07' };
  const done = boardOf({
    ...input,
    assessments: [placed('a', { ...lastWeek, started_at: '2026-02-07T11:00:00.000Z' })],
    diagnostics: [
      aSkillCheck({ student_id: 'b', ...lastWeek, updated_at: '2026-02-07T11:00:00.000Z' }),
    ],
  });
  // A nomination for a placement takes the place of NEW, while one for a skill check stands beside
  // it. That is why b, once checked, is still NEW, and a, once placed, becomes DUE.
  expect(reasons(boardOf(input))).toEqual(['NOMINATED', 'NOMINATED,NEW', 'NOMINATED,NEW']);
  expect(reasons(done)).toEqual(['DUE', 'NEW', 'NOMINATED,NEW']);
});

test('the button of a placement follows what has happened to it', () => {
  const board = boardOf({
    students: children('abcde'),
    sessions: [today({ ...checkIn('abcde'), scheduled_assessment_queue: [...'abcd'] })],
    assessments: [
      placedToday('a'),
      placedToday('b', { status: 'IN_PROGRESS' }),
      placedToday('c', { status: 'ABANDONED', result: null }),
      aBigAssessment('L2', 'BASELINE', { student_id: 'd', week_number: WEEK }),
    ],
  });
  // View and Resume open a record by its id, while Try again and Start name the child. The big
  // assessment of d counts as its turn, so d gets View and not a placement.
  expect([...'abcde'].map(id => buttonOf(board, id))).toEqual([
    'View /assess?id=p-a&board=next',
    'Resume /assess?id=p-b&board=next&class_session=s',
    'Try again /assess?student=c&class_session=s',
    'View /assess/wave?id=big-1&board=next',
    'Start placement /assess?student=e&class_session=s',
  ]);
  const joining = board.cards.filter(card => joinsQueue(card.todos[0]!, board.session!));
  expect(joining.map(card => card.student_id)).toEqual(['e']);
});

describe('week 1', () => {
  // a is here but on neither list, and d is away, so the cases also cover children whom the lists
  // leave out.
  const firstDay = today({
    week_number: 1,
    mode: 'WEEK1_BASELINE',
    ...checkIn('abc', 'd'),
    baseline_waves: [
      { wave: 1, seat: 'T1', student_ids: ['c'] },
      { wave: 2, seat: 'T3', student_ids: ['b'] },
    ],
    scheduled_assessment_queue: ['c', 'b'],
  });
  const three = [...TESTS, aBlock('one_to_one_tests')];

  // The room for two does not apply in week 1: c and b come from the queue and a joins them. From
  // t2 the second list alone is shown, so even d is gone from the part for later. Without check-in
  // the same block shows all four.
  test.each<[string, Partial<BoardInput>, string]>([
    ['everybody who is here is placed', {}, 'cba|d'],
    ['from the second block, the second half', { block: { blocks: TESTS, id: 't2' } }, 'b|'],
    ['three blocks have no halves', { block: { blocks: three, id: 't2' } }, 'cba|d'],
    [
      'before check-in there are no halves to go by',
      { sessions: [today({ mode: 'WEEK1_BASELINE' })], block: { blocks: TESTS, id: 't2' } },
      'abcd|',
    ],
  ])('%s', (_, input, expected) => {
    expect(order(boardOf({ sessions: [firstDay], ...input }))).toBe(expected);
  });

  test('with rounds the halves are those of big assessments; who came is missed until done', () => {
    const done = aBigAssessment('L2', 'BASELINE', { student_id: 'c', week_number: 1 });
    const board = boardOf({ config: ROUNDS, sessions: [firstDay], assessments: [done] });
    expect(order(board)).toBe('ab|d');
    expect(cardOf(board, 'b')).toMatchObject({
      half: 2,
      half_seat: 'T3',
      todos: [{ kind: 'BIG' }],
    });
    // c is done and d was away, so neither counts as missing.
    expect(board.week1_missing).toEqual(['a', 'b']);
  });

  test('moving a child changes lists and queue together, and only when it has to', () => {
    // Lists are counted from 0 here, while wave starts at 1. c goes behind b on the second list,
    // then a, who was on none, takes the first. The queue is the two lists read one after the
    // other.
    const moved = moveToList(moveToList(firstDay, 'c', 1), 'a', 0);
    expect(moved.baseline_waves!.map(list => list.student_ids)).toEqual([['a'], ['b', 'c']]);
    expect(moved.scheduled_assessment_queue).toEqual(['a', 'b', 'c']);
    // c is on that list already, so the very same session comes back and a caller can see that
    // there is nothing to store.
    expect(moveToList(firstDay, 'c', 0)).toBe(firstDay);
    expect(() => moveToList(firstDay, 'c', 2)).toThrow('no list 2');
  });
});

test('each class has its column, and children without one come last', () => {
  const teams = [
    aClass({ team_id: 'kites', level: 'INT' }),
    aClass({ team_id: 'suns', level: 'B1' }),
    aClass({ team_id: 'old', deleted_at: '2026-01-20T10:00:00.000Z' }),
  ];
  // The class of c is deleted, so c counts as having none. d is inactive, which leaves kites with
  // a total of 0.
  const students = [
    child('a', { team_id: 'suns' }),
    child('b', { team_id: 'suns' }),
    child('c', { team_id: 'old' }),
    child('d', { team_id: 'kites', active: false }),
  ];
  const board = boardOf({ teams, students, observations: [asksFor('skill', 'b', 1)] });
  const shown = (filter: BoardFilter) =>
    boardColumns(board, teams, students, filter).map(({ key, total, cards }) => {
      const lines = cards.map(
        ({ card, rank, todos }) => `${card.student_id}${rank}×${todos.length}`,
      );
      return [key, total, ...lines].join(' ');
    });
  expect(shown('ALL')).toEqual(['suns 2 b0×2 a1×1', 'kites 0', 'none 1 c2×1']);
  expect(shown('SKILL')).toEqual(['suns 2 b0×1', 'kites 0']);
  expect(shown('HALF1')).toEqual(['suns 2', 'kites 0']);
});

// With dc and only c started, d loses its place and a fills the second one. With three started all
// of them stay, in the order of the queue, though there is room for two.
test.each([
  ['nobody started: it is picked anew', 'cd', '', 'ab'],
  ['who was started stays', 'dc', 'c', 'ca'],
  ['more were started than there are places', 'dcb', 'bcd', 'dcb'],
])('updating the list, %s', (_, queue, started, expected) => {
  const session = today({ ...checkIn('abcd'), scheduled_assessment_queue: [...queue] });
  // An attempt that was abandoned without a result is enough to count as started.
  const assessments = [...started].map(id =>
    placedToday(id, { status: 'ABANDONED', result: null }),
  );
  const records = { students: children('abcd'), assessments, device: {} };
  const refilled = refillSessionQueue(session, records, CONFIG);
  expect(refilled.scheduled_assessment_queue.join('')).toBe(expected);
  // Only the last row leaves the queue as it was, so only there must the same object come back.
  expect(refilled === session).toBe(queue === expected);
});
