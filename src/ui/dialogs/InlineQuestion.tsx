import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import { LEADS_ON } from '../buttons/double-press.ts';
import styles from './InlineQuestion.module.css';

interface InlineQuestionProps {
  /** Names the question for screen readers. */
  label: string;
  /** The verb of the action, such as "Delete". */
  confirm: string;
  testid?: string;
  confirmTestid?: string;
  cancel?: string;
  danger?: boolean;
  busy?: boolean;
  onConfirm: () => void;
  onClose: () => void;
  children: ComponentChildren;
}

/**
 * Takes the place of the button that was pressed and asks before the action, where the page around it must
 * stay in sight; elsewhere a `ConfirmDialog` asks. The focus starts on the harmless button.
 */
export function InlineQuestion(props: InlineQuestionProps) {
  const { label, confirm, cancel = 'Cancel', danger, busy, onConfirm, onClose, children } = props;
  const harmless = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => harmless.current?.focus(), []);
  return (
    <fieldset class={styles.question} aria-label={label} data-testid={props.testid}>
      <div class={styles.words}>{children}</div>
      <div class={styles.answers} {...LEADS_ON}>
        <Button ref={harmless} disabled={busy} onClick={onClose}>
          {cancel}
        </Button>
        <Button
          variant={danger ? 'danger' : 'primary'}
          busy={busy}
          data-testid={props.confirmTestid}
          onClick={onConfirm}
        >
          {confirm}
        </Button>
      </div>
    </fieldset>
  );
}
