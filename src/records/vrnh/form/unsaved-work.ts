import { batch, signal } from '@preact/signals';
import type { VrnhFormRecord } from '../../../rules/model/vrnh-form-record.ts';
import { NO_EDITS, type VrnhEdits } from '../../../rules/records/vrnh/form-edits.ts';
import { showSaveFailure } from '../../../shell/frame/save-failures.ts';
import { openRoute } from '../../../shell/routing/router.ts';

const works: UnsavedWork[] = [];

/**
 * A change of a finished form is signed, so another adult never finds it. A draft is not: whoever opens
 * it next takes over the answers that could not be stored.
 */
export function unsavedWorkOn({ vrnh_form_id, status }: VrnhFormRecord, adult: string) {
  const onForm = works.filter(work => work.formId === vrnh_form_id);
  const left = status === 'DRAFT' ? onForm.find(work => work.isReported) : undefined;
  let work = left ?? onForm.find(work => work.adult === adult);
  if (!work) {
    work = new UnsavedWork(vrnh_form_id, adult);
    works.push(work);
  }
  work.adult = adult;
  return work;
}

/**
 * What was typed into a form and is not stored. It outlasts the page in two cases: a draft whose save
 * failed, and a change of a finished form, which may not be stored without its reason.
 */
export class UnsavedWork {
  readonly edits = signal<VrnhEdits>(NO_EDITS);
  /** The adult asked to change the finished form. */
  readonly isRevising = signal(false);
  readonly reason = signal('');
  readonly formId: string;
  adult: string;
  #hideReport: (() => void) | null = null;

  constructor(formId: string, adult: string) {
    this.formId = formId;
    this.adult = adult;
  }

  get isReported(): boolean {
    return this.#hideReport !== null;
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
      tryAgain: () => openRoute('/vrnh/form', { id: this.formId }),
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
