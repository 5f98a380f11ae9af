/*
 * Draws the paper record sheet for one placement form: header fields, a legend of marks, then six
 * numbered tasks. The form supplies the items and the story's time limit, the scoring rules the
 * pass marks, and the tag dictionary the codes in the legend. Nothing is scored here: the routing
 * lines tell the assessor where to go next or which level is reached. They name tasks by their
 * printed number, so titles, routes and legend have to be changed together.
 */
import type { PlacementForm } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  cardLines,
  FORM_LABELS,
  questionUnlockRows,
} from '../../../rules/assessment/placement/placement-cards.ts';
import type { ScoringRules } from '../../../rules/assessment/placement/scoring-rules.ts';
import type {
  IgboTagDictionary,
  TagEntry,
} from '../../../rules/assessment/placement/tag-dictionary.ts';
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
 * What both task groups need; the sheet adds the tag dictionary, which only the legend reads.
 */
interface TaskProps {
  form: PlacementForm;
  rules: ScoringRules;
}

/** One child's placement on one side of A4. */
export function PlacementSheet({ form, rules, tags }: TaskProps & { tags: IgboTagDictionary }) {
  const formName = FORM_LABELS[form.form_id];
  return (
    <section
      class={`print-page record-sheet ${styles.sheet} ${styles.placement}`}
      aria-label={`${formName} record sheet`}
      data-form={form.form_id}
    >
      <SheetHeading title="Reading check · record sheet" formName={formName} tab="Placement" />
      <p class={styles.fields}>
        <span>
          Date <Blank mm={26} />
        </span>
        <span>
          Assessor <Blank mm={32} />
        </span>
        <span>
          Learner code <Blank mm={26} />
        </span>
        <ChildAgreed />
      </p>
      <Legend rules={rules} tags={tags} />
      <TextTasks form={form} rules={rules} />
      <WordTasks form={form} rules={rules} />
      <p class={styles.footer}>
        <LevelTicks />
        <BlankLine label="Notes" />
      </p>
    </section>
  );
}

/**
 * Takes the hesitation time and the tags from the data, so the printed key follows them. The `4–6`
 * given to AlsoWrong is fixed text for the tasks titled 4, 5 and 6 in WordTasks, and has to follow
 * if those are renumbered.
 */
function Legend({ rules, tags }: { rules: ScoringRules; tags: IgboTagDictionary }) {
  // Both tag lists use this, one under Right and one under Wrong. The code is the key, so it must
  // be unique within its list.
  const tagLine = ({ code, label }: TagEntry) => (
    <p key={code}>
      <b>{code}</b> {label}
    </p>
  );
  return (
    <div class={styles.legend}>
      <div>
        <p>
          <b>/</b> through a word = wrong. <b>⊘</b> (circle your /) = child fixed it = right. Leave
          right answers blank. <AlsoWrong untimed="4–6" />
        </p>
        <p>
          <b>3s</b> = no answer in {rules.hesitation_timeout_sec} s: say the word, go on (counts
          wrong).<Tick>L</Tick> = whole line skipped (all wrong). Small tag over a word = listen for
          it.
        </p>
      </div>
      <div>
        <p>
          Write under the word. <b>Right</b>, accent only:
        </p>
        {tags.accent_exempt.map(tagLine)}
      </div>
      <div>
        <p>
          <b>Wrong</b>:
        </p>
        {tags.decoding_errors.map(tagLine)}
      </div>
    </div>
  );
}

/**
 * Story and Questions work as a pair: the `]` written after the last word read in 2 decides which
 * questions may be asked in 3. The running count ends each row with its last item's index plus
 * one: if two lines hold 8 and 9 words, their rows end with 8 and 17. SheetLineGrid reads the last
 * cell of each line for this, so no line may be empty.
 */
function TextTasks({ form, rules }: TaskProps) {
  return (
    <>
      <SheetTask
        title="1 Paragraph"
        route={
          <>
            Errors ≤ {rules.paragraph_max_true_errors_for_pass}, fluent and not halting →{' '}
            <b>2 Story</b>. Otherwise → <b>4 Words</b>.
          </>
        }
        totals={<ParagraphTotals />}
      >
        <SheetLineGrid lines={cardLines(form, 'PARAGRAPH')} runningCount />
      </SheetTask>
      <SheetTask
        title="2 Story"
        route={
          <>
            Errors ≤ {rules.story_max_true_errors_for_pass} and fluent → <b>L4</b>, go to 3.
            Otherwise → <b>L3</b>, end.
          </>
        }
        totals={
          <>
            <span>
              Write <b>]</b> after the last word read.
            </span>{' '}
            <span>
              T <Blank /> s (stop at {form.story_orf.time_limit_sec} s)
            </span>{' '}
            <span>
              Errors <Blank />
            </span>
            <Tick>Fluent</Tick>
          </>
        }
      >
        <SheetLineGrid lines={cardLines(form, 'STORY')} runningCount />
      </SheetTask>
      <SheetTask
        title="3 Questions"
        route={
          <>
            Ask only if <b>]</b> is on or after the word shown. Igbo answers count.
          </>
        }
      >
        <SheetQuestions rows={questionUnlockRows(form)} noAnswer="No answer" withIgbo />
      </SheetTask>
    </>
  );
}

/**
 * The count from 4 is used twice: first to choose between 5 and 6, then, after 5, to decide on L2.
 * If the two minimums were 3 and 4, a child with 3 right would read the made-up words and still go
 * on to 6, however many of those were right.
 */
function WordTasks({ form, rules }: TaskProps) {
  // One element placed in the totals of 4 and 6, so both print the same wording; 5 has no such
  // box.
  const stoppedEarly = <Tick>Stopped early (first 5 all wrong)</Tick>;
  return (
    <>
      <div class={styles.sideBySide}>
        <SheetTask
          title="4 Words"
          route={
            <>
              ≥ {rules.real_words_min_for_nonword_check} right → <b>5</b>. Otherwise → <b>6</b>.
            </>
          }
          totals={
            <>
              Right <Blank />
              /5{stoppedEarly}
            </>
          }
        >
          <SheetLineGrid lines={cardLines(form, 'REAL_WORD')} columns={5} />
        </SheetTask>
        <SheetTask
          title="5 Made-up words"
          route={
            <>
              Words ≥ {rules.real_words_min_for_L2} right → <b>L2</b>, end. Otherwise → <b>6</b>.
            </>
          }
          totals={
            <>
              Practice: <b>{form.nonwords.practice_item}</b> (not scored). Right <Blank />
              /5
            </>
          }
        >
          <SheetLineGrid lines={cardLines(form, 'NONWORD')} columns={5} />
        </SheetTask>
      </div>
      <SheetTask
        title="6 Letter sounds"
        route={
          <>
            ≥ {rules.letters_min_for_L1} right → <b>L1</b>. Otherwise → <b>L0</b>.
          </>
        }
        totals={
          <>
            Right <Blank />
            /10
            <Tick>
              Letter-name reminder used (only {rules.letter_name_prompt_max_count}×; after that
              write E-nm)
            </Tick>
            {stoppedEarly}
          </>
        }
      >
        <SheetLineGrid lines={cardLines(form, 'LETTER')} columns={5} />
      </SheetTask>
    </>
  );
}
