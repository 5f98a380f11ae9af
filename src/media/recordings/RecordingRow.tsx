/*
 * Draws one item with its status, its message and the buttons that fit its step. The step isn't
 * stored here: it is worked out on each render from the shared `busy` and `confirm`, so a button
 * only has to call into `recordings` or set `confirm`, and the row follows. Each of those two
 * holds a single path, so no two items are asking, or being captured, at the same time.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { isShipped } from '../../content/media/shipped-clips.ts';
import type { VoiceClip } from '../../data/media/voice-store.ts';
import type { RecordingItem } from '../../rules/media/recordings/recording-items.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import type { CapturePhase, OpenRecordings } from './open-recordings.ts';
import styles from './RecordingRow.module.css';

interface RecordingRowProps {
  item: RecordingItem;
  recordings: OpenRecordings;
}

type Step = CapturePhase | 'asking' | 'idle';

export function RecordingRow({ item, recordings }: RecordingRowProps) {
  const { kind, path, say, hint, asIn } = item;
  const clip = recordings.saved.value.get(path);
  // The whole list shares one message, so a row shows it only when it carries the row's own path.
  const message = recordings.message.value?.path === path ? recordings.message.value : null;
  const step = stepOf(path, recordings);

  return (
    <li
      class={styles.item}
      data-testid="rec-item"
      data-path={path}
      data-live={step === 'recording' ? '' : undefined}
    >
      <span class={classNames('kid-text', styles.say)} lang={kind === 'IGBO' ? 'ig' : undefined}>
        {say}
        {asIn && <span class={styles.asIn}> as in {asIn}</span>}
      </span>
      <span class={styles.hint}>{hint}</span>
      <StatusPill class={styles.status} tone={clip && 'good'} data-testid="rec-status">
        {statusText(path, clip)}
      </StatusPill>
      <div role="status" class={styles.message}>
        {message && (
          <p data-testid="rec-message" class={message.bad ? styles.bad : styles.good}>
            {message.text}
          </p>
        )}
      </div>
      <Actions item={item} recordings={recordings} step={step} isRecorded={clip !== undefined} />
    </li>
  );
}

function Actions(props: RecordingRowProps & { step: Step; isRecorded: boolean }) {
  const { item, recordings, step, isRecorded } = props;
  // True while any item is in hand, not just this one: nothing else can be recorded, played or
  // removed during a capture.
  const isBusy = recordings.busy.value !== null;

  // Each step takes the pressed button away; the keyboard goes on from the harmless one of the next.
  const next = useRef<HTMLButtonElement>(null);
  const shownStep = useRef(step);
  // A layout effect runs when `next` already points at the new step's button. The comparison with
  // the step drawn before keeps a row that merely appears from taking the focus.
  useLayoutEffect(() => {
    if (shownStep.current !== step) focusIfLost(next.current);
    shownStep.current = step;
  }, [step]);

  // Null withdraws the question. Asking about another item replaces the path and so withdraws this
  // one's too.
  const ask = (path: string | null) => {
    recordings.confirm.value = path;
  };

  // The blocks returned for asking, recording and idle have different keys, so Preact builds new
  // buttons instead of reusing the old ones. Without the keys, the button just pressed could turn
  // into another one under the same finger.
  if (step === 'asking') {
    return (
      <div key="asking" class={styles.actions}>
        <Button
          variant="danger"
          data-testid="rec-remove-yes"
          onClick={() => recordings.remove(item.path)}
        >
          Yes, remove
        </Button>
        <Button ref={next} data-testid="rec-remove-cancel" onClick={() => ask(null)}>
          Cancel
        </Button>
      </div>
    );
  }
  // The phases 'opening' and 'saving' pass this by: they keep the idle buttons, all disabled, and
  // the first one reads "Wait…" or "Saving…".
  if (step === 'recording') {
    return (
      <div key="recording" class={styles.actions}>
        <Button
          ref={next}
          variant="danger"
          icon="stop"
          data-testid="rec-stop"
          onClick={() => recordings.stop()}
        >
          Stop
        </Button>
      </div>
    );
  }

  const verb = isRecorded ? 'Record again' : 'Record';
  // Every row has the same buttons, so the labels for screen readers name the item too: "Record:
  // s" before there is a recording, "Record again: s" after.
  const name = item.asIn ? `${item.say} as in ${item.asIn}` : item.say;
  return (
    <div key="idle" class={styles.actions}>
      <Button
        ref={next}
        data-testid="rec-record"
        aria-label={`${verb}: ${name}`}
        icon={isRecorded ? undefined : 'microphone'}
        disabled={isBusy}
        onClick={() => recordings.record(item)}
      >
        {{ opening: 'Wait…', saving: 'Saving…', idle: verb }[step]}
      </Button>
      <Button
        data-testid="rec-play"
        aria-label={`Play: ${name}`}
        disabled={isBusy}
        onClick={() => recordings.play(item.path)}
      >
        Play
      </Button>
      {isRecorded && (
        <Button
          variant="quiet"
          data-testid="rec-remove"
          aria-label={`Remove my recording: ${name}`}
          disabled={isBusy}
          onClick={() => ask(item.path)}
        >
          Remove
        </Button>
      )}
    </div>
  );
}

/**
 * An open question goes before a capture of the same path. While another item is captured this row
 * is 'idle', though its buttons are disabled.
 */
function stepOf(path: string, { busy, confirm }: OpenRecordings): Step {
  if (confirm.value === path) return 'asking';
  return busy.value?.path === path ? busy.value.phase : 'idle';
}

/**
 * The device's own recording goes before the built-in voice. A clip of 0.46 seconds reads "Your
 * recording · 0.5 s".
 */
function statusText(path: string, clip: VoiceClip | undefined): string {
  if (clip) return `Your recording · ${clip.seconds.toFixed(1)} s`;
  return isShipped(path) ? 'Built-in voice' : 'No built-in voice';
}
