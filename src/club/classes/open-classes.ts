/*
 * Holds the state behind the page for editing classes: the mode it is in, whether a change is
 * running, and the notice or error to show. The lists and counts are computed from one set of
 * records, so a new read refreshes them together. A change goes through run, which stores it, logs
 * it, reads the records again and returns to the list. A refused or failed change sets the error
 * and leaves the mode as it was.
 */
import { batch, computed, type Signal, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import type { ClassOutcome } from '../../data/club/club-classes.ts';
import { latestRealByStudent } from '../../rules/assessment/placement/latest-results.ts';
import { levelCounts } from '../../rules/assessment/placement/level-counts.ts';
import type { ClubClasses } from '../../rules/club/classes/class-change.ts';
import { childrenWithoutTeam } from '../../rules/club/classes/team-members.ts';
import { assessmentBand, placementSuggestions } from '../../rules/club/classes/team-placement.ts';
import { assessmentsOfWeek } from '../../rules/club/sessions/records-of-week.ts';
import { namesById } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { sortLiveTeams, type Team } from '../../rules/model/team.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';

export type ClassesMode =
  | { kind: 'list' }
  | { kind: 'move'; child: Student }
  /** Null makes a new class. */
  | { kind: 'edit'; team: Team | null };

/** The page "Edit classes": the club as it was last read, and the one change that is under way. */
export class OpenClasses {
  /**
   * Handed in by the caller, so whoever else holds this signal sees each change of mode and can
   * make one.
   */
  readonly mode: Signal<ClassesMode>;
  readonly isBusy = signal(false);
  /**
   * Set after a stored change, and cleared when the next change opens an editor.
   */
  readonly notice = signal<string | null>(null);
  readonly error = signal<string | null>(null);

  readonly club: Cohort;
  readonly #records: PageRecords<ClubClasses>;

  constructor(club: Cohort, records: PageRecords<ClubClasses>, mode: Signal<ClassesMode>) {
    this.club = club;
    this.mode = mode;
    this.#records = records;
  }

  /** An admin may take the right away in another window while this page is open. */
  get mayEdit(): boolean {
    // Asked anew at each access instead of being kept in a field, so it follows the session's
    // present rights.
    return session.can('teams.edit');
  }

  /** For the parts of the page that are drawn once the club is read. */
  readonly records = computed(() => this.#records.value!);
  /**
   * This and the values computed below need the first read to be done: until then there are no
   * records to take teams or students from.
   */
  readonly live = computed(() => sortLiveTeams(this.records.value.teams));
  readonly latest = computed(() => latestRealByStudent(this.records.value.assessments));

  readonly childById = computed(
    () => new Map(this.records.value.students.map(child => [child.student_id, child])),
  );
  /** By id. */
  readonly names = computed(() => namesById(this.records.value.students));
  readonly withoutClass = computed(() => {
    const { students, teams } = this.records.value;
    return childrenWithoutTeam(students, teams);
  });
  readonly suggestions = computed(() => {
    const { students, teams, assessments } = this.records.value;
    return placementSuggestions(students, teams, assessments);
  });

  /** Where the latest result would put the child. */
  suggestedLevel(child: Student): Track | null {
    // A child without a result hands undefined to the band lookup, and the return type leaves room
    // for null.
    return assessmentBand(this.latest.value.get(child.student_id));
  }

  get week(): number {
    return weekNumberOf(localDate(), this.club.start_date);
  }

  readonly counts = computed(() =>
    levelCounts(assessmentsOfWeek(this.records.value.assessments, this.week)),
  );

  /**
   * The batch lets readers see the new mode and the cleared error in one step. A notice survives a
   * switch to the list or to moving a child, and goes when an editor opens.
   */
  show(mode: ClassesMode): void {
    batch(() => {
      this.mode.value = mode;
      this.error.value = null;
      if (mode.kind === 'edit') this.notice.value = null;
    });
    window.scrollTo({ top: 0 });
  }

  /** Runs one change; a failure leaves the editor or the panel open with everything typed. */
  async run(
    change: () => Promise<ClassOutcome>,
    log: (done: Extract<ClassOutcome, { ok: true }>) => unknown = () => undefined,
  ): Promise<void> {
    // A second call while one runs is dropped, not queued, so a double click stores one change.
    if (this.isBusy.value) return;
    this.isBusy.value = true;
    this.error.value = null;
    // The store step turns a thrown error into the error text, so a failed change still gets to
    // the line that ends the busy state.
    await finishBeforeLock(this.#store(change, log));
    this.isBusy.value = false;
  }

  async #store(
    change: () => Promise<ClassOutcome>,
    log: (done: Extract<ClassOutcome, { ok: true }>) => unknown,
  ): Promise<void> {
    try {
      const outcome = await change();
      if (outcome.ok) {
        // One entry for each child whose group changed, written in turn and before the caller's
        // own log.
        for (const { student_id, from, to } of outcome.regrouped) {
          await writeAudit('GROUP_OVERRIDE', student_id, { from, to, where: 'edit classes page' });
        }
        await log(outcome);
        // Read before the switch, so that the list opens on the records just stored.
        await this.#records.read();
        this.show({ kind: 'list' });
        this.notice.value = outcome.notice;
      } else {
        // A broken rule comes back as an outcome, not as a throw. The mode stays untouched, which
        // keeps the form open.
        this.error.value = outcome.message;
      }
    } catch (error) {
      this.error.value = messageOf(error);
    }
  }
}
