import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { playSynthSound } from '../../../media/audio/synth-sound.ts';
import { synthChime } from '../../../rules/course/games/chime.ts';
import type { ClubGameState } from '../../../rules/course/games/club-game/club-game-board.ts';
import { scoreSound } from '../../../rules/media/music/block-music.ts';
import type { EffectId } from '../../../rules/media/music/music-tracks.ts';

/** Answers whether the effect was played. */
export type PlayEffect = (id: string) => Promise<boolean>;

/** The tile that last moved the class on; `count` starts its cheer again. */
export interface Cheer {
  readonly cell: number;
  readonly count: number;
}

/** Cheers every tile that is read, and answers a step back with a soft sound. */
export function useCheer(
  game: ClubGameState,
  progress: number,
  track: number,
  sfx: PlayEffect | undefined,
): Cheer | null {
  const cheer = useSignal<Cheer | null>(null);
  const seen = useRef({ progress, seed: game.seed });

  useLayoutEffect(() => {
    const before = seen.current;
    seen.current = { progress, seed: game.seed };
    const sound = game.seed === before.seed && scoreSound(before.progress, progress, track);
    const cell = game.kind === 'BINGO' ? game.marked.at(-1) : game.card;
    const isRise = sound && progress > before.progress && cell !== undefined;
    cheer.value = isRise ? { cell, count: progress } : null;
    if (sound) void playScoreSound(sound, sfx);
  }, [progress, game.seed]);

  return cheer.value;
}

async function playScoreSound(id: EffectId, sfx: PlayEffect | undefined): Promise<void> {
  try {
    if ((await sfx?.(id)) || id === 'sfx-soft') return;
    await playSynthSound(synthChime);
  } catch {
    // The tile counts without its sound.
  }
}
