/*
 * Picks the markup for one home step by its kind: a sound, a word, a book page, a line of text or
 * a question. Sounds, words and texts pass their length to the styles as --letters, so a word of
 * five letters gives 5. Only a question has state of its own, namely whether its answer is shown,
 * and that lives in Question.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { PhonicsWord } from '../../media/audio/PhonicsWord.tsx';
import type { HomeStep } from '../../rules/home/home-step.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alien } from './Alien.tsx';
import { BookPage } from './BookPage.tsx';
import styles from './StepView.module.css';
import { soundOfStep } from './use-listening.ts';

/** A long word gets smaller letters and stays on one line. */
const fitted = (word: string) => ({ '--letters': word.length });

export function StepView({ step }: { step: HomeStep }) {
  switch (step.kind) {
    case 'SOUND': {
      // A sound that phonemeOf does not find still shows: the step's own phoneme stands in for the
      // letters, and the cue is left out.
      const phoneme = soundOfStep(step);
      const letters = phoneme?.grapheme ?? step.phoneme;
      return (
        <>
          <p
            key={step.phoneme}
            class={styles.sound}
            style={fitted(letters)}
            data-testid="home-sound"
          >
            {letters}
          </p>
          {phoneme && <p class={styles.cue}>{phoneme.action_cue}</p>}
        </>
      );
    }
    case 'WORD':
      return (
        <>
          {step.alien && (
            <p class={styles.alien} data-testid="home-alien">
              <Alien />
              Alien word · not a real word, just blend it!
            </p>
          )}
          <div key={step.word.word} class={styles.buttons} style={fitted(step.word.word)}>
            <PhonicsWord word={step.word} />
          </div>
        </>
      );
    case 'PAGE':
      return <BookPage step={step} />;
    case 'TEXT':
      return (
        <p
          key={step.text}
          class={step.size === 'word' ? styles.word : styles.line}
          style={fitted(step.text)}
          data-testid="home-text"
        >
          {step.text}
        </p>
      );
    case 'QUESTION':
      // The key ties the shown answer to its question: a different question starts again with the
      // answer hidden.
      return <Question key={step.question} {...step} />;
  }
}

function Question({ question, answer }: { question: string; answer: string | null }) {
  const isAnswerShown = useSignal(false);
  // Wraps both the button and the answer, so it stays in the page when one takes the place of the
  // other.
  const place = useRef<HTMLDivElement>(null);

  function showAnswer(): void {
    isAnswerShown.value = true;
    // The pressed button is about to go, and the focus would go with it. The wrapper can take it
    // because of its tabIndex of -1.
    place.current?.focus();
  }

  return (
    <>
      <p class={styles.ask}>Ask:</p>
      <p class={styles.question} data-testid="home-question">
        {question}
      </p>
      {answer && (
        <div ref={place} tabIndex={-1}>
          {isAnswerShown.value ? (
            <p class={styles.answer} data-testid="home-answer">
              {answer}
            </p>
          ) : (
            <Button data-testid="home-show-answer" onClick={showAnswer}>
              Show the answer
            </Button>
          )}
        </div>
      )}
      <p class={styles.praise}>Any answer is fine, in English or Igbo. Praise the trying.</p>
    </>
  );
}
