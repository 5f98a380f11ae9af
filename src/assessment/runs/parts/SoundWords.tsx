import { wordsForSpelling } from '../../../rules/course/words/sound-words.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import styles from './SoundWords.module.css';

interface SoundWordsProps {
  /** The spellings on the child's card. */
  sounds: readonly string[];
  /** The child reads: it stays open or closed, for the items below must not move. */
  isFixed?: boolean;
}

/** For an adult who reads no phonetic signs: a word with each sound. */
export function SoundWords({ sounds, isFixed = false }: SoundWordsProps) {
  return (
    <Fold title="How are they said?" class={styles.fold} inert={isFixed}>
      <ul class={styles.words}>
        {sounds.map(sound => {
          const words = wordsForSpelling(sound);
          return (
            words.length > 0 && (
              <li key={sound}>
                <b>{sound}</b> as in {words.join(' or ')}
              </li>
            )
          );
        })}
      </ul>
    </Fold>
  );
}
