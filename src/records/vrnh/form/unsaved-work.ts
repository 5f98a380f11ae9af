import { batch, signal } from '@preact/signals';
import { NO_EDITS, type VrnhEdits } from '../../../rules/records/vrnh/form-edits.ts';
import { showSaveFailure } from '../../../shell/frame/save-failures.ts';
import { openRoute } from '../../../shell/routing/router.ts';

const byForm = new Map<string, UnsavedWork>();

export function unsavedWorkOn(formId: string): UnsavedWork {
  const work = byForm.get(formId) ?? new UnsavedWork(formId);
  byForm.set(formId, work);
  return work;
}

/**
 * What was typed into a form and is not stored. It outlasts the page in two cases: a draft whose save
 * failed, and a change of a finished form at a lock, which may not be stored without its reason.
 */
export class UnsavedWork {
  readonly edits = signal<VrnhEdits>(NO_EDITS);
  /** The adult asked to change the finished form. */
  readonly isRevising = signal(false);
  readonly reason = signal('');
  readonly #formId: string;
  #hideReport: (() => void) | null = null;

  constructor(formId: string) {
    this.#formId = formId;
  }

  /** Ends a change of a finished form; `left` is what stays to be saved. */
  reset(left: VrnhEdits = NO_EDITS): void {
    batch(() => {
      this.edits.value = left;
      this.isRevising.value = false;
      this.reason.value = '';
    });
  }

  /** Says above every page that the form was left unsaved; trying again opens it. */
  report(failure: string): void {
    this.withdrawReport();
    this.#hideReport = showSaveFailure({
      text: `A VRNH form was left with unsaved answers, which this window still holds. ${failure}`,
      tryAgain: () => openRoute('/vrnh/form', { id: this.#formId }),
    });
  }

  /** False when there was none. */
  withdrawReport(): boolean {
    const hide = this.#hideReport;
    this.#hideReport = null;
    hide?.();
    return hide !== null;
  }
}
