/*
 * Shows one button for each plan and hands the tapped plan itself, not just its level, to
 * `onPick`. It keeps no state, so the caller decides what a choice does and when the picker goes
 * away.
 */
import { Mascot } from '../../media/mascots/Mascot.tsx';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { BandMark } from '../../ui/teams/BandMark.tsx';
import styles from './LevelPicker.module.css';

interface LevelPickerProps {
  /**
   * The level is the list key, so two plans in here must not share one. A plan with an empty first
   * name shows its level name alone, without the dot.
   */
  plans: readonly HomePlan[];
  onPick: (plan: HomePlan) => void;
}

/** For brothers and sisters in different classes. */
export function LevelPicker({ plans, onPick }: LevelPickerProps) {
  return (
    <section class={styles.picker} data-testid="home-level-picker">
      <Mascot id="MASCOT_DEZ" pose="think_chin" size={120} />
      <h2>Who is practising?</h2>
      {plans.map(plan => (
        <button
          key={plan.level}
          type="button"
          class={styles.choice}
          data-testid="home-level-choice"
          data-track={plan.level}
          onClick={() => onPick(plan)}
        >
          <BandMark band={plan.level} />
          {[fullLevelName(plan.level), plan.payload.first_name].filter(Boolean).join(' · ')}
        </button>
      ))}
    </section>
  );
}
