import { batch, signal } from '@preact/signals';
import { localDate, nowIso } from '../../../base/dates.ts';
import { messageOf } from '../../../base/message-of.ts';
import { updateVrnhForm, type VrnhFormInContext } from '../../../data/records/vrnh-forms.ts';
import type { VrnhFormRecord, VrnhFormType } from '../../../rules/model/vrnh-form-record.ts';
import {
  finishVrnhForm,
  reviseVrnhForm,
  withVrnhHeaderAnswers,
} from '../../../rules/records/vrnh/finishing.ts';
import {
  changesForm,
  editsSince,
  hasEdits,
  NO_EDITS,
  type VrnhEdits,
  withEdits,
} from '../../../rules/records/vrnh/form-edits.ts';
import { DATE_ITEM, TYPE_ITEM } from '../../../rules/records/vrnh/form-layout.ts';
import { VRNH_FORM_TYPE_LABELS } from '../../../rules/records/vrnh/time-points.ts';
import { router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import type { PageRecords } from '../../../shell/use-records.ts';
import { announceMerge } from '../../../shell/windows/merges.ts';
import { type UnsavedWork, unsavedWorkOn } from './unsaved-work.ts';

export const FINISHED_MEANWHILE =
  'This form was finished meanwhile. Your changes are still here: say why and save them, or cancel.';

export const AFTER_TODAY = 'This date is after today.';

export interface Problem {
  text: string;
  /** The items to go back to. */
  items?: readonly number[];
}

/** What a save makes of the form as it is stored now and of the same form with the edits. */
type Decide = (stored: VrnhFormRecord, working: VrnhFormRecord) => VrnhFormRecord | Problem;

/** One visit to a form: the stored record, the adult's edits over it, and the saves. */
export class OpenForm {
  readonly notice = signal<string | null>(null);
  readonly problem = signal<Problem | null>(null);
  readonly isSaving = signal(false);
  readonly work: UnsavedWork;
  readonly #records: PageRecords<VrnhFormInContext | null>;
  readonly #id: string;
  /** As it was on arrival: when a lock closes the page, nobody is signed in any more. */
  readonly mayEdit = session.can('roster.edit');
  #lastSave: Promise<void> = Promise.resolve();

  constructor(form: VrnhFormRecord, records: PageRecords<VrnhFormInContext | null>) {
    this.#id = form.vrnh_form_id;
    this.#records = records;
    this.work = unsavedWorkOn(form, session.teacher?.teacher_id ?? '');
  }

  get #saved(): VrnhFormRecord | undefined {
    return this.#records.value?.form;
  }

  /** An adult who may only read sees what is stored, not what another left unsaved. */
  get edits(): VrnhEdits {
    return this.mayEdit ? this.work.edits.value : NO_EDITS;
  }

  /** What the fields show: the edits as they are typed, blanks included. */
  get texts(): VrnhEdits {
    const saved = this.#saved ? withVrnhHeaderAnswers(this.#saved) : NO_EDITS;
    return {
      answers: { ...saved.answers, ...this.edits.answers },
      observations: { ...saved.observations, ...this.edits.observations },
    };
  }

  get isDirty(): boolean {
    return this.#saved !== undefined && changesForm(this.#saved, this.edits);
  }

  /** Another device or window finished the draft that is being filled here. */
  get isFinishedMeanwhile(): boolean {
    return this.#saved?.status === 'FINAL' && !this.work.isRevising.value && hasEdits(this.edits);
  }

  get mode(): 'DRAFT' | 'REVISING' | 'READING' {
    if (!this.mayEdit) return 'READING';
    if (this.#saved?.status === 'DRAFT') return 'DRAFT';
    return this.work.isRevising.value || hasEdits(this.edits) ? 'REVISING' : 'READING';
  }

  answer(no: number, text: string): void {
    this.#edit('answers', no, text);
    const problem = this.problem.value;
    if (!problem?.items) return;
    const items = problem.items.filter(other => other !== no);
    this.problem.value = items.length > 0 ? { ...problem, items } : null;
  }

  observe(section: number, text: string): void {
    this.#edit('observations', section, text);
  }

  #edit(kind: keyof VrnhEdits, no: number, text: string): void {
    const { edits } = this;
    this.work.edits.value = { ...edits, [kind]: { ...edits[kind], [no]: text } };
    // "Draft saved." is no longer the whole truth.
    this.notice.value = null;
  }

  saveDraft(): Promise<void> {
    return this.#save('Draft saved.', asDraft);
  }

  finish(): Promise<void> {
    return this.#save('Form finished. You can print it now.', (stored, working) => {
      if (stored.status === 'FINAL') return this.isDirty ? { text: FINISHED_MEANWHILE } : stored;
      const finished = finishVrnhForm(working);
      const text = 'Some items are still empty. Fill them in, then finish again.';
      return finished.ok ? checkedDate(finished.record) : { text, items: finished.missing };
    });
  }

  startRevising(): void {
    this.work.isRevising.value = true;
    this.notice.value = null;
  }

  saveChanges(): Promise<void> {
    const by = session.teacher?.display_name ?? '';
    const reason = this.work.reason.value;
    return this.#save('Changes saved.', (stored, working) => {
      const revised = reviseVrnhForm(stored, working, reason, by, nowIso());
      if (revised.ok) return checkedDate(revised.record);
      switch (revised.reason) {
        case 'MISSING':
          return { text: 'Some items are still empty.', items: revised.missing };
        case 'REASON_REQUIRED':
          return { text: 'Write one sentence on why you are changing a finished form.' };
        case 'NOT_FINAL':
          return { text: 'Another device has replaced this form with its draft. Finish it again.' };
      }
    });
  }

  cancel(): void {
    this.work.reset();
    this.problem.value = null;
  }

  /** Stores a draft that has changes, as "Save draft" does. Never fails. */
  async keepDraft(): Promise<void> {
    if (this.isSaving.value) await this.#lastSave;
    if (this.mode === 'DRAFT' && this.isDirty) await this.saveDraft();
  }

  /** The same while the adult goes on typing: only a failure is said, and no button is off meanwhile. */
  async keepTyped(): Promise<void> {
    if (this.mode !== 'DRAFT' || this.isSaving.value) return;
    const { edits } = this;
    const problem = await this.#store(edits, asDraft);
    // The list of empty items stays until they are filled in.
    if (problem || !this.problem.value?.items) this.problem.value = problem;
    if (!problem) this.work.reset(editsSince(this.edits, edits));
  }

  /** Once the form is read. What could not be saved on leaving is tried again. */
  arrive(): void {
    if (this.mayEdit && this.work.withdrawReport()) void this.keepDraft();
  }

  async leave(): Promise<void> {
    if (!this.mayEdit) return;
    // A lock has called `keepDraft` already, and the store is closed.
    const isLocked = session.status !== 'unlocked';
    const hadChanges = this.isDirty;
    await (isLocked ? this.#lastSave : this.keepDraft());

    const { isRevising, reason } = this.work;
    if (session.status !== 'setup' && (this.isDirty || reason.value)) {
      // The change of a finished form waits here until its adult comes back to it.
      if (!isRevising.value) this.work.report(this.problem.value?.text ?? FINISHED_MEANWHILE);
      return;
    }
    this.work.reset();
    // The page that is open now has read the form without these changes.
    if (hadChanges && !isLocked) announceMerge(() => router.path);
  }

  #save(notice: string, decide: Decide): Promise<void> {
    if (this.isSaving.value) return this.#lastSave;
    batch(() => {
      this.isSaving.value = true;
      this.notice.value = null;
    });
    const { edits } = this;
    this.#lastSave = this.#store(edits, decide).then(problem =>
      batch(() => {
        this.isSaving.value = false;
        this.problem.value = problem;
        if (problem) return;
        this.notice.value = notice;
        this.work.reset(editsSince(this.edits, edits));
      }),
    );
    return this.#lastSave;
  }

  async #store(edits: VrnhEdits, decide: Decide): Promise<Problem | null> {
    let refusal: Problem | null = null;
    try {
      await this.#records.change(async shown => {
        const form = await updateVrnhForm(this.#id, (stored, taken) => {
          const working = withEdits(stored, edits);
          const decided = timePointProblem(stored, working, taken) ?? decide(stored, working);
          if (!('text' in decided)) return decided;
          refusal = decided;
          return stored;
        });
        return form && shown && { ...shown, form };
      });
      return refusal;
    } catch (error) {
      return { text: `Could not save: ${messageOf(error)}` };
    }
  }
}

const asDraft: Decide = (stored, working) =>
  stored.status === 'DRAFT' ? working : { text: FINISHED_MEANWHILE };

function checkedDate(form: VrnhFormRecord): VrnhFormRecord | Problem {
  return form.assessed_on > localDate() ? { text: AFTER_TODAY, items: [DATE_ITEM] } : form;
}

/** One form would hide the other. Two that came together in a merge stay as they are. */
function timePointProblem(
  stored: VrnhFormRecord,
  { form_type }: VrnhFormRecord,
  taken: readonly VrnhFormType[],
): Problem | null {
  if (form_type === stored.form_type || !taken.includes(form_type)) return null;
  const text = `The child already has another form for “${VRNH_FORM_TYPE_LABELS[form_type]}”. Choose again.`;
  return { text, items: [TYPE_ITEM] };
}
