/*
 * Shows whose practice this is and how far today's minutes have come towards the goal, which never
 * exceeds the parent's limit.
 */
import type { ReadonlySignal } from '@preact/signals';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { practiceTimeText } from '../../rules/home/practice-days.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { BandMark } from '../../ui/teams/BandMark.tsx';
import styles from './GoalBox.module.css';

/**
 * Stands in only when the plan names no minutes; a 0 in the plan is kept.
 */
const USUAL_GOAL_MIN = 12;

interface GoalBoxProps {
  plan: HomePlan;
  cap: number;
  /** A signal, so that each second draws this box and nothing else. */
  minutes: ReadonlySignal<number>;
}

export function GoalBox({ plan: { level, payload }, cap, minutes }: GoalBoxProps) {
  // With 15 minutes in the plan and a cap of 10, the goal is 10.
  const goal = Math.min(payload.minutes ?? USUAL_GOAL_MIN, cap);
  // 9 of 12 minutes give 75, and 15 of 12 stop at 100. A goal of 0 is divided as 1, which avoids a
  // division by zero.
  const percent = Math.min(100, (minutes.value / Math.max(goal, 1)) * 100);
  return (
    <div class={styles.goal}>
      <p class={styles.who}>
        <BandMark band={level} />
        <span>
          <b data-testid="home-who">{payload.first_name || fullLevelName(level)}</b> · Daily goal
        </span>
      </p>
      <ProgressBar label="Daily goal" value={Math.round(percent)} class={styles.bar} />
      <p class={styles.time} data-testid="home-minutes">
        {practiceTimeText(minutes.value, goal, cap)}
      </p>
    </div>
  );
}
