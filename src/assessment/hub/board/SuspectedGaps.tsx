import { childrenText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { hasOpenGap } from '../../../rules/club/move-up/closer-look.ts';
import { byChildName } from '../../../rules/model/child-names.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import type { OpenBoard } from './open-board.ts';

/** A class note that asks for no check puts nobody on the board, but its adult was told to run one. */
export function SuspectedGaps({ open: { board, data } }: { open: OpenBoard }) {
  // The short check before a move up looks at made-up words alone: it settles no gap.
  const listed = new Set(
    [...board.cards, ...board.ofOtherHalf]
      .flatMap(({ todos }) => todos)
      .filter(({ kind, reason }) => kind === 'SKILL' && reason !== 'MOVE_UP_CHECK')
      .map(todo => todo.student_id),
  );
  const notes = groupedBy(data.gapNotes, note => note.student_id);
  const children = data.students
    .filter(({ active, student_id }) => active && !listed.has(student_id))
    .filter(child => hasOpenGap(child, notes.get(child.student_id) ?? [], data.diagnostics))
    .sort(byChildName);
  if (children.length === 0) return null;
  return (
    <Fold
      title="Class notes to follow up"
      note={childrenText(children.length)}
      data-testid="assess-gaps"
    >
      <p>These notes suspect a gap but ask for no check. Press a name to read more:</p>
      <p class="row">
        {children.map(child => (
          <Link
            key={child.student_id}
            class="tap-link"
            href={href('/student/record', { id: child.student_id, type: 'NOTE' })}
          >
            <ChildName child={child} among={data.students} />
          </Link>
        ))}
      </p>
    </Fold>
  );
}
