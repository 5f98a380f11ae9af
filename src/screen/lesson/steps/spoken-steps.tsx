/*
 * Draws the two steps in which the mascot speaks: a word whose spelling must be remembered, and a
 * quiz question with its feedback. Both put their content into the same speech frame and keep no
 * state. The word is first cut into marked segments, while the quiz prompt is cut at its double
 * space; the feedback value steers the mascot, the status text and the test attribute together.
 */
import { svgDataUrl } from '../../../base/svg-data-url.ts';
import { DotDashHeartWord } from '../../../media/widgets/DotDashHeartWord.tsx';
import { PHONICS_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { QuizFeedback } from '../../../rules/lessons/messages/lesson-terms.ts';
import type { QuizItem } from '../../../rules/lessons/records/quiz-items.ts';
import { markWordSegments } from '../../../rules/media/dot-dash-heart.ts';
import { classNames } from '../../../ui/class-names.ts';
import { dotsClass } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { Speech } from '../../frame/Speech.tsx';
import styles from './steps.module.css';

/* The steps in which Dez speaks to the class. */

const FEEDBACK_TEXTS: Readonly<Record<QuizFeedback, string>> = {
  CELEBRATE: 'Well done!',
  ENCOURAGE_RETRY: "Ndo! Let's sound it out together!",
};

interface TrickyWordProps {
  word: string;
  trickyIndices: readonly number[];
  marks: boolean;
}

export function TrickyWord({ word, trickyIndices, marks }: TrickyWordProps) {
  // The indices tell the marking which parts of the word are tricky. The cut depends on them and
  // the lexicon alone; the marks switch goes straight to the drawing, so turning it off leaves the
  // segments as they are.
  const marked = markWordSegments(word, PHONICS_LEXICON, trickyIndices);
  return (
    <div class={look.page} data-testid="lesson-tricky">
      <Speech mascot={{ id: 'MASCOT_DEZ', state: 'SPEAK', size: '26vh' }}>
        <h2 class={look.kicker}>Tricky word</h2>
        <p class={styles.trickyWord}>
          <DotDashHeartWord word={marked} marks={marks} tricky hero />
        </p>
        <p class={styles.trickyLine}>
          The letters in the <span class="tricky-mark">yellow box</span> do not follow the sounds we
          know. Look and remember!
        </p>
      </Speech>
    </div>
  );
}

interface QuizViewProps {
  item: QuizItem;
  /**
   * Counted from zero; the kicker adds one, so index 0 of 5 reads "question 1 of 5".
   */
  index: number;
  of: number;
  feedback: QuizFeedback | null;
}

/**
 * A prompt such as "Which sound is this?  sh" gives the question "Which sound is this?" and the
 * asked part "sh", drawn in bold. Without a double space the whole prompt is the question and
 * asked is undefined. The feedback paragraph is drawn even when empty, because a status region is
 * announced when its text changes.
 */
export function QuizView({ item, index, of, feedback }: QuizViewProps) {
  // Two spaces set off the letter or word that the class reads.
  const [question, asked] = item.prompt_en.split('  ');
  return (
    <div
      class={classNames(look.page, styles.quiz)}
      data-testid="lesson-quiz"
      data-feedback={feedback ?? 'NONE'}
    >
      <Speech
        mascot={{ id: 'MASCOT_DEZ', state: feedback ?? 'IDLE', size: '30vh' }}
        aside={
          <p class={styles.feedback} role="status" data-testid="lesson-feedback">
            {feedback && FEEDBACK_TEXTS[feedback]}
          </p>
        }
      >
        <p class={look.kicker}>
          Dez's quiz · question {index + 1} of {of}
        </p>
        <h1 class={dotsClass(item.prompt_en)} data-testid="lesson-quiz-prompt">
          {question} {asked && <b class={styles.asked}>{asked}</b>}
        </h1>
        {item.picture && <img class={styles.quizPicture} src={svgDataUrl(item.picture)} alt="" />}
      </Speech>
    </div>
  );
}
