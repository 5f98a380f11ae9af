/*
 * Replays a Saturday on two test stores, each with a clock of its own, and checks what they hold
 * once they have met. The usual path: deviceWith fills a laptop and a phone, work is stored on one
 * of them, send carries a bundle across, and the receiving store is read again. The phone hands
 * over its work as RESULTS_SUMMARY and the laptop answers with ROSTER, while sendListToLaptop
 * brings the phone's own list of children. The order of these steps is part of the case, and
 * several clocks are set so that the record which must lose looks newer.
 */
import { describe, expect, test } from 'vitest';
import { completeTriggers } from '../../rules/assessment/notes/triggers.ts';
import { assessedElsewhereOn } from '../../rules/assessment/placement/newest-result.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { approvePlan, overridePlan } from '../../rules/assessment/skill/plan-decisions.ts';
import { reviewSoundsFromSkillChecks } from '../../rules/assessment/skill/review-sounds.ts';
import { nextSkillCheckForm } from '../../rules/assessment/skill/skill-check-choice.ts';
import { emptyStudentDraft } from '../../rules/club/children/student-draft.ts';
import { autoMergeable } from '../../rules/devices/packs/auto-merge.ts';
import type { Store } from '../../store/store.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import {
  childOf,
  meet,
  place,
  rename,
  send,
  sendListToLaptop,
} from '../../testing/sync/two-devices.ts';
import { giveResult } from '../assessment/child-assessments.ts';
import { storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { loadNextStepPlans } from '../assessment/skill-records.ts';
import { loadSoundData } from '../assessment/sound-data.ts';
import { addStudent } from '../club/new-student.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { finishSession } from '../club/sessions.ts';
import { updateStudent } from '../club/students.ts';
import { deleteQuizAttempt } from '../planning/quiz-attempts.ts';
import { previewMerge } from './apply-merge.ts';
import { buildBundle } from './bundles.ts';
import { loadCohortState } from './cohort-state.ts';

/* Both devices begin a Saturday with the same records and meet again only after class. */

function addChild(display_name: string, learner_code: string, store: Store) {
  const draft = {
    ...emptyStudentDraft(learner_code),
    display_name,
    age_years: 8,
    consent_checked: true,
    consent_ref: 'Form 2',
    consent_date: '2026-01-17',
  };
  return addStudent('club-1', draft, store);
}

/** A lead teacher approves the plan of the child's last skill check. */
async function approveWaitingPlan(store: Store, now = at('11:00')): Promise<void> {
  // The plan has to be in this store already, so the skill check, and the sync that brings it if
  // it was made elsewhere, come before this call.
  const plan = pendingPlanOf(await store.nextStepPlans.list(), 'child-1');
  const approved = approvePlan(plan!, 'teacher-1', now);
  // Stops the test here, so that a refused approval doesn't show up later as a puzzling sync
  // result.
  if (!approved.ok) throw new Error(approved.error);
  await store.nextStepPlans.put(approved.plan);
}

test('a child added on a phone reaches the laptop with the phone’s list, and its records with it', async () => {
  const records = { class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('12:00'));
  const phone = await deviceWith(records, at('10:00'));
  const { student_id } = await addChild('Chidi', 'ZLM-002', phone);
  const here = marks({ [student_id]: 'P' });
  await saveAttendance('session-1', here, { sessions: [], students: [] }, phone);
  await place(phone, student_id);

  await send('RESULTS_SUMMARY', phone, laptop);
  await finishSession(aSession(), 'teacher-1', laptop);
  await send('ROSTER', laptop, phone);
  // The phone's results held marks for a child the laptop has no record of. That alone adds
  // nobody: the child comes only with the list sent next.
  expect(await laptop.students.list()).toEqual([]);

  await sendListToLaptop(phone, laptop);
  expect(await laptop.students.list()).toMatchObject([
    { student_id, display_name: 'Chidi', current_level: 'L1', current_group: 'UGO_A1' },
  ]);
  expect(await laptop.assessments.list()).toMatchObject([{ student_id }]);
  // Both sides' work on the one session is kept: the marks made on the phone and the end set by
  // the laptop at its own 12:00.
  expect(await laptop.classSessions.get('session-1')).toMatchObject({
    attendance_records: here,
    ended_at: at('12:00'),
  });
});

test('after a skill check on the laptop a child gets other cards on a phone', async () => {
  const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
  const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
  await storeFinishedCheck(aSkillCheck({ form_id: 'A' }), null, laptop);
  await send('ROSTER', laptop, phone);
  // No checks are passed in, so B can only follow from the child's record, where the laptop's list
  // has brought word of form A.
  expect(nextSkillCheckForm([], await childOf(phone), 'phone', '2026-01-17')).toBe('B');
});

test('a paper sheet counts on every device for the day on the paper', async () => {
  const laptop = await deviceWith({ students: [aChild()] }, at('09:00'));
  const phone = await deviceWith({ students: [aChild()] }, at('09:30'));
  // The rename makes the phone's record of the child the later one, 09:30 against 09:00 on the
  // laptop. The day of the result must come across all the same.
  await rename(phone, 'Adaeze');
  const dayOnPhone = async () => {
    await send('ROSTER', laptop, phone);
    // With an empty list of assessments, the day can only come from the child's record.
    return assessedElsewhereOn(await childOf(phone), []);
  };
  const sheet = aPlacementRun('L2', { source: 'PAPER', assessed_on: '2026-01-10' });
  await giveResult(await laptop.assessments.put(sheet), laptop);
  expect(await dayOnPhone()).toBe('2026-01-10');

  // The second run is entered on the 17th and has an id of its own, so it stands beside the paper
  // sheet and moves the day on from the 10th.
  const times = { entered_at: at('10:00'), completed_at: at('10:05') };
  const run = aPlacementRun('L3', { assessment_id: 'placement-2', ...times });
  await giveResult(await laptop.assessments.put(run), laptop);
  expect(await dayOnPhone()).toBe('2026-01-17');
});

test('a skill check on the laptop settles the note of the phone that asked for it', async () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };
  const laptop = await deviceWith(records, at('10:00'));
  const phone = await deviceWith(records, at('10:00'));
  const asked = aNote({
    recorded_at: at('09:00'),
    trigger: {
      type: 'TYPE2_EGRA',
      mode: 'QUEUE_FOR_BUDDY',
      prefill_subtests: [],
      status: 'QUEUED',
    },
  });
  // The other lists are left empty, so only the phone's record of the child can settle the note.
  // It is read anew at each call, once before the sync and once after.
  const settled = async () => completeTriggers([asked], [], [], await phone.students.list());
  await storeFinishedCheck(
    aSkillCheck({ assessed_on: '2026-01-17', updated_at: at('10:00') }),
    null,
    laptop,
  );
  expect(await settled()).toEqual([]);
  await send('ROSTER', laptop, phone);
  expect(await settled()).toMatchObject([{ id: asked.id, trigger: { status: 'DONE' } }]);
});

test.each(['laptop', 'phone'])(
  'the warm-up reviews the same sounds on both devices after a skill check on the %s',
  async checkedOn => {
    const laptop = await deviceWith({ students: [aChild()] }, at('10:00'));
    const phone = await deviceWith({ students: [aChild()] }, at('10:00'));
    const soundsOn = async (store: Store) => {
      const plans = await loadNextStepPlans('club-1', store);
      return reviewSoundsFromSkillChecks(plans, await store.students.list(), '2026-01-24');
    };
    const parts = { subtest1_letters: { wrong: [3, 5] }, subtest2_sounds: { wrong: [0, 2] } };
    await storeFinishedCheck(aSkillCheck({ parts }), null, checkedOn === 'laptop' ? laptop : phone);
    // Sent in both cases, though only a check made on the phone needs it: the plan must be on the
    // laptop before it can be approved there.
    await send('RESULTS_SUMMARY', phone, laptop);
    await approveWaitingPlan(laptop);
    await send('ROSTER', laptop, phone);
    // The phone is asked because the approval was made on the laptop: it can know these sounds
    // only if the plan came back approved with the list.
    expect(await soundsOn(phone)).toEqual(['a', 'i', 'm', 'o']);
  },
);

describe('what the laptop holds stays against a phone that has not heard of it', () => {
  const records = { students: [aChild()], class_sessions: [aSession()] };

  test('a plan stays approved when the phone checks the child again', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('09:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'march' }), null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    await approveWaitingPlan(laptop, at('10:00'));

    // The same phone two hours on, as a new store filled with the old one's records. The approval
    // was never sent back, so its plan for `march` still waits for a decision.
    const later = await deviceWith(await loadCohortState(aClub(), phone), at('11:00'));
    await storeFinishedCheck(aSkillCheck({ id: 'april' }), null, later);
    await send('RESULTS_SUMMARY', later, laptop);
    const decisions = (await laptop.nextStepPlans.list()).map(stored => [
      stored.source_assessment_id,
      stored.decision,
    ]);
    // Maps are compared whatever the order of their entries, so the order in which the store lists
    // the plans doesn't matter.
    expect(new Map(decisions as [string, string][])).toEqual(
      new Map([
        ['march', 'APPROVED'],
        ['april', 'PENDING_REVIEW'],
      ]),
    );
  });

  test('a plan made since stays when an older one comes from a phone whose clock runs ahead', async () => {
    const laptop = await deviceWith(records, at('12:00'));
    const phone = await deviceWith(records, '2027-01-17T11:00:00.000Z');
    await storeFinishedCheck(aSkillCheck({ id: 'ahead' }), null, phone);
    await send('RESULTS_SUMMARY', phone, laptop);
    await approveWaitingPlan(laptop, at('11:30'));
    await storeFinishedCheck(aSkillCheck({ id: 'newer' }), null, laptop);
    // The phone sends the same results again. Its copy of `ahead` is still undecided and carries a
    // time in 2027, so by time alone it would undo the approval and pass for newer than the plan
    // just made.
    await send('RESULTS_SUMMARY', phone, laptop);
    const waiting = pendingPlanOf(await laptop.nextStepPlans.list(), 'child-1');
    expect(waiting?.source_assessment_id).toBe('newer');
  });

  test('a phone doesn’t ask for a decision that its list brings', async () => {
    const laptop = await deviceWith(records, at('10:00'));
    const phone = await deviceWith(records, at('11:00'));
    const [plan] = (await storeFinishedCheck(aSkillCheck(), null, phone)).plans;
    await send('RESULTS_SUMMARY', phone, laptop);
    // The decision is dated 10:00, an hour before the phone's clock, so it must win although the
    // phone's undecided copy has the later time.
    const changed = overridePlan(plan!, 'She reads with Obi.', 'teacher-1', at('10:00'));
    // Were the override refused, nothing would be stored, the phone's plan would go on waiting and
    // the last line would fail.
    if (changed.ok) await laptop.nextStepPlans.put(changed.plan);
    await send('ROSTER', laptop, phone);
    expect(pendingPlanOf(await phone.nextStepPlans.list(), 'child-1')).toBeNull();
  });
});

test("a score taken out on the laptop does not come back with the phone's results", async () => {
  const records = { students: [aChild()], quiz_attempts: [anAttempt()] };
  const laptop = await deviceWith(records, at('11:00'));
  // Its clock is ahead.
  const phone = await deviceWith(records, at('13:00'));
  const sounds = async (store: Store) =>
    (await loadSoundData('club-1', undefined, store)).evidence.map(({ sound }) => sound);
  // Shows that the score counts at first; without this, the empty list at the end would prove
  // nothing.
  expect(await sounds(laptop)).toEqual(['s']);
  await deleteQuizAttempt((await phone.quizAttempts.list())[0]!.attempt_id, laptop);
  // The phone still has the score, and its clock is two hours later than the laptop's. The
  // deletion must hold against both.
  await send('RESULTS_SUMMARY', phone, laptop);
  expect(await sounds(laptop)).toEqual([]);
});

test('two children who got one code on two devices have a code each after class', async () => {
  const [laptop, phone] = [await deviceWith({}, at('09:00')), await deviceWith({}, at('10:00'))];
  await addChild('Ada', 'ZLM-014', laptop);
  const { student_id } = await addChild('Obi', 'ZLM-014', phone);
  const list = await buildBundle(aClub(), 'ROSTER', null, phone);
  const { result } = await previewMerge(aClub(), list, laptop);
  // A code given twice must not keep the list from being merged without a question.
  expect(autoMergeable(result, false)).toBe(true);

  await merge(laptop, list, undefined, false);
  // Changed after the list was built, so the phone's record of Obi is now newer than the copy the
  // laptop merged, and still has the old code. The new code must outlast that edit.
  await updateStudent(student_id, child => ({ ...child, age_years: 9 }), phone);
  await send('ROSTER', laptop, phone);
  await sendListToLaptop(phone, laptop);
  for (const device of [laptop, phone]) {
    const codes = (await device.students.list()).map(child => [
      child.display_name,
      child.learner_code,
    ]);
    // Ada, added at 09:00, keeps 14 and Obi, added at 10:00, gets the next number, 15. Both
    // devices must agree on who moves.
    expect(Object.fromEntries(codes)).toEqual({ Ada: 'ZLM-014', Obi: 'ZLM-015' });
  }
});

test('two children who have long shared a code get a code each, too', async () => {
  // Both children are on both devices from the start, so neither arrives as new: the meeting
  // itself has to notice the shared code.
  const pair = [
    aChild({ student_id: 'obi', learner_code: 'ZLM-014', created_at: at('08:00') }),
    aChild({ student_id: 'ada', learner_code: 'ZLM-014', created_at: at('07:00') }),
  ];
  const laptop = await deviceWith({ students: pair }, at('09:00'));
  const phone = await deviceWith({ students: pair }, at('10:00'));
  await meet(phone, laptop);
  for (const device of [laptop, phone]) {
    const codes = (await device.students.list()).map(child => child.learner_code);
    expect(codes).toEqual(['ZLM-014', 'ZLM-015']);
  }
});

test('a damaged child’s record holds back no results of the others', async () => {
  const phone = await deviceWith({ students: [aChild()], class_sessions: [aSession()] });
  // One row of the phone's students is spoiled before the bundle is built. The build must neither
  // throw nor leave out the session.
  await damageRow(phone, 'students');
  const { class_sessions } = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  expect(class_sessions).toHaveLength(1);
});
