import { batch, computed } from '@preact/signals';
import {
  resolveStop,
  type StopNavAction,
  storyQuestionsJump,
} from '../../rules/course/run/stop-navigation.ts';
import { VIEW_NAV_START } from '../../rules/course/run/view-navigation.ts';
import { clubActionLabel } from '../../rules/screen/club/club-action.ts';
import { type ClubCommand, clubCommandEffect } from '../../rules/screen/club/club-command.ts';
import { blockOfStop } from '../../rules/screen/club/club-day.ts';
import { clubPromptOf, viewLabelOf } from '../../rules/screen/club/club-notes.ts';
import type { ClubStatus } from '../../rules/screen/club/club-status.ts';
import { layoutOfView } from '../../rules/screen/club/stage-slot.ts';
import { session } from '../../shell/session/session.ts';
import { keySlot, slotPosition, stepSlot } from '../slots/steer-slot.ts';
import { StageControl } from '../stage/stage-control.ts';
import { ClubMusic } from './club-music.ts';
import type { ClubShow } from './club-show.ts';

/** What the keys, the block menu and a paired phone do to the club screen. */
export class ClubSteering {
  readonly show: ClubShow;
  readonly stage = new StageControl();
  readonly music: ClubMusic;

  constructor(show: ClubShow) {
    this.show = show;
    this.music = new ClubMusic(show);
  }

  /** Never leaves the block, but from a picture book to its questions and back. */
  readonly step = (delta: -1 | 1): void => {
    const { day, stop, slot, slotState, questionsInPlace } = this.show;
    if (!day.value || !slot.value) return;
    this.music.stepped(delta);
    if (stepSlot(slot.value, slotState.value, delta)) return;
    const paired = storyQuestionsJump(delta, stop.value, day.value.run.stops);
    if (paired !== null) this.goToStop(paired);
    else if (stop.value?.view === 'P2') questionsInPlace.value = delta > 0;
  };

  readonly key = (key: string, shift: boolean): boolean => {
    const { slot, slotState } = this.show;
    return slot.value !== null && keySlot(slot.value, slotState.value, key, shift);
  };

  /** Counted from 1. */
  goToStop(n: number): void {
    this.#move({ type: 'NTH', n });
  }

  moveBlock(delta: -1 | 1): void {
    this.#move({ type: 'STEP', delta });
  }

  readonly handleClubCommand = (command: ClubCommand): void => {
    const busy = !this.stage.remoteReady();
    const { dots = null, mask = null } = this.status.value ?? {};
    const { quiet, black } = this.stage;
    const effect = clubCommandEffect(command, {
      quiet: quiet.value,
      black: black.value,
      dots,
      mask,
      busy,
    });
    if (effect?.do === 'STEP') this.step(effect.delta);
    if (effect?.do === 'BLOCK') this.moveBlock(effect.delta);
    if (effect?.do === 'KEY') this.key(effect.key, false);
    if (effect?.do === 'SCREEN') this.stage.cover(effect.quiet, effect.black);
  };

  readonly #prompt = computed(() => {
    const { day, view } = this.show;
    return day.value && view.value && clubPromptOf(day.value, view.value);
  });

  /** For a paired phone; null while there is no class. Worked out only when somebody reads it. */
  readonly status = computed((): ClubStatus | null => {
    const { show } = this;
    const [day, stop, shown, slot] = [
      show.day.value,
      show.stop.value,
      show.view.value,
      show.slot.value,
    ];
    const prompt = this.#prompt.value;
    if (!day || !stop || !shown || !slot || !prompt) return null;
    const { config, run } = day;
    const { view, block } = shown;
    const layout = layoutOfView(view);
    const state = show.slotState.value;
    const { tool, journeyStep = null, ...position } = slotPosition(slot, state);
    const next = stop.place < 0 ? undefined : run.stops[stop.place + 1];
    return {
      block: viewLabelOf(config, block, view),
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
      quiet: this.stage.quiet.value,
      black: this.stage.black.value,
      next: next ? viewLabelOf(config, blockOfStop(run, next), next.view) : null,
      prompt,
    };
  });

  #move(action: StopNavAction): void {
    const { show } = this;
    const [day, from] = [show.day.value, show.stop.value];
    const target = day && resolveStop(action, from, day.run.stops);
    if (!day || !from || !target) return;
    batch(() => {
      // Also kept while following: should the run never be stored, the class stays where it is.
      const value = { ...VIEW_NAV_START, manual: target.view, segment: target.segment };
      show.nav.value = { id: day.session.class_session_id, value };
      if (day.run.movesClass && target.segment !== null) {
        void show.sessions.writeGoto(day.session, target.segment, session.teacher?.seat ?? null);
      }
    });
    this.music.moved(from.place);
  }
}
