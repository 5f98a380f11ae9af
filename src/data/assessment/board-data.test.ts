/*
 * Runs the board's loading against an in-memory store, mostly with two children and one session.
 * The tests open the board at set times and compare the stored session with the loaded one, to
 * show when the queue is fixed, who stands in it and when nothing may be written. The last test
 * fills a whole year of records and checks the finished board against them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { nextPlacementForm } from '../../rules/assessment/placement/placement-result.ts';
import { buildAssessBoard } from '../../rules/club/assess-board/assess-board.ts';
import type { AssessTodo } from '../../rules/club/assess-board/assess-todo.ts';
import { boardSessionOf } from '../../rules/club/assess-board/board-session.ts';
import { moveUpToCheck } from '../../rules/club/figures/club-figures.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { fillClub } from '../../testing/club/full-club.ts';
import { aBlock } from '../../testing/course/plans.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { beforeLaunch, loadBoard } from './board-data.ts';
import { giveResult } from './child-assessments.ts';
import { refreshAbsentCatchUp } from './queue-data.ts';

const TODAY = '2026-01-17';
const HERE = marks({ ada: 'P', obi: 'P' });

/**
 * Stores ada before obi and one session with the given fields. The returned open sets the store's
 * clock and then loads the board, while stored reads the session afresh, so a test can tell what
 * was saved from what was only shown.
 */
async function clubWith(session: Partial<ClassSession>) {
  const { store, setNow } = await memoryStore();
  await store.students.putMany([
    aChild({ student_id: 'ada' }),
    aChild({ student_id: 'obi', learner_code: 'ZLM-002' }),
  ]);
  await store.classSessions.put(aSession(session));
  const stored = () => store.classSessions.get('session-1');
  const open = (time: string) => {
    setNow(`${TODAY}T${time}:00.000Z`);
    return loadBoard(aClub(), 'session-1', TODAY, store);
  };
  return { store, stored, open };
}

test('the first opening after check-in fixes the queue, the next writes nothing', async () => {
  const { stored, open } = await clubWith({ attendance_records: HERE });
  const { sessions } = await open('09:00');
  expect(sessions[0]!.scheduled_assessment_queue).toEqual(['ada', 'obi']);
  // The queue is filled by now, so filling gives back the same session and loadBoard skips the
  // write.
  await open('10:00');
  expect(await stored()).toEqual(sessions[0]);
});

test('a phone that only looks at the board after the laptop’s check-in has nothing to send', async () => {
  const { store, stored, open } = await clubWith({});
  const checkedIn = { ...(await stored())!, attendance_records: HERE };
  // Stored under the stamp it already has, like a record that came from the laptop and not like a
  // change made here.
  await store.classSessions.put(checkedIn, { keepStamp: true });
  const { sessions } = await open('09:00');
  expect(sessions[0]!.scheduled_assessment_queue).toEqual(['ada', 'obi']);
  const waiting = await store.listUnexported();
  // loadBoard saves the queue with keepStamp and as derived, so opening the board leaves no
  // session waiting to be sent, although the stored record has changed.
  expect(waiting.filter(({ table }) => table === 'classSessions')).toEqual([]);
});

// In the first case nobody is marked present yet; in the second the session ended at 07:00, two
// hours before the board opens. The whole record is compared, so a change to any field would show.
test.each([
  ['before check-in', {}],
  ['once the session has ended', { attendance_records: HERE, ended_at: `${TODAY}T07:00:00.000Z` }],
])('%s the session stays as it is', async (_, fields) => {
  const { stored, open } = await clubWith(fields);
  const before = await stored();
  await open('09:00');
  expect(await stored()).toEqual(before);
});

test('a child who has caught up loses its flag before the queue is picked', async () => {
  const { store, open } = await clubWith({ attendance_records: HERE, week_number: 3 });
  const missed = { class_session_id: 'missed', week_number: 2, session_date: '2026-01-10' };
  const ended_at = '2026-01-10T12:00:00.000Z';
  await store.classSessions.put(
    aSession({ ...missed, ended_at, scheduled_assessment_queue: ['ada', 'obi'] }),
  );
  const flagged = (await store.students.list()).map(child =>
    aChild({ ...child, active_flags: ['FLAG_ABSENT_CATCHUP'] }),
  );
  await store.students.putMany(flagged);
  // Both children were queued in week 2 and carry the flag. Ada's placement of week 2 makes up for
  // that session, while obi's of week 1 came before it, so only obi still has to catch up.
  await store.assessments.putMany([
    aPlacement({ assessment_id: 'a', student_id: 'ada', week_number: 2 }),
    aPlacement({ assessment_id: 'o', student_id: 'obi', week_number: 1 }),
  ]);
  const { sessions } = await open('09:00');
  // The store holds two sessions now, so today's is found by its week and not by its place in the
  // list.
  const today = sessions.find(session => session.week_number === 3);
  // Obi, still flagged, goes ahead of ada. The children are read again after the flags are
  // cleared; with the earlier copy the queue would still count ada as flagged.
  expect(today?.scheduled_assessment_queue).toEqual(['obi', 'ada']);
  expect((await store.students.get('ada'))?.active_flags).toEqual([]);
});

test('a phone knows from its list who missed an assessment, until it has read with the child', async () => {
  // Every media query now matches, which makes this a touch device, where loadWithTrueFlags
  // returns before it clears any flag. The stub is removed at the end even if an expectation
  // fails.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const { store, open } = await clubWith({ attendance_records: HERE, week_number: 3 });
  const before = { class_session_id: 'before', week_number: 1, session_date: '2026-01-03' };
  await store.classSessions.put(aSession({ ...before, scheduled_assessment_queue: ['ada'] }));
  // Ada's result is from the same week as the session that queued her, so by these records alone
  // she has caught up. The flag must survive all the same, because a phone may lack other sessions
  // that waited for her.
  await store.assessments.put(aPlacement({ student_id: 'ada', week_number: 1 }));
  const ada = (await store.students.get('ada'))!;
  await store.students.put({ ...ada, active_flags: ['FLAG_ABSENT_CATCHUP'] });
  await refreshAbsentCatchUp('club-1', 'before', store);
  await open('09:00');
  const flags = async () => (await store.students.get('ada'))?.active_flags;
  expect(await flags()).toEqual(['FLAG_ABSENT_CATCHUP']);

  const today = { assessment_id: 'today', week_number: 3, assessed_on: TODAY };
  const result = aPlacement({ ...today, student_id: 'ada' });
  // Loading the board left the flag alone; it goes once a new result of the child is handed to
  // giveResult.
  await giveResult(await store.assessments.put(result), store);
  expect(await flags()).toEqual([]);
});

test('whom a class note asks for stands first on the list that is made after check-in', async () => {
  const { store, open } = await clubWith({ attendance_records: HERE });
  // Without this note the queue would be ada, obi, as in the first test. A placement asked for by
  // a note puts obi in the hearFirst set, and so at the front.
  await store.liveObservations.put(
    aNote({ student_id: 'obi' }, { trigger: { type: 'TYPE1_TARL' } }),
  );
  const { sessions } = await open('09:00');
  expect(sessions[0]!.scheduled_assessment_queue).toEqual(['obi', 'ada']);
});

test('a phone beside the laptop makes no list of its own, and takes the laptop’s', async () => {
  const { store, stored } = await clubWith({ session_date: TODAY, attendance_records: HERE });
  const onPhone = async () => {
    // The last argument is isFollowing: the phone reads the board but skips filling the queue.
    const { sessions } = await loadBoard(aClub(), 'session-1', TODAY, store, true);
    return sessions[0]!.scheduled_assessment_queue;
  };
  const before = (await stored())!;
  expect(await onPhone()).toEqual([]);
  expect(await stored()).toEqual(before);
  // This list differs from the ada, obi that filling would give, so finding obi alone proves that
  // the laptop's list was taken over.
  await store.classSessions.put({ ...before, scheduled_assessment_queue: ['obi'] });
  expect(await onPhone()).toEqual(['obi']);
});

test('a child who is placed out of turn joins the session’s list', async () => {
  // Only ada is checked in, so opening the board makes a queue of ada alone, and obi can get in
  // only through the launch.
  const { store, stored, open } = await clubWith({ attendance_records: marks({ ada: 'P' }) });
  const { sessions, blocks } = await open('09:40');
  const place = { today: TODAY, sessionId: 'session-1', block: { blocks, id: null } };
  const board = boardSessionOf({ sessions, config: aClub().config, ...place });
  // The card has no wave_sequence, so beforeLaunch goes on to the queue. It returns null when
  // nothing needs storing; the call is then skipped and the expectation below fails.
  await beforeLaunch({ student_id: 'obi', kind: 'PLACEMENT' } as AssessTodo, board, store)?.();
  expect((await stored())!.scheduled_assessment_queue).toEqual(['ada', 'obi']);
});

test('the blocks of a running session are those that it started with', async () => {
  const blocks = [aBlock('one_to_one_tests')];
  // The pacing saved in the run takes precedence over the blocks of the session's plan, so later
  // changes to the plan do not move a session that is under way.
  const pacing = { preset_id: null, staff_mode: '3_ADULTS', blocks } as const;
  const timeline_run = {
    template: 'CLUB',
    started_at: `${TODAY}T08:00:00.000Z`,
    events: [],
    pacing,
  };
  const { open } = await clubWith({ timeline_run });
  expect((await open('09:00')).blocks).toEqual(blocks);
});

test('after a year every active child still has one card', async () => {
  const { store } = await memoryStore();
  const today = '2026-12-19';
  await fillClub(store, { children: 60, classes: 4, sessions: 50, placements: 4, today });
  // No session is asked for, so the board has to find the one that belongs to today among the
  // fifty.
  const data = await loadBoard(aClub(), null, today, store);
  const { cards, session } = buildAssessBoard({
    ...data,
    config: aClub().config,
    today,
    week: 50,
    chooseForm: nextPlacementForm,
    deviceLastForm: null,
    teacherNames: new Map(),
    block: { blocks: data.blocks, id: null },
  });
  const idsOf = (some: readonly { student_id: string }[]) => some.map(one => one.student_id).sort();
  // Both lists are sorted because only membership matters here. They stay arrays, so a child with
  // two cards would make them differ.
  expect(idsOf(cards)).toEqual(idsOf(data.students.filter(child => child.active)));

  const ready = moveUpToCheck(data.students, data.assessments, data.diagnostics, new Map());
  const readyHere = idsOf(ready.map(({ student }) => student)).filter(id =>
    session!.present.has(id),
  );
  // Guards the last expectation: if nobody present were ready to move up, it would say nothing
  // about those children.
  expect(readyHere).not.toEqual([]);
  expect(session!.snapshot).toHaveLength(10);
  // Session cards go to the queue's snapshot and to the children present who are ready to move up.
  // A child can be in both groups, so sets are compared and it counts once.
  expect(new Set(idsOf(cards.filter(card => card.slot === 'SESSION')))).toEqual(
    new Set([...session!.snapshot, ...readyHere]),
  );
});
