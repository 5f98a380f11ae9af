/*
 * Puts the comprehension questions of the passage on screen and turns answers into events of the
 * run. The questions shown follow from the state of the run, so an answer goes out through
 * `dispatch` and comes back as a new state.
 */
import { localDate, nowIso } from '../../../base/dates.ts';
import { activeWaveQuestions } from '../../../rules/assessment/big/wave-run.ts';
import { storyReadOn } from '../../../rules/assessment/placement/open-since.ts';
import { QuestionsView } from '../parts/QuestionsView.tsx';
import { StoryOfOtherDay } from '../parts/StoryOfOtherDay.tsx';
import type { PanelProps } from './panel-props.ts';

export function WaveQuestions({ run: { dispatch }, progress }: PanelProps) {
  // Reading `.value` while rendering subscribes the panel to both signals, which is what redraws
  // it after a dispatch.
  const content = progress.content.value;
  const run = progress.machine.value;
  const questions = activeWaveQuestions(content, run);
  // Questions of the form outside this set are passed on as locked: with five in the form and
  // three active, the other two are locked.
  const asked = new Set(questions.map(({ q_id }) => q_id));
  return (
    <>
      <StoryOfOtherDay day={storyReadOn(run.gate, localDate())} />
      <QuestionsView
        questions={questions}
        responses={run.responses}
        softSec={content.gate.scoring_rules.comprehension_item_soft_limit_sec}
        locked={content.form.orf.comprehension_questions.filter(({ q_id }) => !asked.has(q_id))}
        onAnswer={(q_id, answer) => dispatch({ type: 'COMPREHENSION_ANSWER', q_id, ...answer })}
        onDone={() => dispatch({ type: 'COMPREHENSION_DONE', at: nowIso() })}
      />
    </>
  );
}
