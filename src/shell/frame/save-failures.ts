import { signal } from '@preact/signals';
import { askBeforeClosing } from '../../ui/ask-before-closing.ts';

export interface SaveFailure {
  /** What was not saved, and why. The lock screen shows it too: it names no child. */
  text: string;
  tryAgain: () => unknown;
}

/** Changes that could not be stored and whose page has been left. */
export const saveFailures = signal<readonly SaveFailure[]>([]);

/** Shows a failure on every page, until the returned function is called. */
export function showSaveFailure(failure: SaveFailure): () => void {
  saveFailures.value = [...saveFailures.peek(), failure];
  const letClose = askBeforeClosing();
  return () => {
    letClose();
    saveFailures.value = saveFailures.peek().filter(other => other !== failure);
  };
}
