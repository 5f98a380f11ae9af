/*
 * Asks an adult about each pair of children that may be one child added twice. The pairs come from
 * the list of students; saying that they are two is remembered and closes the question, while the
 * other answer is given on a child's own page, reached by the links. No records are joined here.
 */
import { useSignal } from '@preact/signals';
import type { Student } from '../rules/model/student.ts';
import { Link } from '../shell/routing/Link.tsx';
import { href } from '../shell/routing/router.ts';
import { session } from '../shell/session/session.ts';
import { Button } from '../ui/buttons/Button.tsx';
import { ChildName } from '../ui/ChildName.tsx';
import { Alert } from '../ui/status/Alert.tsx';
import { forgetSameNames, openSameNames } from './same-names.ts';

/** A child whom two devices added stays two, each with results of its own: only an adult can tell. */
export function SameNames({ students }: { students: readonly Student[] }) {
  if (!session.can('roster.edit')) return null;
  // The key joins both ids, so each question keeps its own answered state when another pair leaves
  // the list.
  return (
    <>
      {openSameNames(students).map(pair => (
        <Question key={pair.map(child => child.student_id).join()} pair={pair} />
      ))}
    </>
  );
}

function Question({ pair }: { pair: readonly [Student, Student] }) {
  // Hides the question at once, since the parent works out its pairs only when it renders.
  const isAnswered = useSignal(false);
  if (isAnswered.value) return null;
  const [first, second] = pair;

  function areTwo(): void {
    // Remembered first: if this throws, the question stays open.
    forgetSameNames(pair);
    isAnswered.value = true;
  }

  return (
    <Alert
      tone="careful"
      title={`Is ${first.display_name} on the list twice?`}
      actions={<Button onClick={areTwo}>They are two children</Button>}
      data-testid="same-names"
    >
      <p>
        <ChildLink child={first} pair={pair} /> and <ChildLink child={second} pair={pair} /> were
        added on different devices. If they are one child, keep the one with more results. Open the
        other and press “Mark as alumni”: its results stay, but it leaves check-in, To assess and
        the counts.
      </p>
    </Alert>
  );
}

/**
 * Gets the whole pair, because the name stands beside that of its namesake.
 */
function ChildLink({ child, pair }: { child: Student; pair: readonly Student[] }) {
  return (
    <Link href={href('/student', { id: child.student_id })}>
      <ChildName child={child} among={pair} />
    </Link>
  );
}
