/*
 * Shows a book of the stories library inside a plan row, either page by page or as the questions
 * asked after it. Both views start from a story id and look it up in the shared story list; when
 * the lookup finds nothing, both hand over to the same notice, which tells a list that is still
 * unread from a book that is absent.
 */
import { countText } from '../../../base/figure-text.ts';
import { QA_LAYER_IDS } from '../../../rules/course/lesson/lesson-script.ts';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import {
  libraryQuestionTexts,
  NO_QUESTION_TEXT,
} from '../../../rules/course/story/library-stories.ts';
import { QA_LAYERS } from '../../../rules/course/story/story-questions.ts';
import { fullLevelName } from '../../../rules/model/levels.ts';
import { licenceNotes } from '../../../rules/stories/pack/licences.ts';
import { storyLevelLabel } from '../../../rules/stories/pack/story-pack.ts';
import { storyImageUrl } from '../../../rules/stories/story-entry.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { StoryCover } from '../../../ui/stories/StoryCover.tsx';
import { useStory } from '../../../ui/stories/use-story.ts';
import { BooksUnread } from '../books/BooksUnread.tsx';
import type { StoryList } from '../books/story-list.ts';
import styles from './RowDetails.module.css';

interface RowBookPanelProps {
  storyId: string;
  stories: StoryList;
}

/** The library book of a picture-book block, page by page. */
export function RowBookPanel({ storyId, stories }: RowBookPanelProps) {
  // A hook has to run on each render, so it stands before the early return. It delivers the opened
  // story, which the pictures need; title, text and licence come from the list entry and don't
  // wait for it.
  const { story: opened } = useStory(storyId);
  const entry = stories.entryOf(storyId);
  // Covers an unread list as well as an unknown id; MissingBook tells them apart.
  if (!entry) return <MissingBook stories={stories} />;
  const { pack } = entry;
  // The licence and its notes are joined into one bracket: a licence with two notes reads
  // "licence; note; note".
  return (
    <section class={styles.part} data-testid="row-book-panel">
      <div class={styles.book}>
        <StoryCover head={entry} small />
        <div>
          <h4>{pack.title}</h4>
          <p class="muted">
            {storyLevelLabel(pack)} · {countText(pack.pages.length, 'page')} · Stories library
          </p>
        </div>
      </div>
      <p class="muted small">
        {pack.attribution_text} ({[pack.license, ...licenceNotes(pack.license)].join('; ')})
      </p>
      <div class={styles.pages}>
        {pack.pages.map(({ image, text_en }, i) => {
          // Falsy until the story is opened, so the captions appear first and the pictures join
          // them later.
          const url = opened && storyImageUrl(opened, image);
          // The alt text is empty because the caption beside the picture already carries the
          // page's words.
          return (
            <figure key={i}>
              {url && <img src={url} alt="" loading="lazy" />}
              <figcaption class="small">
                <b>Page {i + 1}</b> {text_en}
              </figcaption>
            </figure>
          );
        })}
      </div>
    </section>
  );
}

/**
 * Takes the question block as well, because the switched-off layers are stored in that block and
 * not in the book.
 */
interface BookQuestionsProps extends RowBookPanelProps {
  block: PlanBlock;
}

/** The story questions after a library book are that book's own. */
export function BookQuestions({ block, storyId, stories }: BookQuestionsProps) {
  const pack = stories.packOf(storyId);
  if (!pack) return <MissingBook stories={stories} />;
  const questions = libraryQuestionTexts(pack);
  // The layers keep the order of QA_LAYER_IDS, minus those in the block's qa_off. With one of
  // three switched off, two remain. A layer that is on but has no question in the book still gets
  // its place, with NO_QUESTION_TEXT, so the gap is visible.
  return (
    <section class={styles.part} data-testid="row-book-questions">
      <h4>Questions from “{pack.title}”</h4>
      {QA_LAYER_IDS.filter(layer => !block.content?.qa_off?.includes(layer)).map(layer => (
        <div key={layer} class={styles.question} data-track={QA_LAYERS[layer].band}>
          <b>{fullLevelName(QA_LAYERS[layer].band)}</b>
          {questions[layer] ? <p>{questions[layer]}</p> : <p class="muted">{NO_QUESTION_TEXT}</p>}
        </div>
      ))}
    </section>
  );
}

function MissingBook({ stories }: { stories: StoryList }) {
  // Without entries the list has not been read, so it is too early to say that the book is absent.
  if (!stories.entries) return <BooksUnread stories={stories}>Loading the book…</BooksUnread>;
  // The list is there and the book is not in it, so waiting won't help and the adult is told what
  // to do.
  return (
    <Alert tone="alert">
      This book is not on this device. Import it in Teach › Stories, or choose another book.
    </Alert>
  );
}
