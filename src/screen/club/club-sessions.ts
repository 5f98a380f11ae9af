import { batch, signal } from '@preact/signals';
import { withField } from '../../base/fields.ts';
import { messageOf } from '../../base/message-of.ts';
import { sameJson } from '../../base/same-json.ts';
import { serialQueue } from '../../base/serial-queue.ts';
import { updateRun } from '../../data/club/run-writes.ts';
import { loadClassSession, loadClubRecords } from '../../data/screen/club-screen-records.ts';
import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import { clubPacings } from '../../rules/course/plan/club-pacings.ts';
import { runPacing } from '../../rules/course/run/pacing.ts';
import { isTimeDrivenClubRun, retargetRun } from '../../rules/course/run/plan-run.ts';
import { applyRunAction, type TimelineRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import type { ClubScreenRecords } from '../../rules/screen/club/club-day.ts';
import { storedPlanOf } from '../../rules/screen/club/club-run.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';

/** The club's records as the big screen holds them, and its two writes: starting a run, and moving it. */
export class ClubSessions {
  /** Null until one load has succeeded. */
  readonly records = signal<ClubScreenRecords | null>(null);
  /** Why the last load failed. */
  readonly loadFailure = signal<string | null>(null);
  /** Why the last write failed. */
  readonly saveFailure = signal<string | null>(null);
  readonly isStarting = signal(false);

  readonly #clubId: string;
  readonly #inTurn = serialQueue();
  /** The session whose run could not be started: by itself, another try would only fail again and again. */
  readonly #unstartable = signal<string | null>(null);
  /** Counts reads and changes, to tell which copy of a session is the newer one. */
  #clock = 0;
  #loadedAt = 0;
  readonly #changedAt = new Map<string, number>();
  readonly #pendingWrites = new Map<string, number>();

  constructor(clubId: string) {
    this.#clubId = clubId;
  }

  readonly load = async (): Promise<void> => {
    const startedAt = ++this.#clock;
    try {
      const loaded = await loadClubRecords(this.#clubId);
      if (startedAt < this.#loadedAt) return;
      this.#loadedAt = startedAt;
      const isNewerHere = ({ class_session_id }: ClassSession) =>
        this.#isNewerHere(class_session_id, startedAt);
      const sessions = [
        ...loaded.sessions
          .filter(each => !isNewerHere(each))
          .map(each => withoutRehearsal(each, new Date())),
        ...(this.records.value?.sessions.filter(isNewerHere) ?? []),
      ];
      batch(() => {
        this.records.value = { ...loaded, sessions };
        this.loadFailure.value = null;
      });
    } catch (error) {
      if (startedAt > this.#loadedAt) this.loadFailure.value = messageOf(error);
    }
  };

  /** One session by itself is read in a moment, so that a move made elsewhere shows at once. */
  async loadSession(id: string): Promise<void> {
    const startedAt = ++this.#clock;
    // Should it fail, the full load that follows says so.
    const found = await loadClassSession(id).catch(() => null);
    if (found?.cohort_id !== this.#clubId || startedAt < this.#loadedAt) return;
    if (this.#isNewerHere(id, startedAt)) return;
    const stored = withoutRehearsal(found, new Date());
    this.#show(id, stored, startedAt);
    // The stage shows the stored run again; steered from elsewhere, nothing else would take the line away.
    if (!isTimeDrivenClubRun(stored.timeline_run)) this.saveFailure.value = null;
  }

  hasFailedToStart({ class_session_id }: ClassSession): boolean {
    return this.#unstartable.value === class_session_id;
  }

  mayStartAgain(): void {
    this.#unstartable.value = null;
  }

  /** A run that another window has started meanwhile stays. */
  async writePlanRun(
    shown: ClassSession,
    run: TimelineRun,
    config: ClubConfig,
    seat: Seat | null,
  ): Promise<void> {
    this.isStarting.value = true;
    const isSaved = await this.#write(shown, run, stored => {
      const { timeline_run: other } = withoutRehearsal(stored, new Date());
      if (!isTimeDrivenClubRun(other)) return other;
      // A plan saved meanwhile found no run to move along, and the run's blocks would replace its own.
      const newer = !sameJson(stored.club_plan, shown.club_plan) && storedPlanOf(stored, config);
      return newer ? retargetRun(run, newer, run.started_at, seat) : run;
    });
    if (!isSaved) {
      this.#unstartable.value = shown.class_session_id;
      await this.load();
    }
    this.isStarting.value = false;
  }

  /** A run that was started anew meanwhile is another run, and stays as it is. */
  async writeGoto(shown: ClassSession, segment: number, seat: Seat | null): Promise<void> {
    const at = new Date().toISOString();
    const moved = (run: TimelineRun) => {
      const pacing = runPacing(clubPacings(), run);
      return pacing ? applyRunAction(pacing, run, 'GOTO', at, seat, { block: segment }) : run;
    };
    const before = shown.timeline_run;
    const run = before && moved(before);
    if (!run || run === before) return;
    const isSaved = await this.#write(shown, run, ({ timeline_run: stored }) =>
      stored?.started_at === run.started_at ? moved(stored) : stored,
    );
    // A run whose start could not be stored either is not there to be moved.
    if (!isSaved && this.hasFailedToStart(shown)) await this.load();
  }

  /** The weekly lesson was started, and then the class was taught the season's: that one counts. */
  async noteGroups(shown: ClassSession): Promise<void> {
    const run = shown.timeline_run;
    if (!run?.of_week) return;
    const ofSeason = (started: TimelineRun) => ({ ...started, of_week: false });
    await this.#write(
      shown,
      ofSeason(run),
      ({ timeline_run: stored }) => stored && ofSeason(stored),
    );
  }

  /** Shows the run at once, and the session as it is stored when its last write is done. */
  async #write(
    shown: ClassSession,
    run: TimelineRun,
    change: (stored: ClassSession) => ClassSession['timeline_run'],
  ): Promise<boolean> {
    const id = shown.class_session_id;
    const count = (by: number) =>
      this.#pendingWrites.set(id, (this.#pendingWrites.get(id) ?? 0) + by).get(id);
    count(1);
    batch(() => {
      this.#show(id, { ...shown, timeline_run: run });
      this.saveFailure.value = null;
    });
    try {
      const stored = await finishBeforeLock(
        this.#inTurn(() => updateRun(id, now => withField(now, 'timeline_run', change(now)))),
      );
      if (count(-1) === 0 || !stored) this.#show(id, stored);
      postScreenMessage({ kind: 'timeline', class_session_id: id });
      return true;
    } catch (error) {
      count(-1);
      this.saveFailure.value = messageOf(error);
      return false;
    }
  }

  #isNewerHere(id: string, readAt: number): boolean {
    return (this.#pendingWrites.get(id) ?? 0) > 0 || (this.#changedAt.get(id) ?? 0) > readAt;
  }

  /** Null takes a deleted session off the screen. */
  #show(id: string, shown: ClassSession | null, at = ++this.#clock): void {
    const records = this.records.value;
    if (!records) return;
    this.#changedAt.set(id, at);
    const others = records.sessions.filter(({ class_session_id }) => class_session_id !== id);
    this.records.value = { ...records, sessions: shown ? [...others, shown] : others };
  }
}
