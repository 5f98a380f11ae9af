/*
 * Offers the next steps for one session column, chosen by its `kind`: a finished session links to
 * its records and its review, a day without a session can get one, and a coming session opens in
 * the Schedule Builder. Creating is the only step that writes to the club's data; it runs through
 * `useAction`, which supplies the busy state and the failure text shown under the buttons. Both
 * ways into the Schedule Builder first store this class as the one to plan.
 */
import { createSession } from '../../../data/club/sessions.ts';
import type { LessonsLink } from '../../../rules/club/classes/lesson-texts.ts';
import type { GridColumn } from '../../../rules/club/overview/session-split.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { Team } from '../../../rules/model/team.ts';
import { planClassChoice } from '../../../shell/plan-class-choice.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, markPlace, openRoute } from '../../../shell/routing/router.ts';
import { mayOpenPath } from '../../../shell/session/permissions.ts';
import { sessionAnchors } from '../../../shell/session-anchors.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useAction } from '../../../ui/use-action.ts';

interface SessionActionsProps {
  club: Cohort;
  team: Team;
  column: GridColumn;
  /**
   * Null leaves out the link to Lessons.
   */
  lessons: LessonsLink | null;
  /**
   * Called with the new session's id just before the Schedule Builder opens, and not called if the
   * adult has gone elsewhere in the meantime.
   */
  onCreated: (sessionId: string) => void;
}

/** Where an adult can go from a session; only the ways that the adult's roles open. */
export function SessionActions({ club, team, column, lessons, onCreated }: SessionActionsProps) {
  // For finished and coming sessions `key` goes into the links as the session id. A day without a
  // session has no such id yet, so creating starts from `date`.
  const { key, kind, date, status } = column;
  const action = useAction();
  // The class's id, not its level: two classes can share a level.
  const planThisClass = () => planClassChoice.write(team.team_id);

  const create = () =>
    action.run(null, async () => {
      // Marked before the first await, so that it stands for the place where the button was
      // pressed.
      const isStillHere = markPlace();
      const { session } = await createSession(club, date);
      // Comes before the check of the place, so the anchors take in the new session even when the
      // adult has moved on.
      await sessionAnchors.reload();
      // The session stays created; only the class choice, the callback and the change of page are
      // skipped, so a slow answer does not pull the adult away from another page.
      if (!isStillHere()) return;
      // Written before the route opens, so that the choice is already there when the Schedule
      // Builder reads it.
      planThisClass();
      onCreated(session.class_session_id);
      openRoute('/schedule', { session: session.class_session_id });
    });

  return (
    <>
      <div class="row">
        {kind === 'DONE' && (
          <LinkButton href={href('/sessions', { id: key })} data-testid="open-session">
            Show in Sessions
          </LinkButton>
        )}
        {kind === 'DONE' && (
          <LinkButton href={href('/huddle', { session: key })} data-testid="open-huddle">
            Open session review
          </LinkButton>
        )}
        {kind === 'NOT_CREATED' && mayOpenPath('/sessions/new') && (
          <Button
            variant="primary"
            busy={action.isBusy}
            onClick={create}
            data-testid="create-session"
          >
            Create session
          </Button>
        )}
        {kind === 'COMING' && (
          <LinkButton
            variant="primary"
            href={href('/schedule', { session: key })}
            onClick={planThisClass}
            data-testid="edit-in-builder"
          >
            {status === 'NOT_PLANNED' ? 'Plan in Schedule Builder' : 'Edit in Schedule Builder'}
          </LinkButton>
        )}
        {lessons && (
          <LinkButton href={href(lessons.path, lessons.query)} data-testid="see-in-lessons">
            See {lessons.lesson} in Lessons
          </LinkButton>
        )}
      </div>
      {action.failure && <Alert tone="alert">{action.failure}</Alert>}
    </>
  );
}
