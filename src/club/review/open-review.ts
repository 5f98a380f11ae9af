import { batch, computed, type Signal, signal } from '@preact/signals';
import { localDate, localDateOf } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import {
  type SavedDecision,
  saveMoveUpDecision,
  takeBackApproval,
} from '../../data/club/move-up-decision.ts';
import type { ReviewRecords } from '../../data/club/review-records.ts';
import { placementsOnHoldNext } from '../../rules/club/assess-board/asked-checks.ts';
import { hasMovedUpBy } from '../../rules/club/move-up/level-history.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { lineOfDecision } from '../../rules/club/move-up/move-up-lines.ts';
import {
  groupSince,
  isYetToMove,
  type PromotionRow,
  promotionDecisionsOf,
} from '../../rules/club/move-up/promotions.ts';
import { childrenToHearAgain } from '../../rules/club/move-up/to-hear-again.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { currentSession, suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import { huddleSummaryBasis } from '../../rules/club/sessions/session-review.ts';
import { namesById } from '../../rules/model/child-names.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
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
  readonly reasonForm: Signal<ReasonForm | null>;
  /** What was decided last, for those who can't see the row change. */
  readonly outcome = signal<string | null>(null);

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
    const asked = router.query.get('session');
    if (asked === null) return this.current.value;
    const sessions = this.data.value?.sessions ?? [];
    return sessions.find(session => session.class_session_id === asked) ?? null;
  });

  readonly review = computed(() => {
    const { data, chosen } = this;
    return data.value && chosen.value && sessionReview(data.value, chosen.value);
  });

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
    if (!data || !week || !current || !chosen) return undefined;
    return stillToDo(data, week, current, chosen, this.#onHold.value);
  });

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
    const { sessions } = this.data.value!;
    const { club, current } = this;
    return decisionText(decision, sessions, current.value!, club.start_date, this.#onHold.value);
  }

  hasMovedUpBy(decision: PromotionDecision): boolean {
    const child = this.childOf(decision.student_id);
    return child !== undefined && hasMovedUpBy(decision, child, this.data.value!.sessions);
  }

  /** What speaks for a child's move up, or spoke for it when it was decided. */
  lineOf({ student_id, decision }: Pick<PromotionRow, 'student_id' | 'decision'>) {
    const child = this.childOf(student_id);
    return decision && child
      ? lineOfDecision(child, decision, this.data.value!)
      : this.#records.value?.lines.get(student_id);
  }

  readonly #toHearAgain = computed(() => {
    const { students = [], sessions = [] } = this.data.value ?? {};
    return childrenToHearAgain(students, sessions, null);
  });

  /** Whether the result that was in doubt is still the child's last. */
  isToHearAgain(studentId: string): boolean {
    return this.#toHearAgain.value.has(studentId);
  }

  /** Whether the child could be sent to the lead teacher now. */
  isReadyToMove(studentId: string): boolean {
    const child = this.childOf(studentId);
    if (!child) return false;
    return moveUpAdvice(child, this.data.value!.assessments).state === 'READY_TO_MOVE_UP';
  }

  /** A child who is only watched needs a reason; what is known of it is filled in. */
  approve(row: PromotionRow): void {
    if (row.kind !== 'WATCH') return void this.decide(row, 'APPROVED');
    const { student_id } = row;
    const reason = this.lineOf(row)?.reason ?? '';
    this.reasonForm.value = { student_id, reason, error: null };
  }

  async decide(
    row: PromotionRow,
    decision: PromotionDecision['decision'],
    reason = '',
  ): Promise<void> {
    const current = this.current.value;
    const week = this.#week.value;
    if (!current || !week || !this.childOf(row.student_id)) return;
    await this.#save(row.student_id, () =>
      saveMoveUpDecision(
        current.class_session_id,
        {
          row,
          decision,
          reason,
          cohortStart: this.club.start_date,
          layout: SPLIT_BASE_4_TRACKS,
        },
        huddleSummaryBasis(week),
      ),
    );
  }

  /** The session of an approval that can still be taken back: no club day has come since the child moved. */
  sessionOfOpenApproval(decision: PromotionDecision): ClassSession | undefined {
    const child = this.childOf(decision.student_id);
    const { sessions } = this.data.value!;
    const session = sessions.find(held => promotionDecisionsOf(held).includes(decision));
    if (!child || !session) return undefined;
    const clubStart = this.club.start_date;
    const today = localDate();
    const place = { week: session.week_number, clubStart, day: today };
    if (!isYetToMove(child, decision, sessions, place)) return undefined;
    // A phone may lack that day's session, while the laptop has had the child in its new class.
    const since = localDateOf(groupSince(child))!;
    const hasClubMet = since < today && suggestedSessionDate(sessions, since, clubStart) <= today;
    return hasClubMet ? undefined : session;
  }

  async takeBack(approved: PromotionDecision, instead: 'REJECTED' | 'REASSESS'): Promise<void> {
    const session = this.sessionOfOpenApproval(approved);
    // The page may have been open since the day before.
    if (!session) return this.#refuse('CHILD_CHANGED', approved.student_id);
    await this.#save(approved.student_id, () =>
      takeBackApproval(session.class_session_id, approved, instead, this.club.start_date),
    );
  }

  async #save(studentId: string, change: () => Promise<SavedDecision>): Promise<void> {
    if (this.isSaving.value) return;
    this.isSaving.value = true;
    this.problem.value = null;
    try {
      await finishBeforeLock(
        change().then(saved =>
          saved.ok ? this.#showSaved(saved) : this.#refuse(saved.error, studentId),
        ),
      );
    } catch (error) {
      this.problem.value = messageOf(error);
    }
    this.isSaving.value = false;
  }

  /** At once: reading the club again takes a while on a phone. */
  async #showSaved(saved: Decided): Promise<void> {
    const { student, session, decision } = saved;
    const { class_session_id } = session;
    // Taken back, an approval leaves the child in its old class.
    const { from_group, to_group, takes_back } = decision;
    await writeAudit('PROMOTION_DECISION', student.student_id, {
      decision: decision.decision,
      from: from_group ?? takes_back ?? null,
      to: to_group ?? (takes_back ? student.current_group : null),
      class_session_id,
    });
    await this.#records.change(async shown => withDecision(shown, saved));
    batch(() => {
      this.reasonForm.value = null;
      this.outcome.value = `${this.nameOf(student.student_id)}: ${this.textOf(decision)}`;
    });
    void this.#records.read();
  }

  #refuse(refusal: Refusal, studentId: string): void {
    const name = this.nameOf(studentId);
    switch (refusal) {
      case 'NO_REASON': {
        const error = 'Write one sentence on why this child is ready.';
        const form = this.reasonForm.value;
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
