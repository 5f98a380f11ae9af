/*
 * Runs a part made of questions: a start screen first, then the list with a bar that holds back
 * finishing until the scored questions are answered. Marks, the Igbo tick and the start and finish
 * go out through dispatch, and the work signal brings the new state back. The understanding part
 * also looks at the result of the passage part, to decide whether the adult must read the passage
 * aloud first.
 */
import { useComputed } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { localDate, nowIso } from '../../../../base/dates.ts';
import { partResult } from '../../../../rules/assessment/skill/part-results.ts';
import { checkOpenSince } from '../../../../rules/assessment/skill/skill-check.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { NEIGHBOURS_COUNT } from '../../../../ui/buttons/double-press.ts';
import { CheckboxField } from '../../../../ui/fields/CheckboxField.tsx';
import { focusIfLost } from '../../../../ui/focus-if-lost.ts';
import { Card } from '../../../../ui/layout/Card.tsx';
import { BarAlert } from '../../../runs/parts/BarAlert.tsx';
import { PartBar } from '../../../runs/parts/PartBar.tsx';
import { StoryOfOtherDay } from '../../../runs/parts/StoryOfOtherDay.tsx';
import { grammarRows, understandRows } from './question-rows.ts';
import type { OpenPartProps } from './SkillGridPart.tsx';
import styles from './SkillQuestion.module.css';
import { SkillQuestion } from './SkillQuestion.tsx';
import { usePartWork } from './use-part-work.ts';

/** Questions that the adult asks aloud. */
export function SkillQuestionPart({ run, form, part }: OpenPartProps) {
  const { dispatch } = run;
  const work = usePartWork(run, part);
  const isBegun = useComputed(() => work.value.begun).value;
  const isInIgbo = useComputed(() => work.value.used_igbo_bridge).value;
  const questions = useRef<HTMLOListElement>(null);
  // “Start” is gone once it was pressed.
  useLayoutEffect(() => {
    // Also runs when a part already begun is opened again. Before the start there is no list, so
    // the lookup gives null.
    if (isBegun) focusIfLost(questions.current?.querySelector('button') ?? null);
  }, [isBegun]);
  const isUnderstand = part === 'subtest5_understand';
  const check = run.outline.value;
  // Anything other than the understanding part gets the grammar rows. The understanding rows need
  // the check as well as the form.
  const rows = isUnderstand ? understandRows(form, check) : grammarRows(form);
  // Index of the first scored question still at null, or -1 when none is left. An index of 2
  // disables the button and shows "Question 3 has no answer yet"; unscored rows may stay open.
  const open = useComputed(() =>
    rows.findIndex((row, index) => row.isScored && work.value.responses[index] === null),
  ).value;
  // This return must stay below the hooks, since they have to run in the same order in every
  // drawing.
  if (!isBegun) {
    return (
      <>
        <p class="muted">
          {taskOf(isUnderstand)} Tap <b>Start</b> when you begin.
        </p>
        <PartBar
          actions={
            // Without a key it would turn into the disabled "Done", which the focus leaves only later.
            <Button
              key="start"
              variant="sun"
              onClick={() => dispatch({ type: 'START', at: nowIso() })}
            >
              Start
            </Button>
          }
        />
      </>
    );
  }

  // Three cases for the understanding part. A passage read without an early stop brings up
  // StoryOfOtherDay with the day the check has been open since. A missing result or an early stop
  // shows the passage text for the adult to read out. The grammar part shows neither.
  const passage = partResult(check.subtests, '4B');
  return (
    <>
      {isUnderstand && passage && !passage.early_stop && (
        <StoryOfOtherDay day={checkOpenSince(check, localDate())} />
      )}
      {isUnderstand && (!passage || passage.early_stop) && (
        <Card tone="sunk" data-testid="read-aloud">
          <p>The child did not read the passage. Read it to them first, then ask all five.</p>
          <p class="kid-text">{form.passage.text}</p>
        </Card>
      )}
      <ol
        ref={questions}
        class={styles.questions}
        {...NEIGHBOURS_COUNT}
        data-testid="skill-questions"
      >
        {rows.map((row, index) => (
          <SkillQuestion
            key={index}
            row={row}
            index={index}
            work={work}
            onMark={correct => dispatch({ type: 'MARK', index, correct })}
          />
        ))}
      </ol>
      {isUnderstand && (
        <CheckboxField
          label="Answered in Igbo (that is fine)"
          checked={isInIgbo}
          onValue={used => dispatch({ type: 'SET_IGBO_BRIDGE', used })}
        />
      )}
      <PartBar
        class={styles.bar}
        actions={
          <Button
            variant="primary"
            disabled={open >= 0}
            onClick={() => dispatch({ type: 'FINISH_PART', at: nowIso() })}
          >
            Done with this part
          </Button>
        }
      >
        {open >= 0 && (
          <BarAlert tone="careful" data-testid="skill-unanswered">
            Question {open + 1} has no answer yet.
          </BarAlert>
        )}
      </PartBar>
    </>
  );
}

/**
 * The start screen puts "Tap Start" right after this text, so it has to end as a full sentence.
 */
function taskOf(isUnderstand: boolean): string {
  return isUnderstand
    ? 'Ask each question aloud. The child answers in English or Igbo; the meaning counts.'
    : 'Read each question aloud. The child looks at the big words and says or points.';
}
