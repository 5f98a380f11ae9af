import { HandIcon } from '../../../media/widgets/HandIcon.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import { maskSlots } from '../../../rules/course/board/dictation-mask.ts';
import type { SoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import { classNames } from '../../../ui/class-names.ts';
import look from './look.module.css';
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

/** What the key M does: a phone that is the club’s big screen has none. */
export function MaskButton({ revealed, ontoggle }: { revealed: boolean; ontoggle: () => void }) {
  if (!isTouchDevice()) return null;
  return (
    <button
      type="button"
      class={classNames(look.button, styles.toggle)}
      onClick={event => {
        // A tap beside it says the word.
        event.stopPropagation();
        ontoggle();
      }}
    >
      {revealed ? 'Cover' : 'Show'}
    </button>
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
