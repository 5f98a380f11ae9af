/*
 * Ties a paired phone to the lesson and shows how the link is doing. The three components share no
 * props; they meet in `screenLink`, where `LessonPhoneLink` attaches the lesson and sends its
 * status, and where the footer and the menu read the phase. Each phase other than connected or
 * lost counts as not paired.
 */
import { useLayoutEffect } from 'preact/hooks';
import { screenLink } from '../../devices/pairing/screen-link.ts';
import type { ScreenTime } from '../../rules/lessons/clocks/screen-time.ts';
import { Icon } from '../../ui/Icon.tsx';
import frame from '../frame/ScreenShell.module.css';
import styles from './LessonPhone.module.css';
import type { Lesson } from './use-lesson.ts';

interface LessonPhoneLinkProps {
  lesson: Lesson;
  eyes: ScreenTime | null;
}

/** Takes the paired phone's commands, and tells it the status after each change. Draws nothing. */
export function LessonPhoneLink({
  lesson: { shown, dispatch, status },
  eyes,
}: LessonPhoneLinkProps) {
  // Attached once per mount with the functions of the first drawing, so `dispatch` and `status`
  // must go on working after later drawings. It stands before the next effect so that the link is
  // attached when the first status goes out.
  useLayoutEffect(() => screenLink.attach({ kind: 'lesson', command: dispatch, status }), []);
  useLayoutEffect(() => {
    const now = status();
    // Without a status there is nothing to tell, and the phone hears nothing.
    if (now) screenLink.sendStatus(now);
  }, [shown?.state, shown?.content, eyes?.nudge, eyes?.remind]);
  return null;
}

/** In the footer: says nothing until a phone has been paired. */
export function LessonPhoneState({ onPair }: { onPair(): void }) {
  // The outer element stays in every phase and carries it as data, even when it has no words.
  const phase = screenLink.phaseOn('lesson');
  return (
    <div class={styles.state} data-testid="phone-state" data-phase={phase}>
      {phase === 'CONNECTED' && (
        <p class={styles.words} title="Phone connected">
          <Icon name="phone" /> Phone
        </p>
      )}
      {phase === 'LOST' && (
        <>
          <p class={styles.lost} role="status">
            <Icon name="phone" /> Phone lost. Keys still work.
          </p>
          <button
            type="button"
            class={frame.control}
            data-testid="phone-reconnect"
            onClick={onPair}
          >
            Reconnect
          </button>
        </>
      )}
    </div>
  );
}

/** In the menu. A lost phone has its button in the footer. */
export function LessonPhoneRow({ onPair }: { onPair(): void }) {
  // Connected offers to disconnect, and no phone offers to pair.
  const phase = screenLink.phaseOn('lesson');
  if (phase === 'LOST') return null;
  return (
    <div class={frame.menuRow}>
      {phase === 'CONNECTED' ? (
        <>
          <p class={styles.words}>
            <Icon name="phone" /> Phone connected
          </p>
          <button type="button" class={frame.control} onClick={() => screenLink.forget()}>
            Disconnect
          </button>
        </>
      ) : (
        <button type="button" class={frame.control} data-testid="phone-pair" onClick={onPair}>
          <Icon name="phone" /> Pair a phone
        </button>
      )}
    </div>
  );
}
