/*
 * Shows the open section, and the check once no section is left. The progress in `typing` is the
 * one source: the section, the list of finished ones and the record are all worked out from it.
 * The page is drawn again when the place or the number of steps changes, not at each mark. Going
 * back undoes a step, and with none to undo it returns to the top.
 */
import { type Signal, useComputed } from '@preact/signals';
import { WAVE_TASK_NUMBERS } from '../../../../rules/assessment/big/wave-cards.ts';
import type { WaveRunContent } from '../../../../rules/assessment/big/wave-state.ts';
import { buildWavePaperRecord } from '../../../../rules/assessment/paper/paper-record.ts';
import {
  canUnlockPassage,
  undoWaveStep,
  unlockPassage,
} from '../../../../rules/assessment/paper/wave-paper-progress.ts';
import {
  waveSectionKey,
  waveSectionOf,
  waveSectionTitle,
} from '../../../../rules/assessment/paper/wave-sections.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { useOfRun } from '../../parts/part-view.ts';
import { CheckAndSave, type WrittenLevel } from '../CheckAndSave.tsx';
import type { PaperChild } from '../open-paper.ts';
import { PartsEntered } from '../PartsEntered.tsx';
import { paperRecordInput } from '../record-input.ts';
import { StepPanel } from '../StepPanel.tsx';
import type { WaveTyping } from '../sheet-typing.ts';
import type { PaperTop } from '../TopOfPaper.tsx';
import { WavePreview } from './WavePreview.tsx';
import { WaveSectionEntry } from './WaveSectionEntry.tsx';

interface WaveSheetSectionsProps {
  content: WaveRunContent;
  paper: PaperChild;
  top: PaperTop;
  /**
   * A signal owned by the sheet, so the choice made at the check survives a step back into the
   * sections.
   */
  writtenLevel: Signal<WrittenLevel>;
  typing: WaveTyping;
  /** Back to the top of the paper. */
  onTop: () => void;
}

/** Section after section in the order that the rules give, then the check. */
export function WaveSheetSections(props: WaveSheetSectionsProps) {
  const { content, paper, top, writtenLevel, typing, onTop } = props;
  const { progress } = typing;
  // Marks change neither of them: a tap leaves the page as it is drawn.
  const place = useOfRun(progress, ({ state }) => `${state.phase} ${state.gate.state}`);
  // Needed beside the place, since the place alone can be the same before and after a step.
  const steps = useOfRun(progress, ({ history }) => history.length);
  // Lets the views below follow single marks on their own.
  const machine = useComputed(() => progress.value.state);
  // `peek` avoids a subscription to the whole progress, which would draw the page again at every
  // tap. The two values above already bring the redraws that are needed.
  const { state, history, overrides } = progress.peek();
  const section = waveSectionOf(state);
  const back = () => {
    // A false result means that nothing was undone, and the adult leaves the sections.
    if (!typing.back(undoWaveStep)) onTop();
  };

  // No open section means that all has been entered and the record can be checked.
  if (!section) {
    // Peeks at the progress when called, not when drawn. The form comes from the run's state, as
    // the top doesn't hold it. Without an input it passes the empty result on and builds no
    // record.
    const build = (now: string) => {
      const { form_id } = progress.peek().state;
      const input = paperRecordInput(paper, { ...top, form_id }, typing, now);
      return input && buildWavePaperRecord({ ...input, content, progress: progress.peek() });
    };
    return (
      <StepPanel key="check">
        <CheckAndSave
          build={build}
          writtenLevel={writtenLevel}
          jumps={overrides.length}
          onBack={back}
          preview={record => <WavePreview record={record} />}
        />
      </StepPanel>
    );
  }
  const key = waveSectionKey(section);
  // Lists a step only if it has an input and its stored state had an open section. `flatMap` drops
  // the others, because an empty array adds nothing to the list.
  const done = history.flatMap(step => {
    const finished = step.input && waveSectionOf(step.state);
    return finished ? waveSectionTitle(waveSectionKey(finished)) : [];
  });
  // A new key makes a new panel, so the boxes of one section don't carry over into the next. Both
  // parts count: a step that leaves the place unchanged still raises the count, say from 3 to 4.
  return (
    <StepPanel key={`${place} ${steps}`}>
      {done.length > 0 && <PartsEntered label="Sections entered" done={done} />}
      <h2 data-testid="wave-paper-part" data-section={WAVE_TASK_NUMBERS[key]}>
        {waveSectionTitle(key)}
      </h2>
      {canUnlockPassage(content, progress.peek()) && (
        <p class="row">
          <span class="muted">The passage (2) is skipped for L0 / L1. Does the paper have it?</span>
          <Button size="small" onClick={() => typing.step(unlockPassage(content, progress.peek()))}>
            Paper has {waveSectionTitle('PASSAGE')}
          </Button>
        </p>
      )}
      <WaveSectionEntry content={content} typing={typing} machine={machine} section={section} />
      <p>
        <Button onClick={back}>
          {steps > 0 ? '← Back to the section before' : '← Back to the top of the paper'}
        </Button>
      </p>
    </StepPanel>
  );
}
