import { useSignal } from '@preact/signals';
import { messageOf } from '../base/message-of.ts';
import { afterPaint } from './after-paint.ts';
import { finishBeforeLock } from './finish-before-lock.ts';
import { focusIfLost } from './focus-if-lost.ts';

/** What a button starts: a second press while it runs does nothing, and a failure becomes a line to show. */
export function useAction() {
  const isBusy = useSignal(false);
  const failure = useSignal<string | null>(null);

  /** `verb` completes "Could not …": "save". With null the error's own message is shown. */
  async function run(verb: string | null, action: () => Promise<unknown>): Promise<void> {
    if (isBusy.value) return;
    const pressed = document.activeElement;
    isBusy.value = true;
    failure.value = null;
    try {
      await finishBeforeLock(action());
    } catch (error) {
      failure.value = verb ? `Could not ${verb}: ${messageOf(error)}` : messageOf(error);
    }
    isBusy.value = false;
    // A button that was disabled for the time of its work has lost the keyboard.
    if (pressed instanceof HTMLButtonElement) void afterPaint().then(() => focusIfLost(pressed));
  }

  const clearFailure = () => {
    failure.value = null;
  };

  return { run, clearFailure, isBusy: isBusy.value, failure: failure.value };
}
