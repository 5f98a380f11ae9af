import { batch, effect, untracked } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import { loadSessionPlan } from '../../data/club/session-plan.ts';
import { watchStory } from '../../data/stories/watch-story.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { snapshotPacing } from '../../rules/course/run/pacing.ts';
import {
  isTimeDrivenClubRun,
  parseBlockNumber,
  startPlanRunAtSegment,
} from '../../rules/course/run/plan-run.ts';
import { viewStops } from '../../rules/course/run/stop-navigation.ts';
import { VIEW_NAV_START } from '../../rules/course/run/view-navigation.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { isBand } from '../../rules/model/levels.ts';
import { addressParams, rewriteAddress, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { onClassesStored } from '../../shell/windows/club-changes.ts';
import { onClubView, postClubView } from '../../shell/windows/club-view-channel.ts';
import { onScreenMessage } from '../../shell/windows/screen-channel.ts';
import { onSeenAgain } from '../../shell/windows/window-return.ts';
import type { ClubShow } from './club-show.ts';
import type { ClubSteering } from './club-steering.ts';

/** Keeps the club screen in step with its address, the store and the other windows; gives the way to stop. */
export function followClass(steering: ClubSteering): () => void {
  const { show } = steering;
  const stops = [
    followAddress(steering),
    followWindows(steering),
    tellView(show),
    effect(() => {
      const id = show.storyId.value;
      return watchStory(id, story => {
        show.openedStory.value = { id, story };
      });
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** An open window is used again for every "Open the big screen": only its address changes. */
function followAddress(steering: ClubSteering): () => void {
  const { show } = steering;
  /** The `block` of the address until it has been followed. */
  let wantedBlock: number | null = null;

  const stopReading = effect(() => {
    const { query } = router;
    untracked(() => {
      const chosen = query.get('class');
      show.chosenClass.value = isBand(chosen) ? chosen : null;
      // Not from `query`: that keeps a block that was followed before the screen was locked.
      wantedBlock = parseBlockNumber(addressParams().get('block'));
      void show.sessions.load().then(() => {
        if (router.query === query) show.loadedFor.value = query;
      });
    });
  });

  const stopActing = effect(() => {
    const day = show.day.value;
    // The session or its plan may be newer than the records that were here before the address changed.
    if (!day || show.loadedFor.value !== router.query) return;
    const willStart = !show.isOnlyShown.value && !show.sessions.hasFailedToStart(day.session);
    if (day.run.kind === 'PLAN_LED' && willStart) return;
    const block = wantedBlock;
    if (block === null) return;
    wantedBlock = null;
    rewriteAddress(
      router.path,
      [...router.query].filter(([name]) => name !== 'block'),
    );
    untracked(() => steering.goToStop(block));
  });

  const stopStarting = effect(() => {
    const shown = show.classSession.value;
    const config = session.cohort?.config;
    if (!shown || !config || show.loadedFor.value !== router.query) return;
    if (!isTimeDrivenClubRun(shown.timeline_run)) return;
    const mayStart =
      !show.isOnlyShown.value &&
      !show.sessions.isStarting.value &&
      !show.sessions.hasFailedToStart(shown);
    let isNewest = true;
    const sessions = show.sessions.records.peek()?.sessions ?? [];
    loadSessionPlan(shown, sessions, config).then(
      ({ plan }) => {
        if (!isNewest) return;
        batch(() => {
          show.loadedPlan.value = { id: shown.class_session_id, value: plan };
          if (mayStart) startRun(show, shown, { plan, block: wantedBlock, config });
        });
      },
      (error: unknown) => {
        if (isNewest) show.sessions.saveFailure.value = messageOf(error);
      },
    );
    return () => {
      isNewest = false;
    };
  });

  /** An adult who has freed some space opens the session again. The class stays at the block it has come to. */
  const startAgain = () => {
    const shown = show.classSession.peek();
    if (!shown || !show.sessions.hasFailedToStart(shown)) return;
    wantedBlock = (show.stop.peek()?.place ?? 0) + 1;
    show.sessions.mayStartAgain();
  };
  addEventListener('popstate', startAgain);

  return () => {
    stopReading();
    stopActing();
    stopStarting();
    removeEventListener('popstate', startAgain);
  };
}

interface Opening {
  readonly plan: LessonPlan;
  readonly block: number | null;
  readonly config: ClubConfig;
}

function startRun(show: ClubShow, shown: ClassSession, { plan, block, config }: Opening): void {
  const stop = block === null ? undefined : viewStops(snapshotPacing(plan))[block - 1];
  // Should the run not be stored, the screen stays at this block all the same.
  if (stop) show.ownNav.value = { ...VIEW_NAV_START, manual: stop.view, segment: stop.segment };
  const seat = session.teacher?.seat ?? null;
  const run = startPlanRunAtSegment(plan, stop?.segment ?? null, new Date().toISOString(), seat);
  void show.sessions.writePlanRun(shown, run, config, seat);
}

/** The teacher's window learns what its part of the session shows, and that nobody shows it any more. */
function tellView({ sessionId, stop, view, lineForAdults }: ClubShow): () => void {
  const tell = () => {
    const [class_session_id, at, shown] = [sessionId.value, stop.value, view.value];
    if (!class_session_id || !at || !shown) return;
    const { segment } = at;
    const line = lineForAdults.value;
    postClubView({ kind: 'view', class_session_id, segment, view: shown.view, line });
  };
  const close = () => {
    const class_session_id = sessionId.peek();
    if (class_session_id) postClubView({ kind: 'closed', class_session_id });
  };
  const stopTelling = effect(tell);
  // A closing window lives long enough to hear itself asked for, and would say that it still shows the session.
  let isClosing = false;
  const stopHearing = onClubView(({ kind, class_session_id }) => {
    // Another big screen may show the session that is asked for.
    if (kind === 'hello' && class_session_id === sessionId.peek() && !isClosing) tell();
  });
  const leave = () => {
    isClosing = true;
    close();
  };
  const comeBack = () => {
    isClosing = false;
    tell();
  };
  addEventListener('pagehide', leave);
  addEventListener('pageshow', comeBack);
  return () => {
    stopTelling();
    stopHearing();
    removeEventListener('pagehide', leave);
    removeEventListener('pageshow', comeBack);
    close();
  };
}

function followWindows({ show, stage, music }: ClubSteering): () => void {
  const { sessions } = show;
  const stopHearing = onScreenMessage(async message => {
    if (message.kind !== 'timeline') return;
    const from = show.stop.peek();
    await sessions.loadSession(message.class_session_id);
    // A changed plan can give the same block another place.
    const hasMoved = from && from.instance !== show.stop.peek()?.instance;
    // "Eyes on teacher" has hushed everything, and it stays quiet until the adult ends that.
    if (hasMoved && !stage.quiet.peek()) music.moved(from.place);
    await session.refreshCohort().catch(() => undefined);
    await sessions.load();
  });
  const stopHearingClasses = onClassesStored(() => void sessions.load());
  const stopWatching = onSeenAgain(() => sessions.load());
  return () => {
    stopHearing();
    stopHearingClasses();
    stopWatching();
  };
}
