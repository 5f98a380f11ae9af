/*
 * Offers three ways to finish a note: save it alone, or save it with one of two checks. Asking for
 * a check only writes its type into the draft, which swaps the buttons for the question of when.
 * The answer there saves the note together with the type and the mode, and Back clears the type
 * again.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { MAX_CHILDREN } from '../../../assessment/runs/run-list/launch-run.ts';
import type { CheckType, TriggerMode } from '../../../rules/assessment/notes/observations.ts';
import {
  TRIGGER_MODE_LABELS,
  TRIGGER_TYPE_LABELS,
} from '../../../rules/assessment/notes/triggers.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { NoteStep } from './NoteStep.tsx';
import type { DraftProps } from './note-draft.ts';
import styles from './steps.module.css';
import type { NoteSaving } from './use-note-saving.ts';

interface Props extends DraftProps {
  /** Whether the plan has one for the buddies' time. */
  hasCheckIn: boolean;
  saving: NoteSaving;
}

export function SaveStep(props: Props) {
  const { draft, onEdit, saving } = props;
  // Tags and own words are optional; at least one child and a signal are not. While a save is
  // running the buttons are off, so a second tap cannot save twice.
  const isReady = draft.childIds.length > 0 && draft.signal !== null && !saving.isBusy;
  const buttons = useRef<HTMLDivElement>(null);
  // Swapping the two sets of buttons removes the one just pressed, so focus is caught by their
  // container and the new set is brought into view. The guard keeps a page that opens with an
  // unfinished note from scrolling down here.
  useLayoutEffect(() => {
    if (!isReady) return;
    focusIfLost(buttons.current);
    buttons.current?.scrollIntoView({ block: 'nearest' });
  }, [draft.check]);

  // Nothing is saved yet at this point; the draft just remembers the type.
  const ask = (check: CheckType, label: string, testid: string) => (
    <Button data-testid={testid} disabled={!isReady} onClick={() => onEdit({ check })}>
      {label}
    </Button>
  );
  return (
    <NoteStep number={3} title="Save">
      <div ref={buttons} tabIndex={-1} class={draft.check ? styles.step : styles.three}>
        {draft.check ? (
          <When {...props} type={draft.check} isReady={isReady} />
        ) : (
          <>
            <Button
              variant="primary"
              data-testid="save-note"
              disabled={!isReady}
              onClick={() => saving.save({ type: 'NONE' })}
            >
              Save to record
            </Button>
            {ask('TYPE1_TARL', 'Trigger placement', 'trigger-type1')}
            {ask('TYPE2_EGRA', 'Trigger skill check', 'trigger-type2')}
          </>
        )}
      </div>
    </NoteStep>
  );
}

function When(props: Props & { type: CheckType; isReady: boolean }) {
  const { draft, onEdit, saving, type, isReady, hasCheckIn } = props;
  // A mode that is not offered stays visible but disabled, and for the buddies' time a line below
  // says why.
  const modeButton = (mode: TriggerMode, isOffered = true, more = '') => (
    <Button
      wide
      data-testid="mode"
      data-mode={mode}
      disabled={!isReady || !isOffered}
      onClick={() => saving.save({ type, mode })}
    >
      {TRIGGER_MODE_LABELS[mode] + more}
    </Button>
  );
  return (
    <>
      <p data-testid="trigger-when">
        <b>{TRIGGER_TYPE_LABELS[type]}: when?</b>
      </p>
      {modeButton('LAUNCH_NOW', true, inARowText(draft.childIds.length))}
      {modeButton('QUEUE_FOR_BUDDY', hasCheckIn)}
      {!hasCheckIn && (
        <p class={styles.small}>
          No check-ins today: do the check after the session, or before the next one.
        </p>
      )}
      {modeButton('QUEUE_NEXT_WEEK')}
      <Button variant="quiet" icon="back" onClick={() => onEdit({ check: null })}>
        Back
      </Button>
    </>
  );
}

/**
 * The text follows the number of picked children. One child adds nothing. If the limit were 4,
 * then 4 children would give "(4 children, one after another)" and 5 would give "(first 4 one
 * after another; the rest wait in the queue)".
 */
function inARowText(count: number): string {
  if (count > MAX_CHILDREN) {
    return ` (first ${MAX_CHILDREN} one after another; the rest wait in the queue)`;
  }
  return count > 1 ? ` (${count} children, one after another)` : '';
}
