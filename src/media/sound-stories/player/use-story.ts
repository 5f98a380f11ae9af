/*
 * Loads a story, builds its picture and sound, and joins them in a StoryPlayback that is moved on
 * in every animation frame. Loading happens in one effect after the first render; a second effect
 * runs the frames only while the story plays. A failure at either stage removes the playback and
 * leaves a sentence to show.
 */
import { useSignal, useSignalEffect } from '@preact/signals';
import type { RefObject } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { fireSpeechEvent } from '../../audio/speech-event.ts';
import { buildStory } from '../build-story.ts';
import { loadStory } from '../registry.ts';
import { StoryPlayback } from './story-playback.ts';
import { loadStorySound } from './story-sound.ts';

/** Starts a story on the stage, once, and runs it until the component goes. */
export function useSoundStory(
  stage: RefObject<SVGSVGElement | null>,
  sound: string,
  autoplay: boolean,
) {
  /** Null until the story is ready, and again after a failure. */
  const playback = useSignal<StoryPlayback | null>(null);
  const failure = useSignal<string | null>(null);
  const startsAtOnce = useRef(autoplay);
  // Renewed at each render, because start() belongs to the first render and would otherwise see
  // only the first value.
  startsAtOnce.current = autoplay;

  useEffect(() => {
    // Checked after each wait, so a component that has gone gets no playback and reports no
    // failure.
    let isClosed = false;

    // Closing comes first, since the clips can't be reached to silence them once the playback is
    // dropped.
    function halt(): void {
      playback.value?.close();
      playback.value = null;
    }

    function fail(sentence: string, error: unknown): void {
      if (isClosed) return;
      console.warn(sentence, error);
      halt();
      failure.value = sentence;
    }

    async function start(): Promise<void> {
      const story = await loadStory(sound);
      if (isClosed) return;
      const [render, startCue] = await Promise.all([
        buildStory(stage.current!, story),
        loadStorySound(story.timing),
      ]);
      if (isClosed) return;
      const draw = (t: number) => {
        try {
          render(t);
        } catch (error) {
          // The constructor of StoryPlayback draws once before `playback` is set. An error there
          // is thrown on, so that start() rejects and the sentence says that the story could not
          // start.
          if (!playback.value) throw error;
          fail('The story could not go on.', error);
        }
      };
      const output = { draw, start: startCue, announce: fireSpeechEvent };
      playback.value = new StoryPlayback(story.timing, output);
      if (startsAtOnce.current) playback.value.play();
    }

    start().catch(error => fail('The story could not start.', error));
    return () => {
      isClosed = true;
      halt();
    };
  }, []);

  useSignalEffect(() => (playback.value?.isPlaying.value ? runFrames(playback.value) : undefined));

  return { playback, failure };
}

/** Moves the story on in every frame, and gives what stops that. */
function runFrames(playback: StoryPlayback): () => void {
  // The time stamp of the first frame may be a little earlier than this; advance counts such a
  // negative step as 0.
  let last_ms = performance.now();
  let frame = requestAnimationFrame(function step(now_ms) {
    // Requested before the step, so that `frame` already holds the next request if advance ends
    // the story and the cleanup has to cancel it.
    frame = requestAnimationFrame(step);
    playback.advance((now_ms - last_ms) / 1000);
    last_ms = now_ms;
  });
  return () => cancelAnimationFrame(frame);
}
