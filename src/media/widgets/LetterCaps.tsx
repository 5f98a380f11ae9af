import type { ComponentChildren } from 'preact';
import { letterCapGroups } from '../../rules/course/words/letter-caps.ts';
import type { CapMarks } from '../../rules/course/words/pattern-words.ts';
import styles from './LetterCaps.module.css';

interface LetterCapsProps {
  /** One part for each sound. */
  parts: readonly string[];
  marks?: CapMarks;
  /** The groups to ring. */
  lit?: readonly number[];
  /** Without it the arch of a magic e is hidden, but keeps its room. */
  bridge?: boolean;
  below?: (group: number) => ComponentChildren;
  ontap?: (group: number) => void;
  tapLabel?: (group: number) => string;
}

/** A word in bottle caps, as the children lay it on their mats. Its size is the font size around it. */
export function LetterCaps(props: LetterCapsProps) {
  const { parts, marks, lit = [], bridge: showsArch = true, below, ontap, tapLabel } = props;
  const { groups, bridge } = letterCapGroups(parts, marks);

  const row = groups.map(({ tokens, linked }, index) => {
    const attributes = {
      class: styles.group,
      'data-group': index,
      'data-linked': linked ? '' : undefined,
      'data-lit': lit.includes(index) ? '' : undefined,
    };
    const content = (
      <>
        <span class={styles.caps}>
          {tokens.map(({ letter, face, magic }, place) => (
            <span key={place} class={styles.cap} data-face={face} data-magic={magic ?? undefined}>
              {letter}
            </span>
          ))}
        </span>
        {below?.(index)}
      </>
    );
    return ontap ? (
      <button
        key={index}
        type="button"
        {...attributes}
        aria-label={tapLabel?.(index)}
        onClick={() => ontap(index)}
      >
        {content}
      </button>
    ) : (
      <span key={index} {...attributes}>
        {content}
      </span>
    );
  });

  if (!bridge) return <span class={styles.row}>{row}</span>;
  return (
    <span class={styles.row}>
      {row.slice(0, bridge.from)}
      <span class={styles.bridge} data-testid="magic-e-bridge">
        <span class={styles.arch} style={{ visibility: showsArch ? undefined : 'hidden' }} />
        {row.slice(bridge.from, bridge.to + 1)}
      </span>
      {row.slice(bridge.to + 1)}
    </span>
  );
}
