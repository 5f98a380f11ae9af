import { useSignal } from '@preact/signals';
import { messageOf } from '../base/message-of.ts';

/** What a button starts: a second press while it runs does nothing, and a failure becomes a line to show. */
export function useAction() {
  const isBusy = useSignal(false);
  const failure = useSignal<string | null>(null);

  /** `verb` completes "Could not …": "save". */
  async function run(verb: string, action: () => Promise<unknown>): Promise<void> {
    if (isBusy.value) return;
    isBusy.value = true;
    failure.value = null;
    try {
      await action();
    } catch (error) {
      failure.value = `Could not ${verb}: ${messageOf(error)}`;
    }
    isBusy.value = false;
  }

  return { run, isBusy: isBusy.value, failure: failure.value };
}
