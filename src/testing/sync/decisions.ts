import type { EnrollmentStatus } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import { LIST_NAMES, makeLists, recordId } from '../../rules/sync/cohort-state.ts';
import { ROLL_PARTS, type RollPart } from '../../rules/sync/merge/child-edits.ts';

/**
 * Every record of a club, and every mark, tick and setting in one that merges by a time of its own,
 * with the version that an adult gave it. What the application writes by itself is no new version:
 * the edits of a simulation set `edit`, and such writes leave it.
 */
export function versionsIn(state: StateOfClub): Map<string, string> {
  const versions = new Map<string, string>();
  const noteEach = (kind: string, entries: object = {}) => {
    for (const [key, entry] of Object.entries(entries)) {
      versions.set(`${kind} ${key}`, JSON.stringify(entry));
    }
  };
  const noteList = (kind: string, entries: readonly object[] = [], id: string) =>
    noteEach(kind, Object.fromEntries(entries.map(entry => [entry[id as never], entry])));

  for (const list of LIST_NAMES.filter(name => name !== 'students')) {
    for (const record of state[list]) {
      versions.set(`${list} ${recordId(list, record)}`, versionOf(record));
    }
  }
  for (const { class_session_id, attendance_records, blocks_done } of state.class_sessions) {
    noteList(`mark ${class_session_id}`, attendance_records, 'student_id');
    noteEach(`tick ${class_session_id}`, blocks_done);
  }
  for (const child of state.students) {
    versions.set(`age ${child.student_id}`, String(child.age_years));
    for (const part of ROLL_PARTS) {
      const version = versionOfPart(child, part);
      if (version) versions.set(`${part} ${child.student_id}`, version);
    }
  }
  const { name, config } = state.cohort;
  noteEach('club', { name, lock: config.auto_lock_min });
  noteEach('review', config.story_reviews);
  noteEach('game', (config.club_game_types as { games?: object } | undefined)?.games);
  noteList('block type', config.club_block_types?.custom, 'id');
  noteList('template', config.club_schedule_templates as object[] | undefined, 'template_id');
  return versions;
}

/** Null for a level that the application worked out, or a status that nobody has changed. */
export function versionOfPart(child: Student, part: RollPart): string | null {
  if (part === 'display_name') return child.display_name;
  if (part === 'active')
    return child.enrollment_status?.startsWith('made-') ? child.enrollment_status : null;
  const { group_assigned_at: time } = child;
  return time?.endsWith('000Z') ? null : time;
}

/** The child with this part as an adult's own version; `id` has never been used. */
export function decidedPart(child: Student, part: RollPart, id: string): Student {
  const turn = Number(id.replace(/\D/g, ''));
  if (part === 'display_name') return { ...child, display_name: id };
  if (part === 'active') return { ...child, enrollment_status: `made-${turn}` as EnrollmentStatus };
  const { group_assigned_at: time } = child;
  return time ? { ...child, group_assigned_at: `${time.slice(0, -4)}${turn + 100}Z` } : child;
}

export function versionOf(record: object): string {
  return (record as { edit?: string }).edit ?? 'as first made';
}

/** What an edit replaced: the versions that nobody may see again. */
export function overruledVersions(before: StateOfClub, after: StateOfClub): string[] {
  const versions = versionsIn(changedPart(after, before));
  return [...versionsIn(changedPart(before, after))]
    .filter(([name, version]) => versions.has(name) && versions.get(name) !== version)
    .map(([name, version]) => `${name}: ${version}`);
}

/** Most records are the very same ones, and a simulation asks thousands of times. */
function changedPart(state: StateOfClub, other: StateOfClub): StateOfClub {
  const changed = makeLists(list => {
    const same = new Set<unknown>(other[list]);
    return state[list].filter(record => !same.has(record));
  });
  return { ...state, ...changed };
}
