import type { ComponentChildren } from 'preact';
import { ONLY_SOUNDS } from '../../../rules/assessment/marks/wrong-or-right.ts';
import type { QuestionUnlockRow } from '../../../rules/assessment/placement/placement-cards.ts';
import { PLACEMENT_LEVELS } from '../../../rules/model/club-constants.ts';
import styles from './RecordSheet.module.css';

/* What the record sheets of the placement and of the big assessment are both made of. */

interface HeadingProps {
  title: string;
  formName: string;
  /** The tab of Assessment on which the sheet is typed in. */
  tab: 'Placement' | 'Big assessment';
}

export function SheetHeading({ title, formName, tab }: HeadingProps) {
  const place = `Later in the app: Assessment › ${tab}, pick the child, “Enter from a paper sheet”`;
  return (
    <div class={styles.heading}>
      <h2>{title}</h2>
      <p class={styles.place}>{place}</p>
      <span class={styles.form}>{formName}</span>
    </div>
  );
}

/** A blank counts as right, so what nobody tried needs its cross in the `untimed` tasks. */
export function AlsoWrong({ untimed }: { untimed: string }) {
  return (
    <>
      {ONLY_SOUNDS}. Not tried in {untimed}: <b>/</b>, too. Line not read in 1: tick its box.
    </>
  );
}

/** A square to tick, with its words. */
export function Tick({ children }: { children: ComponentChildren }) {
  return (
    <>
      {' '}
      <span class={styles.tick}>
        <span class="box" /> {children}
      </span>
    </>
  );
}

/** A line to write on. */
export function Blank({ mm = 10 }: { mm?: number }) {
  return <span class={styles.blank} style={{ width: `${mm}mm` }} />;
}

/** A line to write on that takes the rest of its row. */
export function BlankLine({ label }: { label?: string }) {
  return (
    <span class={styles.blankLine}>
      {label} <span class={styles.blank} />
    </span>
  );
}

export function ChildAgreed() {
  return (
    <span>
      Child agreed?<Tick>Yes</Tick>
      <Tick>No → stop</Tick>
    </span>
  );
}

export function LevelTicks() {
  return (
    <span class={styles.levels}>
      Level
      {PLACEMENT_LEVELS.map(level => (
        <Tick key={level}>{level}</Tick>
      ))}
    </span>
  );
}

export function ParagraphTotals() {
  return (
    <>
      Errors <Blank />
      <Tick>Fluent sentence reading</Tick>
      <Tick>Halting (word by word)</Tick>
      <Tick>Stopped early (first sentence all wrong)</Tick>
    </>
  );
}

interface TaskProps {
  title: string;
  /** Where the result leads. */
  route?: ComponentChildren;
  totals?: ComponentChildren;
  class?: string;
  children: ComponentChildren;
}

export function SheetTask({ title, route, totals, class: extra, children }: TaskProps) {
  return (
    <div class={extra}>
      <div class={styles.taskHead}>
        <h3>{title}</h3>
        {route && <p>{route}</p>}
      </div>
      {children}
      {totals && <p class={styles.totals}>{totals}</p>}
    </div>
  );
}

interface QuestionsProps {
  rows: readonly QuestionUnlockRow[];
  withIgbo?: boolean;
  /** The words of the box for a child who says nothing. */
  noAnswer: string;
}

export function SheetQuestions({ rows, withIgbo, noAnswer }: QuestionsProps) {
  return (
    <table class={styles.questions}>
      <tbody>
        {rows.map(({ question, unlock_token, unlock_line }) => (
          <tr key={question.q_id} data-q={question.q_id}>
            <th scope="row">
              “{unlock_token}” <span class={styles.grey}>L{unlock_line}</span>
            </th>
            <td class={styles.prompt}>
              {question.en_prompt}{' '}
              <span class={styles.grey}>Accept: {question.expected_concepts.join(' / ')}</span>
              {withIgbo && (
                <>
                  <br />
                  <i lang="ig">{question.ig_support_prompt}</i>
                </>
              )}
            </td>
            <td>
              <Tick>Right</Tick>
              <Tick>Wrong</Tick>
            </td>
            <td>
              <Tick>EN</Tick>
              <Tick>IG</Tick>
              <Tick>MIX</Tick>
              <Tick>{noAnswer}</Tick>
            </td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}
