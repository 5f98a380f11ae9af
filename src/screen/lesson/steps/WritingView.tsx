/*
 * Shows how to write the given graphemes, with a line of key hints that fits what the guide is
 * doing. The stroke plan comes from the graphemes and the lesson content, and `write` passes
 * straight through to the guide.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { LETTER_STROKES } from '../../../content/media/letter-strokes.ts';
import { StrokeGuide } from '../../../media/widgets/StrokeGuide.tsx';
import type { LessonContent } from '../../../rules/lessons/state/lesson-content.ts';
import { writingPlanFor } from '../../../rules/lessons/state/writing-plan-for.ts';
import { letterStrokesFor } from '../../../rules/media/writing/letter-rows.ts';
import type { WritingRun } from '../../../rules/media/writing/writing-run.ts';
import { classNames } from '../../../ui/class-names.ts';
import { type KeyHint, KeyLine } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import styles from './steps.module.css';

/**
 * Space stops a movement under way but starts one when the strokes are still, so it needs a hint
 * for each case.
 */
const WHILE_MOVING: readonly KeyHint[] = [
  ['Space', 'stop moving'],
  ['R', 'watch again'],
];
const WHILE_STILL: readonly KeyHint[] = [['Space or R', 'watch again']];

interface WritingViewProps {
  graphemes: readonly string[];
  content: LessonContent;
  write: WritingRun;
}

export function WritingView({ graphemes, content, write }: WritingViewProps) {
  // Made here but set by no code in this view: it is handed to the guide, and its value picks the
  // hints.
  const moving = useSignal(false);
  // Compared by identity, so a caller that builds a new `graphemes` array on every render has the
  // plan worked out each time.
  const plan = useMemo(() => writingPlanFor(graphemes, content), [graphemes, content]);
  return (
    <div class={look.page} data-testid="lesson-write" data-graphemes={graphemes.join(' ')}>
      <div class={classNames(look.board, styles.copybook)}>
        <StrokeGuide
          groups={graphemes.map(grapheme => letterStrokesFor([grapheme], LETTER_STROKES))}
          plan={plan}
          write={write}
          label={`How to write ${graphemes.join(' and ')}`}
          moving={moving}
        />
      </div>
      <KeyLine hints={moving.value ? WHILE_MOVING : WHILE_STILL} />
    </div>
  );
}
