import { type Signal, signal } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { newId } from '../../../base/ids.ts';
import type { PaperProgress } from '../../../rules/assessment/paper/paper-progress.ts';
import type { PaperPartInput } from '../../../rules/assessment/paper/part-events.ts';
import type { WavePaperProgress } from '../../../rules/assessment/paper/wave-paper-progress.ts';
import type { WaveSectionInput } from '../../../rules/assessment/paper/wave-section-events.ts';

interface Typed {
  readonly overrides: readonly unknown[];
  readonly history: readonly unknown[];
}

/** One sheet being typed in. Nothing of it is stored before the adult saves it. */
export class SheetTyping<Progress extends Typed, Input> {
  readonly assessment_id = newId();
  readonly entered_at: string;
  /** A signal, so that a tap draws one item again and not the page. */
  readonly progress: Signal<Progress>;
  /** The boxes of the part that was gone back to. */
  prefill: Input | null = null;

  constructor(start: (at: string) => Progress) {
    this.entered_at = nowIso();
    this.progress = signal(start(this.entered_at));
  }

  /** Each mark starts from what the one before left, also when one press sends two. */
  mark(change: (progress: Progress) => Progress): void {
    this.progress.value = change(this.progress.peek());
  }

  /** Goes on to the next part. A text says what has to be mended first. */
  step(next: Progress | string | null): string | null {
    if (typeof next === 'string') return next;
    if (next) {
      this.prefill = null;
      this.progress.value = next;
    }
    return null;
  }

  /** False at the first part. */
  back(undo: (progress: Progress) => { progress: Progress; input: Input | null } | null): boolean {
    const before = undo(this.progress.peek());
    if (!before) return false;
    this.prefill = before.input;
    this.progress.value = before.progress;
    return true;
  }
}

export type PlacementTyping = SheetTyping<PaperProgress, PaperPartInput>;

export type WaveTyping = SheetTyping<WavePaperProgress, WaveSectionInput>;
