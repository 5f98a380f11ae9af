/*
 * Puts the board on a lesson page with a mascot, the word once its letters are revealed, and a
 * line of key hints. The state comes from the lesson, and each action goes back to it as an
 * `ELKONIN` command. The board's own key reading is switched off here, so the keys in the hints do
 * not act through the board.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { PHONICS_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { SoundBoxState } from '../../../rules/lessons/sound-box-state.ts';
import { BLEND_STAGE_LABELS } from '../../../rules/lessons/sound-boxes.ts';
import { boxPhonemeIds } from '../../../rules/screen/lesson/box-sounds.ts';
import { KeyLine } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import { LessonWord } from '../LessonWord.tsx';
import { playSound } from '../phoneme-sounds.ts';
import type { SendCommand } from '../use-lesson.ts';
import styles from './ElkoninBoard.module.css';
import { ElkoninBoard } from './ElkoninBoard.tsx';

interface SoundBoxesStepProps {
  boxes: SoundBoxState;
  marks: boolean;
  /**
   * Nothing is changed locally: the board looks different only when new `boxes` arrive.
   */
  send: SendCommand;
}

export function SoundBoxesStep({ boxes, marks, send }: SoundBoxesStepProps) {
  const playBoxSound = (box: number) => {
    // The ids line up with the boxes, so the index from the blend cue picks the sound of that box.
    const ids = boxPhonemeIds(boxes, PHONICS_LEXICON.words, PHONICS_LEXICON.phonemes);
    // Not awaited, as the next cue comes from its own timer whether or not this sound has ended.
    void playSound(ids[box], { short: true });
  };
  return (
    <div class={look.page} data-testid="lesson-elkonin">
      <div class={styles.head}>
        <div class={look.hosted}>
          <Mascot id="MASCOT_ODUM" state="ACTION_CUE" size="14vh" />
          <h1 class={look.heading}>Sound boxes</h1>
        </div>
        {boxes.revealed && (
          <p class={styles.headWord} data-testid="lesson-elkonin-word">
            <LessonWord word={boxes.word} marks={marks} />
          </p>
        )}
      </div>
      <ElkoninBoard
        state={boxes}
        keyboard={false}
        big
        onAction={action => send({ type: 'ELKONIN', action })}
        onBlendCue={playBoxSound}
      />
      <KeyLine
        hints={[
          ['Space', 'put a counter in'],
          ['Backspace', 'take it back'],
          ['L', 'letters'],
          ['S', BLEND_STAGE_LABELS[boxes.blend].toLowerCase()],
          ['R', 'start again'],
        ]}
      />
    </div>
  );
}
