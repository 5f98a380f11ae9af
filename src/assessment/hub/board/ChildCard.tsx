import type { ShownCard } from '../../../rules/club/assess-board/board-columns.ts';
import { statusWith } from '../../../rules/club/assess-board/card-action.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { session as app } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import styles from './ChildCard.module.css';
import { ListSelect } from './ListSelect.tsx';
import type { OpenBoard } from './open-board.ts';
import { StateBadge, TodoBlock } from './TodoBlock.tsx';
import { listLabel } from './week-one-lists.ts';

/** One child on the board: what is due, why, and the way into it. */
export function ChildCard({ open, card, todos, rank }: ShownCard & { open: OpenBoard }) {
  const { student_id, half, half_seat } = card;
  const child = open.childrenById.get(student_id);
  // A card whose child is not in `childrenById` still gets drawn, with the id in place of the
  // name.
  const name = child ? namesAmong(open.data.students)(child) : student_id;
  const first = todos[0]!;
  const status = statusWith(card, first);
  const { label, link } = open.actionOf(card, first);
  return (
    <article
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
        <p class={styles.note} data-testid="assess-half">
          {listLabel({ wave: half, seat: half_seat })}
        </p>
      )}
      {todos.map(todo => {
        const own = statusWith(card, todo);
        return (
          <TodoBlock
            key={todo.reason + todo.kind}
            todo={todo}
            status={own}
            isStatusShown={own === status}
          />
        );
      })}
      {app.can('assessment.run') && (
        <div class={styles.actions}>
          <LinkButton
            {...link}
            size="small"
            wide
            variant={card.slot === 'SESSION' && status !== 'DONE' ? 'primary' : 'plain'}
            aria-label={`${label}: ${name}`}
            data-testid="assess-start"
          >
            {label}
          </LinkButton>
          {half && card.status !== 'DONE' && (
            <ListSelect
              open={open}
              studentId={student_id}
              label={`Move ${name}`}
              prompt="Move to…"
            />
          )}
        </div>
      )}
    </article>
  );
}
