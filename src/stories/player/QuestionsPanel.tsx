/*
 * Lists the questions for after the reading, each with its kind, the English prompt, the Igbo
 * support and the sentence to say together. It is drawn from its props alone. IgboText fills in
 * the placeholder where the Igbo support is missing or blank.
 */
import type { StoryQuestion } from '../../rules/stories/pack/story-pack.ts';
import { Chip } from '../../ui/Chip.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { IgboText } from './IgboText.tsx';
import styles from './QuestionsPanel.module.css';

/** After reading: each question with the English answer that everyone says together. */
export function QuestionsPanel({ questions }: { questions: readonly StoryQuestion[] }) {
  // LITERAL is the one type with a label of its own; whatever else comes reads "Think". The q_id
  // is the list key, so it has to be unique within a story.
  return (
    <Card title="Review · questions" data-testid="stage-review">
      <p class="muted">
        Children may answer in Igbo — that is fine. Then everyone says the English sentence
        together.
      </p>
      {questions.length === 0 && <p>This book has no questions yet.</p>}
      <ol class={styles.questions}>
        {questions.map(question => (
          <li key={question.q_id} data-testid="review-question">
            <p>
              <Chip class={styles.kind}>
                {question.type === 'LITERAL' ? 'In the story' : 'Think'}
              </Chip>{' '}
              <b class="kid-text">{question.en_prompt}</b>
            </p>
            <p>
              <IgboText text={question.igbo_support_prompt} />
            </p>
            <p class={styles.answer}>Say together: “{question.recast_sentence_frame}”</p>
          </li>
        ))}
      </ol>
    </Card>
  );
}
