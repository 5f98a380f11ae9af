import { useMemo } from 'preact/hooks';
import { type PointerToken, pointerTokens } from '../../rules/stories/reading/pointer-tokens.ts';
import { classNames } from '../class-names.ts';
import { Icon } from '../Icon.tsx';
import styles from './PointerText.module.css';

interface PointerTextProps {
  text: string;
  /** The number of the lit word. */
  active: number | null;
  /** Names the key that starts the pointer; the screen around handles it. */
  keys?: boolean;
  /** A grammar tag for each word, by its number. */
  tags?: readonly (string | null | undefined)[];
  /** Words with this tag are outlined. */
  tag?: string | null;
  cue?: boolean;
}

/** A text in which one word at a time is lit while an adult reads along. */
export function PointerText(props: PointerTextProps) {
  const { text, active, keys = true, tags = [], tag = null, cue = true } = props;
  const tokens = useMemo(() => pointerTokens(text), [text]);

  function drawn({ text: piece, word, br }: PointerToken) {
    if (br) return <br />;
    if (word === null) return piece;
    const isTagged = Boolean(tag) && tags[word] === tag;
    return (
      <span
        class={classNames(styles.word, word === active && styles.lit, isTagged && styles.tagged)}
        data-word={word}
        data-g={tags[word] ?? ''}
      >
        {piece}
      </span>
    );
  }

  return (
    <>
      <p class={styles.text} data-testid="pointer-text" data-active={active ?? 'none'}>
        {tokens.map(drawn)}
      </p>
      {cue && (
        <p class={styles.cue} data-testid="pointer-cue" aria-live="polite">
          {active !== null && (
            <>
              <Icon name="point" /> Point to each word
            </>
          )}
          {active === null && keys && (
            <>
              <kbd>Space</kbd> read along, word by word
            </>
          )}
        </p>
      )}
    </>
  );
}
