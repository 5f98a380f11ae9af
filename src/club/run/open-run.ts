import { signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { makeWeekOne } from '../../data/club/first-day.ts';
import {
  type RunRecords,
  withRunSession,
  withRunSessionReadAgain,
} from '../../data/club/run-records.ts';
import { updatePlan, updateRun } from '../../data/club/run-writes.ts';
import { loadStaffMode } from '../../data/club/staff-mode.ts';
import { lessonOfPlan, withSessionLessons } from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import {
  isEditedPlan,
  withoutRun,
  withRunMoved,
  withRunTakenOver,
  withTemplatePlan,
} from '../../rules/club/run/run-changes.ts';
import { fitToTypes } from '../../rules/course/plan/block-types/block-type-effects.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { lastStartClock } from '../../rules/course/plan/plan-timing.ts';
import type { ClubTemplate } from '../../rules/course/plan/session-templates.ts';
import type { GotoTarget, TimelineRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { isLedElsewhere } from '../../shell/phones/led-elsewhere.ts';
import { session as signIn } from '../../shell/session/session.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';

/** The session that the page runs. Every change is made to the stored session and then announced. */
export class OpenRun {
  /** Why the last save failed. */
  readonly failure = signal<string | null>(null);
  /** Another device's run, with the moves that were made in this window. */
  readonly ownRun = signal<TimelineRun | null>(null);
  readonly #saves = signal(0);
  readonly #records: PageRecords<RunRecords>;

  constructor(records: PageRecords<RunRecords>) {
    this.#records = records;
  }

  get isSaving(): boolean {
    return this.#saves.value > 0;
  }

  /** Another window has changed a session; it may be this one. */
  async follow(sessionId: string): Promise<void> {
    const records = this.#records;
    const shown = records.value?.session;
    // A first read that is still under way may have passed the session already.
    if (!shown) return records.read();
    if (shown.class_session_id !== sessionId) return;
    // Where one record can't be read, a whole read either mends that or says why it can't.
    await records.readPart(withRunSessionReadAgain).catch(records.read);
  }

  /** For a part of the page that has saved the session by itself. */
  readonly announce = ({ class_session_id }: ClassSession): Promise<void> => {
    postScreenMessage({ kind: 'timeline', class_session_id });
    return this.follow(class_session_id);
  };

  async move(target: GotoTarget): Promise<void> {
    const now = new Date().toISOString();
    const seat = signIn.teacher?.seat ?? null;
    const { session, device_id } = this.#records.value ?? {};
    if (session && isLedElsewhere(session, device_id)) {
      this.ownRun.value = withRunMoved(this.inWindow(session), target, now, seat).timeline_run!;
      return;
    }
    await this.#save(stored => withRunMoved(stored, target, now, seat));
  }

  /** The session at the part to which this window alone has gone. */
  inWindow(session: ClassSession): ClassSession {
    const run = this.ownRun.value;
    const isSame = run && run.started_at === session.timeline_run?.started_at;
    return isSame ? { ...session, timeline_run: run } : session;
  }

  takeOver(): Promise<void> {
    const seat = signIn.teacher?.seat ?? null;
    return this.#save(stored =>
      withRunTakenOver(this.inWindow(stored), new Date().toISOString(), seat),
    );
  }

  /** The session becomes the club's first day. */
  async beginClub(sessionId: string): Promise<void> {
    await makeWeekOne(sessionId);
    await signIn.refreshCohort();
    postScreenMessage({ kind: 'timeline', class_session_id: sessionId });
    await this.#records.read();
  }

  clear(): Promise<void> {
    return this.#save(withoutRun);
  }

  /** An edited plan stays unless the adult has agreed to lose it; `ASK` then says so. */
  async pickTemplate(
    template: ClubTemplate,
    config: ClubConfig,
    mayLoseEdits: boolean,
  ): Promise<'ASK' | 'DONE'> {
    const shown = this.#records.value;
    const staffMode = await loadStaffMode(shown?.sessions ?? []);
    const { session, sessions } = shown ?? {};
    if (!shown || !session || !sessions) return 'DONE';
    const facts = { config, sessions };
    const basis = {
      lesson: lessonOfPlan(config, session),
      startClock: lastStartClock(sessions, session.session_date),
      staffMode,
      withLessons: (plan: LessonPlan) =>
        withSessionLessons(fitToTypes(config, plan), facts, planClassesOf(shown), session),
    };
    const mustAsk = ({ club_plan, timeline_run }: ClassSession) =>
      !mayLoseEdits && !timeline_run && isEditedPlan(club_plan, basis);
    if (mustAsk(session)) return 'ASK';

    let isEditedMeanwhile = false;
    // A run that another window has begun meanwhile is not this one's to touch.
    await this.#save(
      stored => {
        isEditedMeanwhile = mustAsk(stored);
        if (isEditedMeanwhile) return stored;
        return withTemplatePlan(stored, template, basis, new Date().toISOString());
      },
      (id, change) => updatePlan(id, change, !isTouchDevice()),
    );
    return isEditedMeanwhile ? 'ASK' : 'DONE';
  }

  async #save(
    change: (stored: ClassSession) => ClassSession,
    write: typeof updateRun = updateRun,
  ): Promise<void> {
    const class_session_id = this.#records.value?.session?.class_session_id;
    if (!class_session_id) return;
    this.#saves.value += 1;
    this.failure.value = null;
    try {
      await this.#records.change(async shown =>
        withRunSession(
          shown,
          await write(class_session_id, stored => change(withoutRehearsal(stored, new Date()))),
        ),
      );
      postScreenMessage({ kind: 'timeline', class_session_id });
    } catch (error) {
      this.failure.value = messageOf(error);
    }
    this.#saves.value -= 1;
  }
}
