import {
  editMark,
  type ItemMark,
  type LineRange,
  lineRanges,
  type MarkAction,
  type PlacementSubtask,
  skipLine,
} from '../marks/marks.ts';
import type { WatchIndex } from '../placement/placement-bundle.ts';

/** What one adult reads aloud, with mistakes acted out, while the others mark it. */
export interface IrrScript {
  readonly script_id: string;
  /** Shown while the script is a draft. */
  readonly needs_review?: string;
  readonly title: string;
  readonly parts: readonly PracticePart[];
  readonly reader_tips: readonly string[];
  readonly reader_lines: readonly ReaderLine[];
  readonly scenes: readonly PracticeScene[];
}

export type PracticeSubtask = Extract<PlacementSubtask, 'PARAGRAPH' | 'NONWORD'>;

export interface PracticePart {
  readonly subtask: PracticeSubtask;
  readonly title: string;
  /** The words as shown, with their punctuation. */
  readonly tokens: readonly string[];
  /** Index of the last word of each line. */
  readonly line_breaks: readonly number[];
  readonly watch?: readonly Readonly<WatchIndex>[];
}

export interface ReaderLine {
  readonly subtask: PracticeSubtask;
  /** From 1. */
  readonly line: number;
  readonly say: string;
  readonly direction: string;
}

export type SceneKind =
  | 'ACCENT'
  | 'CODA_DROP'
  | 'SELF_CORRECTION'
  | 'HESITATION_3S'
  | 'SKIPPED_LINE'
  | 'UNBLENDED_NONWORD';

/** One acted mistake and how it is marked. */
export interface PracticeScene {
  readonly id: string;
  readonly kind: SceneKind;
  readonly subtask: PracticeSubtask;
  readonly item_indexes: readonly number[];
  readonly reader_does: string;
  readonly standard: string;
  readonly how_to_mark: string;
  readonly reason: string;
  readonly marking:
    | {
        readonly kind: 'items';
        readonly actions: readonly { readonly index: number; readonly action: MarkAction }[];
      }
    /** `line` counts from 1. */
    | { readonly kind: 'skip_line'; readonly line: number };
}

export const IRR_SCENE_LABELS: Readonly<Record<SceneKind, string>> = {
  ACCENT: 'Accent (th → d)',
  CODA_DROP: 'Dropped ending',
  SELF_CORRECTION: 'Self-correction',
  HESITATION_3S: '3-second stall',
  SKIPPED_LINE: 'Skipped line',
  UNBLENDED_NONWORD: 'Made-up word not blended',
};

export function partLines(part: PracticePart): LineRange[] {
  return lineRanges(part.line_breaks);
}

/** The mistake that covers a word; null for a word that is read normally. */
export function sceneAt(
  script: IrrScript,
  subtask: PracticeSubtask,
  index: number,
): PracticeScene | null {
  return (
    script.scenes.find(scene => scene.subtask === subtask && scene.item_indexes.includes(index)) ??
    null
  );
}

/** The standard answer: the marks of an adult who marks every mistake as the script says. */
export function standardMarks(script: IrrScript): ItemMark[] {
  return script.parts.flatMap(part =>
    script.scenes
      .filter(scene => scene.subtask === part.subtask)
      .reduce<ItemMark[]>((marks, scene) => markScene(marks, part, scene), []),
  );
}

function markScene(marks: ItemMark[], part: PracticePart, { marking }: PracticeScene): ItemMark[] {
  const { subtask, tokens } = part;
  if (marking.kind === 'skip_line') {
    return skipLine(marks, subtask, tokens, partLines(part)[marking.line - 1]!);
  }
  return marking.actions.reduce(
    (marked, { index, action }) => editMark(marked, subtask, index, tokens[index]!, action),
    marks,
  );
}
