/*
 * Keeps the sessions of the signed-in club for a big screen, picks the one to show, and writes
 * changes to its run. `loadSessions` fills one `PageRecords`, and each drawing takes the session
 * from there by the address or by today's date. A change goes through `updateRun` when this device
 * leads the session, or else alters only the copy in this window. After a stored change a
 * `timeline` message is posted; the hook listens for the same kind and reads again, which keeps
 * several windows in step.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { loadBandRows } from '../../data/club/band-rows.ts';
import { fetchTeachingRules, updateRun } from '../../data/club/run-writes.ts';
import { loadClub } from '../../data/load-club.ts';
import { type BandRow, EMPTY_BAND_ROWS } from '../../rules/club/classes/band-rows.ts';
import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { TimelineActor } from '../../rules/screen/timeline-changes.ts';
import { isLedElsewhere } from '../../shell/phones/led-elsewhere.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { PageRecords } from '../../shell/use-records.ts';
import { onScreenMessage, postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { usePageVisible } from './use-page-visible.ts';

/** The class session that a big screen follows. */
export interface FollowedSession {
  readonly club: Cohort | null;
  /** One read has succeeded. */
  readonly isLoaded: boolean;
  /** The address names a session; otherwise it is today's. */
  readonly isNamed: boolean;
  /**
   * Null before the first read, when the named session is not in the list, and when none is found
   * for today.
   */
  readonly classSession: ClassSession | null;
  readonly sessions: readonly ClassSession[];
  readonly bandRows: readonly BandRow[];
  /** Nothing that an adult typed may show them to the class. */
  readonly childNames: readonly string[];
  /** Why nothing could be read so far. */
  readonly loadFailure: string | null;
  /** The last failure since then; it stays until the next change starts. */
  readonly failure: string | null;
  /**
   * True while at least one change is under way.
   */
  readonly isSaving: boolean;
  reload(): Promise<void>;
  /** Changes the session as it is stored by then, and tells the other windows. */
  change(apply: (stored: ClassSession, actor: TimelineActor) => ClassSession): Promise<void>;
}

/** Reads again at every move of any timeline, and when the window is seen again. */
export function useClassSession(): FollowedSession {
  const club = session.cohort;
  const clubId = club?.cohort_id ?? '';
  // Another club gets new records, so the former club's list goes away with the old object.
  const records = useMemo(() => new PageRecords(() => loadSessions(clubId)), [clubId]);
  const failure = useSignal<string | null>(null);
  // A count and not a flag: when the first of two overlapping changes ends, it falls from 2 to 1
  // and the screen still says that it is saving.
  const saves = useSignal(0);

  async function reload() {
    if (!clubId) return;
    await records.read();
    // Once something has been read, a failed read is told as `failure`; before that, `loadFailure`
    // carries it.
    if (records.value && records.failure !== null) failure.value = records.failure;
  }

  const isVisible = usePageVisible();
  useEffect(() => {
    // A hidden window reads only if it has nothing yet; otherwise it waits until it is seen.
    if (isVisible || !records.value) void reload();
  }, [club, isVisible]);
  useEffect(() => onScreenMessage(({ kind }) => kind === 'timeline' && void reload()), [records]);
  useEffect(() => void fetchTeachingRules().catch(() => undefined), []);

  const named = router.query.get('session');
  const { sessions = [], bandRows = EMPTY_BAND_ROWS, childNames = [] } = records.value ?? {};
  // A named session that is not found gives null and does not fall back to today's.
  const classSession =
    (named
      ? sessions.find(({ class_session_id }) => class_session_id === named)
      : todaysSession(sessions, localDate())) ?? null;

  const change: FollowedSession['change'] = async apply => {
    if (!club || !classSession) return;
    const { class_session_id } = classSession;
    const seat = session.teacher?.seat ?? null;
    // One instant serves both the rehearsal check and the actor, so the two can't disagree.
    const now = new Date();
    const actor = { config: club.config, seat, now: now.toISOString() };
    failure.value = null;
    saves.value++;
    try {
      // Stands inside the `try`, so a failure to get the device's id is shown too, and the count
      // still comes down.
      const isOwn = !isLedElsewhere(classSession, await getStore().deviceId());
      await records.change(async shown => {
        const saved = isOwn
          ? await updateRun(class_session_id, stored => apply(withoutRehearsal(stored, now), actor))
          : apply(classSession, actor);
        // A session that was deleted meanwhile leaves the screen.
        const sessions = shown.sessions.flatMap(other =>
          other.class_session_id === class_session_id ? (saved ?? []) : other,
        );
        return { ...shown, sessions };
      });
      // Posted only after the write has ended, so a window that reads on hearing it finds the
      // change.
      if (isOwn) postScreenMessage({ kind: 'timeline', class_session_id });
    } catch (error) {
      // The error is not thrown on: callers see a resolved promise and must look at `failure`.
      failure.value = messageOf(error);
    } finally {
      saves.value--;
    }
  };

  const isLoaded = records.value !== undefined;
  return {
    club,
    isLoaded,
    isNamed: Boolean(named),
    classSession,
    sessions,
    bandRows,
    childNames,
    loadFailure: isLoaded ? null : records.failure,
    failure: failure.value,
    isSaving: saves.value > 0,
    reload,
    change,
  };
}

async function loadSessions(clubId: string) {
  // If either read fails, the whole load fails.
  const [{ classSessions, students }, bandRows] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students']),
    loadBandRows(clubId),
  ]);
  const childNames = students.map(child => child.display_name);
  const now = new Date();
  const sessions = classSessions.map(each => withoutRehearsal(each, now));
  return { sessions, bandRows, childNames };
}
