import { useSignal } from '@preact/signals';
import { deleteSession } from '../../data/club/delete-session.ts';
import { createSession, finishSession } from '../../data/club/sessions.ts';
import { updateSession } from '../../data/club/update-session.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { applySessionName, sessionLabel } from '../../rules/model/session-label.ts';
import { runBackups } from '../../shell/background/backups.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { useAction } from '../../ui/use-action.ts';
import type { ClubDays } from '../check-in/use-club-days.ts';

const GONE = 'This session is not on this device.';

/** What the session dialog can do, one action at a time; each tells how it went and reads the club again. */
export function useSessionActions(club: Cohort, days: ClubDays) {
  const { run, isBusy, failure, clearFailure } = useAction();
  const notice = useSignal('');

  /** Gives the session, or null when it failed. */
  async function attempt(
    verb: string | null,
    action: () => Promise<ClassSession | null>,
    done: (session: ClassSession) => string,
  ): Promise<ClassSession | null> {
    let session: ClassSession | null = null;
    await run(verb, async () => {
      notice.value = '';
      try {
        // In turn with the check-in's saves: the last taps belong to the session that is ended.
        await days.change(async shown => {
          session = await action();
          if (!session) throw new Error(GONE);
          notice.value = done(session);
          return shown;
        });
      } finally {
        void sessionAnchors.reload();
        await days.read();
      }
    });
    return session;
  }

  return {
    isBusy,
    failure,
    clearFailure,
    notice,

    create: (date: string, name: string) =>
      attempt(
        'save',
        async () => (await createSession(club, date, { name })).session,
        made => `Created ${sessionLabel(made)}.`,
      ),

    rename: (id: string, name: string) =>
      attempt(
        'save',
        () => updateSession(id, stored => applySessionName(stored, name)),
        renamed => `Saved ${sessionLabel(renamed)}.`,
      ),

    end: (session: ClassSession) =>
      attempt(
        null,
        async () => {
          const ended = await finishSession(session, signedIn.teacher!.teacher_id);
          if (ended) runBackups(club, 'SESSION_END');
          return ended;
        },
        ended => `${sessionLabel(ended)} is done.`,
      ),

    remove: (session: ClassSession) =>
      attempt(
        'delete',
        async () => {
          await deleteSession(session);
          const { session_date, week_number } = session;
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

export type SessionActions = ReturnType<typeof useSessionActions>;
