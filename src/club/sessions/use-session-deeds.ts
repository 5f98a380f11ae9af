/*
 * Gives a dialog four deeds on club sessions (create, rename, end, remove) and three signals that
 * tell how the last one went. Each deed hands its work to attempt, which lets one run at a time,
 * puts it in line with the check-in's saves and turns the result into a notice or a problem. The
 * days are read again after success and failure alike.
 */
import { useSignal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { deleteSession } from '../../data/club/delete-session.ts';
import { createSession, finishSession, updateSession } from '../../data/club/sessions.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { applySessionName, sessionLabel } from '../../rules/model/session-label.ts';
import { runBackups } from '../../shell/background/backups.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import type { ClubDays } from '../check-in/club-days.ts';

const GONE = 'This session is not on this device.';

/** What the session dialog can do. One deed at a time; each tells how it went and reads the club again. */
export function useSessionDeeds(club: Cohort, days: ClubDays) {
  const isBusy = useSignal(false);
  const notice = useSignal('');
  const problem = useSignal<string | null>(null);

  /** Gives the session, or null when it failed. */
  async function attempt(
    failed: string,
    deed: () => Promise<ClassSession | null>,
    done: (session: ClassSession) => string,
  ): Promise<ClassSession | null> {
    // A second tap while a deed runs is dropped and gives null without a message. No await stands
    // between this check and the next line, so two calls cannot both pass.
    if (isBusy.value) return null;
    isBusy.value = true;
    problem.value = null;
    notice.value = '';
    try {
      // In turn with the check-in's saves: the last taps belong to the session that is ended.
      const session = await days.inTurn(deed);
      // A deed that gives null takes the same path as one that throws, so the dialog shows a
      // problem and no notice.
      if (!session) throw new Error(GONE);
      notice.value = done(session);
      return session;
    } catch (error) {
      problem.value = failed + messageOf(error);
      return null;
    } finally {
      // The anchors reload on their own, but the days are awaited: isBusy stays true, and the
      // caller waits for its session, until they are read.
      void sessionAnchors.reload();
      await days.read();
      isBusy.value = false;
    }
  }

  return {
    isBusy,
    notice,
    problem,

    create: (date: string, name: string) =>
      attempt(
        'Could not save: ',
        async () => (await createSession(club, date, { name })).session,
        made => `Created ${sessionLabel(made)}.`,
      ),

    rename: (id: string, name: string) =>
      attempt(
        'Could not save: ',
        () => updateSession(id, stored => applySessionName(stored, name)),
        renamed => `Saved ${sessionLabel(renamed)}.`,
      ),

    end: (session: ClassSession) =>
      attempt(
        '',
        async () => {
          const ended = await finishSession(session, signedIn.teacher!.teacher_id);
          // A backup starts only when a session was really ended, and the deed does not wait for
          // it.
          if (ended) runBackups(club, 'SESSION_END');
          return ended;
        },
        ended => `${sessionLabel(ended)} is done.`,
      ),

    remove: (session: ClassSession) =>
      attempt(
        'Could not delete: ',
        async () => {
          await deleteSession(session);
          const { session_date, week_number } = session;
          // Date and week go into the audit entry because the session itself is deleted by now.
          await writeAudit('SESSION_DELETE', session.class_session_id, {
            session_date,
            week_number,
          });
          return session;
        },
        deleted => `The session on ${sessionLabel(deleted)} was deleted.`,
      ),
  };
}

export type SessionDeeds = ReturnType<typeof useSessionDeeds>;
