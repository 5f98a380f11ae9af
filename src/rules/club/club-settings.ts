/*
 * Decides whether club settings can be saved and gives a message for each one that can't. Small
 * tests for numbers, lists and null are combined into one check per setting, kept in a table that
 * checkClubConfig walks through. Values are treated as unknown despite the typed configuration, so
 * a wrong type ends in a message and not in an exception. A new setting without an entry in the
 * table passes unchecked.
 */
import { isFields, isOneOf } from '../../base/fields.ts';
import { checkWaveWindows } from '../assessment/big/check-wave-windows.ts';
import { clubCyclesProblem } from '../course/calendar/club-cycles.ts';
import type { LessonJump } from '../course/calendar/lesson-slots.ts';
import { isBigscreenTemplate } from '../course/plan/session-templates.ts';
import type { ClubConfig } from '../model/club-config.ts';
import { PHONICS_TEAMS } from '../model/club-constants.ts';
import { SLOT_KEYS } from '../model/tracks.ts';

type Accepts = (value: unknown) => boolean;
/**
 * The message to show, or null when the value is accepted.
 */
type Problem = (value: unknown) => string | null;

/**
 * Both limits are included. Number.isFinite converts nothing, so '10', NaN and Infinity are
 * refused, and the casts after it only ever see real numbers.
 */
const number =
  (min: number, max: number): Accepts =>
  value =>
    Number.isFinite(value) && (value as number) >= min && (value as number) <= max;
/**
 * Refuses fractions such as 2.5 before the range is looked at.
 */
const whole =
  (min: number, max: number): Accepts =>
  value =>
    Number.isInteger(value) && number(min, max)(value);
/**
 * Null counts as a choice here, but undefined still goes to the inner test, so a setting that is
 * absent altogether is refused by the number tests.
 */
const orNull =
  (accepts: Accepts): Accepts =>
  value =>
    value === null || accepts(value);
/**
 * An empty list is accepted, since there is no entry to fail.
 */
const listOf =
  (accepts: Accepts): Accepts =>
  value =>
    Array.isArray(value) && value.every(accepts);

const must =
  (accepts: Accepts, message: string): Problem =>
  value =>
    accepts(value) ? null : message;
/** A setting that may be missing: the built-in behaviour then holds. */
const may = (accepts: Accepts, message: string): Problem => ifPresent(must(accepts, message));
/**
 * Skips undefined only; null goes on to the check. The line above may name this constant early
 * because it is called while the table is built, which is after both exist. The table must stay
 * below them.
 */
const ifPresent =
  (problem: Problem): Problem =>
  value =>
    value === undefined ? null : problem(value);

/** One check for each setting; settings that are missing here are checked by whoever reads them. */
const CHECKS: ReadonlyMap<keyof ClubConfig, Problem> = new Map<keyof ClubConfig, Problem>([
  ['queue_window_min', must(whole(1, 240), 'Whole minutes, 1–240.')],
  ['min_per_student', must(number(0.5, 60), 'Minutes per child, 0.5–60.')],
  ['imbalance_a_ratio', must(number(0.01, 1), 'A share between 0.01 and 1 (0.55 = 55%).')],
  ['imbalance_a_count', must(whole(1, 500), 'A whole number of children, 1–500.')],
  ['imbalance_c_max', must(whole(0, 500), 'A whole number of children, 0–500.')],
  [
    'group_size_ref',
    must(isSizeRange, 'Whole numbers 1–100, and the smallest size is not above the largest.'),
  ],
  ['p1_bd_nm_min', must(whole(1, 50), 'A whole number, 1–50.')],
  [
    'fluency_ref_cwpm',
    must(
      orNull(number(1, 300)),
      'Words per minute, 1–300, or leave empty to use the assessment content.',
    ),
  ],
  [
    'comp_ref_ratio',
    must(
      orNull(number(0.01, 1)),
      'A share between 0.01 and 1, or leave empty to use the assessment content.',
    ),
  ],
  ['auto_lock_min', must(whole(1, 60), 'Whole minutes, 1–60.')],
  ['storage_warn_mb', must(whole(1, 100_000), 'Whole megabytes, at least 1.')],
  ['qr_chunk_chars', must(whole(100, 1500), 'Whole number of characters, 100–1500.')],
  ['hesitation_bar', must(value => typeof value === 'boolean', 'On or off.')],
  [
    'phonics_plan',
    may(
      isPhonicsPlan,
      'Each level starts in week 1–60 at Jolly group 1–7, or does not follow the phonics course.',
    ),
  ],
  [
    'bigscreen_template',
    may(isBigscreenTemplate, 'The 90-minute or the 60-minute big-screen lesson.'),
  ],
  ['club_season_start_week', may(whole(1, 60), 'A week number, 1–60.')],
  ['club_lesson_jumps', may(listOf(isLessonJump), 'A week, a season and a lesson 1–12.')],
  [
    'club_track_lesson_jumps',
    may(isJumpsByClass, 'For each class, a week, a season and a lesson 1–12.'),
  ],
  ['rti_cutoffs', may(isProfileCutoffs, 'Words per minute 1–300 and a share between 0.01 and 1.')],
  ['wave_windows', ifPresent(value => checkWaveWindows(fieldsOf(value) ?? {}))],
  ['club_cycles', ifPresent(clubCyclesProblem)],
]);

/** Every refused setting with what it should be; empty when the settings can be saved. */
export function checkClubConfig(config: ClubConfig): Partial<Record<keyof ClubConfig, string>> {
  const problems: Partial<Record<keyof ClubConfig, string>> = {};
  // The table sets the order of the messages, and the loop doesn't stop at the first problem, so
  // one save attempt shows them all.
  for (const [key, problemOf] of CHECKS) {
    const problem = problemOf(config[key]);
    if (problem !== null) problems[key] = problem;
  }
  return problems;
}

/**
 * Looks at these three fields only; further fields in the value don't make it fail.
 */
export function isLessonJump(value: unknown): value is LessonJump {
  const jump = fieldsOf(value);
  return (
    jump !== null &&
    whole(1, 200)(jump['week']) &&
    whole(1, 20)(jump['season']) &&
    whole(1, 12)(jump['lesson_no'])
  );
}

/**
 * Each key must be a known slot key, but none is required: an empty object passes, and so does a
 * class with an empty list.
 */
function isJumpsByClass(value: unknown): boolean {
  const jumps = fieldsOf(value);
  return (
    jumps !== null &&
    Object.entries(jumps).every(
      ([key, list]) => isOneOf(SLOT_KEYS, key) && listOf(isLessonJump)(list),
    )
  );
}

function isSizeRange(value: unknown): boolean {
  const range = fieldsOf(value);
  // Both sizes are tested before they are compared, so the casts below hold. Equal sizes are
  // allowed, such as 15 to 15.
  const size = whole(1, 100);
  return (
    range !== null &&
    size(range['min']) &&
    size(range['max']) &&
    (range['min'] as number) <= (range['max'] as number)
  );
}

/** Every team has its start, or null when it doesn't follow the phonics course. */
function isPhonicsPlan(value: unknown): boolean {
  const plan = fieldsOf(value);
  return (
    plan !== null &&
    PHONICS_TEAMS.every(team => {
      // A level without fields must be exactly null. One left out is undefined and is refused, so
      // a plan for UGO and ODUM alone fails for want of ENYI.
      const start = fieldsOf(plan[team]);
      return start
        ? whole(1, 60)(start['start_week']) && whole(1, 7)(start['start_jolly_group'])
        : plan[team] === null;
    })
  );
}

/**
 * Both cut-offs are needed, so an empty object is refused; leaving out the whole setting is how to
 * keep the built-in ones.
 */
function isProfileCutoffs(value: unknown): boolean {
  const cutoffs = fieldsOf(value);
  return (
    cutoffs !== null &&
    number(1, 300)(cutoffs['beginner_max_cwpm']) &&
    number(0.01, 1)(cutoffs['next_level_min_comp_ratio'])
  );
}

/**
 * Gives the callers one null to test for, after which they can read fields of unknown type by
 * name.
 */
function fieldsOf(value: unknown): Readonly<Record<string, unknown>> | null {
  return isFields(value) ? value : null;
}
