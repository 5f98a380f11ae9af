/*
 * Reports on one done session from the side of one class: attendance, blocks, notes, checks and
 * follow-ups. Each part is narrowed to this session before it is drawn, notes and follow-ups
 * through a set with its one id, marks and checks by passing the session along. Attendance and
 * Blocks then tell apart cases that would otherwise look alike, such as an absent child and a
 * session without check-in.
 */
import { type PlanRows, WHERE_LABELS } from '../../../rules/club/classes/plan-rows.ts';
import {
  noteCount,
  notesByChild,
  type SessionMarks,
  sessionMarks,
} from '../../../rules/club/figures/classes-overview.ts';
import type { ClassesContext, ClassModel } from '../../../rules/club/overview/class-model.ts';
import { followUpsOfDay } from '../../../rules/club/overview/follow-ups/follow-up.ts';
import { CHECK_KIND_LABELS, sessionChecks } from '../../../rules/club/overview/session-checks.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { WriteNotesLink } from '../../sessions/WriteNotesLink.tsx';
import { FollowUpList } from '../FollowUpList.tsx';
import shared from '../shared.module.css';
import { ChildChip } from './ChildChip.tsx';
import styles from './ClassCards.module.css';
import { ClassNotesFeed } from './ClassNotesFeed.tsx';
import { Part } from './Part.tsx';
import { whoLeads } from './who-leads.ts';

interface DoneSessionProps {
  context: ClassesContext;
  model: ClassModel;
  session: ClassSession;
  /**
   * Null makes Blocks say that the session was not planned; the other parts do not depend on it.
   */
  plan: PlanRows | null;
}

export function DoneSession({ context: { config, data }, model, session, plan }: DoneSessionProps) {
  const { roster, follow } = model;
  // notesByChild and followUpsOfDay both select by a set of session ids, so the single id is
  // wrapped once for the two of them.
  const ids = new Set([session.class_session_id]);
  // Selected by session, where the overview card selects by a range of weeks. An old session
  // therefore keeps its notes here after it has left that range.
  const notes = notesByChild(data.observations, roster, { sessions: ids });
  // The checks are listed with a child looked up by student_id and asserted to be found, so each
  // result has to belong to the roster passed in here.
  const checks = sessionChecks({ ...data, session, roster });
  return (
    <div class={styles.columns}>
      <div class={styles.column}>
        <Attendance marks={sessionMarks(session, roster, data.sessions)} model={model} />
        <Blocks plan={plan} />
      </div>
      <div class={styles.column}>
        <Part title="Class notes" figure={String(noteCount(notes))}>
          <ClassNotesFeed
            config={config}
            byChild={notes}
            roster={roster}
            sessions={data.sessions}
            empty="No class notes for this class this session."
          />
          <WriteNotesLink session={session} />
        </Part>
        <Part title="Checks" figure={String(checks.length)} data-testid="session-checks">
          {checks.length === 0 ? (
            <p class="muted">No assessments for this class this session.</p>
          ) : (
            <ul class={styles.list}>
              {checks.map(({ id: checkId, student_id, kind, result }) => (
                <li key={checkId} data-testid="session-check" data-kind={kind}>
                  <ChildChip
                    child={roster.find(child => child.student_id === student_id)!}
                    among={roster}
                  />{' '}
                  · {CHECK_KIND_LABELS[kind]}: {result}
                </li>
              ))}
            </ul>
          )}
        </Part>
        <Part title="Follow-up from this session" data-testid="session-follow-up">
          <FollowUpList
            {...followUpsOfDay(follow, ids)}
            compact
            empty="Nothing came up for this class."
          />
        </Part>
      </div>
    </div>
  );
}

function Attendance({ marks, model }: { marks: SessionMarks; model: ClassModel }) {
  const { checked_in, here, of, away, returnees } = marks;
  // Filters the roster instead of going through the ids, so names come in roster order whatever
  // the order of the ids, and an id that is not on the roster adds no name.
  const namesOf = (ids: readonly string[]) =>
    model.roster
      .filter(child => ids.includes(child.student_id))
      .map(namesAmong(model.roster))
      .join(', ');
  // Children with neither a presence nor an absence on record. They are named only when there was
  // a check-in; otherwise the line that nobody was checked in already covers them.
  const unmarked = marks.marks.filter(({ mark }) => mark === 'NONE').map(m => m.student_id);
  // Seven of nine gives "7 of 9 here", and an of of 0 gives words instead of "0 of 0". Without a
  // check-in the next line replaces either text.
  const figure = of > 0 ? `${here} of ${of} here` : 'Nobody expected';
  const count = <span data-testid="session-here">{checked_in ? figure : 'No check-in'}</span>;
  // here === of holds in two cases, so of is tested once more inside: 9 and 9 means that everyone
  // came, 0 and 0 that nobody of the class was expected.
  return (
    <Part title="Attendance" figure={count} data-testid="session-attendance">
      {!checked_in && <p class="muted">Nobody was checked in for this session.</p>}
      {checked_in && here === of && (
        <p>{of > 0 ? 'Everyone came.' : 'Nobody of this class was expected on that day.'}</p>
      )}
      {away.length > 0 && (
        <p>
          <b>Absent:</b> {namesOf(away)}
        </p>
      )}
      {checked_in && unmarked.length > 0 && (
        <p>
          <b>Not checked in:</b> {namesOf(unmarked)}
        </p>
      )}
      {returnees.length > 0 && (
        <p data-testid="session-returnees">
          <b>Returnee:</b> {namesOf(returnees)}
        </p>
      )}
    </Part>
  );
}

function Blocks({ plan }: { plan: PlanRows | null }) {
  // False without a plan and also when no block is marked done. In the second case the rows get
  // neutral bullets and no figure, since a dash on each would claim that nothing was done. With 1
  // of 5 done, one row shows a tick and four show a dash.
  const isTicked = !!plan?.done;
  return (
    <Part
      title="Blocks"
      figure={isTicked && `${plan.done} of ${plan.total} done`}
      data-testid="session-blocks"
    >
      {plan ? (
        <ol class={styles.list}>
          {plan.rows.map(row => (
            <li key={row.key} class={styles.block} data-testid="session-block" data-done={row.done}>
              {isTicked ? (
                <span role="img" aria-label={row.done ? 'Done' : 'Not done'}>
                  {row.done ? '✓' : '—'}
                </span>
              ) : (
                <span aria-hidden="true">•</span>
              )}{' '}
              <span class={styles.blockHead}>
                {row.label}{' '}
                <small class={shared.note}>
                  {WHERE_LABELS[row.where]} · {whoLeads(row)}
                </small>
              </span>
            </li>
          ))}
        </ol>
      ) : (
        <p class="muted">This session was not planned in Schedule Builder.</p>
      )}
    </Part>
  );
}
