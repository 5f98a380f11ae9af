/*
 * Picks the view for the current part and hands it the props of the whole sheet. Questions are the
 * exception: they get plain values and callbacks, and their answers go to the run by `dispatch`.
 */
import { activeQuestions } from '../../../../rules/assessment/placement/placement-run.ts';
import { PaperParagraph } from './PaperParagraph.tsx';
import { PaperQuestions } from './PaperQuestions.tsx';
import { PaperStory } from './PaperStory.tsx';
import { PaperWords } from './PaperWords.tsx';
import type { PaperPartProps } from './paper-part-props.ts';

/** One part of a placement sheet: its items to mark as on the paper, then its boxes. */
export function PaperPart(props: PaperPartProps) {
  const { bundle, machine, part, dispatch, onFinish } = props;
  switch (part) {
    case 'PARAGRAPH':
      return <PaperParagraph {...props} />;
    case 'STORY':
      return <PaperStory {...props} />;
    case 'QUESTIONS': {
      // `peek` doesn't subscribe, so an answer doesn't draw this part again. The responses are
      // only the start values; the question list keeps its own picks.
      const run = machine.peek();
      return (
        <PaperQuestions
          questions={activeQuestions(bundle, run)}
          responses={run.work.responses}
          onAnswer={answer => dispatch({ type: 'COMPREHENSION_ANSWER', ...answer })}
          onFinish={() => onFinish({ part })}
        />
      );
    }
    default:
      return <PaperWords {...props} part={part} />;
  }
}
