/*
 * Draws the three parts that are plain lists of items: real words, made-up words and letters. They
 * share the grid, the count of right items and the way to finish, and differ in layout and boxes.
 * The boxes are kept signals that start from `initial`, and `finish` sends only those that belong
 * to the part.
 */
import { letterSoundHint } from '../../../../rules/assessment/run-view/sound-hints.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { CheckboxField } from '../../../../ui/fields/CheckboxField.tsx';
import { ScoreGrid } from '../../grid/ScoreGrid.tsx';
import { formOfRun, useMarkCount, usePartGrid } from '../../parts/part-view.ts';
import { tickOf } from '../box-of.ts';
import { MarkingHelp } from './MarkingHelp.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import type { PaperPartProps } from './paper-part-props.ts';
import { SheetColumns } from './SheetColumns.tsx';
import { StoppedEarly } from './StoppedEarly.tsx';

interface PaperWordsProps extends PaperPartProps {
  part: 'REAL_WORD' | 'NONWORD' | 'LETTER';
}

/** Words, made-up words or letters. */
export function PaperWords({ part, ...props }: PaperWordsProps) {
  const { initial, onFinish } = props;
  // Boxes of another part are ignored, so the fields below then start unticked.
  const typed = initial?.part === part ? initial : null;
  // The `in` check is needed because the input of made-up words has no such field; it then starts
  // as false.
  const stoppedEarly = useKeptSignal(
    'stopped early',
    typed !== null && 'stopped_early' in typed && typed.stopped_early,
  );
  // Called for words too, although only letters show the box: hooks have to run in the same order
  // on each draw.
  const reminderUsed = useKeptSignal(
    'reminder used',
    typed?.part === 'LETTER' && typed.reminder_used,
  );
  const run = { ...props, beat: false };
  const grid = usePartGrid(run, part);
  const right = useMarkCount(grid, 'correct_count');
  const isLetters = part === 'LETTER';

  // Letters send both ticks, real words only the early stop, and made-up words nothing but their
  // part.
  const finish = () => {
    const [stopped_early, reminder_used] = [stoppedEarly.value, reminderUsed.value];
    if (part === 'LETTER') return onFinish({ part, reminder_used, stopped_early });
    return onFinish(part === 'REAL_WORD' ? { part, stopped_early } : { part });
  };
  return (
    <SheetColumns
      items={
        <>
          <MarkingHelp />
          {isLetters ? (
            <ScoreGrid
              {...grid}
              layout="tiles"
              size="letter"
              expected={formOfRun(run).letter_sounds.map(letterSoundHint)}
            />
          ) : (
            <ScoreGrid {...grid} layout="text" size="word" />
          )}
        </>
      }
      boxes={
        <PaperBoxes onDone={finish} copied={run.machine}>
          <p data-testid="paper-count">
            Right:{' '}
            <b>
              {right} / {grid.tokens.length}
            </b>
          </p>
          {isLetters && (
            <CheckboxField label="Letter-name reminder used" {...tickOf(reminderUsed)} />
          )}
          {part !== 'NONWORD' && <StoppedEarly {...run} what="first 5" {...tickOf(stoppedEarly)} />}
        </PaperBoxes>
      }
    />
  );
}
