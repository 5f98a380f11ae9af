/*
 * Lays out an adult's page for a session that yields no lesson cards. It shares the sheet kind,
 * styles and table with ScriptSheet but has no red alert or foot; in their place comes a fixed
 * list of things to bring, which does not depend on the rows.
 */
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import type { ScriptRow } from '../../rules/course/run/adult-scripts.ts';
import type { TaskRow } from '../../rules/print/day-rows.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import styles from './ScriptSheet.module.css';
import { ScriptTable } from './ScriptTable.tsx';

interface TaskSheetProps {
  adult: ScriptAdult;
  /**
   * The plan's name as it is printed in the heading, not the plan itself.
   */
  plan: string;
  rows: readonly (ScriptRow | TaskRow)[];
}

/** One adult's page for a session without a lesson, as a club's first. */
export function TaskSheet({ adult, plan, rows }: TaskSheetProps) {
  return (
    <KitSheet
      kind="club-script"
      label={`Script card ${adult}`}
      points={10}
      data-testid="task-card"
      data-adult={adult}
    >
      <div class={styles.card}>
        <header class={styles.header}>
          <h2>
            <span class={styles.adult}>{adult}</span> Lesson plan: {plan}
          </h2>
        </header>
        <ScriptTable rows={rows} />
        <p data-testid="task-bring">
          Bring: placement cards and record sheets (Form A and Form B in turn), pencils, name tags,
          bottle caps, a watch that shows seconds.
        </p>
      </div>
    </KitSheet>
  );
}
