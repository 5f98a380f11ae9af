/*
 * Sets, replaces or removes the parent PIN. Both buttons go through `store`, which checks the
 * input, writes it through `homeStore` and only then updates the signals that the texts are drawn
 * from. Bad input and a failed write end up in the same alert.
 */
import { useSignal } from '@preact/signals';
import { homeStore } from '../../data/home/home-store.ts';
import { isParentPin, PARENT_PIN_LENGTH } from '../../data/home/parent-pin.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';

export function ParentPinBox(props: { hasPin: boolean }) {
  // The prop gives only the starting value; later saves and removals are followed here.
  const hasPin = useSignal(props.hasPin);
  const pin = useSignal('');
  const news = useSignal<string | null>(null);
  const { run, isBusy, failure } = useAction();

  // A null `next` removes the PIN and skips the check of its form; `outcome` is the text shown on
  // success.
  function store(next: string | null, outcome: string): Promise<void> {
    // Cleared first, or the message of an earlier save could stand beside the failure of this one.
    news.value = null;
    if (next !== null && !isParentPin(next)) {
      // Rejecting inside `run` puts this message into `failure`, where a failed save is reported
      // too.
      return run(null, () => Promise.reject(new Error('The PIN must be exactly 4 digits.')));
    }
    return run('save', async () => {
      // If this throws, the lines below are skipped: the typed PIN stays in the field, and the
      // card goes on describing the PIN as it was.
      await homeStore.setParentPin(next);
      hasPin.value = next !== null;
      pin.value = '';
      news.value = outcome;
    });
  }

  return (
    <Card title="Parent PIN">
      <p>
        {hasPin.value
          ? 'The gate asks for your 4-digit PIN. If you forget it, the gate can ask a times-table question instead.'
          : 'Now the gate asks a times-table question. You can set a 4-digit PIN instead.'}
      </p>
      <form
        class="form"
        onSubmit={event => {
          event.preventDefault();
          void store(pin.value, 'Saved. The gate now asks for this PIN.');
        }}
      >
        <TextField
          label="New 4-digit PIN"
          type="password"
          inputMode="numeric"
          maxLength={PARENT_PIN_LENGTH}
          igbo={false}
          data-testid="home-pin-input"
          value={pin.value}
          onValue={typed => {
            pin.value = typed;
            // A message about the last PIN would be misleading beside a new one half typed.
            news.value = null;
          }}
        />
        <div class="row">
          <Button type="submit" variant="primary" busy={isBusy} data-testid="home-pin-save">
            Save PIN
          </Button>
          {hasPin.value && (
            <Button
              disabled={isBusy}
              data-testid="home-pin-remove"
              onClick={() =>
                store(null, 'PIN removed. The gate asks a times-table question again.')
              }
            >
              Remove the PIN
            </Button>
          )}
        </div>
      </form>
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Notice text={news.value} />
    </Card>
  );
}
