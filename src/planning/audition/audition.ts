import { signal } from '@preact/signals';
import { playClip, playClipSequence } from '../../media/audio/playback.ts';
import { phonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import { wordAudioPath } from '../../rules/course/words/trap-drills.ts';
import type { PairRecording } from '../../rules/planning/curriculum/lesson-recordings.ts';

export interface AuditionStatus {
  /** `sound:<id>`, `word:<word>` or `pair:<left>/<right>`. */
  readonly key: string;
  readonly text: string;
  readonly ok: boolean;
}

export type Audition = ReturnType<typeof createAudition>;

/** Lets an adult listen to a lesson's clips, and says what came of the last press. */
export function createAudition() {
  const status = signal<AuditionStatus | null>(null);

  async function play(key: string, label: string, recorded: boolean, paths: string[]) {
    if (!recorded) {
      const text = `No recording yet: ${label}. It plays here once it is recorded in Settings › Recordings.`;
      status.value = { key, text, ok: false };
      return;
    }
    const playing = { key, text: `Playing ${label}…`, ok: true };
    status.value = playing;
    const ok = await (paths.length > 1 ? playClipSequence(paths) : playClip(paths[0]!));
    // Compared by identity, not by key: a second press on the same button cuts the first off, which is no failure.
    if (status.peek() !== playing) return;
    const text = ok ? `Played ${label}.` : `${label} could not be played on this device.`;
    status.value = { key, text, ok };
  }

  return {
    get status(): AuditionStatus | null {
      return status.value;
    },
    clear(): void {
      status.value = null;
    },
    sound: ({ id, label, recorded }: { id: string; label: string; recorded: boolean }) =>
      play(`sound:${id}`, label, recorded, [phonemeAudioPath(id)]),
    word: (word: string, recorded: boolean) =>
      play(`word:${word}`, word, recorded, [wordAudioPath(word)]),
    pair: ({ left, right, recorded }: PairRecording) =>
      play(
        `pair:${left}/${right}`,
        `${left} vs ${right}`,
        recorded,
        [left, right].map(wordAudioPath),
      ),
  };
}
