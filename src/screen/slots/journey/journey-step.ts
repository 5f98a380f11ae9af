import { flashcardItem } from '../../../rules/course/board/screen-steppers.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';

/** What the space bar does in the step that is shown. */
export interface StepAction {
  run(): void;
}

/** A sound as children see it written: never its id, such as `c_k`. */
export function lettersOf(sound: string): string {
  return flashcardItem(sound, PHONEMES).text;
}
