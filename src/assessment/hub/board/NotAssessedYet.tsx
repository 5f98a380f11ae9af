/*
 * Lists the children the board reports as missing a first assessment in week 1, with a count on
 * top and a way to act on each row. The ids come from `week1_missing`; every row then looks up the
 * child's class, list and card for itself. What a row offers depends on whether the child is here,
 * whether it is on a list, and whether the adult may assess. Moves and starts go through the same
 * `open` object that the board's cards use.
 */
import { baselineListOf } from '../../../rules/assessment/queue/baseline-waves.ts';
import type { BoardSession } from '../../../rules/club/assess-board/board-session.ts';
import { teamInfoOfStudent } from '../../../rules/club/classes/team-members.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import type { Student } from '../../../rules/model/student.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session as app } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { StudentTeam } from '../../../ui/teams/StudentTeam.tsx';
import { ListSelect } from './ListSelect.tsx';
import styles from './NotAssessedYet.module.css';
import type { OpenBoard } from './open-board.ts';
import { listLabel } from './week-one-lists.ts';

interface NotAssessedYetProps {
  open: OpenBoard;
  session: BoardSession;
}

/** Week 1: whoever came and would go home without a first assessment, whichever list they are on. */
export function NotAssessedYet({ open, session }: NotAssessedYetProps) {
  // An id without a known child is dropped here, so the count in the pill always equals the number
  // of rows.
  const children = open.board.week1_missing.flatMap(id => open.childrenById.get(id) ?? []);
  return (
    <Card aria-label="Not assessed yet">
      <h2 class="row">
        Not assessed yet in week 1
        <StatusPill tone={children.length > 0 ? 'careful' : 'good'} data-testid="missing-count">
          {children.length}
        </StatusPill>
      </h2>
      {children.length === 0 ? (
        <p class="row">
          Everyone who came in week 1 has been assessed.{' '}
          {app.can('teams.edit') && (
            <LinkButton href={href('/groups')} size="small">
              Edit classes
            </LinkButton>
          )}
        </p>
      ) : (
        <>
          <p class="muted">
            Children who came in week 1 and have no finished assessment. Check before the session
            ends.
          </p>
          <ul class={styles.children}>
            {children.map(child => (
              <MissingChild key={child.student_id} open={open} session={session} child={child} />
            ))}
          </ul>
        </>
      )}
    </Card>
  );
}

function MissingChild({ open, session, child }: NotAssessedYetProps & { child: Student }) {
  const { student_id } = child;
  const name = namesAmong(open.data.students)(child);
  const { team, mentor } = teamInfoOfStudent(child, open.data.teams);
  // `baselineListOf` gives a position in `lists`, not a list. For a child on no list the lookup
  // yields undefined, which brings up the words in `place` and, if the child is here, the "Add
  // to…" choice.
  const list = session.lists[baselineListOf(session.lists, student_id)];
  const isHere = session.present.has(student_id);
  // In the second half, too, a child of the first who was not reached can be assessed from here.
  const cards = [...open.board.cards, ...open.board.ofOtherHalf];
  // The search covers both halves, but a child can still have no card at all; `action` is then
  // undefined and the row has no start button.
  const card = cards.find(one => one.student_id === student_id);
  const action = card && open.actionOf(card, card.todos[0]!);
  // Shown only without a list: a child on one sees its label here even when absent.
  const place = isHere ? 'not on a list' : 'not here today';
  return (
    <li class={styles.child} data-testid="missing-child" data-student={student_id}>
      <div class="row">
        <b data-testid="missing-name">
          <ChildName child={child} among={open.data.students} />
        </b>
        {team && <StudentTeam team={team} mentor={mentor} logoSize="1.25em" />}
        <span class="muted">{list ? listLabel(list) : place}</span>
      </div>
      {isHere && app.can('assessment.run') && (
        <div class="row">
          {!list && (
            <ListSelect
              open={open}
              studentId={student_id}
              label={`Add ${name} to a list`}
              prompt="Add to…"
            />
          )}
          {action && (
            <LinkButton {...action.link} size="small" aria-label={`${action.label}: ${name}`}>
              {action.label}
            </LinkButton>
          )}
        </div>
      )}
    </li>
  );
}
