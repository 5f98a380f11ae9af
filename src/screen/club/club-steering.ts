import { batch } from '@preact/signals';
import type { BlockView } from '../../rules/course/plan/block-types/block-catalogue.ts';
import { resolveStop, type StopNavAction } from '../../rules/course/run/stop-navigation.ts';
import { VIEW_NAV_START } from '../../rules/course/run/view-navigation.ts';
import { questionsBeside, viewsInPlace } from '../../rules/screen/club/club-day.ts';
import { session } from '../../shell/session/session.ts';
import { keySlot, stepSlot } from '../slots/steer-slot.ts';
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
    const { day, stop, slot, slotState, inPlace, isOpening } = this.show;
    if (!day.value || !slot.value || isOpening.value) return;
    this.music.stepped(delta);
    if (stepSlot(slot.value, slotState.value, delta)) return;
    const paired = stop.value && questionsBeside(day.value, delta, stop.value);
    if (paired !== null) this.goToStop(paired);
    else inPlace.value = this.#viewBeside(delta) ?? inPlace.value;
  };

  /** What the stop itself leads on or back to. */
  #viewBeside(delta: -1 | 1): BlockView | undefined {
    const [day, stop, shown] = [this.show.day.value, this.show.stop.value, this.show.view.value];
    if (!day || !stop || !shown) return undefined;
    const views = viewsInPlace(day, stop);
    return views[views.indexOf(shown.view) + delta];
  }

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

  #move(action: StopNavAction): void {
    const { show } = this;
    const [day, from] = [show.day.value, show.stop.value];
    const target = day && resolveStop(action, from, day.run.stops);
    if (!day || !from || !target) return;
    batch(() => {
      // Also kept while following: should the run never be stored, the class stays where it is.
      show.ownNav.value = { ...VIEW_NAV_START, manual: target.view, segment: target.segment };
      if (day.run.movesClass && target.segment !== null) {
        void show.sessions.writeGoto(day.session, target.segment, session.teacher?.seat ?? null);
      } else if (!show.isOnlyShown.value && (target.view === 'P3' || target.view === 'P4')) {
        void show.sessions.noteGroups(day.session);
      }
    });
    this.music.moved(from.place);
  }
}
