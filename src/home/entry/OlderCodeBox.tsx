/*
 * Collects a typed code and a child's name in two local signals and passes both to the caller when
 * the form is submitted. Nothing is checked here: the caller reads the code and shows what is
 * wrong with it.
 */
import { useSignal } from '@preact/signals';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';

interface OlderCodeBoxProps {
  isSaving: boolean;
  /**
   * The result is ignored, so an async handler fits, but it has to deal with its own failures.
   */
  onSubmit: (code: string, name: string) => unknown;
}

export function OlderCodeBox({ isSaving, onSubmit }: OlderCodeBoxProps) {
  const code = useSignal('');
  const name = useSignal('');
  return (
    <Card title="2. An older code?">
      <form
        class="form"
        onSubmit={event => {
          // Without this the browser would send the form itself and load a new document.
          event.preventDefault();
          onSubmit(code.value, name.value);
        }}
      >
        <TextField
          label="The 15 letters and numbers from your teacher"
          placeholder="K7Q2M-9XAD3-TRPWZ"
          autocapitalize="characters"
          igbo={false}
          data-testid="home-code-input"
          value={code.value}
          onValue={typed => {
            code.value = typed;
          }}
        />
        <TextField
          label="Child’s first name (you can leave it empty)"
          maxLength={24}
          data-testid="home-name-input"
          value={name.value}
          onValue={typed => {
            name.value = typed;
          }}
        />
        <Button type="submit" wide disabled={isSaving} data-testid="home-start">
          Start practising
        </Button>
      </form>
    </Card>
  );
}
