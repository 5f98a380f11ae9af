/*
 * Shows where the raters' marks differ, first as signs inside the practice text and then as a list
 * with each rater's mark and the standard answer. Both views take the kind of difference from
 * lookOf, so a word has the same look in each. The text and the scenes come from IRR_PRACTICE_V1,
 * so the words must carry subtasks and positions of that script.
 */
import { Fragment } from 'preact';
import type { IrrDisagreement } from '../../../rules/assessment/practice/agreement.ts';
import { IRR_PRACTICE_V1 } from '../../../rules/assessment/practice/built-in-script.ts';
import {
  IRR_SCENE_LABELS,
  type PracticePart,
  partLines,
  sceneAt,
} from '../../../rules/assessment/practice/practice-script.ts';
import styles from './PracticeResults.module.css';

/**
 * The name is what a screen reader says in place of the bare sign.
 */
const SIGNS = {
  split: { sign: '!', name: 'right or wrong differs' },
  tags: { sign: '~', name: 'tags differ' },
} as const;
type Look = keyof typeof SIGNS;

/**
 * label_only means that the raters agree on right or wrong and differ just in the tags.
 */
const lookOf = (word: IrrDisagreement): Look => (word.label_only ? 'tags' : 'split');

/** The adults' names by rater key, in that order. */
type Names = ReadonlyMap<string, string>;

/** The words to talk about: in the text, and then one by one with how they are marked and why. */
export function Differences({ words, names }: { words: readonly IrrDisagreement[]; names: Names }) {
  // Has to come first: otherwise the legend and the whole text would appear without a single mark.
  if (words.length === 0) {
    return <p>Everyone marked every word the same way as the standard answer.</p>;
  }
  return (
    <>
      <p class="muted small">
        <span class={styles.word} data-look="split">
          <b>!</b> word
        </span>{' '}
        right/wrong differs ·{' '}
        <span class={styles.word} data-look="tags">
          <b>~</b> word
        </span>{' '}
        only the tags differ
      </p>
      {IRR_PRACTICE_V1.parts.map(part => (
        <MarkedText key={part.subtask} part={part} words={words} />
      ))}
      <ul class={styles.differences}>
        {words.map(word => (
          <Difference key={`${word.subtask} ${word.item_index}`} word={word} names={names} />
        ))}
      </ul>
    </>
  );
}

/**
 * Keeps only the words of its own part, because item_index counts within a part: index 3 of
 * another part would mark the wrong token here.
 */
function MarkedText({ part, words }: { part: PracticePart; words: readonly IrrDisagreement[] }) {
  const ofPart = words.filter(word => word.subtask === part.subtask);
  const looks = new Map(ofPart.map(word => [word.item_index, lookOf(word)]));
  return (
    <div class={`kid-text ${styles.text}`} role="group" aria-label={part.title}>
      {partLines(part).map(({ start, end }) => (
        <p key={start}>
          {part.tokens.slice(start, end + 1).map((token, offset) => {
            // The offset counts from the start of the line, the map from the start of the part. A
            // line from 5 to 8 is cut with slice(5, 9), and its token at offset 2 is looked up as
            // 7.
            const look = looks.get(start + offset);
            return (
              <Fragment key={offset}>
                {look ? <MarkedWord token={token} look={look} /> : token}{' '}
              </Fragment>
            );
          })}
        </p>
      ))}
    </div>
  );
}

function MarkedWord({ token, look }: { token: string; look: Look }) {
  return (
    <span class={styles.word} data-testid="irr-diff-word" data-look={look}>
      <b role="img" aria-label={SIGNS[look].name}>
        {SIGNS[look].sign}
      </b>{' '}
      {token}
    </span>
  );
}

/**
 * Goes through names and not through the labels, so the raters stand in the same order under each
 * word. Those listed in off_key get the off style.
 */
function Difference({ word, names }: { word: IrrDisagreement; names: Names }) {
  // A word without a scene was read normally, so its standard answer comes from key_label and
  // there is no reason to show.
  const scene = sceneAt(IRR_PRACTICE_V1, word.subtask, word.item_index);
  return (
    <li data-testid="irr-diff" data-look={lookOf(word)}>
      <p class={styles.differenceHead}>
        <b class="kid-text">{word.token}</b>{' '}
        <span>{scene ? IRR_SCENE_LABELS[scene.kind] : 'Read normally'}</span>{' '}
        {word.label_only && <span class="muted">(only the tags differ)</span>}
      </p>
      <ul class={styles.marks}>
        {[...names].map(([rater, name]) => (
          <li key={rater} class={word.off_key.includes(rater) ? styles.off : undefined}>
            {name}: {word.labels[rater]}
          </li>
        ))}
      </ul>
      <p>
        <b>Standard:</b>{' '}
        {scene
          ? `${scene.standard} ${scene.how_to_mark}`
          : `${word.key_label}. The reader read this word normally.`}
      </p>
      {scene && <p class="muted">{scene.reason}</p>}
    </li>
  );
}
