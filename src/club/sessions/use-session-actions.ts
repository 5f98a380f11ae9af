import { useSignal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { listText } from '../../base/figure-text.ts';
import { loadClubDays } from '../../data/club/club-days.ts';
import { deleteSession } from '../../data/club/delete-session.ts';
import { createSession, finishSession } from '../../data/club/sessions.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { lessonsLeftOut } from '../../rules/club/run/passed-over.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { applySessionName, sessionLabel } from '../../rules/model/session-label.ts';
import { runBackups } from '../../shell/background/backups.ts';
import { loadIsFollowing } from '../../shell/phones/is-following.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { useAction } from '../../ui/use-action.ts';
import type { ClubDays } from '../check-in/use-club-days.ts';

const GONE = 'This session is not on this device.';

/** To be called once the session is deleted: only then does today’s plan say what it brings. */
async function loadLeftOut(deleted: ClassSession): Promise<string[]> {
  try {
    const { sessions, ...children } = await loadClubDays(deleted.cohort_id);
    return lessonsLeftOut(deleted, planClassesOf(children), sessions, localDate());
  } catch (error) {
    // The session is gone all the same.
    console.error('Could not tell which lessons nobody has had', error);
    return [];
  }
}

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
        async () => {
          const is_following = await loadIsFollowing();
          return (await createSession(club, date, { name, is_following })).session;
        },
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

    remove: (session: ClassSession) => {
      let leftOut: string[] = [];
      return attempt(
        'delete',
        async () => {
          await deleteSession(session);
          const { session_date, week_number } = session;
          await writeAudit('SESSION_DELETE', session.class_session_id, {
            session_date,
            week_number,
          });
          leftOut = await loadLeftOut(session);
          return session;
        },
        deleted => {
          const them = leftOut.length === 1 ? 'it' : 'them';
          const whatThen = leftOut[0]
            ? ` Nobody has had ${listText(leftOut)}: pick ${them} in the next session’s plan.`
            : '';
          return `The session on ${sessionLabel(deleted)} was deleted.${whatThen}`;
        },
      );
    },
  };
}

export type SessionActions = ReturnType<typeof useSessionActions>;
