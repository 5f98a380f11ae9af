/*
 * Draws the two cards under the grid of all classes: the blocks that a single class does, and the
 * problems found in the timelines. Both work out their lists from the timelines on each drawing
 * and keep no state. The first card stays when it is empty, to tell how such a block is made; the
 * second goes away.
 */
import { timelineProblems } from '../../../rules/course/plan/classes/class-timelines.ts';
import { whoLabel } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelines } from '../../../rules/course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { isRowDone } from '../../../rules/planning/builder/class-row.ts';
import { shortClassName } from '../../../rules/planning/builder/class-summaries.ts';
import type { PlanDay } from '../../../rules/planning/builder/plan-day.ts';
import { classBlockRows } from '../../../rules/planning/schedule-builder.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './AllClassesGrid.module.css';

interface ListProps {
  day: PlanDay;
  timelines: ClassTimelines;
}

interface ClassOnlyPartsProps extends ListProps {
  plan: LessonPlan;
  onOpen: (classKey: string, rowKey: string) => void;
}

/**
 * Expects the key of a class of this day. The timelines passed in must therefore be for the same
 * classes, or the callers would read a name from undefined.
 */
const classOf = (day: PlanDay, key: string) => day.classes.find(cls => cls.key === key)!;

export function ClassOnlyParts({ day, plan, timelines, onOpen }: ClassOnlyPartsProps) {
  // The map's own keys are passed, so every class that has a timeline is searched.
  const parts = classBlockRows(timelines, [...timelines.keys()]);
  return (
    <Card title="Blocks only one class does">
      {parts.length === 0 ? (
        <p class="muted">None yet. Open a class and use its “+ … only” button between two rows.</p>
      ) : (
        <ul class={styles.list}>
          {parts.map(({ track, row }) => {
            const cls = classOf(day, track);
            const isDone = isRowDone(day, plan, row, cls);
            // The key joins class and row, so rows of two classes can't clash even if their row
            // keys are equal.
            return (
              <li key={`${track}:${row.key}`} data-testid="grid-extra" data-done={isDone}>
                <Button size="small" onClick={() => onOpen(track, row.key)}>
                  {shortClassName(cls)}
                </Button>{' '}
                ≈ {row.start_clock} · {row.label} · {row.minutes} min · {whoLabel(row.who)}{' '}
                {isDone && <b class={styles.done}>✓ Done</b>}
                {row.problems.map(({ text }) => (
                  <span key={text} class={styles.problem}>
                    {' '}
                    · {text}
                  </span>
                ))}
              </li>
            );
          })}
        </ul>
      )}
    </Card>
  );
}

export function ToCheck({ day, timelines }: ListProps) {
  // A row with two problems comes up twice here, so the list below is keyed by position and not by
  // row.
  const problems = timelineProblems(timelines);
  if (problems.length === 0) return null;
  return (
    <Card title="To check">
      <ul class={styles.list}>
        {problems.map(({ track, row, problem }, i) => (
          <li key={i}>
            <b>{shortClassName(classOf(day, track))}</b> ≈ {row.start_clock} · {row.label}:{' '}
            {problem.text}
          </li>
        ))}
      </ul>
    </Card>
  );
}
