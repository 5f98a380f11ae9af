/*
 * Holds the state behind the session review page and saves the decisions on moves up. The views
 * read computed values that follow from the records, the route and today's date, so a change in
 * the records reaches all of them. A decision runs from approve, perhaps by way of the reason
 * form, to decide, which saves it and then either puts the result into the records shown or
 * explains the refusal. Decisions belong to the current session, while the review part follows the
 * chosen one.
 */
import { batch, computed, type Signal, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { type SavedDecision, saveMoveUpDecision } from '../../data/club/move-up-decision.ts';
import type { ReviewRecords } from '../../data/club/review-records.ts';
import { placementsOnHoldNext } from '../../rules/club/assess-board/placements-on-hold.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import type { PromotionRow } from '../../rules/club/move-up/promotions.ts';
import { childrenToHearAgain } from '../../rules/club/move-up/to-hear-again.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import { huddleSummaryBasis } from '../../rules/club/sessions/session-review.ts';
import { namesById } from '../../rules/model/child-names.ts';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { router } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';
import { decisionText } from './decision-text.ts';
import { sessionReview } from './reviewed-session.ts';
import { stillToDo, weekInputsOf } from './still-to-do.ts';

/** Why a child is ready, as it is being written. */
export interface ReasonForm {
  student_id: string;
  reason: string;
  error: string | null;
}

/**
 * Splits the result of a save by its ok flag, so that #showSaved can count on the saved records
 * and #refuse on an error code.
 */
type Decided = Extract<SavedDecision, { ok: true }>;
type Refusal = Extract<SavedDecision, { ok: false }>['error'];

/** The session review as this window shows it: what was read and what is being decided. */
export class OpenReview {
  readonly club: Cohort;
  readonly #records: PageRecords<ReviewRecords>;
  /** Undefined until they are read. */
  readonly data = computed(() => this.#records.value?.data);

  readonly problem = signal<string | null>(null);
  readonly isSaving = signal(false);
  /**
   * Handed in by whoever creates this object, so a draft isn't tied to the object's own life.
   */
  readonly reasonForm: Signal<ReasonForm | null>;
  /** What was decided last, for those who can't see the row change. */
  readonly outcome = signal<string | null>(null);

  /**
   * The computed fields are created before this body runs. That works because they are lazy: none
   * of them reads the club or the records until someone asks for its value.
   */
  constructor(
    club: Cohort,
    records: PageRecords<ReviewRecords>,
    reasonForm: Signal<ReasonForm | null>,
  ) {
    this.club = club;
    this.reasonForm = reasonForm;
    this.#records = records;
  }

  /** The session whose week the move-ups belong to, whichever is looked at. */
  readonly current = computed(() => currentSession(this.data.value?.sessions ?? [], localDate()));

  readonly chosen = computed(() => {
    // Without a session in the address, the current one is shown. An id that matches nothing gives
    // null and not some other session.
    const asked = router.query.get('session');
    if (asked === null) return this.current.value;
    const sessions = this.data.value?.sessions ?? [];
    return sessions.find(session => session.class_session_id === asked) ?? null;
  });

  readonly review = computed(() => {
    const { data, chosen } = this;
    return data.value && chosen.value && sessionReview(data.value, chosen.value);
  });

  /**
   * Taken from the current session, not the chosen one. Both the to-do list and the summary saved
   * with a decision build on it.
   */
  readonly #week = computed(() => {
    const { data, current } = this;
    return data.value && current.value && weekInputsOf(data.value, current.value);
  });

  readonly #onHold = computed((): ReadonlySet<string> => {
    const data = this.data.value;
    return data
      ? placementsOnHoldNext({ ...data, cohort: this.club }, localDate())
      : new Set<string>();
  });

  readonly toDo = computed(() => {
    const [data, week] = [this.data.value, this.#week.value];
    const [current, chosen] = [this.current.value, this.chosen.value];
    // All four are needed, so readers get undefined until the records are read, and also when
    // either session is missing.
    if (!data || !week || !current || !chosen) return undefined;
    return stillToDo(data, week, current, chosen, this.#onHold.value);
  });

  /**
   * Before the records are read this is an empty map, so childOf finds nobody instead of failing.
   */
  readonly #children = computed(
    () => new Map(this.data.value?.students.map(child => [child.student_id, child])),
  );

  childOf(studentId: string) {
    return this.#children.value.get(studentId);
  }

  readonly #names = computed(() => namesById(this.data.value?.students ?? []));

  nameOf(studentId: string): string {
    return this.#names.value.get(studentId) ?? 'A child';
  }

  textOf(decision: PromotionDecision): string {
    // Needs the records and a current session, so call it only where a decision is already on show
    // or has just been saved.
    const { sessions } = this.data.value!;
    return decisionText(decision, sessions, this.current.value!, this.club.start_date);
  }

  /** What speaks for a child's move up. */
  lineOf(studentId: string) {
    return this.#records.value?.lines.get(studentId);
  }

  readonly #toHearAgain = computed(() => {
    const { students = [], sessions = [] } = this.data.value ?? {};
    return childrenToHearAgain(students, sessions);
  });

  /** Whether the result that was in doubt is still the child's last. */
  isToHearAgain(studentId: string): boolean {
    return this.#toHearAgain.value.has(studentId);
  }

  /** How far the child is on its way up; null for one who isn't ready. */
  stepOf(studentId: string) {
    // An unknown child gives null too, but the records themselves must have been read.
    const child = this.childOf(studentId);
    const { assessments, diagnostics } = this.data.value!;
    return child ? moveUpState(child, assessments, diagnostics).step : null;
  }

  /** A child who is only watched needs a reason; what is known of it is filled in. */
  approve(row: PromotionRow): void {
    // Kinds other than WATCH are saved at once, without a reason. The promise can be dropped
    // because decide reports a failed save through problem.
    if (row.kind !== 'WATCH') return void this.decide(row, 'APPROVED');
    const { student_id } = row;
    const reason = this.lineOf(student_id)?.reason ?? '';
    this.reasonForm.value = { student_id, reason, error: null };
  }

  async decide(
    row: PromotionRow,
    decision: PromotionDecision['decision'],
    reason = '',
  ): Promise<void> {
    // Saved with the current session, even while an older one is being looked at.
    const current = this.current.value;
    const week = this.#week.value;
    if (!current || !week || !this.childOf(row.student_id)) return;
    // Nothing is awaited between this test and setting the flag, so two quick taps can't both get
    // through.
    if (this.isSaving.value) return;
    this.isSaving.value = true;
    this.problem.value = null;
    try {
      const saving = saveMoveUpDecision(
        current.class_session_id,
        {
          row,
          decision,
          reason,
          cohortStart: this.club.start_date,
          layout: SPLIT_BASE_4_TRACKS,
        },
        huddleSummaryBasis(week),
      );
      // The promise handed over covers the save and what follows it, the audit entry and the
      // updated records included. An expected refusal goes to #refuse; only thrown errors reach
      // the catch.
      await finishBeforeLock(
        saving.then(saved =>
          saved.ok ? this.#showSaved(saved) : this.#refuse(saved.error, row.student_id),
        ),
      );
    } catch (error) {
      this.problem.value = messageOf(error);
    }
    // Reached after a save, a refusal or a caught error alike, so the buttons come back in each
    // case.
    this.isSaving.value = false;
  }

  /** At once: reading the club again takes a while on a phone. */
  async #showSaved(saved: Decided): Promise<void> {
    const { student, session, decision } = saved;
    const { class_session_id } = session;
    // The entry has the decision, both groups and the session, but not the written reason.
    await writeAudit('PROMOTION_DECISION', student.student_id, {
      decision: decision.decision,
      from: decision.from_group ?? null,
      to: decision.to_group ?? null,
      class_session_id,
    });
    // Comes before the form is cleared: the row is decided by then, so its buttons don't come back
    // for a moment. It also lets textOf find the session that now holds the decision.
    await this.#records.change(async shown => withDecision(shown, saved));
    // Both signals change together, so the views update once.
    batch(() => {
      this.reasonForm.value = null;
      this.outcome.value = `${this.nameOf(student.student_id)}: ${this.textOf(decision)}`;
    });
    // Not awaited, so the buttons are free again before the full read is done.
    void this.#records.read();
  }

  #refuse(refusal: Refusal, studentId: string): void {
    const name = this.nameOf(studentId);
    // The first two cases return because the records on show still hold. The others mean that
    // something stored has changed or gone, so they go on to read everything again.
    switch (refusal) {
      case 'NO_REASON': {
        const error = 'Write one sentence on why this child is ready.';
        const form = this.reasonForm.value;
        // The form may have been cancelled during the save, and then there is nowhere to put the
        // error. If it is still open, the new error also brings the focus back to its field.
        if (form) this.reasonForm.value = { ...form, error };
        return;
      }
      case 'NO_TEAM':
        this.problem.value = 'Place this child in a class first.';
        return;
      case 'CHILD_GONE':
        this.problem.value = `${name} is no longer on this device: the child was deleted.`;
        break;
      case 'CHILD_CHANGED':
        this.problem.value = `Nothing was saved: ${name}’s level or move up changed in the meantime.`;
        break;
      case 'SESSION_GONE':
        this.problem.value = 'This session is no longer on this device.';
        break;
    }
    void this.#records.read();
  }
}

/**
 * Returns new lists and leaves the old ones as they were. The saved child and session replace the
 * entries with the same id; one that isn't listed is not added. The lines stay as they were until
 * the next read.
 */
function withDecision(
  { data, lines }: ReviewRecords,
  { student, session }: Decided,
): ReviewRecords {
  const students = data.students.map(child =>
    child.student_id === student.student_id ? student : child,
  );
  const sessions = data.sessions.map(other =>
    other.class_session_id === session.class_session_id ? session : other,
  );
  return { data: { ...data, students, sessions }, lines };
}
