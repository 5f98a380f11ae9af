import type { ReadonlySignal } from '@preact/signals';
import type { PaperPartInput } from '../../../rules/assessment/paper/part-events.ts';
import type { PaperPartKey } from '../../../rules/assessment/paper/sheet-parts.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  activeQuestions,
  type PlacementEvent,
  type PlacementRunState,
} from '../../../rules/assessment/placement/placement-run.ts';
import { PaperParagraph } from './PaperParagraph.tsx';
import { PaperQuestions } from './PaperQuestions.tsx';
import { PaperStory } from './PaperStory.tsx';
import { PaperWords } from './PaperWords.tsx';

export interface PaperPartProps {
  bundle: PlacementBundle;
  /** A signal, so that a tap draws one item again and not the part. */
  machine: ReadonlySignal<PlacementRunState>;
  part: PaperPartKey;
  /** The boxes to start from after going back. */
  initial: PaperPartInput | null;
  dispatch: (event: PlacementEvent) => void;
  /** Gives what has to be mended before the next part. */
  onFinish: (input: PaperPartInput) => string | null;
  /** The sheet knows no self-corrections and no tags in its story. */
  rightWrongStory?: boolean;
}

/** One part of a placement sheet: its items to mark as on the paper, then its boxes. */
export function PaperPart(props: PaperPartProps) {
  const { bundle, machine, part, dispatch, onFinish } = props;
  switch (part) {
    case 'PARAGRAPH':
      return <PaperParagraph {...props} />;
    case 'STORY':
      return <PaperStory {...props} />;
    case 'QUESTIONS': {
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
