/*
 * Joins a placement run to the question view: the active questions and stored responses go down,
 * and each answer and the end of the part go back as dispatched events.
 */
import { localDate, nowIso } from '../../../base/dates.ts';
import { storyReadOn } from '../../../rules/assessment/placement/open-since.ts';
import { activeQuestions } from '../../../rules/assessment/placement/placement-run.ts';
import type { PartViewProps } from './part-view.ts';
import { QuestionsView } from './QuestionsView.tsx';
import { StoryOfOtherDay } from './StoryOfOtherDay.tsx';

export function PlacementQuestionsView({ bundle, machine, dispatch }: PartViewProps) {
  // Reading the signal while drawing subscribes the view, so an answer that changes the run comes
  // back down as new responses.
  const run = machine.value;
  return (
    <>
      <StoryOfOtherDay day={storyReadOn(run, localDate())} />
      <QuestionsView
        questions={activeQuestions(bundle, run)}
        responses={run.work.responses}
        softSec={bundle.scoring_rules.comprehension_item_soft_limit_sec}
        onAnswer={(q_id, answer) => dispatch({ type: 'COMPREHENSION_ANSWER', q_id, ...answer })}
        onDone={() => dispatch({ type: 'COMPREHENSION_DONE', at: nowIso() })}
      />
    </>
  );
}
