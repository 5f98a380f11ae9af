import { useSignal } from '@preact/signals';
import { messageOf } from '../base/message-of.ts';

/** What a button starts: a second press while it runs does nothing, and a failure becomes a line to show. */
export function useAction() {
  const isBusy = useSignal(false);
  const failure = useSignal<string | null>(null);

  /** `verb` completes "Could not …": "save". With null the error's own message is shown. */
  async function run(verb: string | null, action: () => Promise<unknown>): Promise<void> {
    if (isBusy.value) return;
    isBusy.value = true;
    failure.value = null;
    try {
      await action();
    } catch (error) {
      failure.value = verb ? `Could not ${verb}: ${messageOf(error)}` : messageOf(error);
    }
    isBusy.value = false;
  }

  const clearFailure = () => {
    failure.value = null;
  };

  return { run, clearFailure, isBusy: isBusy.value, failure: failure.value };
}
