/*
 * Makes one random change on a simulated device, through the application's own rules. Each
 * function in `EDITS` takes a `Turn` and returns the writes without making them; `editAtRandom`
 * hands them to the device, while deletions and `removeSomeResult` write for themselves. The
 * choices are drawn from `turn.random`, so a seeded source can repeat them. What an adult decides
 * is marked with the turn's id, as `edit` or within a value, and changes to a child that merely
 * follow are put with `keepStamp`.
 */
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { twoDigits } from '../../base/figure-text.ts';
import type { RandomSource } from '../../base/seeded-random.ts';
import { nextStamp } from '../../base/stamps.ts';
import { TABLE_OF_LIST } from '../../data/sync/cohort-state.ts';
import { withLatestWave } from '../../rules/assessment/big/latest-wave.ts';
import { removeResult } from '../../rules/assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../rules/assessment/placement/latest-results.ts';
import {
  deriveStudentAfterRun,
  deriveStudentFields,
  regroupByResults,
  withDerived,
} from '../../rules/assessment/placement/student-after-run.ts';
import { absentCatchUpChanges } from '../../rules/assessment/queue/absent-catch-up.ts';
import { supersedePlans } from '../../rules/assessment/skill/next-step-plans.ts';
import { approvePlan, overridePlan } from '../../rules/assessment/skill/plan-decisions.ts';
import { nextLearnerCode } from '../../rules/club/children/learner-codes.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { decidePromotion, promotionDecisionsOf } from '../../rules/club/move-up/promotions.ts';
import { markAttendance, recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { isHomePractised, setHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { endSession, stampDetails } from '../../rules/club/sessions/session-changes.ts';
import { setPromotionDecision } from '../../rules/club/sessions/session-review.ts';
import { GAME_TYPE_IDS } from '../../rules/course/games/club-game/game-type-record.ts';
import { withTemplateEntry } from '../../rules/course/plan/stored-templates.ts';
import { markBlockDone, undoBlockDone } from '../../rules/course/run/finished-blocks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig, Cohort } from '../../rules/model/club-config.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { setActive } from '../../rules/model/student.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import { deleteCustomType, saveBlockType } from '../../rules/planning/block-editor/stored-types.ts';
import { resolveGameType, setGameTypeOverride } from '../../rules/planning/game-types.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import {
  EXTRA_SYNC_TABLES,
  type ListName,
  RECORD_KEYS,
  type SyncedRecord,
} from '../../rules/sync/cohort-state.ts';
import { childrenDecidedOn } from '../../rules/sync/merge/decided-moves.ts';
import { stampSettings } from '../../rules/sync/merge/settings-stamps.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { aBigAssessment } from '../assessment/big-assessments.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aChild, aClass, aSession } from '../club/club.ts';
import { aBlockType } from '../course/plans.ts';
import { decidedPart } from './decisions.ts';
import type { Device } from './devices.ts';
import { SAMPLE_RECORDS } from './states.ts';

/** One moment on one device; `id` has never been used. */
export interface Turn {
  readonly device: Device;
  /**
   * The records that the edit starts from. Nothing here reads the device again, so this must be
   * its present state.
   */
  readonly state: StateOfClub;
  readonly now: string;
  /**
   * Its digits also serve as a number, so it must hold some, and two ids need different ones.
   */
  readonly id: string;
  readonly random: RandomSource;
}

export function pickFrom<T>(items: readonly T[], random: RandomSource): T | undefined {
  // With 4 items a draw of 0.6 gives index 2. An empty list gives undefined, though a number is
  // drawn all the same.
  return items[Math.floor(random() * items.length)];
}

/**
 * Something that an adult does, written as the screens write it. Each record that the adult means to
 * change names the edit, so that `versionsIn` can tell it from what follows by itself.
 */
export async function editAtRandom(turn: Turn): Promise<void> {
  // About one turn in twenty deletes. An edit that finds nothing to work on returns an empty list,
  // which both kinds of device take without writing.
  if (turn.random() < 0.05) await deleteSomething(turn);
  else await turn.device.write(pickFrom(EDITS, turn.random)!(turn));
}

/** An adult says that a result was another child's. */
export async function removeSomeResult(turn: Turn): Promise<void> {
  const { device, state, random } = turn;
  const record = pickFrom(state.assessments.filter(isRealAssessment), random);
  const child = state.students.find(({ student_id }) => student_id === record?.student_id);
  if (!record || !child) return;
  const removed = removeResult(record)!;
  // The child's fields must be derived from results among which this one is already removed, so
  // the changed record stands in for the old one.
  const own = state.assessments
    .filter(({ student_id }) => student_id === child.student_id)
    .map(other => (other === record ? removed : other));
  // Each step builds on the child that the step before returned: first the derived fields, then
  // the latest wave, then the group.
  const known = withDerived(child, deriveStudentFields(child, own).derived);
  const left = regroupByResults(withLatestWave(known, own), own);
  // The removal is the adult's version and gets `edit`. The child's changes merely follow from it,
  // so the child keeps its stamp.
  await device.write([edited(turn, 'assessments', removed), put('students', left, true)]);
}

/**
 * Built once and shared, so they must not be changed in place: `placeChild` copies one under a new
 * id, and `changeAssessment` borrows the `subtasks`.
 */
const RUNS = [
  ...PLACEMENT_LEVELS.map(level => aPlacementRun(level)),
  aBigAssessment('L1'),
  aBigAssessment('L2', 'MIDLINE'),
];
/**
 * Lists whose records `putPlainRecord` can make from a sample by setting an id and a child. Plans
 * are left out, as they have edits of their own above.
 */
const PLAIN_LISTS: readonly ListName[] = [
  'vrnh_forms',
  'irr_runs',
  'quiz_attempts',
  'bank_books',
  'book_loans',
  ...EXTRA_SYNC_TABLES.filter(list => list !== 'next_step_plans'),
];

/** Frequent deeds stand here more than once. */
const EDITS: readonly ((turn: Turn) => PutOp[])[] = [
  addChild,
  changeChild,
  changeChild,
  placeChild,
  placeChild,
  changeAssessment,
  checkSkills,
  decideOnPlan,
  decideOnPlan,
  remakePlan,
  addSession,
  markChild,
  markChild,
  markChild,
  changeSession,
  changeSession,
  endSomeSession,
  decideOnMove,
  decideOnMove,
  changeClass,
  changeClub,
  changeClub,
  putPlainRecord,
  putPlainRecord,
  putPlainRecord,
];

function put(list: ListName, record: SyncedRecord, keepStamp = false): PutOp {
  // The cast hides a mismatch from the compiler, so the caller must see to it that `record`
  // belongs to `list`.
  return { table: TABLE_OF_LIST[list], put: record, keepStamp } as PutOp;
}

/** Changed on purpose. A session's details go through `changeSession`. */
function edited({ id }: Turn, list: ListName, record: SyncedRecord): PutOp {
  // Replaces the mark of any earlier edit; `versionOf` reads it back as the record's version.
  return put(list, { ...record, edit: id } as never);
}

async function deleteSomething({ device, state, random }: Turn): Promise<void> {
  const child = pickFrom(state.students, random);
  const session = pickFrom(state.class_sessions, random);
  // Without a child no number is drawn and the session goes. Without a session, a draw of 0.5 or
  // more deletes nothing.
  if (child && random() < 0.5) await device.deleteChild(child.student_id);
  else if (session) {
    await device.deleteSession(session.class_session_id);
    // `state` still holds the deleted session, so it is passed as the one to leave out, with
    // nothing in its place.
    await device.write(streaks(state, session, []));
  }
}

function addChild(turn: Turn): PutOp[] {
  const { state, id, now: created_at } = turn;
  // Worked out from the children that this device knows, so two devices apart may give out the
  // same code.
  const learner_code = nextLearnerCode(state.students.map(child => child.learner_code));
  const child = aChild({ student_id: id, display_name: id, learner_code, created_at });
  // No `edit` is needed: the name is the turn's id, and `versionsIn` takes a child's name as a
  // version.
  return [put('students', child)];
}

function changeChild({ state, id, now, random }: Turn): PutOp[] {
  const child = pickFrom(state.students, random);
  if (!child) return [];
  const team = pickFrom(state.teams, random);
  // A deleted class takes no one in. `moved` is then the child itself, and choosing it below
  // renews no more than its stamp.
  const moved = team && !team.deleted_at ? assignToTeam(child, team, now) : child;
  // Joining a class can also change the group, which shows in its time. Only then is the move
  // marked as an adult's decision on the group.
  const isLeveled = moved.group_assigned_at !== child.group_assigned_at;
  const changes = [
    decidedPart(child, 'display_name', id),
    decidedPart(setActive(child, !child.active), 'active', id),
    isLeveled ? decidedPart(moved, 'current_group', id) : moved,
    // Never the age that the children begin with.
    { ...child, age_years: 100 + Number(id.replace(/\D/g, '')) },
  ];
  return [put('students', pickFrom(changes, random)!)];
}

function placeChild({ device, state, id, now, random }: Turn): PutOp[] {
  const child = pickFrom(state.students, random);
  if (!child) return [];
  const made = pickFrom(RUNS, random)!;
  // A paper sheet is typed in long after its day.
  const isSheet = random() < 0.2;
  // The day of the test and the time of entry part here: a sheet has a day in 2019, while
  // `entered_at` is still this turn's moment. The week number follows the day.
  const assessed_on = isSheet ? '2019-06-01' : now.slice(0, 10);
  // Steps share a minute, but no two things that give a child its group end in the same moment.
  const seconds = twoDigits(1 + (Number(id.replace(/\D/g, '')) % 59));
  // The id's number 75 gives 75 % 59 + 1 = 17, so `08:00:00.000Z` becomes `08:00:17.000Z`. The
  // ending matters as well: `versionOfPart` takes a group time that ends in `000Z` as worked out
  // by the application.
  const end = now.replace(/\d\d\.\d+Z$/, `${seconds}.000Z`);
  const run = {
    ...made,
    ...(isSheet && { source: 'PAPER' as const }),
    assessment_id: id,
    device_id: device.id,
    student_id: child.student_id,
    assessed_on,
    week_number: weekNumberOf(assessed_on, state.cohort.start_date),
    entered_at: end,
    completed_at: end,
  };
  // `state` does not hold the new run yet, so it is added to the results from which the child is
  // derived.
  const { student } = deriveStudentAfterRun(child, [...state.assessments, run], run, end);
  // The run has a new id and needs no `edit`; it counts as first made. The child's new group
  // follows from it, hence `keepStamp`.
  return [put('assessments', run), put('students', withLatestWave(student, [run]), true)];
}

function changeAssessment(turn: Turn): PutOp[] {
  const { state, id, random } = turn;
  const record = pickFrom(state.assessments, random);
  if (!record) return [];
  // The marks may come from a run of another level, since nothing but `subtasks` is borrowed.
  const retapped = { ...record, subtasks: pickFrom(RUNS, random)!.subtasks, has_marks: true };
  const changed = random() < 0.5 ? retapped : { ...record, form_override_reason: id };
  return [edited(turn, 'assessments', changed)];
}

/** The plan that follows replaces those that wait, as this device knows them. */
function checkSkills(turn: Turn): PutOp[] {
  const { state, id, now, random } = turn;
  const child = pickFrom(state.students, random);
  if (!child) return [];
  const { student_id } = child;
  const { diagnostics, next_step_plans } = SAMPLE_RECORDS;
  // Decided by the id and not by a draw: an odd number makes a move-up check, an even one keeps
  // the sample's purpose.
  const purpose = Number(id.replace(/\D/g, '')) % 2 ? 'MOVE_UP_CHECK' : diagnostics.purpose;
  // The suffix keeps the plan apart from the check, which has the turn's id itself; `PlainDevice`
  // holds all records in one map by id.
  const plan = { ...next_step_plans, id: `${id}-plan`, student_id, created_at: now };
  // The replaced plans get a new stamp but no `edit`, because no adult decided on them.
  return [
    edited(turn, 'diagnostics', { ...diagnostics, id, student_id, purpose }),
    edited(turn, 'next_step_plans', { ...plan, source_assessment_id: id }),
    ...supersedePlans(state.next_step_plans, plan).map(waiting => put('next_step_plans', waiting)),
  ];
}

function decideOnPlan(turn: Turn): PutOp[] {
  const { state, id, now, random } = turn;
  const waiting = state.next_step_plans.filter(plan => plan.decision === 'PENDING_REVIEW');
  const plan = pickFrom(waiting, random);
  if (!plan) return [];
  const review =
    random() < 0.5 ? approvePlan(plan, 'teacher-1', now) : overridePlan(plan, id, 'teacher-1', now);
  // The rules can refuse a decision, and then nothing is written.
  return review.ok ? [edited(turn, 'next_step_plans', review.plan)] : [];
}

/** A note on a check: its plan is made again under the same id. */
function remakePlan({ state, random }: Turn): PutOp[] {
  const plan = pickFrom(state.next_step_plans, random);
  // The copy gets a new stamp but no new `edit`, so it does not count as an adult's version. A
  // plan already decided stays untouched.
  return plan?.decision === 'PENDING_REVIEW' ? [put('next_step_plans', { ...plan })] : [];
}

function addSession({ id, now, random }: Turn): PutOp[] {
  const week_number = 1 + Math.floor(random() * 4);
  // Sessions lie seven days apart: week 1 gives 2026-01-10 and week 4 gives 2026-01-31.
  const session_date = dateOfDay(dayNumberOf('2026-01-03') + 7 * week_number);
  const made = aSession({ class_session_id: id, week_number, session_date, created_at: now });
  return [put('class_sessions', { ...made, edit: id } as never)];
}

function markChild({ device, state, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  const child = pickFrom(state.students, random);
  if (!session || !child) return [];
  const context = { sessions: state.class_sessions, now, device_id: device.id };
  const again = markAttendance(session, [child.student_id], random() < 0.4 ? 'P' : 'A', context);
  const mark = session.attendance_records.find(held => held.student_id === child.student_id);
  const isTicked = isHomePractised(mark);
  // The very same session back means that the mark changed nothing. The home tick is then turned
  // over instead, so the turn still does something.
  const marked =
    again === session ? setHomePractised(session, child.student_id, !isTicked, context) : again;
  // The session gets no `edit`, since `versionsIn` compares each mark by itself. Streaks run
  // across sessions, so they are worked out with the marked one in place.
  return [put('class_sessions', marked), ...streaks(state, session, [marked])];
}

function streaks(state: StateOfClub, old: ClassSession, changed: readonly ClassSession[]): PutOp[] {
  // Left out by identity, so `old` must be the object from `state`; with a copy the session would
  // count twice.
  const sessions = [...state.class_sessions.filter(session => session !== old), ...changed];
  return recomputeAbsenceStreaks(state.students, sessions).map(child =>
    put('students', child, true),
  );
}

function changeSession({ state, id, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  if (!session) return [];
  const block = pickFrom(['a', 'story-1'], random)!;
  // Of these, just the new name is marked as a version of the session. Finished blocks are
  // versions of their own in `versionsIn`.
  const changes = [
    { ...session, session_name: id, edit: id },
    { ...session, scheduled_assessment_queue: state.students.map(child => child.student_id) },
    {
      ...session,
      scheduled_assessment_queue: state.students.slice(-1).map(child => child.student_id),
    },
    {
      ...session,
      buddy_trial: { rating: 'HALF', at: nextStamp(now, session.buddy_trial?.at), seat: null },
    } as const,
    markBlockDone(session, block, null, now, 'T1'),
    undoBlockDone(session, block, null, now),
  ];
  // `stampDetails` is given the session as it was and as it is now, so the unchanged one must be
  // passed first.
  return [put('class_sessions', stampDetails(session, pickFrom(changes, random)!, now))];
}

/** An approved child is in its new group at once; one who is refused after all is back in the old one. */
function decideOnMove({ state, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  const child = pickFrom(state.students, random);
  if (!session || !child) return [];
  const { student_id } = child;
  const held = promotionDecisionsOf(session).find(made => made.student_id === student_id);
  // A decision must be later than the one held. With one held from 09:00, a device whose clock
  // shows 08:59 or 09:00 does nothing.
  if (held && held.decided_at >= now) return [];
  const made = decidePromotion({
    student: child,
    row: { student_id, kind: 'WATCH', assessment_id: null, target: null, decision: null },
    decision: pickFrom(['APPROVED', 'APPROVED', 'REJECTED', 'REASSESS'] as const, random)!,
    reason: 'Reads new words.',
    week: session.week_number,
    cohortStart: state.cohort.start_date,
    now,
    layout: SPLIT_BASE_4_TRACKS,
  });
  // The rules may refuse this move for this child; the turn then writes nothing.
  if (!made.ok) return [];
  const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };
  const reviewed = setPromotionDecision(session, made.decision, basis);
  const class_sessions = state.class_sessions.map(other => (other === session ? reviewed : other));
  // The list holds this child alone, so the first result is the child as the decision leaves it.
  // The sessions from before go along for comparison.
  const [decided] = childrenDecidedOn(
    { ...state, students: [child], class_sessions },
    state.class_sessions,
  );
  return [
    put('class_sessions', stampDetails(session, reviewed, now)),
    put('students', decided!, true),
  ];
}

/** The children who were queued and not assessed are marked first. */
function endSomeSession({ state, id, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  // A session ends once; a turn that picks an ended one does nothing.
  if (!session || session.ended_at) return [];
  const ended = endSession(session, now, 'teacher-1');
  // The flags depend on the session being over, so the ended one must be in the list before they
  // are worked out.
  const sessions = state.class_sessions.map(other => (other === session ? ended : other));
  const flags = absentCatchUpChanges(state.students, sessions, state.assessments);
  // `flags` holds the children whose flags change; the others are not written.
  const flagged = state.students.filter(child => flags.has(child.student_id));
  return [
    ...flagged.map(child =>
      put('students', { ...child, active_flags: flags.get(child.student_id)! }, true),
    ),
    put('class_sessions', stampDetails(session, { ...ended, edit: id } as ClassSession, now)),
  ];
}

function changeClass(turn: Turn): PutOp[] {
  const { state, id, now, random } = turn;
  const team = pickFrom(state.teams, random);
  const made = aClass({ team_id: id, name: id, level: pickFrom(TRACKS, random)! });
  // Without a class the one choice is to make one. A deletion merely sets `deleted_at`: the record
  // stays in the list, and `changeChild` looks at that field.
  const changes = team ? [made, { ...team, name: id }, { ...team, deleted_at: now }] : [made];
  return [edited(turn, 'teams', pickFrom(changes, random)!)];
}

function changeClub({ state: { cohort }, id, now, random }: Turn): PutOp[] {
  const { config } = cohort;
  const storyId = pickFrom(['a', 'constructor', 'rain'], random)!;
  // A map, because a plain object inherits `constructor`, and looking that story up in one would
  // find a function where there is no review.
  const reviews = new Map(Object.entries(config.story_reviews ?? {}));
  // The time of the review being replaced goes in too, as it may come from a device whose clock is
  // ahead.
  const at = nextStamp(now, reviews.get(storyId)?.at);
  reviews.set(storyId, { status: 'REJECTED', note: id, at, by_seat: 'T1', content_sha256: 'f0' });
  const types = config.club_block_types;
  const made = saveBlockType(types, aBlockType({ id: `bt-${id}` }), now);
  // While the club has no list of its own types, the one just made stands in, so there is
  // something to rename or delete.
  const type = pickFrom(types?.custom ?? made.custom!, random)!;
  const game = resolveGameType(config, pickFrom(GAME_TYPE_IDS.slice(0, 2), random)!);
  const templates = config.club_schedule_templates as { template_id: string }[] | undefined;
  // Without stored templates the id is a new one, and the change of name below then adds a
  // template.
  const { template_id } = pickFrom(templates ?? [], random) ?? { template_id: `tpl-${id}` };
  // Uses `withConfig` before its definition, which works because the first call comes after both
  // exist.
  const withTemplate = (entry: { template_id: string }) =>
    withConfig({ club_schedule_templates: withTemplateEntry(templates, entry, now) });
  const withConfig = (changes: Partial<ClubConfig>) => ({
    ...cohort,
    config: { ...config, ...changes },
  });
  // All the changes are worked out, but one is written. Names and the lock time carry the id or
  // its number: 12 gives an `auto_lock_min` of 1012.
  const changes: Cohort[] = [
    { ...cohort, name: id },
    withConfig({ auto_lock_min: Number(id.replace(/\D/g, '')) + 1000 }),
    { ...cohort, home_ref_max: (cohort.home_ref_max ?? 0) + 1 },
    withConfig({ story_reviews: Object.fromEntries(reviews) }),
    withConfig({ club_block_types: made }),
    withConfig({ club_block_types: saveBlockType(types, { ...type, name: id }, now) }),
    withConfig({ club_block_types: deleteCustomType(types ?? made, type.id, now) }),
    withTemplate({ template_id: `tpl-${id}` }),
    withTemplate({ template_id, schedule_name: id } as { template_id: string }),
    withConfig({
      club_game_types: setGameTypeOverride(config.club_game_types, { ...game, name: id }, now),
    }),
  ];
  // The club is a single record and not one of the lists, so it does not go through `put`.
  // `stampSettings` gets the old club as well, to compare with.
  return [{ table: 'cohorts', put: stampSettings(cohort, pickFrom(changes, random)!, now) }];
}

function putPlainRecord(turn: Turn): PutOp[] {
  const { state, id, random } = turn;
  const list = pickFrom(PLAIN_LISTS, random)!;
  const held = pickFrom<SyncedRecord>(state[list], random);
  // A held record is put again with nothing changed but `edit`. An empty list goes straight on to
  // making one.
  if (held && random() < 0.6) return [edited(turn, list, held)];
  // The id field has another name in each kind of record, so it is looked up by list.
  const made = { ...SAMPLE_RECORDS[list], [RECORD_KEYS[list]]: id };
  if (!('student_id' in made)) return [edited(turn, list, made)];
  const child = pickFrom(state.students, random);
  // Without children a record that belongs to a child is not made, as it would point to nobody.
  return child ? [edited(turn, list, { ...made, student_id: child.student_id })] : [];
}
