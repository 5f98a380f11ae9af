/*
 * Carries a plan to and from templates and files, and reports the outcome through signals. Saving
 * stores the shown plan under the typed name. Opening a file only parses it and parks the plan in
 * opened, or the reasons against it in problems; the shown plan stays as it is until
 * replaceFromFile. A stored or deleted template is followed by session.refreshCohort. Errors
 * caught while storing or deleting go to planner.fail, those of reading a file to problems.
 */
import { signal } from '@preact/signals';
import { messageOf } from '../../../base/message-of.ts';
import { removeTemplate, storeTemplate } from '../../../data/planning/plan-templates.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { pickedLessons } from '../../../rules/course/plan/lessons/lesson-entries.ts';
import {
  type ParsedPlan,
  parsePlanFile,
  planFileName,
  writePlanFile,
} from '../../../rules/course/plan/plan-file.ts';
import { planFromFile } from '../../../rules/planning/builder/settled-plan.ts';
import { session } from '../../../shell/session/session.ts';
import { finishBeforeLock } from '../../../ui/finish-before-lock.ts';
import { saveBlob } from '../../../ui/save-blob.ts';
import type { Planner } from '../planner.ts';
import { adoptTypesOf, fittedToDay } from './preset-choice.ts';

/**
 * Keyed by the reasons that storeTemplate gives for a refusal; a new reason there needs its words
 * here.
 */
const REFUSALS = {
  NO_NAME: 'Give the template a name.',
  FULL: 'You have 30 templates. Delete one first.',
  INVALID: 'Fix the plan first.',
} as const;

/** Far above any plan; a video chosen by mistake would fill a phone's memory. */
const LARGEST_FILE_BYTES = 2_000_000;

/** What the Plan file menu does: the club's templates, and plans as files. */
export class PlanFiles {
  readonly planner: Planner;
  readonly name = signal('');
  readonly isSaving = signal(false);
  /** The template just saved, and the plan that was shown then: the news ends with a change. */
  readonly saved = signal<{ name: string; plan: LessonPlan | null } | null>(null);
  /** A file's plan that waits for a yes. */
  readonly opened = signal<LessonPlan | null>(null);
  readonly problems = signal<readonly string[]>([]);

  constructor(planner: Planner) {
    this.planner = planner;
  }

  async saveAsTemplate(): Promise<void> {
    const { planner } = this;
    const plan = planner.plan.value;
    // A second submit while the first is still being stored ends here, so one press too many makes
    // no second template.
    if (!plan || this.isSaving.value) return;
    this.isSaving.value = true;
    try {
      // Before the course starts no class has a lesson: that is the week's word, and nobody's choice.
      const chosen = planner.sessionId ? { ...plan, lessons: pickedLessons(plan) } : plan;
      const result = await storeTemplate(planner.club, chosen, this.name.value);
      await session.refreshCohort();
      if (!result.ok) return planner.fail(REFUSALS[result.reason]);
      const { schedule_name, template_id } = result.template;
      // An error line about a failed save of the plan itself must stay; any other is out of date
      // once the template is stored.
      if (planner.saveState.value !== 'failed') planner.error.value = null;
      if (!planner.sessionId) {
        planner.change(shown => ({ ...shown, schedule_name }));
        planner.templateIsSaved();
      }
      planner.presetChoice.value = `tpl:${template_id}`;
      // Read again after change has put in the new name, not taken from the start of the method:
      // the notice compares this object with the shown plan, and the older one would no longer
      // match.
      this.saved.value = { name: schedule_name, plan: planner.plan.value };
      this.name.value = '';
    } catch (error) {
      planner.fail(messageOf(error));
    } finally {
      this.isSaving.value = false;
    }
  }

  async deleteTemplate(templateId: string): Promise<void> {
    try {
      await removeTemplate(this.planner.club, templateId);
      await session.refreshCohort();
      this.saved.value = null;
    } catch (error) {
      this.planner.fail(messageOf(error));
    }
  }

  downloadPlanFile(): void {
    const { plan, club } = this.planner;
    if (!plan.value) return;
    const text = writePlanFile(plan.value, club.config);
    saveBlob(new File([text], planFileName(plan.value), { type: 'application/json' }));
  }

  async openPlanFile(file: File | undefined): Promise<void> {
    // Both are emptied first, so that an old question or old problems don't stand beside the new
    // file's; a call without a file clears them as well.
    this.problems.value = [];
    this.opened.value = null;
    if (!file) return;
    const parsed = await this.#read(file);
    if (parsed.ok) this.opened.value = parsed.schedule;
    else this.problems.value = parsed.problems;
  }

  replaceFromFile(): void {
    const { planner } = this;
    const opened = this.opened.value;
    if (!opened) return;
    this.opened.value = null;
    const isTaken = planner.change(plan => fittedToDay(planFromFile(plan, opened), planner));
    if (isTaken) planner.presetChoice.value = '';
    void finishBeforeLock(adoptTypesOf(opened, planner));
  }

  async #read(file: File): Promise<ParsedPlan> {
    // The size is checked before text() loads the content: 2,000,000 bytes still pass, 2,000,001
    // are refused unread.
    if (file.size > LARGEST_FILE_BYTES) {
      return { ok: false, problems: ['This is not a lesson plan file (it is too big).'] };
    }
    try {
      return parsePlanFile(await file.text(), this.planner.club.config);
    } catch (error) {
      return { ok: false, problems: [`Could not read the file: ${messageOf(error)}`] };
    }
  }
}
