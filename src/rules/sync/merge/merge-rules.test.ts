/*
 * Tests the rules that settle two versions of one record, from the plain choice of the newer one
 * to the merge of the whole club. Most cases go through merged, which runs a rule in both
 * directions and again on its own result. Where toBe is expected, the rule has to hand back the
 * very object of one side and not an equal one built from both.
 */
import { describe, expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { aBlockType } from '../../../testing/course/plans.ts';
import { at, by, SAMPLE_RECORDS } from '../../../testing/sync/states.ts';
import { removeResult } from '../../assessment/placement/assessment-record.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { stripMarks } from '../bundle/build-bundles.ts';
import { noteEdits } from './child-edits.ts';
import { mergeCohort } from './merge-cohort.ts';
import type { MergeRule } from './merge-table.ts';
import { pickNewer } from './pick-newer.ts';
import { pickStudent } from './pick-student.ts';
import { mergePlan, mergeTeam, pickAssessment } from './record-rules.ts';
import { stampSettings } from './settings-stamps.ts';

const LATEST_WAVE = {
  at: at('10:00'),
  week_number: 2,
  wave: { wave: 'BASELINE', form_id: 'WAVE_A' },
} as const;

/** What the two versions become, after checking that both devices get it and that it then stays. */
function merged<T>(rule: MergeRule<T>, a: T, b: T): T {
  // The result may be a new object made from both sides, so the directions are compared by
  // content.
  const result = rule(a, b);
  expect(rule(b, a)).toEqual(result);
  // The result meets each original again, once from either side. A rule that still changed
  // something here would keep two devices from coming to rest.
  expect([rule(result, a), rule(b, result)]).toEqual([result, result]);
  return result;
}

// In each row the loser comes first. In the second, 11:00 at +02:00 is 09:00 UTC and loses,
// although its text reads later. In the fourth, the unreadable time does not lose by itself; the
// device decides.
test.each([
  ['the later time', by('b', '10:00'), by('a', '10:01')],
  ['the later time in another zone', { updated_at: '2026-01-17T11:00:00+02:00' }, by('a', '10:00')],
  ['then the larger device', by('a', '10:00'), by('b', '10:00')],
  ['the device where a time is unreadable', by('a', '10:00'), { ...by('b', ''), updated_at: '?' }],
  ['then the larger text', { name: 'Ant' }, { name: 'Bee' }],
])('of two versions wins %s', (_name, loser, winner) => {
  expect(merged(pickNewer, aClass(loser), aClass(winner))).toEqual(aClass(winner));
});

test('each part of a child is as it was changed last, whichever copy was', () => {
  // noteEdits gets the child before and after the change, so that each part can be dated on its
  // own and not just the whole record.
  const edit = (device: string, time: string, before: Student, fields: Partial<Student>) =>
    noteEdits(before, { ...before, ...fields, ...by(device, time) });
  const seated = aChild({
    current_group: 'UGO_A1',
    group_assigned_at: at('08:00'),
    team_id: 'class-1',
  });
  const renamed = edit('laptop', '09:00', seated, { display_name: 'Adaeze' });
  const laptop = edit('laptop', '11:00', renamed, { team_id: 'class-2' });
  const called = edit('phone', '10:00', seated, { display_name: 'Adaora', age_years: 9 });
  const phone = edit('phone', '10:30', called, { team_id: null });
  // The phone’s name of 10:00 beats the laptop’s of 09:00, while the laptop’s class of 11:00 beats
  // the phone’s removal of 10:30. Taking the newer record as a whole would have lost the name and
  // the age.
  expect(merged(pickStudent, laptop, phone)).toMatchObject({
    display_name: 'Adaora',
    age_years: 9,
    team_id: 'class-2',
    ...by('laptop', '11:00'),
  });
});

test.each([
  ['level', { current_level: 'L2', last_assessed_at: at('10:00') }],
  ['group', { current_group: 'UGO_A2', group_assigned_at: at('10:00'), team_id: 'class-1' }],
  ['skill check', { skill_checked_at: at('10:00'), skill_checked_form: 'FORM_A' }],
  ['big assessment', { latest_wave: LATEST_WAVE }],
] as const)('a %s that was worked out holds against a copy that lacks it', (_name, fields) => {
  const child = aChild(by('laptop', '09:00'));
  // The added fields bring no new updated_at, so both copies have the same time and device, and
  // the stamp of the record cannot decide.
  const knowing = { ...child, ...fields };
  expect(merged(pickStudent, child, knowing)).toEqual(knowing);
  // Now the copy that lacks the fields is newer by two hours. Its name wins, and the fields are
  // still added to it.
  const renamed = noteEdits(child, { ...child, display_name: 'Ada B', ...by('phone', '11:00') });
  expect(merged(pickStudent, renamed, knowing)).toEqual({ ...renamed, ...fields });
});

test('a phone takes the class that the laptop has worked out', () => {
  const listed = aChild({
    current_group: 'UGO_A1',
    group_assigned_at: at('09:00'),
    team_id: 'class-1',
  });
  // Has the later group_assigned_at, so it wins an ordinary merge. Only the third argument of
  // pickStudent lets the listed class win.
  const here = { ...listed, group_assigned_at: at('10:00'), team_id: 'class-2' };
  expect(pickStudent(here, listed, true)).toEqual(listed);
  expect(merged(pickStudent, here, listed)).toEqual(here);
});

test('a child that an adult took out of its class stays out', () => {
  const seated = aChild({ team_id: 'class-1', ...by('laptop', '09:00') });
  // No class at a later time counts as a decision here, unlike the missing group of a child who
  // has merely not been placed yet.
  const out = aChild({ team_id: null, ...by('laptop', '10:00') });
  expect(merged(pickStudent, seated, out)).toEqual(out);
});

test('a class deleted on one device stays deleted, though renamed later on another', () => {
  const deleted = aClass({ deleted_at: at('09:00'), ...by('laptop', '09:00') });
  // The deleted class comes back as it was, without the later name.
  expect(merged(mergeTeam, deleted, aClass({ name: 'Kites', ...by('phone', '11:00') }))).toBe(
    deleted,
  );
});

// The first decision belongs to the copy of 11:00, the second to that of 09:00. The later time
// does not help: a superseded plan beats a pending one, and an approved plan beats a superseded
// one.
test.each([
  ['PENDING_REVIEW', 'SUPERSEDED'],
  ['SUPERSEDED', 'APPROVED'],
  ['PENDING_REVIEW', 'OVERRIDDEN'],
] as const)(
  'a plan that a device still holds as %s is %s, however late that copy',
  (late, holds) => {
    const plan = SAMPLE_RECORDS.next_step_plans;
    const decided = { ...plan, decision: holds, ...by('laptop', '09:00') };
    expect(merged(mergePlan, decided, { ...plan, decision: late, ...by('phone', '11:00') })).toBe(
      decided,
    );
  },
);

describe('an assessment and its summary copy', () => {
  const full = aPlacementRun('L1', by('phone', '10:00'));
  // The same assessment with the same time and device, but without marks, so the stamps cannot
  // tell which of the two to keep.
  const summary = { ...full, has_marks: false, subtasks: stripMarks(full.subtasks) };
  const overridden = { form_override_reason: 'Seen before', ...by('laptop', '11:00') };

  test('the marks stay, also under a later change to the copy', () => {
    expect(merged(pickAssessment, full, summary)).toBe(full);
    // The reason and the stamp come from the later copy, the marks from the full one.
    expect(merged(pickAssessment, full, { ...summary, ...overridden })).toEqual({
      ...full,
      ...overridden,
    });
  });

  test('marks that no longer fit the later scores are not given back', () => {
    // These scores are taken from a run of another level. Giving the old marks back would put them
    // beside scores that they do not lead to.
    const subtasks = stripMarks(aPlacementRun('L0').subtasks);
    const rescored = { ...summary, ...overridden, subtasks };
    expect(merged(pickAssessment, full, rescored)).toBe(rescored);
  });
});

test('a result that was another child’s stays out under later edits', () => {
  const known = aPlacementRun('L3', by('laptop', '10:00'));
  // Removed at 10:10 and edited elsewhere at 10:20: the removal holds although it is the older
  // version.
  const removed = { ...removeResult(known)!, ...by('laptop', '10:10') };
  const edited = { ...known, form_override_reason: 'Seen before', ...by('phone', '10:20') };
  expect(merged(pickAssessment, removed, edited)).toBe(removed);
});

describe('the club record', () => {
  // Lays the given settings over the default ones, so a test names only what it is about.
  const clubWith = (config: object, fields = {}) =>
    aClub({ config: { ...aClub().config, ...config }, ...fields });
  const review = (status: string, time: string) => ({ status, at: at(time) });

  test('is the newer one, with what either device gave out, edited or reviewed', () => {
    const drumming = aBlockType({ updated_at: at('09:00') });
    const bingo = { name: 'Lotto', updated_at: at('10:00') };
    // The older record, yet it holds the later reviews and the higher home_ref_max. The story
    // called constructor would be mistaken for a held one if reviews were looked up on a plain
    // object.
    const laptop = clubWith(
      {
        club_block_types: { custom: [drumming] },
        club_game_types: { games: { BINGO_3X3: bingo } },
        story_reviews: {
          rain: review('REJECTED', '10:00'),
          constructor: review('APPROVED', '10:00'),
        },
      },
      { home_ref_max: 12, last_learner_code: 'ZLM-012', ...by('laptop', '10:00') },
    );
    // Newer as a whole, so its auto_lock_min stands. Its BINGO_3X3 has no time and loses to the
    // dated one, and X, which has no name, is missing from the expected games.
    const phone = clubWith(
      {
        auto_lock_min: 5,
        club_game_types: { games: { BINGO_3X3: { name: 'Old' }, STAND_UP: { name: 'Up' }, X: {} } },
        story_reviews: { rain: review('APPROVED', '09:00'), goat: review('APPROVED', '09:00') },
      },
      { home_ref_max: 9, last_learner_code: 'ZLM-009', ...by('phone', '11:00') },
    );
    // Both devices have reviewed rain. The laptop’s rejection of 10:00 is later than the approval
    // of 09:00, so its reviews are spread last.
    expect(merged(mergeCohort, laptop, phone)).toEqual(
      clubWith(
        {
          auto_lock_min: 5,
          club_block_types: { custom: [drumming] },
          club_game_types: { games: { BINGO_3X3: bingo, STAND_UP: { name: 'Up' } } },
          story_reviews: { ...phone.config.story_reviews, ...laptop.config.story_reviews },
        },
        { home_ref_max: 12, last_learner_code: 'ZLM-012', ...by('phone', '11:00') },
      ),
    );
  });

  test('has each setting, and each template, as it was changed last', () => {
    const template = (id: string, time: string, fields = {}) => ({
      template_id: id,
      updated_at: at(time),
      ...fields,
    });
    const before = clubWith({ club_schedule_templates: [template('old', '08:00')] });
    // Both devices start from the same club. stampSettings gets it beside the changed one, so that
    // a setting somebody changed can be told from one that was only carried along.
    const change = (club: Cohort, device: string, time: string) =>
      stampSettings(before, { ...club, ...by(device, time) }, at(time));
    // The deleted template stays in the list with its deleted_at; otherwise the phone’s copy of
    // 08:00 would bring it back.
    const deleted = template('old', '10:00', { deleted_at: at('10:00') });
    const laptop = change(
      clubWith(
        { fluency_ref_cwpm: 60, club_schedule_templates: [deleted, template('rain', '10:00')] },
        { name: 'Sunrise' },
      ),
      'laptop',
      '10:00',
    );
    const phone = change(
      clubWith({ ...before.config, auto_lock_min: 5, hesitation_bar: false }),
      'phone',
      '11:00',
    );
    // The phone’s record is an hour newer but still has the old name, reference and templates. It
    // did not change those, so the laptop’s hold.
    expect(merged(mergeCohort, laptop, phone)).toMatchObject({
      name: 'Sunrise',
      config: {
        fluency_ref_cwpm: 60,
        auto_lock_min: 5,
        hesitation_bar: false,
        club_schedule_templates: [deleted, template('rain', '10:00')],
      },
      ...by('phone', '11:00'),
    });
  });

  // In every row the other record is the newer one and would take the rejection away if it won as
  // a whole. In the last row both reviews have the same time, and the larger text decides.
  test.each([
    ['are missing', undefined],
    ['are no map', ['rain']],
    ['hold no review', { rain: null }],
    ['hold one without a time', { rain: { status: 'APPROVED' } }],
    ['approve in the same moment', { rain: review('APPROVED', '10:00') }],
  ])('keeps a rejection against a newer record whose reviews %s', (_name, story_reviews) => {
    const rejected = { rain: review('REJECTED', '10:00') };
    const newer = clubWith({ story_reviews }, by('phone', '11:00'));
    const { config } = merged(mergeCohort, clubWith({ story_reviews: rejected }), newer);
    expect(config.story_reviews).toEqual(rejected);
  });
});
