/*
 * Draws the paper record sheet for one big assessment form: header fields, a legend with the order
 * of tasks, the tasks themselves, and a closing part for habits, level and notes. The form
 * supplies items and time limits, the scoring rules the pass marks. Task numbers come from
 * WAVE_TASK_NUMBERS, so titles, routes and legend stay in step. The tasks are printed in a fixed
 * order, but the legend sends a child through them by result: one who fails the paragraph comes
 * back to the passage later, or skips it.
 */
import type { WaveForm } from '../../../rules/assessment/big/wave-bundle.ts';
import {
  WAVE_CARD_KIND_LABELS,
  WAVE_TASK_NUMBERS,
  type WaveCardKind,
  waveCardLines,
  waveQuestionUnlocks,
} from '../../../rules/assessment/big/wave-cards.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import type { ScoringRules } from '../../../rules/assessment/placement/scoring-rules.ts';
import { L1_FLAGS, type L1Flag } from '../../../rules/model/club-constants.ts';
import styles from './RecordSheet.module.css';
import { SheetLineGrid } from './SheetLineGrid.tsx';
import {
  AlsoWrong,
  Blank,
  BlankLine,
  ChildAgreed,
  LevelTicks,
  ParagraphTotals,
  SheetHeading,
  SheetQuestions,
  SheetTask,
  Tick,
} from './sheet-pieces.tsx';

/**
 * AfterTheChild looks these up by flag while it walks L1_FLAGS, so that list sets the printed
 * order and this one only the wording.
 */
const HABIT_TEXTS: Record<L1Flag, string> = {
  'L1-TH': 'th said as d / t (not wrong)',
  'L1-EP': 'extra vowel added (wrong only if the word is lost)',
  'L1-VOW': 'vowel changed (not wrong)',
  'L1-LET': 'letter names after 1 reminder (wrong)',
};

/**
 * These names hold the printed task numbers, not the kinds: `PASSAGE` in a route is a number,
 * while the string 'PASSAGE' picks the card lines.
 */
const { PARAGRAPH, PASSAGE, QUESTIONS, WORDS, NONWORDS, LETTERS } = WAVE_TASK_NUMBERS;
const { LETTER_GRID, NONWORD_GRID, AFTER } = WAVE_TASK_NUMBERS;

/**
 * Serves the tasks that have a card. Questions and the closing part are not card kinds, so their
 * titles are put together from the number and fixed text.
 */
const titleOf = (kind: WaveCardKind) => `${WAVE_TASK_NUMBERS[kind]} ${WAVE_CARD_KIND_LABELS[kind]}`;

interface Props {
  form: WaveForm;
  rules: ScoringRules;
}

/** One child's big assessment on one side of A4. */
export function WaveSheet({ form, rules }: Props) {
  const formName = FORM_LABELS[form.form_id];
  return (
    <section
      class={`print-page record-sheet ${styles.sheet} ${styles.big}`}
      aria-label={`${formName} record sheet`}
      data-form={form.form_id}
    >
      <SheetHeading
        title="Reading check · Baseline / Midline / Endline"
        formName={formName}
        tab="Big assessment"
      />
      <p class={styles.fields}>
        <span>
          Date <Blank mm={24} />
        </span>
        <span>
          Teacher <Blank mm={24} />
        </span>
        <span>
          Learner code <Blank mm={18} />
        </span>
        <span>
          <Tick>Baseline</Tick>
          <Tick>Midline</Tick>
          <Tick>Endline</Tick>
        </span>
        <ChildAgreed />
      </p>
      <Legend seconds={form.letter_grid.time_limit_sec} />
      <TextTasks form={form} rules={rules} />
      <WordTasks form={form} rules={rules} />
      <TimedGrid form={form} kind="LETTER_GRID" stop="Stopped early (first row all wrong)" />
      <div class={styles.sideBySide}>
        <TimedGrid form={form} kind="NONWORD_GRID" stop="Stopped early" />
        <AfterTheChild />
      </div>
    </section>
  );
}

/**
 * Two paths lead to the passage. A child who passes the paragraph reads it next and does the grids
 * last; one who does not pass goes through words and grids first, and reads the passage only on
 * reaching L2.
 */
function Legend({ seconds }: { seconds: number }) {
  const grids = `${LETTER_GRID} → ${NONWORD_GRID}`;
  return (
    <div class={styles.legend}>
      <p>
        <b>/</b> through an item = wrong. Leave right ones blank. In {PARAGRAPH}–{LETTERS}{' '}
        (placement): <b>⊘</b> = fixed it = right; write <b>3s</b> or a tag (A-th, E-ep …) under the
        word as on the regular sheet. In the timed parts ({PASSAGE}, {LETTER_GRID}, {NONWORD_GRID}):
        only <b>/</b>; accent is not wrong. Time: stop at {seconds} s, or write the seconds if the
        child finishes early. <AlsoWrong untimed={`${WORDS}–${LETTERS}`} />
      </p>
      <p>
        <b>Order.</b> {PARAGRAPH} passed → {PASSAGE} → {QUESTIONS} → {grids}. Not passed → {WORDS} →{' '}
        {NONWORDS} / {LETTERS} → {grids} → <b>L2</b>: {PASSAGE} (timed) → {QUESTIONS};{' '}
        <b>L0 / L1</b>: skip {PASSAGE} and {QUESTIONS}.
      </p>
    </div>
  );
}

/**
 * The passage serves both paths of the legend: its routing line and the fluent tick are for a
 * child who passed the paragraph, the early stop for one who reached L2 through the words. The
 * last word read, or `]`, then decides which questions may be asked.
 */
function TextTasks({ form, rules }: Props) {
  return (
    <>
      <SheetTask
        title={titleOf('PARAGRAPH')}
        route={
          <>
            Errors ≤ {rules.paragraph_max_true_errors_for_pass}, fluent and not halting →{' '}
            <b>{PASSAGE}</b>. Otherwise → <b>{WORDS}</b>.
          </>
        }
        totals={<ParagraphTotals />}
      >
        <SheetLineGrid lines={waveCardLines(form, 'PARAGRAPH')} runningCount />
      </SheetTask>
      <SheetTask
        title={titleOf('PASSAGE')}
        route={
          <>
            Placement: errors ≤ {rules.story_max_true_errors_for_pass} and fluent → <b>L4</b>,
            otherwise <b>L3</b>.
          </>
        }
        totals={
          <>
            Time <Blank /> s · Last word read <Blank /> (or <b>]</b>) · Errors <Blank />
            <Tick>Fluent (placement)</Tick>
            <Tick>Stopped early (L2 only: first line all wrong)</Tick>
          </>
        }
      >
        <SheetLineGrid lines={waveCardLines(form, 'PASSAGE')} runningCount />
      </SheetTask>
      <SheetTask
        title={`${QUESTIONS} Questions`}
        route="Ask only if the last word read is on or after the word shown. Igbo answers count."
      >
        <SheetQuestions rows={waveQuestionUnlocks(form)} noAnswer="None" />
      </SheetTask>
    </>
  );
}

/**
 * The count of right WORDS is used twice, in that task's own route and again in the route of
 * NONWORDS. With minimums of 2 and 4, a child with 3 right does the nonwords and then the letters;
 * one with 4 does the nonwords and ends at L2.
 */
function WordTasks({ form, rules }: Props) {
  return (
    <div class={`${styles.sideBySide} ${styles.thirds}`}>
      <SheetTask
        title={titleOf('WORDS')}
        route={`≥ ${rules.real_words_min_for_nonword_check} → ${NONWORDS}, else ${LETTERS}`}
        totals={<Tick>Stopped early (first 5 wrong)</Tick>}
      >
        <SheetLineGrid lines={waveCardLines(form, 'WORDS')} columns={5} />
      </SheetTask>
      <SheetTask
        title={titleOf('NONWORDS')}
        route={
          <>
            Words ≥ {rules.real_words_min_for_L2} → <b>L2</b>, else {LETTERS}
          </>
        }
        totals={
          <>
            Practice <b>{form.gate.nonwords.practice_item}</b> (not scored)
          </>
        }
      >
        <SheetLineGrid lines={waveCardLines(form, 'NONWORDS')} columns={5} />
      </SheetTask>
      <SheetTask
        title={titleOf('LETTERS')}
        route={
          <>
            ≥ {rules.letters_min_for_L1} → <b>L1</b>, else <b>L0</b>
          </>
        }
        totals={
          <>
            <Tick>Reminder used</Tick>
            <Tick>Stopped early</Tick>
          </>
        }
      >
        <SheetLineGrid lines={waveCardLines(form, 'LETTERS')} columns={5} />
      </SheetTask>
    </div>
  );
}

/**
 * `itemNumbers` starts each row with its first item's index plus one, so the last item read can be
 * found without counting from the top: with rows of 10 the second row starts at 11, and its fourth
 * item is 14. SheetLineGrid reads the first cell of each row for this, so no row may be empty.
 */
function TimedGrid(props: { form: WaveForm; kind: 'LETTER_GRID' | 'NONWORD_GRID'; stop: string }) {
  const { form, kind, stop } = props;
  // What is not LETTER_GRID falls to the nonword grid, so a third kind in the type would need its
  // own branch.
  const grid = kind === 'LETTER_GRID' ? form.letter_grid : form.nonword_grid;
  return (
    <SheetTask
      class={styles.timed}
      title={titleOf(kind)}
      route={`${grid.items.length} items · ${grid.time_limit_sec} s`}
      totals={
        <>
          Time <Blank /> s · Last item read <Blank />
          <Tick>{stop}</Tick>
        </>
      }
    >
      <SheetLineGrid lines={waveCardLines(form, kind)} columns={grid.row_length} itemNumbers />
    </SheetTask>
  );
}

/**
 * Takes no props: the habits are the same for each form, and the level is ticked by hand.
 */
function AfterTheChild() {
  return (
    <SheetTask title={`${AFTER} After the child leaves`}>
      <div class={styles.habits}>
        {L1_FLAGS.map(flag => (
          <p key={flag}>
            <Tick>
              <b>{flag}</b> {HABIT_TEXTS[flag]}
            </Tick>
          </p>
        ))}
      </div>
      <div class={styles.after}>
        <LevelTicks />
        <BlankLine label="Note" />
        <BlankLine />
      </div>
    </SheetTask>
  );
}
