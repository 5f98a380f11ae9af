/*
 * Puts the big screen together around one ClubSteering, which holds the show, the stage and the
 * music. followClass feeds the show from outside; keys, menu and phone act on the steering; and
 * the signals they change draw the stage again. ClubBody chooses between loading, failure, no
 * class and the slot, while useClubMusic links the page's player to that same steering.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useMemo } from 'preact/hooks';
import { PairingPanel } from '../../devices/pairing/PairingPanel.tsx';
import { useMusic } from '../../media/audio/music/use-music.ts';
import { shownLabelOf } from '../../rules/screen/club/shown-label.ts';
import { layoutOfView } from '../../rules/screen/club/stage-slot.ts';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { FetchAhead } from '../frame/FetchAhead.tsx';
import { LaterNotice } from '../frame/later-notice.tsx';
import { LoadFailure, ScreenLoading } from '../frame/ScreenStatus.tsx';
import { SilentWindowNote } from '../frame/SilentWindowNote.tsx';
import { SlotView } from '../slots/SlotView.tsx';
import { closeSlot } from '../slots/steer-slot.ts';
import { useStoryClosedUnderCover } from '../slots/use-story-closed.ts';
import { LiveStage } from '../stage/LiveStage.tsx';
import { ClubShow } from './club-show.ts';
import { ClubSteering } from './club-steering.ts';
import { followClass } from './follow-class.ts';
import {
  ClubMenu,
  ClubMusicBar,
  ClubPhone,
  ClubPhoneMenuButton,
  IntroClip,
  LATER_PARTS,
} from './later-parts.ts';
import styles from './ScreenClub.module.css';

/** The big screen of a club session. */
export function ScreenClub() {
  const clubId = session.cohort?.cohort_id ?? null;
  // The key mounts a new stage when the club changes. The empty dependency lists in ClubStage rely
  // on that, as they never look at clubId again.
  return <ClubStage key={clubId} clubId={clubId} />;
}

function ClubStage({ clubId }: { clubId: string | null }) {
  const steering = useMemo(() => new ClubSteering(new ClubShow(clubId ?? '')), []);
  const { show, stage, music } = steering;
  // What followClass returns ends the following when the stage unmounts. Without a club there is
  // nothing to follow.
  useLayoutEffect(() => (clubId ? followClass(steering) : undefined), []);
  useAfterMerge(show.sessions.load);
  useStoryClosedUnderCover(stage, show.slotState.value);
  const { player, current } = useClubMusic(steering);
  const isPairing = useSignal(false);
  const phone = { steering, onPair: () => (isPairing.value = true) };

  const [day, view] = [show.day.value, show.view.value];
  // The hidden element at the end counts blocks from 1: a stop at place 2 gives data-block 3, and
  // no stop gives -1 + 1 = 0.
  return (
    <LiveStage
      stage={stage}
      block={day && view ? shownLabelOf(day, view) : ''}
      schedule={<ClubMenu steering={steering} phone={<ClubPhoneMenuButton {...phone} />} />}
      phone={<ClubPhone {...phone} />}
      keysOff={isPairing.value}
      exitTo={href('/sessions')}
      onstep={steering.step}
      onkey={({ key, shiftKey }) => steering.key(key, shiftKey)}
      onclose={() => closeSlot(show.slotState.value)}
      onmusic={music.toggle}
      musicBar={<ClubMusicBar player={player} current={current} />}
    >
      {clubId ? <ClubBody steering={steering} /> : <LaterNotice title="No class yet" />}
      <p class={styles.hint} role="status" data-testid="club-music-hint">
        {music.hint.value}
      </p>
      {current?.id === 'theme' && current.here && <IntroClip />}
      <SilentWindowNote />
      <FetchAhead parts={LATER_PARTS} />
      {isPairing.value && (
        <PairingPanel
          screen="club"
          sessionId={day?.session.class_session_id ?? null}
          onclose={() => (isPairing.value = false)}
        />
      )}
      <div
        hidden
        data-testid="club-class-state"
        data-run={RUN_STATES[day?.run.kind ?? 'PLAN_LED']}
        data-saving={show.sessions.isStarting.value}
        data-block={(show.stop.value?.place ?? -1) + 1}
        data-blocks={day?.run.stops.length ?? 0}
      />
    </LiveStage>
  );
}

/**
 * Before a day is known the state falls back to PLAN_LED and so reads as loading. The section in
 * ClubBody has only on and off, where everything but FOLLOWING is off.
 */
const RUN_STATES = { PLAN_LED: 'loading', FOLLOWING: 'on', OTHER: 'other' } as const;

function ClubBody({ steering }: { steering: ClubSteering }) {
  const { show, music } = steering;
  const { records, loadFailure, saveFailure, load } = show.sessions;
  const [day, shown, slot] = [show.day.value, show.view.value, show.slot.value];

  if (!day || !shown || !slot) {
    // A session that could not be read is not a day without one.
    if (loadFailure.value !== null)
      return <LoadFailure message={loadFailure.value} onRetry={load} />;
    // The query is compared by identity: until the load for the present address is done, an empty
    // show means loading and not a day without a class.
    if (!records.value || show.loadedFor.value !== router.query) return <ScreenLoading />;
    return (
      <LaterNotice title="No class today">
        <p>Open the big-screen lesson from a session page.</p>
      </LaterNotice>
    );
  }

  // A failed save goes before a failed load, as only one message is shown. Here the slot stays on
  // screen beneath it, unlike the load failure above, which has nothing to show.
  const failure =
    saveFailure.value !== null
      ? `Could not save: ${saveFailure.value}`
      : loadFailure.value && `Could not load: ${loadFailure.value}`;
  return (
    <section
      class={styles.club}
      data-testid="club"
      data-lesson={day.dayLesson.lesson_id}
      data-screen={shown.view}
      data-layout={layoutOfView(shown.view)}
      data-run={day.run.kind === 'FOLLOWING' ? 'on' : 'off'}
    >
      {failure && (
        <p class={styles.failure} role="alert" data-testid="club-failure">
          {failure}
        </p>
      )}
      <SlotView
        key={show.slotKey.value}
        slot={slot}
        state={show.slotState.value}
        game={show.game.value}
        onstep={steering.step}
        bookLeadsOn={shown.view === 'P2'}
        sfx={music.sfx}
      />
    </section>
  );
}

/** Hands the player to the screen's music, and sounds the hush and the call when they are due. */
function useClubMusic({ show, stage, music }: ClubSteering) {
  const { player, current } = useMusic();
  // Set while drawing, so the effects below already find the player on the music when they run.
  music.player = player;
  useEffect(() => () => music.close(), []);

  const isQuiet = stage.quiet.value;
  // Sounds only when quiet begins; its end runs the effect too, but does nothing.
  useLayoutEffect(() => {
    if (isQuiet) music.hush();
  }, [isQuiet]);

  const slot = show.slot.value;
  // The slot's key and not a mere yes, so a second check-in slot directly after another one calls
  // again.
  const callKey = slot?.kind === 'BUDDY' && slot.checkin ? show.slotKey.value : null;
  // The player is a dependency because it may come after the slot; the call is then asked for once
  // more with the same key.
  useEffect(() => {
    if (callKey !== null) music.call(callKey);
  }, [callKey, player]);

  return { player, current };
}
