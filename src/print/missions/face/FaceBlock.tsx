/*
 * Draws one block of a card according to its kind. `FaceBlock` makes the choice and hands the
 * fields on; several kinds share a component, such as the numbered list behind steps, questions,
 * answers and boxes. Marked letters and mind maps have modules of their own. Nothing here keeps
 * state, so the markup follows from the block alone.
 */
import { WARMUP_LINE } from '../../../rules/course/cards/card-texts.ts';
import { ACTION_LABEL, TENSES_LABEL } from '../../../rules/course/cards/grammar-actions.ts';
import type { CardBlock } from '../../../rules/course/cards/mission-cards.ts';
import { classNames } from '../../../ui/class-names.ts';
import { hasIgboDot } from '../../../ui/fields/insert-at-caret.ts';
import styles from './FaceBlock.module.css';
import { MagicEWords, SlideWords } from './MarkedWords.tsx';
import { MindMap } from './MindMap.tsx';

/**
 * Picks the member of the union that has this kind, so each component below sees only the fields
 * of its own block and the type checker notices when one is renamed.
 */
type Block<Kind extends CardBlock['kind']> = Extract<CardBlock, { kind: Kind }>;

export function FaceBlock({ block }: { block: CardBlock }) {
  // A new kind needs a case of its own: there is no default, and a kind without a case would
  // return undefined, which draws nothing.
  switch (block.kind) {
    case 'STEPS':
      return <Numbered class={styles.steps} items={block.items} />;
    case 'QUESTIONS':
      return <Numbered label="Questions" items={block.items} />;
    case 'SENTENCES':
    case 'ANSWERS':
      return <Numbered label={block.label} items={block.items} />;
    case 'SLIDE':
      return <SlideWords words={block.words} />;
    case 'MAGIC_E':
      return <MagicEWords words={block.words} />;
    case 'WORDS':
      return <WordChips label={block.label} words={block.words} />;
    case 'WARMUP':
      return <WordChips label={WARMUP_LINE} words={block.words} testid="mission-warmup" />;
    case 'COLUMNS':
      return <Columns {...block} />;
    case 'PASSAGE':
      return <Passage {...block} />;
    case 'MIND_MAP':
      return <MindMap centre={block.centre} branches={block.branches} />;
    case 'BINGO':
      return <Bingo {...block} />;
    case 'BOXES':
      return <Numbered class={styles.boxes} label={block.label} items={block.boxes} />;
    case 'ACTION':
      return <Action {...block} />;
    case 'TABLE':
      return <Table {...block} />;
    case 'NOTE':
      return <p class={styles.note}>{block.text}</p>;
  }
}

/**
 * Shared with `MissionCardFace`, which lists the dictation words with it. Without a `testid` the
 * attribute is left out.
 */
export function WordChips(props: { label: string; words: readonly string[]; testid?: string }) {
  return (
    <div data-testid={props.testid}>
      <p class={styles.label}>{props.label}</p>
      <ul class={styles.chips}>{listItems(props.words)}</ul>
    </div>
  );
}

/**
 * Items are keyed by place and not by text, so the same word may stand twice in one list.
 */
const listItems = (texts: readonly string[]) => texts.map((text, at) => <li key={at}>{text}</li>);

/**
 * Steps come without a label, and then no paragraph is drawn above the list. The extra class is
 * added to the common one, which is how boxes and steps differ in look.
 */
function Numbered(props: { label?: string; items: readonly string[]; class?: string }) {
  return (
    <>
      {props.label && <p class={styles.label}>{props.label}</p>}
      <ol class={classNames(styles.numbered, props.class)}>{listItems(props.items)}</ol>
    </>
  );
}

/**
 * Columns are keyed by heading, so the headings within one block must differ; the words below them
 * may repeat.
 */
function Columns({ label, columns }: Block<'COLUMNS'>) {
  return (
    <>
      <p class={styles.label}>{label}</p>
      <div class={styles.columns}>
        {columns.map(({ heading, words }) => (
          <div key={heading}>
            <b>{heading}</b>
            <ul>{listItems(words)}</ul>
          </div>
        ))}
      </div>
    </>
  );
}

/**
 * The lines are joined for a single test, so one match in the last line is enough to style the
 * whole box.
 */
function Passage({ title, lines }: Block<'PASSAGE'>) {
  return (
    <div class={classNames(styles.boxed, hasIgboDot(lines.join(' ')) && styles.dotted)}>
      <b>{title}</b>
      {lines.map((line, at) => (
        <p key={at}>{line}</p>
      ))}
    </div>
  );
}

/**
 * `size` counts rows as well as columns, so a full board needs size times size words. With size 3,
 * row 1 and column 2 (both from 0) take words[1 * 3 + 2], the sixth word. Missing words leave
 * their cells empty, and words beyond the board are not drawn.
 */
function Bingo({ size, words }: Block<'BINGO'>) {
  const places = Array.from({ length: size }, (_, at) => at);
  return (
    <table class={classNames(styles.ruled, styles.bingo)} data-testid="mission-bingo">
      <tbody>
        {places.map(row => (
          <tr key={row}>
            {places.map(column => (
              <td key={column}>{words[row * size + column]}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/**
 * Without a tense the whole second line goes, its label included.
 */
function Action({ action, tense }: Block<'ACTION'>) {
  return (
    <div class={classNames(styles.boxed, styles.action)} data-testid="mission-action">
      <p>
        <b>{ACTION_LABEL}</b> {action}
      </p>
      {tense && (
        <p data-testid="mission-tense">
          <b>{TENSES_LABEL}</b> {tense}
        </p>
      )}
    </div>
  );
}

/**
 * Headings, rows and cells are keyed by place, since their texts may repeat. A cell with no text
 * carries `data-blank`; for the others undefined leaves the attribute out. A cell that holds only
 * a space counts as filled.
 */
function Table({ label, headings, rows }: Block<'TABLE'>) {
  return (
    <table class={classNames(styles.ruled, styles.table)}>
      <caption>{label}</caption>
      <thead>
        <tr>
          {headings.map((heading, at) => (
            <th key={at}>{heading}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map((cells, row) => (
          <tr key={row}>
            {cells.map((cell, at) => (
              <td key={at} data-blank={cell === '' ? '' : undefined}>
                {cell}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
