/*
 * Checks the rules that give an adult their view of a session on their own device. The tests go
 * from the choice of session, through its blocks and the children whom each seat leads, to who is
 * here, the tags and the wording of saved notes. Builders make the sessions, plans and children,
 * and a test names just the fields that its rule depends on. The club config and the ten o'clock
 * start are shared and stay unchanged.
 */
import { expect, test } from 'vitest';
import { newId } from '../../../base/ids.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { type SeatFocus, seatFocus } from '../../assessment/notes/seat-focus.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { pacingSnapshot } from '../../course/plan/plan-timing.ts';
import { startRun } from '../../course/run/session-clock.ts';
import { SEATS } from '../../model/club-constants.ts';
import { TRACKS } from '../../model/tracks.ts';
import { chosenSession } from './chosen-session.ts';
import { classPlace, focusToday, ownGroupsText } from './class-place.ts';
import { notesTodayText, savedText } from './note-words.ts';
import { lessonInFocus } from './tag-context.ts';
import { checkInHalves, childrenHere, newsOfChildren } from './who-is-here.ts';

const { config } = aClub();
const TEN = '2026-01-17T10:00:00.000Z';

// An asked id wins over the date, and an unknown one gives no session rather than a near one. With
// nothing asked, a day before all three sessions still gets the earliest.
test.each([
  [null, '2026-01-17', 'first'],
  [null, '2026-01-20', 'second'],
  [null, '2026-01-02', 'earliest'],
  ['earliest', '2026-01-17', 'earliest'],
  ['of-another-club', '2026-01-17', undefined],
])('asked for %s on %s, notes go into %s', (asked, today, expected) => {
  // The later-made session is listed first, so taking the head of the list would not give "first"
  // on the 17th.
  const sessions = [
    aSession({ class_session_id: 'second', created_at: TEN }),
    aSession({ class_session_id: 'first' }),
    aSession({ class_session_id: 'earliest', session_date: '2026-01-10' }),
  ];
  expect(chosenSession(sessions, asked, today)?.class_session_id).toBe(expected);
});

test('the blocks are those of the run, else of the plan, else of the template', () => {
  const labels = (fields: Parameters<typeof aSession>[0]) =>
    classPlace(aSession(fields), config, TEN).blocks.map(({ label }) => label);
  const club_plan = aPlan([aBlock('storytelling'), aBlock('learning_game')]);
  // Its blocks and staff mode differ from those of `club_plan`, so the labels show which of the
  // two was used.
  const started = aPlan([aBlock('station_split'), aBlock('break')], { staff_mode: '2_ADULTS' });
  const timeline_run = startRun('CLUB_120', TEN, pacingSnapshot(started));
  expect(labels({})).toContain('Station R2 · F2');
  expect(labels({ week_number: 1 })).toEqual([
    'Custom card: Welcome to the Lumbrel',
    'One-to-one tests',
    'Break',
    'One-to-one tests',
    'Custom card: Our first lesson',
  ]);
  expect(labels({ club_plan })).toEqual(['Storytelling', 'Class game']);
  // A plan without blocks counts as no plan, and the template steps in.
  expect(labels({ club_plan: aPlan([]) })).toEqual(labels({}));
  expect(labels({ club_plan, timeline_run })).toEqual(['Station R1 · F1', 'Break']);
  // Five hours after the start the run is over: no block is on the clock, though the session still
  // holds its run.
  expect(classPlace(aSession({ timeline_run }), config, '2026-01-17T15:00:00.000Z')).toMatchObject({
    clockBlock: null,
    isRunning: false,
  });
});

test('a group split names the own groups of an adult who is not at the big screen', () => {
  const { blocks } = classPlace(aSession(), config, TEN);
  // Seat and staff mode travel as one tuple into `seatFocus`. Blocks that yield no text are
  // dropped, so the result lists just the blocks with something to say.
  const texts = (...adult: ['T1' | 'T2' | 'T3' | null, '2_ADULTS' | '3_ADULTS']) =>
    blocks.flatMap(block => ownGroupsText(block, seatFocus(block, ...adult)) ?? []);
  expect(texts('T2', '3_ADULTS')).toEqual(['Your group: F2', 'Your group: F1']);
  // With two adults, T2 has INT and ADV in both rounds, besides the F group that changes from F2
  // to F1.
  expect(texts('T2', '2_ADULTS')).toEqual(['Your group: F2, INT, ADV', 'Your group: F1, INT, ADV']);
  expect([...texts('T1', '2_ADULTS'), ...texts(null, '3_ADULTS')]).toEqual([]);
});

// After the levels and the seat come the tracks expected in the first and in the second round;
// null stands for everybody. With B2 and ADV alone, T1 has no B1 children to lead in the first
// round and so gets everybody, then B2 in the second.
test.each([
  [['B2', 'ADV'], 'T1', null, ['B2']],
  [['B2', 'ADV'], 'T2', ['B2', 'ADV'], ['ADV']],
  [['B1', 'B2', 'ADV'], 'T2', ['B2', 'ADV'], ['B1', 'ADV']],
  [['B2'], 'T1', null, ['B2']],
] as const)(
  'in a club of %s, %s has the children whom the prompts name',
  (levels, seat, ...own) => {
    // The rounds differ in their left group, which swaps the F groups between the adults. That
    // group is also the instance id, to keep the two blocks apart.
    const rounds = (['B1', 'B2'] as const).map(left_group =>
      aBlock('station_split', { instance_id: left_group, content: { left_group } }),
    );
    const session = aSession({ club_plan: aPlan(rounds, { staff_mode: '2_ADULTS' }) });
    // Each level has one class with one child, and all ids equal the level, so a track has
    // children exactly when it is in `levels`.
    const teams = levels.map(level => aClass({ team_id: level, level }));
    const students = levels.map(level => aChild({ student_id: level, team_id: level }));
    const staffMode = '2_ADULTS' as const;
    const day = { session, config, children: { students, teams }, staffMode };
    const focuses = classPlace(session, config, TEN).blocks.map(block =>
      focusToday(block, seat, day),
    );
    expect(focuses).toEqual(
      own.map(tracks => (tracks ? { kind: 'TRACKS', tracks } : { kind: 'ALL' })),
    );
  },
);

test('an adult has the usual children of the seat, or those whom the plan has them lead instead', () => {
  const teams = TRACKS.map(level => aClass({ team_id: level, level }));
  const students = TRACKS.map(level => aChild({ student_id: level, team_id: level }));
  const rounds = (['B1', 'B2'] as const).map(left_group =>
    aBlock('station_split', { instance_id: left_group, content: { left_group } }),
  );
  // Both results are indexed by seat, then by block: `now` takes the plan's own choices into
  // account, `usual` knows only the seat and the staff mode.
  const focusesIn = (plan: Partial<LessonPlan>) => {
    const session = aSession({ club_plan: aPlan(rounds, plan) });
    const { staff_mode: staffMode = '3_ADULTS' } = plan;
    const day = { session, config, children: { students, teams }, staffMode };
    const { blocks } = classPlace(session, config, TEN);
    return {
      now: SEATS.map(seat => blocks.map(block => focusToday(block, seat, day))),
      usual: SEATS.map(seat => blocks.map(block => seatFocus(block, seat, plan.staff_mode))),
    };
  };
  // With children in every track and no `who` in the plan, today's focus must equal the usual one.
  for (const staff_mode of ['2_ADULTS', '3_ADULTS'] as const) {
    const { now, usual } = focusesIn({ staff_mode });
    expect(now).toEqual(usual);
  }
  // These entries touch the first round alone: T3 takes B1, T1 takes INT and ADV, and B2 is left
  // with T2. The second round must stay as usual.
  const who = { 'B1:B1': 'T3', 'INT:B1-1': 'T1', 'ADV:B1-2': 'T1' } as const;
  const { now, usual } = focusesIn({ who });
  expect(now.map(([first]) => first)).toEqual([
    { kind: 'TRACKS', tracks: ['INT', 'ADV'] },
    { kind: 'TRACKS', tracks: ['B2'] },
    { kind: 'TRACKS', tracks: ['B1'] },
  ]);
  expect(now.map(([, second]) => second)).toEqual(usual.map(([, second]) => second));
});

// A block type that the club has removed still names the blocks that use it, so an older plan
// keeps "Big book".
test('a note’s blocks have the names that the club gave them', () => {
  const club_block_types = {
    builtin: {
      learning_game: { ...BUILTIN_BLOCK_TYPES.learning_game, name: 'Word race' },
      storytelling: { ...BUILTIN_BLOCK_TYPES.storytelling, name: 'Big book', removed_at: TEN },
    },
    custom: [],
  };
  const club_plan = aPlan([aBlock('storytelling'), aBlock('break'), aBlock('learning_game')]);
  const place = (fields: Parameters<typeof aSession>[0]) =>
    classPlace(aSession(fields), { ...config, club_block_types }, TEN).blocks.map(
      ({ block_type, label }) => [block_type, label],
    );
  const expected = [
    ['typed', 'Big book'],
    ['break', 'Break'],
    ['learning_game', 'Word race'],
  ];
  // The snapshot is made without the club's block types, yet the run must show the same names as
  // the plan.
  const timeline_run = startRun('CLUB_120', TEN, pacingSnapshot(club_plan));
  expect([place({ club_plan }), place({ timeline_run })]).toEqual([expected, expected]);
});

/**
 * Listed against the order of their learner codes, so that the sorting shows; "d" is no longer
 * active.
 */
const students = ['d', 'c', 'b', 'a'].map(id =>
  aChild({ student_id: id, learner_code: `ZLM-${id}`, active: id !== 'd' }),
);

// A lone absence is no check-in yet, so even "b" is still listed. Neither is a present mark for a
// child whom this phone doesn't know. In the second case "d" is marked present but stays out,
// being inactive.
test.each([
  [{ b: 'A' }, ['a', 'b', 'c']],
  [{ a: 'P', b: 'A', c: 'P', d: 'P' }, ['a', 'c']],
  [{ newOnAnotherPhone: 'P' }, ['a', 'b', 'c']],
] as const)('with the marks %o, %o are here', (statuses, expected) => {
  const { children } = childrenHere(students, aSession({ attendance_records: marks(statuses) }));
  expect(children.map(child => child.student_id)).toEqual(expected);
});

test('noted children lead the check-in list, each once, and the adults take turns', () => {
  const session = aSession({
    attendance_records: marks({ a: 'P', b: 'P', c: 'P' }),
    // The one who has left since takes nobody's turn, as on the big screen.
    scheduled_assessment_queue: ['a', 'd', 'b', 'c'],
  });
  const observations = [aNote({ student_id: 'c' }, { trigger: { type: 'TYPE2_EGRA' } })];
  const records = { students, observations, placements: [], sessions: [] };
  // The noted "c" goes before the queue and is not repeated there, which gives c, a, b, dealt out
  // in turn. If "d" still took a turn, the order would be c, a, d, b and "b" would move to A2.
  expect(checkInHalves(records, session, config)).toEqual({ A1: ['c', 'b'], A2: ['a'] });
  const baseline = { ...session, mode: 'WEEK1_BASELINE' as const };
  // In a baseline session the queue adds nobody, so the noted child is the only one left.
  expect(checkInHalves(records, baseline, config)).toEqual({ A1: ['c'], A2: [] });
});

test("tags name the sounds and real words of the adult's own children", () => {
  const session = aSession({ week_number: 3 });
  // There are no children or classes here, so the lessons have to follow from the session and the
  // config.
  const club = { sessions: [session], students: [], teams: [] };
  const setting = { ...club, seasons: seasonRegistry, config, session };
  const of = (focus: SeatFocus) => lessonInFocus(focus, setting);
  const youngest = of({ kind: 'LITTLE' });
  const second = of({ kind: 'TRACKS', tracks: ['B2'] });
  expect([youngest.older, second.older]).toEqual([false, false]);
  expect(youngest.words.length).toBeGreaterThan(0);
  expect(second.sounds).not.toEqual(youngest.sounds);
  // The words for everybody are those of B1, then those of B2 not yet named. The older tracks add
  // none, but they do set `older`.
  expect(of({ kind: 'ALL' })).toMatchObject({
    words: [...new Set([...youngest.words, ...second.words])],
    older: true,
  });
  expect(of({ kind: 'TRACKS', tracks: ['INT', 'ADV'] })).toMatchObject({
    sounds: [],
    words: [],
    older: true,
  });
  // Missing lesson texts cost the words alone; sounds and `older` stay the same.
  const unloaded = lessonInFocus({ kind: 'LITTLE' }, { ...setting, seasons: undefined });
  expect(unloaded).toEqual({ ...youngest, words: [] });
});

// The dot of the initial serves as the full stop, but only when that name comes last.
test('a name that ends in an initial ends the sentence', () => {
  expect(savedText({ type: 'NONE' }, ['Ada', 'Ebere K.'])).toBe('Saved for Ada and Ebere K.');
  expect(savedText({ type: 'NONE' }, ['Ebere K.', 'Ada'])).toBe('Saved for Ebere K. and Ada.');
});

test('whoever is here for the first time is told from those who are back, also on a new phone', () => {
  const added = (student_id: string, day: string, fields = {}) =>
    aChild({ student_id, learner_code: student_id, created_at: `${day}T08:00:00.000Z`, ...fields });
  const children = [
    added('usual', '2026-01-10'),
    added('only listed', '2026-01-10'),
    added('added today', '2026-01-24'),
    // The phone lacks the session to which this child came.
    added('back', '2026-01-03', { last_assessed_at: '2026-01-10T10:00:00.000Z' }),
  ];
  const before = aSession({
    class_session_id: 'before',
    attendance_records: marks({ usual: 'P', 'only listed': 'A', back: 'A' }),
  });
  const today = aSession({
    session_date: '2026-01-24',
    week_number: before.week_number + 1,
    attendance_records: marks({ usual: 'P', 'only listed': 'P', 'added today': 'P', back: 'P' }),
  });
  // "usual" needs no remark and is left out of the map. "back" has no present mark in the earlier
  // session, so it is the date of the last check that tells this child from a newcomer.
  expect(Object.fromEntries(newsOfChildren(children, today, [before, today]))).toEqual({
    'only listed': 'First time',
    'added today': 'First time',
    back: 'Returnee',
  });
  // With no earlier session to compare with, everybody would look new, so nothing is said of
  // anyone.
  expect(newsOfChildren(children, today, [today]).size).toBe(0);
});

test('a phone’s notes of today are those written today, also into an earlier session', () => {
  // The two notes differ only in the time from which their ids are made, so the day of writing has
  // to be read from the id.
  const notes = [
    aNote({ id: newId(new Date('2026-01-18T18:00:00.000Z')) }),
    aNote({ id: newId(new Date(TEN)) }),
  ];
  expect(notesTodayText(notes, 'device-1', '2026-01-18')).toBe('This phone today: 1 note.');
});
