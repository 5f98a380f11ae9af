/*
 * Answers whether a sound or word has a recording, from the shipped clips and from the paths
 * stored on the device, which are read once after mounting.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { RECORDED_CLIPS } from '../../content/media/recorded-clips.ts';
import { listClipPaths } from '../../data/media/voice-store.ts';
import { phonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import { wordAudioPath } from '../../rules/course/words/trap-drills.ts';
import type { RecordedLookup } from '../../rules/planning/curriculum/lesson-recordings.ts';

/** What can be heard on this device: the clips that ship, and what an adult has recorded in Settings. */
export function useRecordedClips(): RecordedLookup {
  // Empty until the store has answered, and it stays so if the store fails: then only shipped
  // clips count.
  const own = useSignal<ReadonlySet<string>>(new Set());
  useEffect(() => {
    listClipPaths().then(
      paths => {
        own.value = new Set(paths);
      },
      error => console.error('Could not look for recordings', error),
    );
  }, []);
  // The lookup object stays the same until the set is replaced, so it can serve as a dependency.
  const recorded = own.value;
  return useMemo(
    () => ({
      sound: id => RECORDED_CLIPS.sound(id) || recorded.has(phonemeAudioPath(id)),
      word: word => RECORDED_CLIPS.word(word) || recorded.has(wordAudioPath(word)),
    }),
    [recorded],
  );
}
