import { type ComprehensionResponse, isAnswerCorrect } from '../marks/scoring.ts';
import type { ComprehensionQuestion } from '../placement/placement-bundle.ts';
import { unlockedQuestions } from '../placement/placement-run.ts';
import {
  emptyTimedWork,
  resultOfStory,
  SKIPPED_BY_RULE,
  type TimedResult,
} from './timed-results.ts';
import { gateFormOf, type WaveForm } from './wave-bundle.ts';
import type { WaveComprehension, WavePhase, WaveRunContent, WaveRunState } from './wave-state.ts';

// Which part comes next. A child whose gate reached the passage answers its questions at once and
// reads it only once; the others read it last; a child placed at L0 or L1 is spared it.

/** Settles the passage where the gate decides it, and opens the next phase when the last is over. */
export function advance(content: WaveRunContent, run: WaveRunState): WaveRunState {
  const settled = { ...run, orf: run.orf ?? passageFromGate(run) };
  const phase = nextPhase(content, settled);
  if (phase === run.phase) return settled;
  return { ...settled, phase, timed: emptyTimedWork(), responses: [] };
}

function passageFromGate({ gate, orf_unlocked }: WaveRunState): TimedResult | null {
  if (gate.subtasks.story_orf) return resultOfStory(gate.subtasks.story_orf);
  const isSpared = gate.assigned_level === 'L0' || gate.assigned_level === 'L1';
  return isSpared && !orf_unlocked ? SKIPPED_BY_RULE : null;
}

function nextPhase({ form }: WaveRunContent, run: WaveRunState): WavePhase {
  const { gate, letter, nonword, orf, comprehension } = run;
  if (gate.status === 'IN_PROGRESS') return gate.state === 'S2B' ? 'COMPREHENSION' : 'GATE';
  const isAskingDue = comprehension === null && questionsAfter(form, orf).length > 0;
  if (isAskingDue && gate.subtasks.story_orf) return 'COMPREHENSION';
  if (!letter) return 'LETTER';
  if (!nonword) return 'NONWORD';
  if (!orf) return 'ORF';
  return isAskingDue ? 'COMPREHENSION' : 'WRAP_UP';
}

/** The questions that the child read far enough for. */
export function questionsAfter(form: WaveForm, orf: TimedResult | null): ComprehensionQuestion[] {
  if (!orf || orf.early_stop || orf.skipped_by_rule) return [];
  return unlockedQuestions(gateFormOf(form), orf.last_item_index - 1);
}

export function comprehensionOf(
  form: WaveForm,
  responses: readonly ComprehensionResponse[],
): WaveComprehension {
  return {
    asked: responses.length,
    correct: responses.filter(isAnswerCorrect).length,
    items: form.orf.comprehension_questions.map(({ q_id }) => {
      const answer = responses.find(response => response.q_id === q_id);
      return {
        q_id,
        asked: answer !== undefined,
        is_correct: answer?.is_correct ?? null,
        response_lang: answer?.response_lang ?? null,
      };
    }),
  };
}
