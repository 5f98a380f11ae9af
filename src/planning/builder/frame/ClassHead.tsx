/*
 * Heads the planner with the class or "All classes", the length and end of the plan, the lesson
 * line and the state of saving. The timing is that of the whole plan, whichever class is chosen;
 * only the title and the lesson line depend on summary. Where the session has no plan yet, a
 * button offers to store the one shown.
 */
import type { ComponentChildren } from 'preact';
import { planStatusOf } from '../../../rules/club/sessions/session-days.ts';
import { type PlanClass, planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { planTiming } from '../../../rules/course/plan/plan-timing.ts';
import { fullLevelName, shortLevelName } from '../../../rules/model/levels.ts';
import { type ClassSummary, lessonLine } from '../../../rules/planning/builder/class-summaries.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { SavePill } from '../../../ui/status/SaveState.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import type { Planner } from '../planner.ts';
import styles from './ClassHead.module.css';

interface ClassHeadProps {
  planner: Planner;
  plan: LessonPlan;
  /** Null for all classes. */
  summary: ClassSummary | null;
  /** The Plan file menu. */
  children: ComponentChildren;
}

/** Whose plan is shown, how long it is and whether it is saved. */
export function ClassHead({ planner, plan, summary, children }: ClassHeadProps) {
  const { day } = planner;
  const { total_min, end_clock, over_min } = planTiming(plan);
  const state = planner.saveState.value;
  // May come back empty, and then no paragraph is drawn for it.
  const lessons = lessonLine(day, plan, summary);
  // A phone may only not have the laptop's plan yet, and would replace it.
  const lacksPlan =
    day.session && planStatusOf(day.session) === 'NOT_PLANNED' && !session.followsLaptop;
  // Idle draws no pill, but the status element stays so that later news is announced. "Use this
  // plan" needs idle too, so it goes away as soon as a save starts.
  return (
    <div class={styles.head} data-testid="class-head" data-plan-cover>
      <div class={styles.words}>
        <h2 data-testid="class-title">
          {summary ? (
            <ClassTitle cls={summary.cls} />
          ) : (
            `All classes · ${day.session ? 'this session' : 'this plan'}`
          )}
        </h2>
        <p>
          <b data-testid="plan-total">Planned {total_min} min</b> ·{' '}
          <span data-testid="plan-ends">ends ≈ {end_clock}</span>{' '}
          {over_min > 0 && (
            <b class={styles.over} data-testid="plan-over">
              Over by {over_min} min.
            </b>
          )}
        </p>
        <p class={styles.note}>No timer in class: the teacher moves on when the class is ready.</p>
        {lessons && (
          <p class={styles.note} data-testid="plan-lesson">
            {lessons}
          </p>
        )}
      </div>
      <div class={styles.side}>
        <span role="status" data-testid="plan-save-state" data-state={state}>
          {state === 'saved' && <StatusPill tone="good">✓ Saved on this device.</StatusPill>}
          {(state === 'saving' || state === 'failed') && <SavePill state={state} />}
        </span>
        {lacksPlan && state === 'idle' && (
          <Button variant="primary" onClick={planner.savePlan}>
            Use this plan
          </Button>
        )}
        {children}
      </div>
    </div>
  );
}

function ClassTitle({ cls }: { cls: PlanClass }) {
  const { name, level } = cls;
  // The level is added only where the name doesn't already give it: a class named exactly like its
  // full level name gets no addition, while one with a name of its own gets the short level, with
  // the full one as its title. Mentors get none, and neither does a class without a name.
  const needsLevel = name && level !== 'MENTOR' && name !== fullLevelName(level);
  return (
    <>
      {planClassName(cls)}
      {needsLevel && <span title={fullLevelName(level)}> · {shortLevelName(level)}</span>}
    </>
  );
}
