/*
 * Draws the lower bar in three parts: the step back with what is said to the class, the action in
 * the middle, and the caller's controls with the step forward. It keeps no state, so the props
 * alone decide what stands there.
 */
import type { ComponentChildren } from 'preact';
import { Mascot } from '../../media/mascots/Mascot.tsx';
import { ACTION_CALLS } from '../../rules/course/lesson/screen-calls.ts';
import type { ActionKind } from '../../rules/screen/lesson/lesson-frame.ts';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { Icon } from '../../ui/Icon.tsx';
import { EyeIcon } from './EyeIcon.tsx';
import { FitText } from './FitText.tsx';
import styles from './ScreenShell.module.css';

export interface ShellFootProps {
  /** What Dez says. */
  hint?: string | null;
  /** Shown in place of the hint. */
  rest?: string | null;
  /**
   * Picks the call from `ACTION_CALLS`, shown in Igbo and in English; without it the middle stays
   * empty, but its box remains and holds the other two parts in place.
   */
  action?: ActionKind | null;
  /**
   * Without a handler its button is not drawn at all, rather than disabled; the same goes for
   * `onnext`.
   */
  onprev?: () => void;
  onnext?: () => void;
}

export function ShellFoot(props: ShellFootProps & { children: ComponentChildren }) {
  // `rest` wins: given both, only `rest` shows, and the hint comes back when `rest` is null or
  // empty.
  const { hint, rest, action, onprev, onnext, children } = props;
  return (
    <footer class={styles.foot} data-testid="shell-foot">
      <div class={styles.start}>
        {onprev && (
          <button
            type="button"
            {...EVERY_PRESS_COUNTS}
            class={styles.round}
            aria-label="Previous step"
            onClick={onprev}
          >
            <Icon name="back" />
          </button>
        )}
        {rest && (
          <p class={styles.rest} role="status" data-testid="shell-rest">
            <EyeIcon />
            <FitText as="span" class={styles.twoLines} of={rest}>
              {rest}
            </FitText>
          </p>
        )}
        {!rest && hint && (
          <p class={styles.hint} data-testid="shell-hint">
            <Mascot id="MASCOT_DEZ" size="7.5vh" />
            <FitText as="span" class={styles.twoLines} of={hint}>
              {hint}
            </FitText>
          </p>
        )}
      </div>
      <div>
        {action && (
          <p class={styles.action} data-testid="shell-action" data-action={action}>
            <b lang="ig">{ACTION_CALLS[action].igbo}</b> <span>{ACTION_CALLS[action].en}</span>
          </p>
        )}
      </div>
      <div class={styles.end}>
        {children}
        {onnext && (
          <button
            type="button"
            {...EVERY_PRESS_COUNTS}
            class={styles.round}
            aria-label="Next step"
            data-testid="shell-next"
            onClick={onnext}
          >
            <Icon name="next" />
          </button>
        )}
      </div>
    </footer>
  );
}
