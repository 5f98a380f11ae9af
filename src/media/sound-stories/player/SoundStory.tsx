import type { ReadonlySignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useMemo, useRef } from 'preact/hooks';
import { H, W } from '../../stage/stage.ts';
import styles from './SoundStory.module.css';
import { StoryControls, type StoryHandle } from './StoryControls.tsx';
import { useSoundStory } from './use-story.ts';

export interface SoundStoryProps {
  /** Read once: for another sound, give the player a new key. */
  sound: string;
  /** Fills its container, which must have a height, instead of covering the window. */
  inline?: boolean;
  /** Counts when the story is ready. */
  autoplay?: boolean;
  onclose?: () => void;
  ref?: Ref<StoryHandle>;
}

export function SoundStory(props: SoundStoryProps) {
  const { sound, inline = false, autoplay = true, onclose } = props;
  const stage = useRef<SVGSVGElement>(null);
  const { playback, failure } = useSoundStory(stage, sound, autoplay);

  const handle = useMemo(
    (): StoryHandle => ({
      seek: seconds => playback.value?.seek(seconds),
      seekBy: seconds => playback.value?.seek(playback.value.position + seconds),
      play: () => playback.value?.play(),
      pause: () => playback.value?.pause(),
      toggle: () => (handle.isPlaying() ? handle.pause() : handle.play()),
      isPlaying: () => playback.value?.isPlaying.value ?? false,
      isReady: () => playback.value !== null,
    }),
    [],
  );
  useImperativeHandle(props.ref ?? null, () => handle, []);

  return (
    // biome-ignore lint/a11y: a click beside the card is a short cut; the keyboard has the close button.
    <div
      class={inline ? styles.inline : styles.overlay}
      data-testid="signal-story"
      data-sound={sound}
      data-playing={playback.value?.isPlaying.value ? '1' : '0'}
      onClick={event =>
        event.target === event.currentTarget ? onclose?.() : event.stopPropagation()
      }
    >
      <div class={styles.card}>
        <div class={styles.screen}>
          <svg
            ref={stage}
            viewBox={`0 0 ${W} ${H}`}
            // Within its border the box is a little wider than the stage, and scenery would show beside it.
            preserveAspectRatio="xMidYMid slice"
            aria-hidden="true"
          />
          {failure.value && (
            <p class={styles.failure} role="alert">
              {failure.value}
            </p>
          )}
          {playback.value && <Caption text={playback.value.caption} />}
        </div>
        <StoryControls playback={playback} story={handle} closable={!inline} onclose={onclose} />
      </div>
    </div>
  );
}

/** By itself, so that a new line does not render the controls again. */
function Caption({ text }: { text: ReadonlySignal<string | null> }) {
  if (!text.value) return null;
  return (
    <p class={styles.caption} data-testid="signal-story-caption">
      {text.value}
    </p>
  );
}
