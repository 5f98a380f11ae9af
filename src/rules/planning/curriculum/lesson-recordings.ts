import type { RedAlert } from '../../course/lesson/red-alert-lines.ts';
import type { Phoneme } from '../../course/words/phonemes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { newSoundLabels } from './sound-labels.ts';

/** Whether a clip ships: of a sound by its id, of a word in lower case. */
export interface RecordedLookup {
  sound(id: string): boolean;
  word(word: string): boolean;
}

export interface PairRecording {
  readonly left: string;
  readonly right: string;
  /** Both words have a clip. */
  readonly recorded: boolean;
}

export interface ChecklistItem {
  readonly kind: 'SOUND' | 'WORD';
  /** The sound's id, or the word in lower case. */
  readonly key: string;
  readonly label: string;
  readonly recorded: boolean;
}

export interface RecordingsChecklist {
  readonly items: readonly ChecklistItem[];
  readonly recorded: number;
  readonly missing: number;
}

type AlertPairs = Pick<RedAlert, 'pairs' | 'model_pairs'>;

export function pairRecordings(
  alert: { readonly pairs: readonly Pick<PairRecording, 'left' | 'right'>[] },
  clips: RecordedLookup,
): PairRecording[] {
  return alert.pairs.map(({ left, right }) => ({
    left,
    right,
    recorded: clips.word(left.toLowerCase()) && clips.word(right.toLowerCase()),
  }));
}

/** Every clip that a lesson needs: its new sounds, then the words of its red alert. */
export function recordingsChecklist(
  lesson: LessonId,
  alert: AlertPairs,
  phonemes: readonly Phoneme[],
  clips: RecordedLookup,
): RecordingsChecklist {
  const pairs = [...alert.pairs, ...(alert.model_pairs ?? [])];
  const words = new Set(pairs.flatMap(pair => [pair.left.toLowerCase(), pair.right.toLowerCase()]));
  const items = [
    ...newSoundLabels(lesson, phonemes).map(
      ({ id, label }): ChecklistItem => ({
        kind: 'SOUND',
        key: id,
        label,
        recorded: clips.sound(id),
      }),
    ),
    ...[...words].map(
      (word): ChecklistItem => ({
        kind: 'WORD',
        key: word,
        label: word,
        recorded: clips.word(word),
      }),
    ),
  ];
  const recorded = items.filter(item => item.recorded).length;
  return { items, recorded, missing: items.length - recorded };
}
