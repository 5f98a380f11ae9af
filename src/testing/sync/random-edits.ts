import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import type { RandomSource } from '../../base/seeded-random.ts';
import { nextStamp } from '../../base/stamps.ts';
import { TABLE_OF_LIST } from '../../data/sync/cohort-state.ts';
import { deriveStudentAfterRun } from '../../rules/assessment/placement/student-after-run.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { markAttendance, recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import { GAME_TYPE_IDS } from '../../rules/course/games/club-game/game-type-record.ts';
import { markBlockDone, undoBlockDone } from '../../rules/course/run/finished-blocks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { setActive } from '../../rules/model/student.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import {
  EXTRA_SYNC_TABLES,
  type ListName,
  RECORD_KEYS,
  type SyncedRecord,
} from '../../rules/sync/cohort-state.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aChild, aClass, aSession } from '../club/club.ts';
import { aBlockType } from '../course/plans.ts';
import type { Device } from './devices.ts';
import { SAMPLE_RECORDS } from './states.ts';

/** One moment on one device; `id` has never been used. */
export interface Turn {
  readonly device: Device;
  readonly state: StateOfClub;
  readonly now: string;
  readonly id: string;
  readonly random: RandomSource;
}

export function pickFrom<T>(items: readonly T[], random: RandomSource): T | undefined {
  return items[Math.floor(random() * items.length)];
}

/** Something that an adult does, written as the screens write it. */
export async function editAtRandom(turn: Turn): Promise<void> {
  if (turn.random() < 0.05) await deleteSomething(turn);
  else await turn.device.write(pickFrom(EDITS, turn.random)!(turn));
}

const RUNS = PLACEMENT_LEVELS.map(level => aPlacementRun(level));
const PLAIN_LISTS: readonly ListName[] = [
  'vrnh_forms',
  'irr_runs',
  'quiz_attempts',
  'bank_books',
  'book_loans',
  ...EXTRA_SYNC_TABLES,
];

/** Frequent deeds stand here more than once. */
const EDITS: readonly ((turn: Turn) => PutOp[])[] = [
  addChild,
  changeChild,
  changeChild,
  placeChild,
  placeChild,
  changeAssessment,
  addSession,
  markChild,
  markChild,
  markChild,
  changeSession,
  changeSession,
  changeClass,
  changeClub,
  changeClub,
  putPlainRecord,
  putPlainRecord,
  putPlainRecord,
];

function put(list: ListName, record: SyncedRecord, keepStamp = false): PutOp {
  return { table: TABLE_OF_LIST[list], put: record, keepStamp } as PutOp;
}

async function deleteSomething({ device, state, random }: Turn): Promise<void> {
  const child = pickFrom(state.students, random);
  const session = pickFrom(state.class_sessions, random);
  if (child && random() < 0.5) await device.deleteChild(child.student_id);
  else if (session) {
    await device.deleteSession(session.class_session_id);
    await device.write(streaks(state, session, []));
  }
}

function addChild({ id }: Turn): PutOp[] {
  return [put('students', aChild({ student_id: id, display_name: id }))];
}

function changeChild({ state, id, now, random }: Turn): PutOp[] {
  const child = pickFrom(state.students, random);
  if (!child) return [];
  const team = pickFrom(state.teams, random);
  const changes = [
    { ...child, display_name: id },
    { ...child, follow_up_contacted_on: now.slice(0, 10) },
    setActive(child, !child.active),
    team && !team.deleted_at ? assignToTeam(child, team, now) : child,
  ];
  return [put('students', pickFrom(changes, random)!)];
}

function placeChild({ state, id, now, random }: Turn): PutOp[] {
  const child = pickFrom(state.students, random);
  if (!child) return [];
  const run = {
    ...pickFrom(RUNS, random)!,
    assessment_id: id,
    student_id: child.student_id,
    // A paper sheet is typed in long after its day.
    assessed_on: random() < 0.2 ? '2019-06-01' : now.slice(0, 10),
    entered_at: now,
    completed_at: now,
  };
  const { student } = deriveStudentAfterRun(child, [...state.assessments, run], run, now);
  return [put('assessments', run), put('students', student, true)];
}

function changeAssessment({ state, id, random }: Turn): PutOp[] {
  const record = pickFrom(state.assessments, random);
  if (!record) return [];
  const retapped = { ...record, subtasks: pickFrom(RUNS, random)!.subtasks, has_marks: true };
  return [put('assessments', random() < 0.5 ? retapped : { ...record, form_override_reason: id })];
}

function addSession({ id, now, random }: Turn): PutOp[] {
  const week_number = 1 + Math.floor(random() * 4);
  const session_date = dateOfDay(dayNumberOf('2026-01-03') + 7 * week_number);
  const made = aSession({ class_session_id: id, week_number, session_date, created_at: now });
  return [put('class_sessions', made)];
}

function markChild({ device, state, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  const child = pickFrom(state.students, random);
  if (!session || !child) return [];
  const context = { sessions: state.class_sessions, now, device_id: device.id };
  const marked = markAttendance(session, [child.student_id], random() < 0.4 ? 'P' : 'A', context);
  return [put('class_sessions', marked), ...streaks(state, session, [marked])];
}

function streaks(state: StateOfClub, old: ClassSession, changed: readonly ClassSession[]): PutOp[] {
  const sessions = [...state.class_sessions.filter(session => session !== old), ...changed];
  return recomputeAbsenceStreaks(state.students, sessions).map(child =>
    put('students', child, true),
  );
}

function changeSession({ state, id, now, random }: Turn): PutOp[] {
  const session = pickFrom(state.class_sessions, random);
  if (!session) return [];
  const block = pickFrom(['a', 'story-1'], random)!;
  const changes = [
    { ...session, session_name: id },
    { ...session, scheduled_assessment_queue: state.students.map(child => child.student_id) },
    {
      ...session,
      scheduled_assessment_queue: state.students.slice(-1).map(child => child.student_id),
      queue_filled_at: nextStamp(now, session.queue_filled_at),
    },
    {
      ...session,
      buddy_trial: { rating: 'HALF', at: nextStamp(now, session.buddy_trial?.at), seat: null },
    } as const,
    markBlockDone(session, block, null, now, 'T1'),
    undoBlockDone(session, block, null, now),
  ];
  return [put('class_sessions', stampDetails(session, pickFrom(changes, random)!, now))];
}

function changeClass({ state, id, now, random }: Turn): PutOp[] {
  const team = pickFrom(state.teams, random);
  const made = aClass({ team_id: id, name: id, level: pickFrom(TRACKS, random)! });
  const changes = team ? [made, { ...team, name: id }, { ...team, deleted_at: now }] : [made];
  return [put('teams', pickFrom(changes, random)!)];
}

function changeClub({ state: { cohort }, id, now, random }: Turn): PutOp[] {
  const { config } = cohort;
  const storyId = pickFrom(['a', 'constructor', 'rain'], random)!;
  const reviews = new Map(Object.entries(config.story_reviews ?? {}));
  const at = nextStamp(now, reviews.get(storyId)?.at);
  reviews.set(storyId, { status: 'REJECTED', note: id, at, by_seat: 'T1', content_sha256: 'f0' });
  const custom = [
    ...(config.club_block_types?.custom ?? []),
    aBlockType({ id: `bt-${id}`, updated_at: now }),
  ];
  const games = {
    ...(config.club_game_types as { games: object } | undefined)?.games,
    [pickFrom(GAME_TYPE_IDS.slice(0, 2), random)!]: { name: id, updated_at: now },
  };
  const changes: Cohort[] = [
    { ...cohort, name: id },
    { ...cohort, home_ref_max: (cohort.home_ref_max ?? 0) + 1 },
    { ...cohort, config: { ...config, story_reviews: Object.fromEntries(reviews) } },
    { ...cohort, config: { ...config, club_block_types: { custom } } },
    { ...cohort, config: { ...config, club_game_types: { games } } },
  ];
  return [{ table: 'cohorts', put: pickFrom(changes, random)! }];
}

function putPlainRecord({ state, id, random }: Turn): PutOp[] {
  const list = pickFrom(PLAIN_LISTS, random)!;
  const held = pickFrom<SyncedRecord>(state[list], random);
  if (held && random() < 0.6) return [put(list, { ...held, remark: id } as never)];
  const made = { ...SAMPLE_RECORDS[list], [RECORD_KEYS[list]]: id };
  if (!('student_id' in made)) return [put(list, made)];
  const child = pickFrom(state.students, random);
  return child ? [put(list, { ...made, student_id: child.student_id })] : [];
}
