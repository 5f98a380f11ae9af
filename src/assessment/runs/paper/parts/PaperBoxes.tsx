import type { ReadonlySignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { Alert } from '../../../../ui/status/Alert.tsx';

interface PaperBoxesProps {
  label?: string;
  done?: string;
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
    onDone,
    copied,
    children,
  } = props;
  const [problem, setProblem] = useState<string | null>(null);
  // With any change it may be mended.
  const forgetProblem = () => setProblem(null);
  useEffect(() => copied?.subscribe(forgetProblem), [copied]);
  return (
    <form
      class="form"
      aria-label={label}
      noValidate
      onSubmit={event => {
        event.preventDefault();
        setProblem(onDone());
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
