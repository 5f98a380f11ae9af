/*
 * Builds club states and bundles for sync tests, from a few given records up to a club with one
 * record in every list. `aState` lays the caller's fields over an empty club, and both `aBundle`
 * and `aSampleState` go through it, so a test names only what matters to it. The stamps from `by`
 * and `at` share one UTC day, so their order is the order of the times given.
 */
import { newNextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { buildFullBundle, type StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import type { BundleKind, SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { EMPTY_STATE, type ListName, type SyncedRecords } from '../../rules/sync/cohort-state.ts';
import { aNote, anAttempt } from '../assessment/class-notes.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aSkillCheck } from '../assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../club/club.ts';

/**
 * Noon lies after the 09:00 of `MADE`, so a bundle is sent later than the sample records were
 * changed.
 */
export const SENT = { from_device: 'phone', created_at: '2026-01-17T12:00:00.000Z' };

/** The stamps of a change on the Saturday of week 2: `by('phone', '11:50')`. */
export function by(updated_by_device: string, time: string) {
  return { updated_at: at(time), updated_by_device };
}

/**
 * Takes two-digit hours and minutes: `09:00` gives `2026-01-17T09:00:00.000Z`, while `9:00` would
 * give no valid ISO time and would sort after `12:00` as text.
 */
export function at(time: string): string {
  return `2026-01-17T${time}:00.000Z`;
}

/** A club that has only the given records. */
export function aState(fields: Partial<StateOfClub> = {}): StateOfClub {
  // The copy is shallow: a list that is not given is the very array of `EMPTY_STATE`, so a test
  // must replace lists and not push into them.
  return { ...EMPTY_STATE, cohort: aClub(), ...fields };
}

/** A bundle that holds the given records, whether its kind carries them or not. */
export function aBundle(fields: Partial<StateOfClub> = {}, kind: BundleKind = 'FULL'): SyncBundle {
  // The kind is set after the build, so even a `ROSTER` made here keeps what the full bundle put
  // in.
  return { ...buildFullBundle(aState(fields), SENT), kind };
}

const MADE = by('device-1', '09:00');
const OF_CHILD = { cohort_id: 'club-1', student_id: 'child-1', ...MADE };
/**
 * One check serves both as the `diagnostics` record and as the source of the plan, so the two
 * belong together within a sample state.
 */
const CHECK = aSkillCheck({ parts: { subtest2_sounds: { wrong: [3, 4, 5, 9] } }, ...MADE });

/** One record of every list; all that belong to a child belong to `child-1`, in week 2. */
export const SAMPLE_RECORDS: SyncedRecords = {
  students: aChild({ display_name: 'Ọnyedịkachukwu' }),
  assessments: aPlacementRun('L1'),
  class_sessions: aSession({ attendance_records: marks({ 'child-1': 'P' }) }),
  vrnh_forms: {
    ...OF_CHILD,
    vrnh_form_id: 'form-1',
    form_type: 'INITIAL',
    assessed_on: '2026-01-17',
    assessor_name: 'Ngozi',
    source_assessment_id: null,
    answers: { 2: '8', 10: 'Sometimes' },
    observations: {},
    status: 'DRAFT',
    prefill: { 10: { value: 'Sometimes', basis: 'From the placement.' } },
    created_at: MADE.updated_at,
  },
  irr_runs: {
    ...MADE,
    irr_run_id: 'practice-1',
    cohort_id: 'club-1',
    room_code: '4821',
    run_date: '2026-01-17',
    started_at: MADE.updated_at,
    started_by_seat: 'T1',
    script_id: 'script-1',
    is_irr_practice: true,
    cards: [],
    result: null,
  },
  quiz_attempts: anAttempt(),
  bank_books: {
    ...MADE,
    book_id: 'book-1',
    cohort_id: 'club-1',
    title: 'The red hen',
    level_color: 'RED',
    copies: 2,
    story_id: null,
    retired: false,
    created_at: MADE.updated_at,
  },
  book_loans: {
    ...OF_CHILD,
    loan_id: 'loan-1',
    book_id: 'book-1',
    borrowed_on: '2026-01-17',
    returned_on: null,
    voided: false,
    created_at: MADE.updated_at,
  },
  teams: aClass(),
  diagnostics: CHECK,
  next_step_plans: {
    ...newNextStepPlan(CHECK, suggestNextStep(CHECK, { first_name: 'Ada', track: 'B1' }), {
      id: 'plan-1',
      created_at: MADE.updated_at,
    }),
    ...MADE,
  },
  live_observations: aNote(MADE),
  home_links: { ...OF_CHILD, id: 'link-1', ref: 'C01', week_number: 2, issued_at: MADE.updated_at },
  home_sync_reports: {
    ...OF_CHILD,
    id: 'report-1',
    week_number: 2,
    days_completed: '1101000',
    entered_by: 'teacher-1',
    entered_at: MADE.updated_at,
    code: 'K7Q2',
  },
};

/** A club with one record in every list. */
export function aSampleState(fields: Partial<StateOfClub> = {}): StateOfClub {
  // Wraps each record in a list of its own: `teams: aClass()` becomes `['teams', [record]]`. The
  // records are shared with `SAMPLE_RECORDS`, so changing one in place would leak into other
  // tests.
  const lists = Object.entries(SAMPLE_RECORDS).map(([list, record]) => [
    list as ListName,
    [record],
  ]);
  // The caller's fields come last and replace whole lists: `{ quiz_attempts: [] }` empties that
  // one and keeps the rest.
  return aState({ ...Object.fromEntries(lists), ...fields });
}
