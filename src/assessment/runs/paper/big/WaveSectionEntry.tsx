/*
 * Chooses the entry view for the open section and joins it to the typing. Single marks go through
 * `dispatch` and change the run in place; finished sections go through `finish`, which takes a
 * step. Earlier input is handed to a view only when it belongs to the same phase.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { nowIso } from '../../../../base/dates.ts';
import { activeWaveQuestions, type WaveEvent } from '../../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../../../rules/assessment/big/wave-state.ts';
import type { PlacementSubtask } from '../../../../rules/assessment/marks/marks.ts';
import {
  applyWavePaperEvent,
  enterGateOffRoute,
  finishWaveSection,
} from '../../../../rules/assessment/paper/wave-paper-progress.ts';
import type { WaveSectionInput } from '../../../../rules/assessment/paper/wave-section-events.ts';
import {
  type WaveSection,
  waveSectionKey,
  waveSectionLabel,
  waveSectionTitle,
} from '../../../../rules/assessment/paper/wave-sections.ts';
import { PaperPart } from '../parts/PaperPart.tsx';
import { PaperQuestions } from '../parts/PaperQuestions.tsx';
import { RouteChoice } from '../RouteChoice.tsx';
import type { WaveTyping } from '../sheet-typing.ts';
import { AfterTheChild } from './AfterTheChild.tsx';
import { TimedSectionEntry } from './TimedSectionEntry.tsx';

interface WaveSectionEntryProps {
  content: WaveRunContent;
  typing: WaveTyping;
  /**
   * Passed on as a signal, so that the views below can follow marks without this component being
   * drawn again.
   */
  machine: ReadonlySignal<WaveRunState>;
  section: WaveSection;
}

/** The open section with its items and boxes. */
export function WaveSectionEntry({ content, typing, machine, section }: WaveSectionEntryProps) {
  const { progress, prefill } = typing;
  // Narrows the run to its gate part, which is what the route choice and the gate's own view work
  // on.
  const gate = useComputed(() => machine.value.gate);
  // Gets the progress as `now` from `typing.mark`, so that each mark builds on the one before it.
  const dispatch = (event: WaveEvent) =>
    typing.mark(now => applyWavePaperEvent(content, now, event));
  // Reads the progress with `peek` at the moment of finishing: the marks made since drawing are
  // included, and no subscription is added. The outcome of `typing.step` goes back to the view.
  const finish = (input: WaveSectionInput) =>
    typing.step(finishWaveSection(content, progress.peek(), input, nowIso()));

  switch (section.phase) {
    // The gate has two ways out: finishing the part that is open, or entering another part off the
    // route. Both are taken as steps.
    case 'GATE':
      return (
        <>
          <RouteChoice
            machine={gate}
            kind="section"
            titleOf={part => waveSectionTitle(keyOf(part))}
            labelOf={part => waveSectionLabel(keyOf(part))}
            onEnter={part => typing.step(enterGateOffRoute(progress.peek(), part, nowIso()))}
          />
          <PaperPart
            bundle={content.gate}
            machine={gate}
            part={section.part}
            rightWrongStory
            initial={prefill?.phase === 'GATE' ? prefill.input : null}
            dispatch={event => dispatch({ type: 'GATE', event })}
            onFinish={input => finish({ phase: 'GATE', input })}
          />
        </>
      );
    case 'COMPREHENSION': {
      // Peeked on purpose: an answer doesn't draw this section again. The questions and responses
      // passed down are those held when it was opened.
      const run = machine.peek();
      return (
        <>
          <p class="muted">
            Copy right or wrong and the language for each question asked. Igbo answers count.
          </p>
          <PaperQuestions
            data-testid="wave-paper-question"
            questions={activeWaveQuestions(content, run)}
            responses={run.responses}
            onAnswer={answer => dispatch({ type: 'COMPREHENSION_ANSWER', ...answer })}
            onFinish={() => finish({ phase: 'COMPREHENSION' })}
          />
        </>
      );
    }
    // The whole input serves as the prefill here, while the gate unwraps its inner `input`.
    case 'WRAP_UP':
      return (
        <AfterTheChild
          content={content}
          run={machine.peek()}
          initial={prefill?.phase === 'WRAP_UP' ? prefill : null}
          onFinish={finish}
        />
      );
    // Takes the phases that are left, whose names are also the timed part kinds. A new phase
    // without a case of its own would land here and has to fit `TimedPartKind` to compile.
    default:
      return (
        <TimedSectionEntry
          content={content}
          machine={machine}
          part={section.phase}
          initial={prefill?.phase === section.phase ? prefill : null}
          onToggle={dispatch}
          onFinish={finish}
        />
      );
  }
}

/**
 * Wraps a gate part as a section, so that the route choice shows the same titles and labels as the
 * section headings.
 */
function keyOf(part: PlacementSubtask) {
  return waveSectionKey({ phase: 'GATE', part });
}
