/*
 * Holds the state behind the roster as signals and derives from it what the list and its rows
 * show. The children that were read pass through the status filter, then the search, then the
 * class filter, while the findings on each child are worked out on demand and remembered. Changes
 * to a child go through `#change`, which stores the record and puts it into the list, and
 * everything derived from the list follows. The filter signals come from the caller, so a choice
 * can outlive one `OpenRoster`.
 */
import { batch, computed, type Signal, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { updateStudent } from '../../data/club/students.ts';
import type { PatternNudge } from '../../rules/assessment/notes/nudges.ts';
import { nudgeKey } from '../../rules/club/children/next-action.ts';
import { searchRoster } from '../../rules/club/children/roster-search.ts';
import {
  applyStatusAction,
  filterByStatus,
  isNewChild,
  type StatusAction,
  type StatusFilter,
  statusCounts,
} from '../../rules/club/children/roster-status.ts';
import {
  filterByTeam,
  teamFilterOptions,
  teamInfoOfStudent,
} from '../../rules/club/classes/team-members.ts';
import { sendMoveUp } from '../../rules/club/move-up/move-up-case.ts';
import { type MoveUpMarks, rosterMoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { latestPromotionDecisions } from '../../rules/club/move-up/promotions.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import type { SavingState } from '../../ui/status/SaveState.tsx';
import { readDismissedNudges, storeDismissedNudges } from './dismissed-nudges.ts';
import { evidenceByChild } from './evidence-by-child.ts';
import { presenceFindings, readingFindings } from './row-findings.ts';
import type { RosterRecords } from './use-roster-records.ts';

export interface RosterFilter {
  status: Signal<StatusFilter>;
  /** `ALL`, `NONE` or the id of a class. */
  team: Signal<string>;
  search: Signal<string>;
}

/**
 * Each call makes new signals, so two filters share a choice only if the same object is handed to
 * both.
 */
export const newRosterFilter = (): RosterFilter => ({
  status: signal('ACTIVE'),
  team: signal('ALL'),
  search: signal(''),
});

/** The roster as this window shows it: what was read, how it is filtered, what was changed here. */
export class OpenRoster {
  readonly status: RosterFilter['status'];
  readonly team: RosterFilter['team'];
  readonly search: RosterFilter['search'];

  /**
   * `computed` runs its function only when its value is read, so these fields may name `#records`
   * although the constructor sets it later. Reading a value before that would throw. A list not
   * yet read counts as empty.
   */
  readonly children = computed(() => this.#records.list.value?.students ?? []);
  readonly teams = computed(() => this.#records.list.value?.teams ?? []);
  /** Undefined until they are read, after the children. */
  readonly evidence = computed(() => this.#records.evidence.value);
  readonly sessions = computed(() => this.#records.sessions.value?.classSessions);

  readonly notice = signal<string | null>(null);
  readonly saveError = signal<string | null>(null);
  readonly menuFor = signal<{ child: Student; button: HTMLElement } | null>(null);
  readonly movingUpId = signal<string | null>(null);
  /** The child a link came for. After an assessment the next child looks on, so no list stands behind the dialog. */
  readonly linkedId = signal<string | null>(null);

  readonly club: Cohort;
  readonly #records: RosterRecords;
  /**
   * Taken once, when the roster is made, so that all rows count from the same day. `#applyStatus`
   * asks for the date again at each change.
   */
  readonly #today = localDate();
  readonly #dismissed = signal(readDismissedNudges());
  /**
   * A count, not a flag, because saves can overlap: with two under way, the first to end leaves 1,
   * and the state still reads 'saving'.
   */
  readonly #saving = signal(0);
  readonly #hasSaved = signal(false);

  constructor(club: Cohort, records: RosterRecords, { status, team, search }: RosterFilter) {
    this.club = club;
    this.#records = records;
    this.status = status;
    this.team = team;
    this.search = search;
  }

  readonly nameOf = computed(() => namesAmong(this.children.value));
  readonly counts = computed(() => statusCounts(this.children.value));
  readonly listed = computed(() => filterByStatus(this.children.value, this.status.value));
  /**
   * Built from the children that the status filter leaves, before search and class apply. Typing a
   * name or picking a class therefore doesn't change the choices offered.
   */
  readonly classChoices = computed(() => teamFilterOptions(this.listed.value, this.teams.value));
  readonly shown = computed(() => {
    const found = searchRoster(this.listed.value, this.search.value);
    return filterByTeam(found, this.teams.value, this.team.value);
  });

  /**
   * The order decides: a save under way hides an earlier failure, and a failure outranks an
   * earlier success.
   */
  readonly saveState = computed<SavingState>(() => {
    if (this.#saving.value > 0) return 'saving';
    if (this.saveError.value) return 'failed';
    return this.#hasSaved.value ? 'saved' : 'idle';
  });

  /**
   * Looked up by id in the present list, so the dialog gets the record as last saved, and null
   * once the child is gone.
   */
  readonly movingUp = computed(
    () => this.children.value.find(child => child.student_id === this.movingUpId.value) ?? null,
  );

  /**
   * The list gives way only to the child a link came for, not to one picked in the menu. It stays
   * hidden while the evidence is on its way, and comes back if reading failed with nothing to
   * show.
   */
  readonly isListHidden = computed(
    () =>
      this.movingUp.value !== null &&
      this.movingUpId.value === this.linkedId.value &&
      // Else nothing would ever take the list's place.
      (this.evidence.value !== undefined || !this.#records.evidence.failure),
  );

  // What rows show. Each child's part is worked out when its row is first drawn, and kept.

  readonly infoOf = computed(() => {
    // Read out here so that the signal depends on the teams: new teams start a new memory. Read
    // inside the inner function, they could change while the remembered answers stayed.
    const teams = this.teams.value;
    return remembered(child => teamInfoOfStudent(child, teams));
  });

  readonly evidenceOf = computed(() => {
    const evidence = this.evidence.value;
    return evidence && evidenceByChild(evidence);
  });

  /**
   * Answers null for every child until evidence and sessions are both there. The facts of the day
   * are gathered once for all rows. New evidence, new sessions or a closed suggestion start a
   * fresh memory, so findings never mix old and new.
   */
  readonly readingOf = computed(() => {
    const evidenceOf = this.evidenceOf.value;
    const sessions = this.sessions.value;
    if (!evidenceOf || !sessions) return () => null;
    const day = {
      week: weekNumberOf(this.#today, this.club.start_date),
      dismissed: this.#dismissed.value,
      decisions: latestPromotionDecisions(sessions),
    };
    return remembered(child => readingFindings(child, evidenceOf(child.student_id), day));
  });

  /**
   * `presenceFindings` counts over all sessions once, here, and the function it returns is then
   * asked for each child.
   */
  readonly presenceOf = computed(() => {
    const sessions = this.sessions.value;
    return sessions ? remembered(presenceFindings(sessions, this.#today)) : () => null;
  });

  readonly marks = computed<MoveUpMarks>(() => {
    const evidence = this.evidence.value;
    const sessions = this.sessions.value;
    if (!evidence || !sessions) return new Map();
    return rosterMoveUpMarks(this.children.value, evidence.assessments, sessions);
  });

  isNew(child: Student): boolean {
    return isNewChild(child, this.#today, this.club.start_date);
  }

  /**
   * Both must go. If `linkedId` stayed, opening the same child from the menu later would hide the
   * list again.
   */
  closeMoveUp(): void {
    this.movingUpId.value = null;
    this.linkedId.value = null;
  }

  dismiss(child: Student, nudge: PatternNudge): void {
    // Another window may have closed some, too.
    const closed = [...this.#dismissed.value, ...readDismissedNudges()];
    // A set keeps the order of insertion, so a new key lands last, where trimming to the latest
    // keys spares it. A key that is already there keeps its place.
    const keys = new Set(closed).add(nudgeKey(child.student_id, nudge));
    this.#dismissed.value = keys;
    storeDismissedNudges(keys);
  }

  /** One save at a time, in the order chosen, each on the child as it is stored by then. */
  async changeStatus(child: Student, action: StatusAction): Promise<void> {
    this.#saving.value += 1;
    try {
      await this.#applyStatus(child, action);
      // An old error goes only when a later change ends without throwing. A refusal or a deleted
      // child counts as such an end, as each has its own notice.
      this.saveError.value = null;
    } catch (error) {
      this.saveError.value = messageOf(error);
    } finally {
      // Runs after a failure as well; otherwise the count would never return to 0 and the state
      // would read 'saving' for good.
      this.#saving.value -= 1;
    }
  }

  async #applyStatus(child: Student, action: StatusAction): Promise<void> {
    let notice = '';
    let isRefused = false;
    const today = localDate();
    // The rule is applied to the stored record, inside the change, and its outcome is carried out
    // through the two variables above. A refusal hands the record back as it was and turns its
    // message into the notice.
    const isStored = await this.#change(child, current => {
      const result = applyStatusAction(current, action, today, this.nameOf.value(current));
      isRefused = !result.ok;
      notice = result.ok ? result.notice : result.message;
      return result.ok ? result.student : current;
    });
    // `#change` has already told of the deleted child, and going on would overwrite that notice.
    if (!isStored) return;
    // Batched, so that whoever watches both signals sees them change together.
    batch(() => {
      this.notice.value = notice;
      if (!isRefused) this.#hasSaved.value = true;
    });
  }

  /** Puts a ready child on the lead teacher's list. */
  async sendMoveUp(child: Student): Promise<void> {
    const evidence = this.evidenceOf.value?.(child.student_id);
    if (!evidence) return;
    // Errors go on to the caller: unlike `changeStatus`, this touches neither `#saving` nor
    // `saveError`. The check is made again on the stored record, and a refusal leaves that record
    // as it was.
    await this.#change(child, current => {
      const sent = sendMoveUp(current, evidence);
      return sent.ok ? sent.student : current;
    });
  }

  /** Saves a change and shows the new record; false, and a list without the child, when it was deleted. */
  async #change(child: Student, change: (stored: Student) => Student): Promise<boolean> {
    let isStored = false;
    await this.#records.list.change(async ({ students, teams }) => {
      const stored = await updateStudent(child.student_id, change);
      isStored = stored !== null;
      // With `flatMap` one function serves both outcomes: a stored record takes the place of the
      // old one, and an empty array makes the deleted child vanish from the list.
      const replace = (other: Student) =>
        other.student_id === child.student_id ? (stored ?? []) : other;
      return { students: students.flatMap(replace), teams };
    });
    if (!isStored) {
      this.notice.value = `${this.nameOf.value(child)} is no longer on this device: the child was deleted.`;
    }
    return isStored;
  }
}

/**
 * Keyed by the record itself, not by its id, so a new record that replaces the old one after a
 * save is worked out afresh. A finding of null or undefined isn't kept in effect: `??` has it
 * looked for again each time.
 */
function remembered<Found>(find: (child: Student) => Found): (child: Student) => Found {
  const known = new Map<Student, Found>();
  return child => {
    const found = known.get(child) ?? find(child);
    known.set(child, found);
    return found;
  };
}
