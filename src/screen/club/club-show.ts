import { computed, type ReadonlySignal, type Signal, signal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { BlockView } from '../../rules/course/plan/block-types/block-catalogue.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { type StopNav, sameStop, shownStop } from '../../rules/course/run/stop-navigation.ts';
import { VIEW_NAV_START } from '../../rules/course/run/view-navigation.ts';
import type { Band } from '../../rules/model/levels.ts';
import { wantedStoryId } from '../../rules/screen/club/club-books.ts';
import { type ClubDay, clubDayOf, clubViewOf } from '../../rules/screen/club/club-day.ts';
import { clubRunOf, instanceOfStop } from '../../rules/screen/club/club-run.ts';
import { clubSlotOf } from '../../rules/screen/club/club-slot.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { isLedElsewhere } from '../../shell/phones/led-elsewhere.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { ClassGame, SlotState } from '../slots/slot-state.ts';
import { lineForAdults } from '../slots/steer-slot.ts';
import { ClubSessions } from './club-sessions.ts';

/**
 * What the club screen shows, worked out from the records, the address and the adult's moves. All of
 * it is current right after a change, without waiting for a drawing.
 */
export class ClubShow {
  readonly sessions: ClubSessions;
  readonly chosenClass = signal<Band | null>(null);
  /** The plan of a session that has no run of the screen's yet. */
  readonly loadedPlan = signal<{ id: string; value: LessonPlan } | null>(null);
  /** The address that the records were last read for. */
  readonly loadedFor = signal<URLSearchParams | null>(null);
  /** The story that was last looked for; null when there is none. */
  readonly openedStory = signal<{ id: string | null; story: OpenedStory | null } | null>(null);

  constructor(clubId: string) {
    this.sessions = new ClubSessions(clubId);
  }

  readonly classSession = computed(() => {
    const sessions = this.sessions.records.value?.sessions ?? [];
    const named = router.query.get('session');
    if (!named) return todaysSession(sessions, localDate());
    return sessions.find(({ class_session_id }) => class_session_id === named) ?? null;
  });

  readonly sessionId = computed(() => this.classSession.value?.class_session_id ?? null);

  /** A session that is over, or that another device has started, moves on this screen only. */
  readonly isOnlyShown = computed(() => {
    const shown = this.classSession.value;
    if (!shown) return false;
    const isOver = Boolean(shown.ended_at) || shown.session_date < localDate();
    return isOver || isLedElsewhere(shown, this.sessions.records.value?.deviceId);
  });

  /** Once the session is over, the screen stays where the class was, not where it was last moved by hand. */
  readonly #nav = anewWith(
    computed(() => [this.sessionId.value, this.isOnlyShown.value].join('|')),
    () => signal<StopNav>(VIEW_NAV_START),
  );

  readonly day = computed((): ClubDay | null => {
    const shown = this.classSession.value;
    const records = this.sessions.records.value;
    const config = session.cohort?.config;
    if (!shown || !records || !config) return null;
    const loaded = this.loadedPlan.value;
    const run = clubRunOf(
      shown,
      config,
      loaded?.id === shown.class_session_id ? loaded.value : null,
      new Date().toISOString(),
      this.isOnlyShown.value,
    );
    const chosenClass = this.chosenClass.value;
    return clubDayOf(
      {
        seasons: seasonRegistry,
        config,
        records,
        session: shown,
        today: localDate(),
        run,
        chosenClass,
      },
      SAMPLE_LESSON,
    );
  });

  /** With its place among the stops, from 0; -1 for a stop that a new plan no longer has. */
  readonly stop = computed(() => {
    const run = this.day.value?.run;
    const stop =
      run &&
      shownStop(run.movesClass ? VIEW_NAV_START : this.ownNav.value, run.followed, run.stops);
    if (!run || !stop) return null;
    return {
      ...stop,
      place: run.stops.findIndex(other => sameStop(other, stop)),
      instance: instanceOfStop(run, stop),
    };
  });

  readonly #stopKey = computed(() =>
    [this.sessionId.value, this.stop.value?.view, this.stop.value?.segment].join('|'),
  );
  readonly #inPlace = anewWith(this.#stopKey, () => signal<BlockView | undefined>(undefined));

  readonly view = computed(() => {
    const [day, stop] = [this.day.value, this.stop.value];
    return day && stop && clubViewOf(day, stop, this.inPlace.value);
  });

  readonly storyId = computed(() => {
    const [day, view] = [this.day.value, this.view.value];
    return day && view && wantedStoryId(day, view);
  });

  /** The story that the view needs, once it is open. */
  readonly book = computed(() => {
    const opened = this.openedStory.value;
    return opened?.id === this.storyId.value ? opened.story : null;
  });

  readonly slot = computed(() => {
    const [day, view] = [this.day.value, this.view.value];
    return day && view && clubSlotOf(day, view, this.book.value);
  });

  readonly slotKey = computed(() => {
    const [stop, slot] = [this.stop.value, this.slot.value];
    const lesson = this.day.value?.dayLesson.lesson_id;
    return [
      this.sessionId.value,
      lesson,
      this.view.value?.view,
      stop?.instance ?? stop?.segment,
      // The planner, or the menu's pick of another class, can put another book into the same block.
      slot?.kind === 'STORY' && slot.story.title,
      slot?.kind === 'QUESTIONS' && slot.board.story_title,
    ].join('|');
  });

  readonly slotState = anewWith(this.slotKey, () => new SlotState());
  readonly game = anewWith(this.sessionId, () => new ClassGame());

  /** What the stop has led on to without a stop of its own for it, such as a book's questions. */
  get inPlace(): Signal<BlockView | undefined> {
    return this.#inPlace.value;
  }

  /** Its pages are still on their way: a step would lead past them. */
  readonly isOpening = computed(() => {
    const storyId = this.storyId.value;
    if (storyId !== null && this.openedStory.value?.id !== storyId) return true;
    return this.slot.value?.kind === 'SPLIT' && !this.slotState.value.split.value;
  });

  readonly lineForAdults = computed(() => {
    const slot = this.slot.value;
    return slot && lineForAdults(slot, this.slotState.value);
  });

  /** Where the adult has gone while the screen does not move the class. */
  get ownNav(): Signal<StopNav> {
    return this.#nav.value;
  }
}

/** Made again whenever the key changes. */
export function anewWith<Value>(
  key: ReadonlySignal<unknown>,
  make: () => Value,
): ReadonlySignal<Value> {
  return computed(() => {
    key.value;
    return make();
  });
}
