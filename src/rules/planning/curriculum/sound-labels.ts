/*
 * Gives sounds the text that a reader sees, either as labels for a lesson's new sounds or as a
 * name inside a sentence. The plain spelling comes from `graphemeOf`, and more is added only where
 * that spelling would be ambiguous.
 */
import { phonemeCardLabel, type SoundTrack } from '../../course/board/sound-cards.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import type { Phoneme } from '../../course/words/phonemes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

export interface SoundLabel {
  readonly id: string;
  readonly track: SoundTrack;
  readonly label: string;
}

/** The new sounds of both Fundamental tracks; two that are spelled alike get their IPA. */
export function newSoundLabels(lesson: LessonId, phonemes: readonly Phoneme[]): SoundLabel[] {
  const sounds = (['B1', 'B2'] as const).flatMap(track =>
    (lessonOutline(track, lesson).sounds ?? []).map(id => ({ id, track })),
  );
  // Collected over both tracks before any label is made, because a B1 sound can clash with a B2
  // one.
  const graphemes = sounds.map(({ id }) => graphemeOf(id, phonemes));
  return sounds.map(sound => {
    const grapheme = graphemeOf(sound.id, phonemes);
    const ipa = phonemes.find(({ id }) => id === sound.id)?.ipa;
    // The two positions differ only for a repeated grapheme: in oo, ar, oo they are 0 and 2 for
    // oo, but 1 and 1 for ar.
    const isShared = graphemes.indexOf(grapheme) !== graphemes.lastIndexOf(grapheme);
    return { ...sound, label: isShared && ipa ? `${grapheme} ${ipa}` : grapheme };
  });
}

/** A sound in a line of text: "oo (long)". */
export function soundCardLabel(id: string, phonemes: readonly Phoneme[]): string {
  return id.startsWith('oo_') ? phonemeCardLabel(id, phonemes) : graphemeOf(id, phonemes);
}

/**
 * An id that is missing from the list is shown as it stands.
 */
export function graphemeOf(id: string, phonemes: readonly Phoneme[]): string {
  return phonemes.find(phoneme => phoneme.id === id)?.grapheme ?? id;
}
