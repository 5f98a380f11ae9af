/*
 * Turns a class note into an entry of the child's record. The note supplies the signal, tags,
 * items to watch and free text, while the caller's words supply what the note lacks: labels for
 * tags, the theme pack and the child's track.
 */
import { listLine } from '../../../base/figure-text.ts';
import {
  type LiveObservation,
  type ObservationTrigger,
  SIGNAL_LABELS,
} from '../../assessment/notes/observations.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import type { Track } from '../../model/tracks.ts';
import { type RecordEntry, recordEntry } from './record-entry.ts';

/** What it takes to name a note's tags and its lesson. */
export interface NoteWords {
  tagLabel?: (tag: string) => string;
  packOf?: (note: LiveObservation) => ThemePackId | null;
  /** The track whose lessons the child takes. */
  level: Track | null;
}

const TONES = { SUSPECTED_GAP: 'alert', STRONG_PROGRESS: 'good', LEARNING_NOTE: 'plain' } as const;
const TRIGGER_WORDS = { DONE: 'done', CANCELLED: 'cancelled', QUEUED: 'waiting' } as const;

export function noteEntry(note: LiveObservation, words: NoteWords): RecordEntry {
  const { tagLabel = tag => tag.replaceAll('_', ' '), packOf, level } = words;
  const { letters, phonemes, words: suspectedWords, grammar } = note.suspected_items;
  const title = ['Class note', SIGNAL_LABELS[note.signal_type]];
  // Without a track there is no lesson code, so the title ends after the signal.
  if (note.lesson_ref && level) {
    // A missing packOf and one that returns null both fall back to SEASON_A.
    title.push(lessonCode(packOf?.(note) ?? 'SEASON_A', level, note.lesson_ref));
  }
  return recordEntry({
    key: `note:${note.id}`,
    kind: 'NOTE',
    at: note.recorded_at,
    title: title.join(' · '),
    lines: [
      listLine('Tags', note.tags.map(tagLabel)),
      listLine('Watch', [...letters, ...phonemes, ...suspectedWords, ...grammar]),
      note.note && `“${note.note}”`,
      triggerLine(note.trigger),
    ],
    tone: TONES[note.signal_type],
  });
}

function triggerLine(trigger: ObservationTrigger): string | null {
  if (trigger.type === 'NONE') return null;
  const check = trigger.type === 'TYPE2_EGRA' ? 'Skill check' : 'Placement';
  // A status without a word of its own reads as waiting, so TYPE2_EGRA with QUEUED gives “Skill
  // check waiting”.
  return `${check} ${TRIGGER_WORDS[trigger.status] ?? TRIGGER_WORDS.QUEUED}`;
}
