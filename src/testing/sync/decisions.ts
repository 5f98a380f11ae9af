import type { Student } from '../../rules/model/student.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import { LIST_NAMES, makeLists, recordId } from '../../rules/sync/cohort-state.ts';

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

  for (const list of LIST_NAMES) {
    for (const record of state[list]) {
      versions.set(`${list} ${recordId(list, record)}`, versionOf(record));
    }
  }
  for (const { class_session_id, attendance_records, blocks_done } of state.class_sessions) {
    noteList(`mark ${class_session_id}`, attendance_records, 'student_id');
    noteEach(`tick ${class_session_id}`, blocks_done);
  }
  noteEach(
    'age',
    Object.fromEntries(state.students.map(child => [child.student_id, child.age_years])),
  );
  const { name, config } = state.cohort;
  noteEach('club', { name, lock: config.auto_lock_min });
  noteEach('review', config.story_reviews);
  noteEach('game', (config.club_game_types as { games?: object } | undefined)?.games);
  noteList('block type', config.club_block_types?.custom, 'id');
  noteList('template', config.club_schedule_templates as object[] | undefined, 'template_id');
  return versions;
}

export function versionOf(record: object): string {
  // With a child's name goes all that an adult is asked about.
  if ('learner_code' in record) return (record as Student).display_name;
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
