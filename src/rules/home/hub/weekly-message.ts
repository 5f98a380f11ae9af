/*
 * Writes the weekly home practice texts: a message in English and Igbo for families, and a
 * one-line summary for the teacher. Both are built from plain values and leave out blank parts.
 */
import { spellingName } from '../../course/calendar/course-outline.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { tellsLevelOrScore } from '../../model/projector-words.ts';
import type { Track } from '../../model/tracks.ts';

export const LISTEN_LINE = {
  en: "You don't need to read English. Just listen to your child read.",
  ig: 'Ọ dịghị mkpa ịma Bekee. Gee nwa gị ntị ka ọ na-agụ.',
  needs_review: true,
} as const;

interface MessageParts {
  className: string;
  lessonCode: string;
  link: string;
}

/** The link stands last and alone, so that the messenger takes nothing else into it. */
export function whatsAppMessage({ className, lessonCode, link }: MessageParts): string {
  // A name that tells a level or score is dropped like a blank one, and both greetings then
  // address the families without it.
  const name = tellsLevelOrScore(className) ? '' : className.trim();
  const families = name ? `${name} families` : 'families';
  const parents = name ? `ndị nne na nna ${name}` : 'ndị nne na nna';
  return [
    `Hello, ${families}! Here is this week's home practice from Zembri Lumbrel (${lessonCode}). Open the link on your phone and let your child play for 10 to 15 minutes a day. ${LISTEN_LINE.en}`,
    `Ndewo, ${parents}! Nke a bụ ihe ọmụmụ ụmụaka ga-eme n'ụlọ n'izu a (${lessonCode}). Mepee njikọ a na ekwentị gị. ${LISTEN_LINE.ig}`,
    link,
  ].join('\n\n');
}

interface WeekMaterial {
  level: Track;
  sounds: readonly string[];
  patterns: readonly string[];
  tricky: readonly string[];
  bookTitle?: string;
  cardTitle?: string;
}

/** What a class practises, in one line for its teacher. */
export function homeWhatText(material: WeekMaterial): string {
  const { level, sounds, patterns, tricky, bookTitle, cardTitle } = material;
  // B1 and B2 show the first list that has items, sounds before tricky words; the other tracks
  // look only at patterns. The chain works because `listed` gives null, not an empty text, for
  // nothing.
  const parts =
    level === 'B1' || level === 'B2'
      ? [
          listed('Sounds', sounds.map(normaliseSoundId)) ??
            listed('Tricky words', tricky) ??
            'All our sounds',
          titled('little book', bookTitle),
        ]
      : [
          listed('Spelling', patterns.map(spellingName)) ?? 'Words and a short reading',
          titled('card', cardTitle),
        ];
  return parts.filter(Boolean).join(' · ');
}

function listed(label: string, items: readonly string[]): string | null {
  // Trimming comes before the Set, so "the" and " the" count once, and blank items fall out
  // afterwards.
  const distinct = [...new Set(items.map(item => item.trim()))].filter(Boolean);
  return distinct.length > 0 ? `${label} ${distinct.join(', ')}` : null;
}

function titled(label: string, title = ''): string | null {
  return title.trim() ? `${label} “${title.trim()}”` : null;
}
