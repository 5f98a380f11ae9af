import type { ClassLine } from '../../rules/print/class-lines.ts';
import type { TaskCard } from '../../rules/print/task-cards.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import { ClassLines, classesNote } from './ClassLines.tsx';
import styles from './ScriptSheet.module.css';

interface TaskSheetProps {
  card: TaskCard;
  plan: string;
  classes: readonly ClassLine[];
}

/** One adult's page for a session without a lesson. */
export function TaskSheet({ card, plan, classes }: TaskSheetProps) {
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
          <h2>{card.owner}</h2>
          <p>Lesson plan: {plan}</p>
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
        <ClassLines classes={classes} />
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
