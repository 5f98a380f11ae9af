import { useSignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useLayoutEffect, useRef } from 'preact/hooks';
import type { SongCrop } from '../../../rules/media/songs/sound-songs.ts';
import type { Draw } from '../../stage/kit.ts';
import { H, W } from '../../stage/stage.ts';
import styles from './LiveSong.module.css';

export interface LiveSongHandle {
  /** Draws the page at this second of the song; nothing while it is loading. */
  render(t: number): void;
}

interface LiveSongProps {
  /** The sound. */
  id: string;
  crop?: SongCrop;
  /** The second to show until the owner draws another. */
  still?: number;
  testid?: string;
  ref?: Ref<LiveSongHandle>;
}

const WHOLE_PAGE: SongCrop = { x: 0, y: 0, w: 1, h: 1 };

/** A song's page: a still, or drawn frame by frame by its owner (see `useSongFrames`). */
export function LiveSong(props: LiveSongProps) {
  const { id, crop = WHOLE_PAGE, still, testid = 'live-song', ref } = props;
  const root = useRef<SVGSVGElement>(null);
  const draw = useRef<Draw | null>(null);
  // The last second asked for, also while the page was loading.
  const wanted = useRef(0);
  const status = useSignal<'LOADING' | 'READY' | 'FAILED'>('LOADING');

  function render(t: number): void {
    wanted.current = t;
    draw.current?.(t);
  }
  useImperativeHandle(ref ?? null, () => ({ render }), []);

  useLayoutEffect(() => {
    const svg = root.current!;
    const mount = new AbortController();
    const { signal } = mount;
    status.value = 'LOADING';
    wanted.current = still ?? 0;
    svg.replaceChildren();
    import('./mount-song.ts')
      .then(({ mountSong }) => mountSong(svg, id, signal, Math.round(H * (crop.y + crop.h))))
      .then(mounted => {
        if (signal.aborted) return;
        mounted(wanted.current);
        draw.current = mounted;
        status.value = 'READY';
      })
      .catch(error => {
        if (signal.aborted) return;
        console.warn('Could not draw the song', error);
        status.value = 'FAILED';
      });
    return () => {
      mount.abort();
      draw.current = null;
    };
  }, [id]);

  useLayoutEffect(() => {
    if (still !== undefined) render(still);
  }, [still]);

  const [width, height] = [W * crop.w, H * crop.h];
  return (
    <div class={styles.frame} style={{ aspectRatio: `${width} / ${height}` }}>
      <svg
        ref={root}
        role="img"
        aria-label="Song picture and words"
        viewBox={`${W * crop.x} ${H * crop.y} ${width} ${height}`}
        data-testid={testid}
        data-status={status.value}
        data-preview={status.value}
      />
    </div>
  );
}
