import { HandIcon } from '../../../media/widgets/HandIcon.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import { maskSlots } from '../../../rules/course/board/dictation-mask.ts';
import type { SoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import styles from './MaskDictation.module.css';

/** A dictated word as one empty box for each sound, until the answer is shown. */
export function MaskDictation({
  word,
  revealed = false,
}: {
  word: SoundButtonWord;
  revealed?: boolean;
}) {
  const { slots, units, stop } = maskSlots(word);
  return (
    <div
      class={styles.mask}
      data-testid="mask-dictation"
      data-word={word.word}
      data-revealed={revealed ? 'yes' : 'no'}
      data-stop={stop ? '' : undefined}
    >
      <ol
        style={{ '--units': units }}
        aria-label={revealed ? `Answer: ${word.word}` : `Dictation: ${slots.length} sounds`}
      >
        {slots.map(slot => (
          <li
            key={slot.index}
            style={{ '--span': slot.span, '--letters': slot.text.length }}
            data-testid="mask-slot"
            data-stop={slot.stop ? '' : undefined}
          >
            <span class={styles.box}>{revealed && <LetterCaps parts={[slot.text]} />}</span>
            {slot.stop && <StopMark testid="mask-stop" />}
          </li>
        ))}
      </ol>
    </div>
  );
}

/** The word ends here: no vowel after the last sound. */
export function StopMark({ testid = 'stop-mark' }: { testid?: string }) {
  return (
    <span class={styles.stop} aria-hidden="true" data-testid={testid}>
      <HandIcon hand="RIGHT" size="1em" />
    </span>
  );
}
