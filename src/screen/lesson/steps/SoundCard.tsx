/*
 * Teaches one sound: its letters in large caps, how it is said, its action and a button to hear
 * it. A note below tells when the clip is only a placeholder. That note has two sources, the
 * status asked for when the card appears and the answer to each press of the button, and both go
 * through `note` into one signal.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { type PhonemeSource, phonemeClipStatus } from '../../../media/audio/playback.ts';
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import type { Phoneme } from '../../../rules/course/words/phonemes.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import { dotsClass } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { playSound } from '../phoneme-sounds.ts';
import styles from './steps.module.css';

/**
 * Typed by every `sound_type`, so a new type does not compile until it has a text here.
 */
const SOUND_TYPE_TEXTS: Readonly<Record<Phoneme['sound_type'], string>> = {
  STRETCHABLE: 'Stretchy: hold it for a long time',
  BOUNCY: 'Bouncy: short and quick',
  VOWEL: 'Vowel: short and clear',
};

const PLACEHOLDER_SOUND_NOTE = 'Placeholder sound — real recording coming';

/** To be keyed by its sound: a late answer about one clip must not show under the next. */
export function SoundCard({ phoneme }: { phoneme: Phoneme }) {
  const { id, grapheme, sound_type, action_cue } = phoneme;
  // Null until an answer has come, and then no note is shown.
  const clip = useSignal<PhonemeSource | null>(null);
  const note = (source: PhonemeSource | null) => {
    // An answer of null tells nothing new, so what is already known stays.
    clip.value = source ?? clip.value;
  };
  // `void` keeps the promise from being returned, since an effect may return only a clean-up
  // function. If the status cannot be had, the card works on without the note.
  useEffect(() => void phonemeClipStatus(phoneme).then(note, () => undefined), [phoneme]);

  return (
    <div class={styles.sideBySide} data-testid="lesson-sound" data-phoneme={id}>
      <h1 class={classNames(look.board, styles.soundCaps)} aria-label={grapheme}>
        <span style={{ '--letters': grapheme.replaceAll(' ', '').length }}>
          <LetterCaps parts={[grapheme]} />
        </span>
      </h1>
      <FitText class={styles.soundWords}>
        <div class={styles.soundLines}>
          <Mascot id="MASCOT_UGO" state="ACTION_CUE" size="22vh" />
          <p>
            <b>{SOUND_TYPE_TEXTS[sound_type]}</b>
          </p>
          {sound_type !== 'VOWEL' && <p class={styles.noUh}>✕ No /uh/ after the sound</p>}
          <p class={classNames(styles.soundAction, dotsClass(action_cue))}>
            <b>Action:</b> {action_cue}
          </p>
          <button type="button" class={look.button} onClick={() => playSound(id).then(note)}>
            ▶ Play
          </button>
          <p class={styles.clipNote}>{clip.value === 'PLACEHOLDER' && PLACEHOLDER_SOUND_NOTE}</p>
        </div>
      </FitText>
    </div>
  );
}
