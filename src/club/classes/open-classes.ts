import { batch, computed, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { ensureTeams } from '../../data/club/teams.ts';
import {
  latestRealByStudent,
  levelCounts,
} from '../../rules/assessment/placement/latest-results.ts';
import { childrenWithoutTeam } from '../../rules/club/classes/team-members.ts';
import { placementSuggestions } from '../../rules/club/classes/team-placement.ts';
import { assessmentsOfWeek } from '../../rules/club/sessions/records-of-week.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { sortLiveTeams, type Team } from '../../rules/model/team.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { getStore } from '../../store/store.ts';
import { type ClassOutcome, type ClubClasses, readClubClasses } from './club-classes.ts';

export type ClassesMode =
  | { kind: 'list' }
  | { kind: 'move'; child: Student }
  /** Null makes a new class. */
  | { kind: 'edit'; team: Team | null };

const NOTHING: ClubClasses = { students: [], teams: [], assessments: [] };

/** The page "Edit classes": the club as it was last read, and the one change that is under way. */
export class OpenClasses {
  readonly mode = signal<ClassesMode>({ kind: 'list' });
  readonly isBusy = signal(false);
  readonly notice = signal<string | null>(null);
  readonly error = signal<string | null>(null);
  readonly mayEdit = session.can('teams.edit');

  readonly club: Cohort;
  readonly #records = signal<ClubClasses | null>(null);

  constructor(club: Cohort) {
    this.club = club;
  }

  readonly isLoaded = computed(() => this.#records.value !== null);
  readonly records = computed(() => this.#records.value ?? NOTHING);
  readonly live = computed(() => sortLiveTeams(this.records.value.teams));
  readonly latest = computed(() => latestRealByStudent(this.records.value.assessments));

  readonly childById = computed(
    () => new Map(this.records.value.students.map(child => [child.student_id, child])),
  );
  readonly withoutClass = computed(() => {
    const { students, teams } = this.records.value;
    return childrenWithoutTeam(students, teams);
  });
  readonly suggestions = computed(() => {
    const { students, teams, assessments } = this.records.value;
    return placementSuggestions(students, teams, assessments);
  });

  get week(): number {
    return weekNumberOf(localDate(), this.club.start_date);
  }
  readonly counts = computed(() =>
    levelCounts(assessmentsOfWeek(this.records.value.assessments, this.week)),
  );

  /** Gives what went wrong, or null. */
  async load(): Promise<string | null> {
    const { cohort_id } = this.club;
    try {
      await ensureTeams(cohort_id);
      this.#records.value = await readClubClasses(cohort_id, getStore());
      return null;
    } catch (error) {
      return messageOf(error);
    }
  }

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
    this.isBusy.value = true;
    this.error.value = null;
    try {
      const outcome = await change();
      if (outcome.ok) {
        for (const { student_id, from, to } of outcome.regrouped) {
          await writeAudit('GROUP_OVERRIDE', student_id, { from, to, where: 'edit classes page' });
        }
        await log(outcome);
        const problem = await this.load();
        this.show({ kind: 'list' });
        this.error.value = problem;
        this.notice.value = outcome.notice;
      } else {
        this.error.value = outcome.message;
      }
    } catch (error) {
      this.error.value = messageOf(error);
    } finally {
      this.isBusy.value = false;
    }
  }
}
