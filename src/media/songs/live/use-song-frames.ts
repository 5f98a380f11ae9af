import { useLayoutEffect, useRef } from 'preact/hooks';

const CHANGES = ['play', 'pause', 'ended', 'seeking', 'seeked'];

/** Calls `draw` with the song's position: in every frame while it plays, and once when it stops or jumps. */
export function useSongFrames(audio: HTMLMediaElement | null, draw: (t: number) => void): void {
  const latest = useRef(draw);
  latest.current = draw;

  useLayoutEffect(() => {
    if (!audio) return;
    let frame = 0;
    const follow = () => {
      cancelAnimationFrame(frame);
      if (!audio.paused) frame = requestAnimationFrame(follow);
      latest.current(audio.currentTime);
    };
    for (const change of CHANGES) audio.addEventListener(change, follow);
    if (!audio.paused) follow();
    return () => {
      cancelAnimationFrame(frame);
      for (const change of CHANGES) audio.removeEventListener(change, follow);
    };
  }, [audio]);
}
