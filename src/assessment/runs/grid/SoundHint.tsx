import type { LetterHint } from '../../../rules/assessment/run-view/sound-hints.ts';
import styles from './GridItem.module.css';

/** The sound to listen for, in the small tiles of a timed grid. */
export function SoundHint({ says }: Pick<LetterHint, 'says'>) {
  const [verb, ...sound] = says.split(' ');
  return (
    <span class={styles.expected} data-testid="expected">
      <span>
        <span class={styles.says}>{verb} </span>
        <span class={styles.sound}>{sound.join(' ')}</span>
      </span>
    </span>
  );
}
