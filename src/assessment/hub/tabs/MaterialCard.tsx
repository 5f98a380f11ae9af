/*
 * Draws the material of one assessment step as a scrollable card with a caption. The kind of the
 * material decides both: it picks the caption from a table and the branch that lays out the
 * content. Text meant for the child has the class kid-text, and most hints for the adult are small
 * and muted.
 */
import { useId } from 'preact/hooks';
import type { CardMaterial } from '../../../rules/assessment/hub/how-to.ts';
import { classNames } from '../../../ui/class-names.ts';
import styles from './MaterialCard.module.css';

const CHILD_SEES = 'What the child sees';

/**
 * Typed as a record over all kinds, so a new kind of material does not compile until it has a
 * caption.
 */
const CAPTIONS: Readonly<Record<CardMaterial['kind'], string>> = {
  assent: 'You say this · nothing for the child to read',
  questions: 'You ask these aloud · not shown to the child',
  screen: 'On your screen only',
  grid: CHILD_SEES,
  passage: CHILD_SEES,
  grammar: CHILD_SEES,
};

/** What lies between the adult and the child at one step, under a line that says whom it is for. */
export function MaterialCard({ material }: { material: CardMaterial }) {
  // Unique to each card, so that several cards on one page are each named by their own caption.
  const captionId = useId();
  return (
    <div>
      <p id={captionId} class={styles.caption}>
        {CAPTIONS[material.kind]}
      </p>
      <section
        class={styles.card}
        aria-labelledby={captionId}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll a long card.
        tabIndex={0}
        data-testid="how-material"
        data-kind={material.kind}
      >
        <Material material={material} />
      </section>
    </div>
  );
}

/**
 * The switch narrows the type, so each branch can read only the fields of its own kind.
 */
function Material({ material }: { material: CardMaterial }) {
  switch (material.kind) {
    case 'assent':
      return (
        <>
          <p lang="ig" class={classNames('kid-text igbo-dots', styles.greeting)}>
            {material.greeting}
          </p>
          <p>{material.script}</p>
        </>
      );
    case 'grid':
      return <ItemRows {...material} />;
    // The lines have their index as key, because two lines of a passage may read the same.
    case 'passage':
      return (
        <div class="kid-text">
          {material.title && <b>{material.title}</b>}
          {material.lines.map((line, index) => (
            <p key={index}>{line}</p>
          ))}
        </div>
      );
    case 'questions':
      return (
        <ol>
          {material.items.map(({ prompt, note }, index) => (
            <li key={index}>
              {prompt}
              {note && <p class="muted small">{note}</p>}
            </li>
          ))}
        </ol>
      );
    // Each item has two readers: the child reads what is shown, and the adult reads the small
    // prompt under it.
    case 'grammar':
      return (
        <ol>
          {material.items.map(({ show, prompt }, index) => (
            <li key={index}>
              <span class="kid-text">{show}</span>
              <p class="muted small">{prompt}</p>
            </li>
          ))}
        </ol>
      );
    // Here the text of a line is its key, so the lines have to differ from each other.
    case 'screen':
      return (
        <ul>
          {material.lines.map(line => (
            <li key={line}>{line}</li>
          ))}
        </ul>
      );
  }
}

function ItemRows({ rows, letters, practice }: Extract<CardMaterial, { kind: 'grid' }>) {
  // The longest row sets the number of columns for all: rows of 10, 10 and 5 items give 10, and
  // the last row keeps the same column width. It needs at least one row, as the maximum of nothing
  // is minus infinity.
  const columns = Math.max(...rows.map(items => items.length));
  // The space after each item keeps the words apart in the text itself, which the page's tests and
  // screen readers take in without the layout.
  return (
    <>
      {practice && (
        <p class={styles.practice}>
          Practice word (not scored): <b class="kid-text">{practice}</b>
        </p>
      )}
      <div class={letters ? styles.letters : undefined} style={{ '--columns': columns }}>
        {rows.map((items, row) => (
          <p key={row} class={classNames('kid-text', styles.row)}>
            {items.map((item, index) => (
              <span key={index}>{item} </span>
            ))}
          </p>
        ))}
      </div>
    </>
  );
}
