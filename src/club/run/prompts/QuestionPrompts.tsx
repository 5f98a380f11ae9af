/*
 * Draws the box for the questions on a story: a heading, an entry for each question, the sequence
 * task if there is one, the cards left out today and a reminder. Questions and sequence share the
 * same helpers for their wording, listening tip and Igbo words, and differ in that only a question
 * can show an answer.
 */
import { libraryQuestionsLine } from '../../../rules/course/story/library-lines.ts';
import type { AdultQaLine, AdultQaLines } from '../../../rules/course/story/story-questions.ts';
import { Line } from './Lines.tsx';
import styles from './Prompts.module.css';

/** The story's questions with their answers. */
export function QuestionPrompts({ qa }: { qa: AdultQaLines }) {
  // The moral decides the heading: with one, title and moral stand side by side; without one,
  // libraryQuestionsLine makes the heading from the title. Two entries X and Y in off read "Not
  // today: the X and Y card."
  const { story_title, moral, lines, sequence, off, reminder } = qa;
  // An answer takes the place of the listening tip, so listen_for is read only for a question
  // without an answer. The layer is the key, which allows one question for a layer.
  return (
    <div class={styles.box} data-testid="prompt-qa">
      <p>
        {moral ? (
          <>
            <b>{story_title}</b> · Moral: {moral}
          </>
        ) : (
          <b>{libraryQuestionsLine(story_title)}</b>
        )}
      </p>
      <ul class={styles.items}>
        {lines.map(line => (
          <li
            key={line.layer}
            class={styles.question}
            data-testid="prompt-qa-line"
            data-layer={line.layer}
          >
            <Question line={line} />
            <div class={styles.tips}>
              {line.answer ? (
                <Line text={`Answer: ${line.answer}`} testid="prompt-qa-answer" />
              ) : (
                <Line text={listenFor(line)} testid="prompt-qa-listen" />
              )}
              <IgboWords label="Igbo words on the card" line={line} />
            </div>
          </li>
        ))}
        {sequence && (
          <li class={styles.question} data-testid="prompt-qa-sequence">
            <Question line={sequence} />
            <div class={styles.tips}>
              <Line text={listenFor(sequence)} testid="prompt-qa-sequence-listen" />
              <IgboWords label="Igbo words" line={sequence} />
            </div>
          </li>
        )}
      </ul>
      {off.length > 0 && (
        <Line text={`Not today: the ${off.join(' and ')} card.`} testid="prompt-qa-off" />
      )}
      <p data-testid="prompt-qa-reminder">
        <b>{reminder}</b>
      </p>
    </div>
  );
}

function Question({ line: { name, kind, question, edited } }: { line: AdultQaLine }) {
  return (
    <p>
      <b>
        {name} · {kind}:
      </b>{' '}
      {question}
      {edited && ' (changed for today)'}
    </p>
  );
}

function IgboWords({ label, line: { igbo } }: { label: string; line: AdultQaLine }) {
  if (!igbo) return null;
  // The lang attribute covers the Igbo words alone, so that a screen reader does not read them as
  // English, nor the label as Igbo.
  return (
    <p>
      {label}: <span lang="ig">{igbo}</span>
    </p>
  );
}

function listenFor({ listen_for }: AdultQaLine): string | null {
  // A null or empty text is passed on as it is, and Line then draws nothing. Without this test a
  // missing tip would read "Listen for: null".
  return listen_for && `Listen for: ${listen_for}`;
}
