import type { ReadonlySignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { Alert } from '../../../../ui/status/Alert.tsx';

interface PaperBoxesProps {
  label?: string;
  done?: string;
  /** A question about the marks and boxes. Each is put once: the next press takes them as they are. */
  doubt?: () => string | null;
  /** Gives what has to be mended before the next part. */
  onDone: () => string | null;
  /** What is copied from the paper outside the boxes. */
  copied?: ReadonlySignal<unknown>;
  children?: ComponentChildren;
}

/** The boxes under a part of the sheet. Enter in any of them is as good as the button. */
export function PaperBoxes(props: PaperBoxesProps) {
  const {
    label = 'Boxes on the paper',
    done = 'Done — next part',
    doubt,
    onDone,
    copied,
    children,
  } = props;
  const [problem, setProblem] = useState<string | null>(null);
  const asked = useRef<string | null>(null);
  // With any change it may be mended.
  const forgetProblem = () => setProblem(null);
  useEffect(() => copied?.subscribe(forgetProblem), [copied]);
  const ask = () => {
    const question = doubt?.() ?? null;
    if (question === null || question === asked.current) return null;
    asked.current = question;
    return question;
  };
  return (
    <form
      class="form"
      aria-label={label}
      noValidate
      onSubmit={event => {
        event.preventDefault();
        setProblem(ask() ?? onDone());
      }}
      onInput={forgetProblem}
    >
      {children}
      {problem && <Alert tone="alert">{problem}</Alert>}
      <Button type="submit" variant="primary" size="large">
        {done}
      </Button>
    </form>
  );
}
