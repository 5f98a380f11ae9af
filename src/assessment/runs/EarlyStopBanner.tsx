import { type Signal, useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './EarlyStopBanner.module.css';

interface EarlyStopBannerProps {
  /** The first items are all wrong. */
  show: boolean;
  /** "The first 5 letters" */
  what: string;
  /** "End" ends the assessment; any other action leads on to easier work. */
  actionLabel: string;
  /** Where the action leads. */
  next: string;
  /** `next` is the child's level. The child looks on, so it stays out of sight. */
  isLevel?: boolean;
  /** Whether the adult has chosen to keep going, for a part that has to know. */
  isDismissed?: Signal<boolean>;
  onAction: () => void;
}

/** Suggests sparing the child the rest of a part that is too hard. */
export function EarlyStopBanner(props: EarlyStopBannerProps) {
  const { show, what, actionLabel, next, isLevel, onAction } = props;
  const own = useSignal(false);
  const { isDismissed = own } = props;
  useEffect(() => {
    if (!show) isDismissed.value = false;
  }, [show]);
  // The buttons take the focus away with them: whoever uses keys goes on where they were.
  const placeBefore = useRef<EventTarget | null>(null);
  const keepGoing = () => {
    isDismissed.value = true;
    if (placeBefore.current instanceof HTMLElement) placeBefore.current.focus();
  };

  if (!show || isDismissed.value) return null;
  const advice = actionLabel === 'End' ? 'end here' : 'move to easier work';
  return (
    <div
      role="status"
      class={styles.banner}
      data-testid="early-stop"
      onFocusIn={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) {
          placeBefore.current = relatedTarget;
        }
      }}
    >
      <p>
        {what} all wrong. Smile and {advice}
        <span hidden={isLevel}>: {next}</span>. Or keep going.
      </p>
      <div class={styles.actions}>
        <Button variant="primary" onClick={onAction}>
          {actionLabel}
        </Button>
        <Button onClick={keepGoing}>Keep going</Button>
      </div>
    </div>
  );
}
