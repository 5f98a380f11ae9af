import { useEffect, useRef } from 'preact/hooks';
import type { ShownCard } from '../../../rules/club/assess-board/board-columns.ts';
import { isForAnotherDay, progressWith } from '../../../rules/club/assess-board/card-action.ts';
import { teamOfStudent } from '../../../rules/club/classes/team-members.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import { isLiveTeam } from '../../../rules/model/team.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, rewriteAddress, router } from '../../../shell/routing/router.ts';
import { session as app } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import styles from './ChildCard.module.css';
import { ListName } from './ListName.tsx';
import { ListSelect } from './ListSelect.tsx';
import type { OpenBoard } from './open-board.ts';
import { StateBadge, TodoBlock } from './TodoBlock.tsx';

const BOARD = '/assessment';

/** One child on the board: what is due, why, and the way into it. */
export function ChildCard(props: ShownCard & { open: OpenBoard }) {
  const { open, card, todos, rank, isOthers } = props;
  const { student_id, half, half_seat } = card;
  const child = open.childrenById.get(student_id);
  const name = child ? namesAmong(open.data.students)(child) : student_id;
  const first = todos[0]!;
  const { status } = progressWith(card, first);
  const { label, link } = open.actionOf(card, first);
  const lacksClass =
    status === 'DONE' &&
    child &&
    !teamOfStudent(child, open.data.teams) &&
    open.data.teams.some(isLiveTeam);
  // A child with a new level is placed again, or looked at closer, when there is time: nothing urges to it.
  const canWait = status === 'TODO' && (first.can_wait || isForAnotherDay(card, first));
  const isForNow = card.slot === 'SESSION' || (!open.board.session && first.is_first);
  const isUrged = isForNow && status !== 'DONE' && !canWait && !isOthers;
  const place = useRef<HTMLElement>(null);
  const isAskedFor = router.path === BOARD && router.query.get('student') === student_id;
  useEffect(() => {
    if (!isAskedFor) return;
    bringIntoView(place.current!);
    // Once: the card may be drawn again elsewhere on the board.
    const rest = new URLSearchParams(router.query);
    rest.delete('student');
    rewriteAddress(BOARD, rest);
    router.query = rest;
  }, [isAskedFor]);
  return (
    <article
      ref={place}
      class={styles.card}
      aria-label={name}
      data-testid="assess-card"
      data-student={student_id}
      data-rank={rank}
      data-slot={card.slot}
      data-status={status}
      data-here={String(card.here ?? '')}
    >
      <div class={styles.who}>
        <b class={styles.name} data-testid="assess-card-name">
          {child ? <ChildName child={child} among={open.data.students} /> : student_id}
        </b>
        {card.missed_last && (
          <span class={styles.missed} data-testid="assess-missed">
            missed last time
          </span>
        )}
        <StateBadge status={status} testid="assess-state" />
      </div>
      {half && half_seat && (
        <p class={styles.note}>
          <ListName open={open} list={{ wave: half, seat: half_seat }} data-testid="assess-half" />
        </p>
      )}
      {card.left_off && first.kind !== 'SKILL' && <p class={styles.note}>{card.left_off}</p>}
      {todos.map(todo => {
        const progress = progressWith(card, todo);
        return (
          <TodoBlock
            key={todo.reason + todo.kind}
            todo={todo}
            progress={progress}
            isStatusShown={progress.status === status}
            isForAnotherDay={isForAnotherDay(card, todo)}
          />
        );
      })}
      {app.can('assessment.run') && (
        <div class={styles.actions}>
          <LinkButton
            {...link}
            size="small"
            wide
            variant={isUrged ? 'primary' : 'plain'}
            aria-label={`${label}: ${name}`}
            data-testid="assess-start"
          >
            {label}
          </LinkButton>
          {lacksClass && app.can('teams.edit') && (
            <LinkButton
              size="small"
              wide
              href={href('/groups')}
              aria-label={`Put in a class: ${name}`}
            >
              Put in a class
            </LinkButton>
          )}
          {half && card.status !== 'DONE' && (
            <ListSelect
              open={open}
              studentId={student_id}
              label={`Move ${name}`}
              prompt="Move to…"
              data-testid="assess-move"
            />
          )}
        </div>
      )}
    </article>
  );
}

/** Also out of the fold of those who are not here. */
function bringIntoView(card: HTMLElement): void {
  const fold = card.closest('details');
  if (fold) fold.open = true;
  card.scrollIntoView({ block: 'center' });
}
