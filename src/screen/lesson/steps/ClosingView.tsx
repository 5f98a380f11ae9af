/*
 * Ends the lesson with a string of flags, a row of celebrating mascots and a farewell in English,
 * with the Igbo below it where the lesson has one.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import type { LessonClosing } from '../../../rules/lessons/records/lesson-record.ts';
import { FitText } from '../../frame/FitText.tsx';
import { dotsClass, Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import styles from './steps.module.css';

const CLOSING_MASCOTS = ['MASCOT_UGO', 'MASCOT_ODUM', 'MASCOT_ENYI', 'MASCOT_DEZ'] as const;
const FLAG_COLOURS = ['var(--sun)', 'var(--b1)', 'var(--mark-vowel)', 'var(--b2)', 'var(--adv)'];
const FLAGS = 15;

export function ClosingView({ closing }: { closing: LessonClosing | undefined }) {
  // Without a closing of its own the lesson gets this English line and no Igbo one.
  const words = closing?.en ?? 'Well done, everyone! See you next time.';
  return (
    <div class={look.page} data-testid="lesson-closing">
      <Bunting />
      <div class={styles.friends}>
        {CLOSING_MASCOTS.map(id => (
          <span key={id} class={look.spotlight}>
            <Mascot id={id} state="CELEBRATE" size="min(20vh, 16vw)" />
          </span>
        ))}
      </div>
      <FitText class={styles.farewell}>
        <h1 class={dotsClass(words)}>{words}</h1>
        {closing && (
          <p class={look.muted}>
            <Igbo text={closing.igbo} />
          </p>
        )}
      </FitText>
    </div>
  );
}

/** Flags on a string that sags across the screen. */
function Bunting() {
  // The same curve as the string's path below, so the flags hang from it: y grows downwards, from
  // 4 at both ends to 74 at x = 800. Change one and the other must follow.
  const heightAt = (x: number) => 4 + 70 * (1 - ((x - 800) / 800) ** 2);
  return (
    <svg class={styles.bunting} viewBox="0 0 1600 160" aria-hidden="true">
      {Array.from({ length: FLAGS }, (_, flag) => {
        // Each flag is centred in its share of the width: of 15, the first is at about 53 and the
        // eighth at 800. It is 76 wide in a share of about 107, which leaves a gap.
        const x = ((flag + 0.5) * 1600) / FLAGS;
        const [left, right] = [x - 38, x + 38];
        return (
          <path
            key={flag}
            d={`M${left} ${heightAt(left)}L${right} ${heightAt(right)}L${x} ${heightAt(x) + 80}Z`}
            fill={FLAG_COLOURS[flag % FLAG_COLOURS.length]}
          />
        );
      })}
      <path d="M0 4Q800 144 1600 4" fill="none" stroke="var(--line-strong)" stroke-width="5" />
    </svg>
  );
}
