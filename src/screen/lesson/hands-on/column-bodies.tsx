/*
 * Renders the inside of a lesson column, with one body for each of three levels. Two of them are
 * made of marked words and sentences, and show a short notice when there is no column; the third
 * shows either a book with a task or one page of a story. No state is kept here: the lit word, the
 * page and the grammar tag come in as props, and a press on a tag goes out through the callback.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { DotDashHeartWord } from '../../../media/widgets/DotDashHeartWord.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import type { MarkedWord } from '../../../rules/course/words/sound-buttons.ts';
import { advancedPageText, pageWordTags } from '../../../rules/lessons/levels/advanced-pages.ts';
import type {
  AdvancedColumn,
  FundamentalColumn,
  IntermediateColumn,
} from '../../../rules/lessons/levels/level-texts.ts';
import type { GrammarTag } from '../../../rules/lessons/levels/level-tiers.ts';
import { classNames } from '../../../ui/class-names.ts';
import { BookPicture } from '../../../ui/stories/BookPicture.tsx';
import { PointerText } from '../../../ui/stories/PointerText.tsx';
import { dotsClass, Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import styles from './LevelColumns.module.css';

/**
 * The type parameter gives each body its own kind of column while the other props stay the same. A
 * null column leads to the notice that there is no lesson pack.
 */
interface BodyProps<Column> {
  column: Column | null;
  marks: boolean;
  /** Null while the class reads along in another column. */
  pointer: { active: number | null } | null;
}

/**
 * The record type asks for a label for every tag, so a new tag does not compile without one.
 */
const TAG_LABELS: Readonly<Record<GrammarTag, string>> = { NOUN: 'Noun', VERB: 'Verb' };

/**
 * Sound, picture and sentence may each be missing, and the rest still shows. The one sentence is
 * put into a list to share `Sentences` with the next body; without it the list is empty and
 * nothing is drawn.
 */
export function FundamentalBody({ column, marks, pointer }: BodyProps<FundamentalColumn>) {
  if (!column) return <NoPack />;
  const { sound, picture, words, sentence } = column;
  return (
    <>
      <div class={styles.soundAndPicture}>
        {sound && (
          <span class={styles.sound} role="img" aria-label={`Sound: ${sound}`}>
            <LetterCaps parts={[sound]} />
          </span>
        )}
        {picture && (
          <div class={styles.picture}>
            <BookPicture id={picture} />
          </div>
        )}
      </div>
      <Words words={words} marks={marks} look={styles.wordRow} />
      <Sentences sentences={sentence ? [sentence] : []} pointer={pointer} />
    </>
  );
}

export function IntermediateBody({ column, marks, pointer }: BodyProps<IntermediateColumn>) {
  if (!column) return <NoPack />;
  return (
    <>
      <Words words={column.words} marks={marks} look={styles.wordGrid} />
      <Sentences sentences={column.sentences} pointer={pointer} />
    </>
  );
}

interface AdvancedBodyProps {
  column: AdvancedColumn | null;
  page: number;
  grammar: GrammarTag | null;
  active: number | null;
  onGrammar: (tag: GrammarTag) => void;
}

export function AdvancedBody({ column, page, grammar, active, onGrammar }: AdvancedBodyProps) {
  // Also true for a null column, since `null?.kind` is undefined. Past this branch the column is
  // known to be a story.
  if (column?.kind !== 'STORY') {
    const title = column?.title ?? 'Read a book from the shelf';
    // A ternary and not `??`: a book without a question gets no task at all, while the invitation
    // to tell a friend is kept for the case with no column.
    const task = column ? column.question : 'Then tell your friend about it.';
    return (
      <>
        <h3 class={classNames(styles.bookTitle, dotsClass(title))}>{title}</h3>
        {task && <p class={dotsClass(task)}>{task}</p>}
        {column?.igbo && <Igbo text={column.igbo} />}
      </>
    );
  }
  const { pages, why, tags } = column;
  // Holds the page within the story if the state is further on than this story goes: page 5 of 3
  // pages gives index 2. A story without pages gives -1, where nothing is found, and the next line
  // then supplies an empty page.
  const index = Math.min(page, pages.length - 1);
  const shown = pages[index] ?? { tokens: [] };
  // The pager appears from two pages on. Its dots are empty spans, so the paragraph takes the
  // image role and a label that counts from 1: index 1 of 3 pages reads "Page 2 of 3". The note
  // and the tag buttons likewise appear only if the story has them.
  return (
    <>
      <div class={styles.passage} data-testid="enyi-passage">
        <PointerText
          text={advancedPageText(shown)}
          tags={pageWordTags(shown)}
          tag={grammar}
          active={active}
        />
      </div>
      {pages.length > 1 && (
        <p
          class={styles.pager}
          role="img"
          aria-label={`Page ${index + 1} of ${pages.length}`}
          data-testid="enyi-pager"
        >
          {pages.map((_, dot) => (
            <span key={dot} data-now={dot === index ? '' : undefined} />
          ))}
        </p>
      )}
      {why && (
        <p class={styles.why} data-testid="enyi-why">
          <Mascot id="MASCOT_DEZ" size="5vh" /> {why}
        </p>
      )}
      {tags.length > 0 && (
        <div class={styles.pills}>
          {tags.map(tag => (
            <button
              key={tag}
              type="button"
              class={look.button}
              aria-pressed={tag === grammar}
              data-testid={`grammar-${tag.toLowerCase()}`}
              data-tag={tag}
              onClick={() => onGrammar(tag)}
            >
              {TAG_LABELS[tag]}
            </button>
          ))}
        </div>
      )}
    </>
  );
}

/**
 * The props are not taken apart, because a local `look` would hide the stylesheet of the same name
 * that is needed for `look.list`. The word itself is the key, so a list should hold each word
 * once.
 */
function Words(props: { words: readonly MarkedWord[]; marks: boolean; look?: string }) {
  if (props.words.length === 0) return null;
  return (
    <ul class={classNames(look.list, styles.words, props.look)}>
      {props.words.map(word => (
        <li key={word.word}>
          <DotDashHeartWord word={word} marks={props.marks} />
        </li>
      ))}
    </ul>
  );
}

/**
 * Only `pointer` is taken over; the column type plays no part in it, hence `never`.
 */
interface SentencesProps extends Pick<BodyProps<never>, 'pointer'> {
  sentences: readonly string[];
}

/**
 * With a pointer the sentences are joined into one text, so that a single `active` number can
 * serve them all. The choice depends on the pointer object and not on `active`: a column that is
 * being read keeps the same markup before the first word lights up.
 */
function Sentences({ sentences, pointer }: SentencesProps) {
  if (sentences.length === 0) return null;
  return (
    <div class={classNames(styles.passage, dotsClass(...sentences))}>
      {pointer ? (
        <PointerText text={sentences.join('\n')} active={pointer.active} />
      ) : (
        sentences.map((sentence, index) => <p key={index}>{sentence}</p>)
      )}
    </div>
  );
}

function NoPack() {
  return <p class={look.muted}>No lesson pack this week</p>;
}
