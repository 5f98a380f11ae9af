/*
 * Gives a simulation its devices, each with one club's records, behind a single interface.
 * `storedDevice` goes through an encrypted store and its merge preview, while `PlainDevice` keeps
 * rows in a map and calls the merge rules directly. In `PlainDevice` both edits and merges put
 * their records through `#store`, which stamps them and notes what changed in a child. Its clock
 * starts as an empty string, so `setNow` has to give it a time before stamps and tombstones can
 * carry one.
 */
import { nextStamp, type Stamps } from '../../base/stamps.ts';
import { applyMerge, planMerge, previewMerge } from '../../data/sync/apply-merge.ts';
import { loadCohortState, TABLE_OF_LIST } from '../../data/sync/cohort-state.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { LIST_NAMES, makeLists } from '../../rules/sync/cohort-state.ts';
import { noteEdits } from '../../rules/sync/merge/child-edits.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import { purgeTombstonedChildren } from '../../rules/sync/merge/deletions.ts';
import { mergeBundle } from '../../rules/sync/merge/merge-bundle.ts';
import { RECORD_TABLES, type TableName } from '../../store/tables.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { aChild, aClub } from '../club/club.ts';
import { memoryStore } from '../memory-store.ts';

/** One of a club's devices in a simulation. */
export interface Device {
  readonly id: string;
  setNow(iso: string): void;
  state(): Promise<StateOfClub>;
  write(ops: readonly PutOp[]): Promise<unknown>;
  deleteChild(id: string): Promise<unknown>;
  deleteSession(id: string): Promise<unknown>;
  merge(bundle: SyncBundle, choices: ConflictChoices): Promise<unknown>;
}

/** What every device of a simulation has at first: three new children and a session. */
export function firstRecords(session: ClassSession): PutOp[] {
  const children = ['ada', 'obi', 'uche'].map((student_id, i) =>
    aChild({ student_id, learner_code: `ZLM-00${i + 1}` }),
  );
  // With `keepStamp` a device holds these with the stamps they came with, not its own time and id,
  // so the same list gives equal records everywhere.
  return [
    ...children.map(put => ({ table: 'students' as const, put, keepStamp: true })),
    { table: 'classSessions', put: session, keepStamp: true },
  ];
}

/** The real thing: an encrypted store, and every merge through its preview. */
export async function storedDevice(): Promise<Device> {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(aClub(), { keepStamp: true });
  return {
    id: await store.deviceId(),
    setNow,
    state: () => loadCohortState(aClub(), store),
    // An empty list does not reach the store; the promise then gives `false`.
    write: async ops => ops.length > 0 && store.write(ops),
    deleteChild: id => store.deleteStudent(id, { by_seat: null, by_roles: [] }),
    deleteSession: id => store.deleteClassSession(id),
    merge: async (bundle, choices) =>
      applyMerge(await previewMerge(aClub(), bundle, store), choices, store),
  };
}

/** The real merge over plain maps, for hundreds of runs in seconds. */
export class PlainDevice implements Device {
  readonly id: string;
  #now = '';
  /**
   * Replaced by a new array at each change, not pushed to, so that a state handed out earlier
   * stays as it was.
   */
  #tombstones: StateOfClub['tombstones'] = [];
  #sessionTombstones: StateOfClub['session_tombstones'] = [];
  /**
   * Keyed by id alone across all tables, so two records of different kinds must not share an id.
   */
  readonly #rows = new Map<string, { table: TableName; put: Stamps }>([
    ['club-1', { table: 'cohorts', put: aClub() }],
  ]);

  readonly #follows: boolean;

  constructor(id: string, follows = false) {
    this.id = id;
    this.#follows = follows;
  }

  setNow(iso: string): void {
    this.#now = iso;
  }

  async state(): Promise<StateOfClub> {
    // Sorted by id, so devices with the same records list them alike, whatever the order of their
    // writes.
    const rows = [...this.#rows.keys()].sort().map(id => this.#rows.get(id)!);
    const recordsOf = (table: TableName) =>
      rows.filter(row => row.table === table).map(row => row.put as never);
    return {
      cohort: recordsOf('cohorts')[0]!,
      tombstones: this.#tombstones,
      session_tombstones: this.#sessionTombstones,
      ...makeLists(list => recordsOf(TABLE_OF_LIST[list])),
    };
  }

  async write(ops: readonly PutOp[]): Promise<void> {
    this.#store(ops, id => this.#rows.get(id)?.put as Student | undefined);
  }

  #store(ops: readonly PutOp[], editedFrom: (id: string) => Student | undefined): void {
    for (const { table, put, keepStamp } of ops) {
      const id = idOf(table, put);
      const replaced = this.#rows.get(id)?.put.updated_at;
      // Takes in the clock, the stamp that the record came with and that of the row it replaces;
      // the last two differ when the caller worked from another copy.
      const updated_at = nextStamp(nextStamp(this.#now, put.updated_at), replaced);
      const stamps = keepStamp ? {} : { updated_at, updated_by_device: this.id };
      const stamped = { ...put, ...stamps } as Stamps;
      // Edits are noted just for a child whose write is a new version. With `keepStamp`, or when
      // there is no earlier child to compare with, the record goes in without notes.
      const before = table === 'students' && !keepStamp && editedFrom(id);
      const noted = before ? noteEdits(before, stamped as Student) : stamped;
      this.#rows.set(id, { table, put: noted });
    }
  }

  async deleteChild(student_id: string): Promise<void> {
    this.#tombstones = [...this.#tombstones, { student_id, deleted_at: this.#now }];
    const before = await this.state();
    const after = purgeTombstonedChildren(before, this.#tombstones);
    for (const list of LIST_NAMES) {
      const table = TABLE_OF_LIST[list];
      // Compared by identity: what the purge leaves alone must be the very same object, or its row
      // is dropped here.
      const gone = before[list].filter(record => !after[list].includes(record as never));
      for (const record of gone) this.#rows.delete(idOf(table, record));
    }
    // Sessions that the purge rewrote are new objects, so the loop above has dropped their rows
    // too. They are written back here, with a new stamp.
    const scrubbed = after.class_sessions.filter(put => !before.class_sessions.includes(put));
    await this.write(scrubbed.map(put => ({ table: 'classSessions', put })));
  }

  async deleteSession(class_session_id: string): Promise<void> {
    this.#rows.delete(class_session_id);
    this.#sessionTombstones = [
      ...this.#sessionTombstones,
      { class_session_id, deleted_at: this.#now },
    ];
  }

  async merge(bundle: SyncBundle, choices: ConflictChoices): Promise<void> {
    const local = await this.state();
    const isFollowing = this.#follows && bundle.kind === 'ROSTER';
    const result = mergeBundle(local, bundle, isFollowing);
    const preview = { bundle, local, result, isFollowing };
    const plan = await planMerge(preview, choices, this.#now);
    // A fresh child counts as edited from the merged child that the plan names with it, not from
    // the row held here. An operation without one has nothing to compare with, and no edits are
    // noted.
    const merged = new Map(plan.fresh.map(({ merged_child: child }) => [child?.student_id, child]));
    // Kept records hold on to the stamps they carry; the fresh ones are stamped as this device's
    // own, unless they ask otherwise.
    this.#store([...plan.keep.map(op => ({ ...op, keepStamp: true })), ...plan.fresh], id =>
      merged.get(id),
    );
    // Deletions come after the writes, so an id that is in both ends up deleted.
    for (const { id } of plan.deletes) this.#rows.delete(id);
    this.#tombstones = [...this.#tombstones, ...plan.tombstones];
    this.#sessionTombstones = [...this.#sessionTombstones, ...(plan.session_tombstones ?? [])];
  }
}

function idOf(table: TableName, record: object): string {
  return record[RECORD_TABLES[table].idField as never];
}
