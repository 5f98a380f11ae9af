import type { ClassLine } from '../../rules/print/class-lines.ts';
import type { TaskCard } from '../../rules/print/task-cards.ts';
import type { TaskHelp } from '../../rules/print/task-helps.ts';
import type { TestedChild } from '../../rules/print/test-lines.ts';
import { session } from '../../shell/session/session.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { KitSheet } from '../frame/KitSheet.tsx';
import { ClassLines, classesNote } from './ClassLines.tsx';
import styles from './ScriptSheet.module.css';

interface TaskSheetProps {
  card: TaskCard;
  plan: string;
  helps: readonly TaskHelp[];
  /** What the session's plan says beside the tasks. */
  planLines: readonly string[];
  classes: readonly ClassLine[];
  /** They tell on which form each child is tested. */
  tests: readonly TestedChild[];
}

/** One adult's page for a session without a lesson. */
export function TaskSheet({ card, plan, helps, planLines, classes, tests }: TaskSheetProps) {
  return (
    <KitSheet
      kind="club-script"
      label={`Script card ${card.adult}`}
      points={11}
      data-testid="task-card"
      data-adult={card.adult}
    >
      <div class={styles.card}>
        <header class={styles.header}>
          <h2>
            <span class={styles.adult}>{card.name}</span>
          </h2>
          <p>
            <b>{card.session}</b> · Lesson plan: {plan}
          </p>
        </header>
        <table class={styles.table}>
          <thead>
            <tr>
              <th class={styles.minutes}>Min</th>
              <th class={styles.part}>Part</th>
              <th>What you do</th>
            </tr>
          </thead>
          <tbody>
            {card.rows.map(row => (
              <tr key={row.minutes} data-testid="task-row">
                <td>{row.minutes}</td>
                <td>
                  <b>{row.name}</b>
                </td>
                <td>{row.doing}</td>
              </tr>
            ))}
          </tbody>
        </table>
        {card.tested && session.can('roster.view') && (
          <TestedChildren {...card.tested} tests={tests} />
        )}
        {helps.map(({ name, text }) => (
          <p key={name} data-testid="task-help">
            <b>{name}:</b> {text}
          </p>
        ))}
        <ClassLines classes={classes} />
        {planLines.length > 0 && (
          <p data-testid="script-plan-lines">In the plan: {planLines.join(' · ')}</p>
        )}
        <footer class={styles.foot}>
          <p data-testid="task-bring">
            Bring: placement cards and record sheets (Form A and Form B in turn), pencils, name
            tags, bottle caps, a watch that shows seconds.
          </p>
          <p>
            Minutes are a plan, not a timer. Keep this card off the big screen.
            {classesNote(classes)}
          </p>
        </footer>
      </div>
    </KitSheet>
  );
}

type TestedProps = NonNullable<TaskCard['tested']> & Pick<TaskSheetProps, 'tests'>;

function TestedChildren({ isShared, children, everyone, tests }: TestedProps) {
  const formOf = (id: string) =>
    tests.find(({ child, form }) => form && child.student_id === id)?.form;
  return (
    <div data-testid="task-children">
      <p>
        <b>{isShared ? 'You test:' : 'Children to test:'}</b>{' '}
        {isShared
          ? 'tick each child who is done.'
          : 'after the check-in, “To assess” on the laptop shares them among the adults. Mark yours here, and tick each child who is done.'}{' '}
        Testing on a device? Use the form that it names.
      </p>
      <ul class={styles.children}>
        {children.map(child => (
          <li key={child.student_id}>
            <span class="box" /> <ChildName child={child} among={everyone} withCode />{' '}
            {formOf(child.student_id)}
          </li>
        ))}
      </ul>
    </div>
  );
}
