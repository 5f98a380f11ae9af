/*
 * Turns commands into calls on a `ClubSteering` and its stage, and derives from the signals of its
 * show what the phone is told. The two halves meet in `status`: a command is judged by the dots
 * and mask reported there, and what it changes in the show or the stage flows back into `status`.
 * Beyond the steering it holds only computed values, so there is no second copy of the state to
 * keep in step.
 */
import { computed } from '@preact/signals';
import { clubActionLabel } from '../../rules/screen/club/club-action.ts';
import { type ClubCommand, clubCommandEffect } from '../../rules/screen/club/club-command.ts';
import { blockOfStop } from '../../rules/screen/club/club-day.ts';
import { answerTipOf, clubPromptOf } from '../../rules/screen/club/club-notes.ts';
import {
  type ClubPrompt,
  type ClubStatus,
  MAX_PROMPT_LINES,
} from '../../rules/screen/club/club-status.ts';
import { shownLabelOf } from '../../rules/screen/club/shown-label.ts';
import { layoutOfView } from '../../rules/screen/club/stage-slot.ts';
import { slotPosition } from '../slots/steer-slot.ts';
import type { ClubSteering } from './club-steering.ts';

/** A paired phone's side of the club screen: what its commands do, and what it is told. */
export class PhoneSteering {
  readonly #steering: ClubSteering;

  constructor(steering: ClubSteering) {
    this.#steering = steering;
  }

  readonly handleClubCommand = (command: ClubCommand): void => {
    const steering = this.#steering;
    const { stage } = steering;
    const busy = !stage.remoteReady();
    // Without a status both are null, so `clubCommandEffect` still gets a complete state to judge
    // by.
    const { dots = null, mask = null } = this.status.value ?? {};
    const { quiet, black } = stage;
    const effect = clubCommandEffect(command, {
      quiet: quiet.value,
      black: black.value,
      dots,
      mask,
      busy,
    });
    // An effect has a single `do`, so at most one of these lines acts; a command without an effect
    // changes nothing.
    if (effect?.do === 'STEP') steering.step(effect.delta);
    if (effect?.do === 'BLOCK') steering.moveBlock(effect.delta);
    if (effect?.do === 'KEY') steering.key(effect.key, false);
    if (effect?.do === 'SCREEN') stage.cover(effect.quiet, effect.black);
  };

  readonly #prompt = computed(() => {
    const { day, view, book } = this.#steering.show;
    return day.value && view.value && clubPromptOf(day.value, view.value, book.value);
  });

  /** The teacher's window has them all in its prompts. */
  readonly #answerTip = computed(() => {
    const { day, view, slot, slotState, book } = this.#steering.show;
    if (!day.value || !view.value || slot.value?.kind !== 'QUESTIONS') return null;
    const { spot } = slotState.value.qa.value;
    // `spot` is matched against the card ids; when no card on the board has it, there is no tip.
    const lit = slot.value.board.cards.find(({ id }) => id === spot);
    return lit ? answerTipOf(day.value, view.value, book.value, lit.question) : null;
  });

  /** Null while there is no class. Worked out only when somebody reads it. */
  readonly status = computed((): ClubStatus | null => {
    const { show, stage } = this.#steering;
    const [day, stop, shown, slot] = [
      show.day.value,
      show.stop.value,
      show.view.value,
      show.slot.value,
    ];
    const prompt = this.#prompt.value;
    if (!day || !stop || !shown || !slot || !prompt) return null;
    const { run } = day;
    const { view } = shown;
    const layout = layoutOfView(view);
    const state = show.slotState.value;
    // `tool` and `journeyStep` only help to choose the action label, so they are taken out before
    // the rest is spread into the status.
    const { tool, journeyStep = null, ...position } = slotPosition(slot, state);
    // Places count from 0: at place 2 of 5 stops the phone gets block 3 and the label of
    // `stops[3]`, and at place 4 there is no next. A negative place is caught first, or -1 would
    // name the first stop as the next one.
    const next = stop.place < 0 ? undefined : run.stops[stop.place + 1];
    return {
      block: shownLabelOf(day, shown),
      block_no: stop.place + 1,
      blocks: run.stops.length,
      layout,
      ...position,
      action: clubActionLabel({
        view,
        layout,
        story: slot.kind === 'STORY',
        split_tool: tool,
        journey_step: journeyStep,
        qa: slot.kind === 'QUESTIONS',
        game: slot.kind === 'GAME',
        swap: slot.kind === 'BUDDY' ? state.swap.value : null,
      }),
      quiet: stage.quiet.value,
      black: stage.black.value,
      next: next ? shownLabelOf(day, { block: blockOfStop(run, next), view: next.view }) : null,
      prompt: withLineNow(prompt, show.lineForAdults.value ?? this.#answerTip.value),
    };
  });
}

/**
 * Puts the current line first, for no particular adult, and cuts the list to `MAX_PROMPT_LINES`,
 * so a full prompt loses its last line. The given prompt is left unchanged, since it is a cached
 * computed value.
 */
function withLineNow(prompt: ClubPrompt, text: string | null): ClubPrompt {
  if (!text) return prompt;
  const lines = [{ adult: null, text }, ...prompt.lines];
  return { ...prompt, lines: lines.slice(0, MAX_PROMPT_LINES) };
}
