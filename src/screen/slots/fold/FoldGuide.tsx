/*
 * Shows one step of folding the little book, with its picture and the buttons to move on, above or
 * beside the take-home notes. The caller owns the step number: it comes in as a prop, is held
 * within the list here, and a press only reports a move of one back or forward. The notes stay
 * when the folding guide is turned off.
 */
import { clamp } from '../../../base/clamp.ts';
import { VOICE_NOTE_DAYS } from '../../../rules/home/voice-notes.ts';
import { FOLD_STEPS, homeMinutesText } from '../../../rules/screen/club/fold-steps.ts';
import type { FoldSlot } from '../../../rules/screen/club/stage-slot.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { BuddyShape } from '../../../ui/teams/BuddyShape.tsx';
import { FitText } from '../../frame/FitText.tsx';
import look from '../pieces/look.module.css';
import styles from './FoldGuide.module.css';
import { FoldPicture } from './FoldPicture.tsx';

/**
 * The slot's fields are all optional here, so the guide can be drawn with nothing but a step and a
 * handler.
 */
interface FoldGuideProps extends Partial<Omit<FoldSlot, 'kind'>> {
  /**
   * Counts from zero, while the page shows and reports it from one.
   */
  step: number;
  /**
   * Receives the move, not the new step. The caller has to add it and render again, or the picture
   * stays where it is.
   */
  onstep(delta: -1 | 1): void;
}

/**
 * Shortens each day to its first three letters with one capital, so MONDAY would become Mon, and
 * puts slashes between them. Worked out once, when the module loads.
 */
const VOICE_DAYS = VOICE_NOTE_DAYS.map(day => day.charAt(0) + day.slice(1, 3).toLowerCase()).join(
  '/',
);

/** How to fold the little book, and what to do with it at home. */
export function FoldGuide(props: FoldGuideProps) {
  // A missing `guide` means the steps are shown, and missing `minutes` falls back to the standard
  // text. Only undefined brings in these defaults.
  const { guide = true, reminder, minutes = homeMinutesText(), bookCircle = false, onstep } = props;
  const last = FOLD_STEPS.length - 1;
  // A step of -1 shows the first step and one past the end shows the last. This also keeps the
  // lookup below inside the list, which is what its `!` counts on.
  const at = clamp(props.step, 0, last);
  const step = FOLD_STEPS[at]!;

  // `Previous` is disabled on the first step and `Next step` on the last, both judged by the
  // clamped position. The text is keyed by the step's id, since its words change only with the
  // step. For the notes, the four values that alter their content are joined into one string; a
  // missing reminder leaves an empty place between the commas.
  return (
    <section
      class={classNames(styles.fold, !guide && styles.noGuide)}
      data-testid="fold-stepper"
      data-step={at + 1}
      data-step-id={step.id}
      data-guide={guide}
    >
      {guide && (
        <div class={styles.guide}>
          <header class={styles.header}>
            <h1>Fold your little book</h1>
            <ol aria-label="Folding steps">
              {FOLD_STEPS.map(({ id }, index) => (
                <li
                  key={id}
                  aria-current={index === at ? 'step' : undefined}
                  data-past={index < at ? '' : undefined}
                >
                  {index + 1}
                </li>
              ))}
            </ol>
          </header>
          <div class={classNames(look.panel, styles.card)}>
            <FitText of={step.id} class={styles.text}>
              <p data-testid="fold-text">
                <span>Step {at + 1}:</span> {step.text}
              </p>
            </FitText>
            <div class={styles.picture}>
              <FoldPicture step={step} />
            </div>
          </div>
          <div class={styles.buttons}>
            <button
              type="button"
              {...EVERY_PRESS_COUNTS}
              class={look.button}
              data-testid="fold-prev"
              disabled={at === 0}
              onClick={() => onstep(-1)}
            >
              <Icon name="back" />
              Previous
            </button>
            <button
              type="button"
              {...EVERY_PRESS_COUNTS}
              class={look.button}
              data-testid="fold-next"
              disabled={at === last}
              onClick={() => onstep(1)}
            >
              Next step
              <Icon name="next" />
            </button>
          </div>
        </div>
      )}
      <div class={styles.home}>
        <FitText of={[guide, reminder, minutes, bookCircle].join()} class={styles.notes}>
          <h2>
            <Icon name="house" />
            Take home
          </h2>
          {reminder && (
            <p class={styles.reminder} data-testid="fold-reminder">
              {reminder}
            </p>
          )}
          <p class={styles.note} data-testid="fold-home-practice">
            <b>Home practice</b> <span data-testid="fold-home-minutes">({minutes})</span>{' '}
            <small>Phone app or {VOICE_DAYS} WhatsApp</small>
          </p>
          {bookCircle && (
            <p class={styles.note} data-testid="fold-helpers">
              <b>Fold helpers</b>{' '}
              <span class={styles.circle} data-testid="fold-book-circle">
                <BuddyShape team="CIRCLE" decorative />
                Book Circle
              </span>
            </p>
          )}
        </FitText>
      </div>
    </section>
  );
}
