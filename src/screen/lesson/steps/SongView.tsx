/*
 * Shows a song's words, marks the line being sung and says what to do next, while a click track
 * plays underneath. Both the words and the sound work out their position from `playback` and the
 * clock, and neither drives the other. A redraw is asked for when the position next changes, and
 * the end of the song is reported once through `onEnd`. Starting, pausing and repeating happen
 * outside, by handing in a new `playback`.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { ownSoundElement } from '../../../media/audio/sound-elements.ts';
import { fireSpeechEvent } from '../../../media/audio/speech-event.ts';
import { wavAddress } from '../../../media/audio/synth-sound.ts';
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { songClickWav } from '../../../rules/lessons/clocks/song-clicks.ts';
import {
  type SongPlayback,
  type SongPosition,
  songLengthMs,
  songPosition,
  songPositionMs,
} from '../../../rules/lessons/clocks/song-clock.ts';
import type { LessonStep } from '../../../rules/lessons/state/scene-steps.ts';
import type { MascotId } from '../../../rules/media/mascots/mascot-def.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import { dotsClass } from '../../frame/Igbo.tsx';
import { KeyCap } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import { useNow } from '../../frame/use-now.ts';
import styles from './SongView.module.css';

type SongStep = Extract<LessonStep, { kind: 'SONG' }>;

interface SongViewProps {
  step: SongStep;
  playback: SongPlayback;
  host: MascotId;
  heading: string;
  /** Nothing else pauses a song that runs out, and every control would go on offering to pause it. */
  onEnd: () => void;
}

/** Follows the playback that it is given, so that any control can start the song. */
export function SongView({ step, playback, host, heading, onEnd }: SongViewProps) {
  const isPlaying = playback.status === 'PLAYING';
  const positionAt = (now: number) => songPosition(step, songPositionMs(playback, now));
  // The callback gives the time of the next change while the song plays and null when it does not,
  // as a stopped or paused position stays where it is.
  const position = positionAt(useNow(now => (isPlaying ? positionAt(now).next_change_ms : null)));
  useClickTrack(step, playback);
  // It depends on the two flags and not on the time, so `onEnd` is called when the end is reached
  // and not again on each redraw.
  useEffect(() => {
    if (isPlaying && position.finished) onEnd();
  }, [isPlaying, position.finished]);

  return (
    <div
      class={look.page}
      data-testid="lesson-song"
      data-status={playback.status}
      data-line={position.line ?? (position.finished ? 'end' : 'ready')}
    >
      <div class={styles.song}>
        <div class={styles.singer}>
          <span class={look.spotlight}>
            <Mascot
              id={host}
              state={isPlaying && position.line !== null ? 'ACTION_CUE' : 'IDLE'}
              size="var(--singer)"
            />
          </span>
          <p class={look.kicker}>{heading}</p>
          <h1 class={look.heading}>{step.title}</h1>
        </div>
        <div class={classNames(look.board, styles.sheet)}>
          <FitText class={styles.words}>
            <ol
              class={classNames(look.list, dotsClass(...step.lines.map(({ text }) => text)))}
              aria-label="Song words"
            >
              {step.lines.map(({ text }, index) => (
                <li
                  key={index}
                  aria-current={index === position.line || undefined}
                  data-text={text}
                >
                  <span>{text}</span>
                </li>
              ))}
            </ol>
          </FitText>
        </div>
      </div>
      <FitText class={styles.cue}>
        <p data-testid="lesson-song-cue">
          <Cue step={step} status={playback.status} position={position} />
        </p>
      </FitText>
    </div>
  );
}

interface CueProps {
  step: SongStep;
  status: SongPlayback['status'];
  position: SongPosition;
}

/**
 * The order of the checks matters: stopped comes first whatever the position, then the count-in,
 * and only after those does a null line mean that the song is over.
 */
function Cue({ step, status, position }: CueProps) {
  // The hint for the adult at the keys; `before` goes ahead of the key cap, as in '· paused ·
  // Space carry on'.
  const space = (words: string, before = '') => (
    <span class={styles.forAdult}>
      {before}
      <KeyCap>Space</KeyCap> {words}
    </span>
  );
  if (status === 'STOPPED') return space('start the song');
  if (position.counting_in) {
    return (
      <>
        Get ready… <b>1, 2, 3, 4</b>
      </>
    );
  }
  if (position.line === null) return <>Well sung! {space('sing it again')}</>;
  const action = step.lines[position.line]?.action;
  if (!action) return null;
  return (
    <>
      <b>Action:</b> {action} {status === 'PAUSED' && space('carry on', '· paused · ')}
    </>
  );
}

/**
 * Keeps the click track in step with `playback`. The player is made once for the view, and the
 * clips are kept by the song's unit, so that starting again or carrying on does not build the
 * sound anew.
 */
function useClickTrack(step: SongStep, playback: SongPlayback): void {
  const player = useMemo(ownSoundElement, []);
  const clips = useMemo(() => new Map<string, string>(), []);
  // Object URLs hold their data until they are revoked, so they are let go when the view is taken
  // down, and not before, as a clip may be played again.
  useEffect(
    () => () => {
      for (const clip of clips.values()) URL.revokeObjectURL(clip);
    },
    [],
  );

  async function play() {
    // Worked out afresh at each start, so a song that is carried on, or a view that opens in
    // mid-song, joins at the right beat.
    const position = songPositionMs(playback, Date.now());
    // A player that is started at its end begins again.
    if (position >= songLengthMs(step)) return;
    const clip = clips.get(step.unit) ?? wavAddress(songClickWav(step));
    clips.set(step.unit, clip);
    // Setting `src` loads the clip again even when the address is the same, so it is set only for
    // a different one.
    if (player.src !== clip) player.src = clip;
    // The player counts in seconds: a position of 12500 ms becomes 12.5.
    player.currentTime = position / 1000;
    fireSpeechEvent();
    await player.play();
  }

  useEffect(() => {
    if (playback.status !== 'PLAYING') return;
    // Without the beat the words still move on, and the class sings with its teacher.
    play().catch(() => undefined);
    // Runs before the next start as well as on leaving, so a pause, a new position or another unit
    // first silences the old run.
    return () => player.pause();
  }, [playback, step.unit]);
}
