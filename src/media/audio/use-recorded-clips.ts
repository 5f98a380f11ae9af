import { useMemo } from 'preact/hooks';
import { RECORDED_CLIPS } from '../../content/media/recorded-clips.ts';
import { listClipPaths } from '../../data/media/voice-store.ts';
import { phonemeAudioPath } from '../../rules/course/words/phoneme-audio.ts';
import { wordAudioPath } from '../../rules/course/words/trap-drills.ts';
import type { RecordedLookup } from '../../rules/planning/curriculum/lesson-recordings.ts';
import { useRecords } from '../../shell/use-records.ts';

/** What can be heard on this device: the clips that ship, and what an adult has recorded in Settings. */
export function useRecordedClips(): RecordedLookup {
  const paths = useRecords(listClipPaths, []).value;
  return useMemo(() => {
    const own = new Set(paths);
    return {
      sound: id => RECORDED_CLIPS.sound(id) || own.has(phonemeAudioPath(id)),
      word: word => RECORDED_CLIPS.word(word) || own.has(wordAudioPath(word)),
    };
  }, [paths]);
}
