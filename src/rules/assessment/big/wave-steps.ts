/*
 * Carries out the single steps of a big assessment once the caller has checked that the phase
 * allows the event. A step gives a changed copy of the run, the same run when nothing changes, or
 * a refusal text. Steps that may complete something put their result into the copy first and then
 * let advance settle the phase, which works from what the run holds by then. Gate events go
 * through the placement rules, and the new gate state is put back into the run.
 */
import { L1_FLAGS, type L1Flag } from '../../model/club-constants.ts';
import type { ComprehensionResponse } from '../marks/scoring.ts';
import { withAnswer } from '../placement/marking-steps.ts';
import {
  applyRunEvent,
  type PlacementEvent,
  placementReducer,
} from '../placement/placement-run.ts';
import type { TimedPartKind } from './timed-parts.ts';
import type { TimedResult, TimedWork } from './timed-results.ts';
import { advance, comprehensionOf, questionsAfter } from './wave-phases.ts';
import type { WaveRunContent, WaveRunState } from './wave-state.ts';

// What each event does to a run. Each step gives the next state or its refusal.

type Step = WaveRunState | string;

const RESULT_FIELDS = { LETTER: 'letter', NONWORD: 'nonword', ORF: 'orf' } as const;

export function answerAssent(
  { gate }: WaveRunContent,
  run: WaveRunState,
  event: Extract<PlacementEvent, { type: 'ASSENT' }>,
): Step {
  if (event.granted) return { ...run, phase: 'INTRO' };
  // A refused assent goes to the gate at once, so both end as aborted. A granted one leaves the
  // gate untouched until the introduction is over.
  return { ...run, phase: 'ABORTED_NO_ASSENT', gate: applyRunEvent(gate, run.gate, event) };
}

export function stepGate(content: WaveRunContent, run: WaveRunState, event: PlacementEvent): Step {
  const isTimedPassage = run.gate.state === 'S2A';
  // Tested before the gate's own rules see the event. In other gate states an accent or error with
  // a tag goes through to them.
  if (isTimedPassage && event.type === 'ITEM' && !['tap', 'clear'].includes(event.action.kind)) {
    return 'the timed passage only takes right / wrong taps (D28)';
  }
  const gate = placementReducer(content.gate, run.gate, event);
  if (typeof gate === 'string') return gate;
  // A copy around an unchanged gate would pass for an accepted event wherever callers compare
  // objects.
  return gate === run.gate ? run : advance(content, { ...run, gate });
}

export function withTimed(run: WaveRunState, timed: TimedWork | string): Step {
  if (typeof timed === 'string') return timed;
  return timed === run.timed ? run : { ...run, timed };
}

export function endTimedPart(
  content: WaveRunContent,
  run: WaveRunState,
  part: TimedPartKind,
  result: TimedResult | string,
): Step {
  if (typeof result === 'string') return result;
  // The phase name picks the field, so a LETTER result lands in letter. It has to be in place
  // before advance looks at the run.
  return advance(content, { ...run, [RESULT_FIELDS[part]]: result });
}

export function remindOfSounds({ gate }: WaveRunContent, run: WaveRunState): Step {
  // With a maximum of 1, the first reminder finds 0 and raises it to 1, and the second is refused.
  if (run.letter_name_prompts >= gate.scoring_rules.letter_name_prompt_max_count) {
    return 'the reminder is used up';
  }
  return { ...run, letter_name_prompts: run.letter_name_prompts + 1 };
}

export function answerQuestion(
  content: WaveRunContent,
  run: WaveRunState,
  answer: ComprehensionResponse,
): Step {
  const responses = withAnswer(questionsAfter(content.form, run.orf), run.responses, answer);
  return typeof responses === 'string' ? responses : { ...run, responses };
}

/** The answers also end a gate that waits for them. */
export function finishQuestions(content: WaveRunContent, run: WaveRunState, at: string): Step {
  const { responses } = run;
  // Comparing lengths is enough only while the list holds at most one answer for each active
  // question, which is up to withAnswer.
  if (responses.length !== questionsAfter(content.form, run.orf).length) {
    return 'every active question needs an answer';
  }
  const events: PlacementEvent[] = [
    ...responses.map(response => ({ type: 'COMPREHENSION_ANSWER' as const, ...response })),
    { type: 'COMPREHENSION_DONE', at },
  ];
  // Feeds the answers to the gate one after the other, with the closing event last, because the
  // gate must have them before it can end.
  const gate = events.reduce((state, event) => applyRunEvent(content.gate, state, event), run.gate);
  const comprehension = comprehensionOf(content.form, responses);
  return advance(content, { ...run, gate, comprehension });
}

/** For a child whom the gate placed low and who reads better than that. */
export function unlockPassage(content: WaveRunContent, run: WaveRunState): Step {
  // Also refuses while there is no passage result at all, as when the passage is still to come or
  // was just unlocked.
  if (!run.orf?.skipped_by_rule) return 'the passage was not skipped';
  // Clearing the result opens the passage again, and the flag records that the rule of the level
  // must not skip it a second time.
  return advance(content, { ...run, orf: null, orf_unlocked: true });
}

export function setL1Flags(run: WaveRunState, flags: readonly L1Flag[]): Step {
  if (!flags.every(flag => L1_FLAGS.includes(flag))) return 'unknown L1 flag';
  // Filtering the fixed list, not the given one, sets the order and drops duplicates: L1-LET,
  // L1-TH becomes L1-TH, L1-LET.
  const l1_flags = L1_FLAGS.filter(flag => flags.includes(flag));
  // An empty list on a new run equals the stored one but still counts as a change the first time,
  // because it records that the habits were gone through.
  const isNoted = run.l1_flags_noted && l1_flags.join() === run.l1_flags.join();
  return isNoted ? run : { ...run, l1_flags, l1_flags_noted: true };
}
