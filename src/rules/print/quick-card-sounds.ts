/*
 * Turns the lessons of the B1 and B2 tracks into one printable line: the card ids from
 * `quickCardsOf` become sound labels, grouped by class. A track drops out when it has no lesson,
 * no children or no cards.
 */
import { type ClubChildren, levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { quickCardsOf, type TrackLessons } from '../course/board/quick-cards.ts';
import { phonemeCardLabel } from '../course/board/sound-cards.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import { shortLevelName } from '../model/levels.ts';

/** Which quick cards each class needs, for a club that copies them by hand; null when none does. */
export function quickCardSounds(lessons: TrackLessons, children: ClubChildren): string | null {
  const sounds = quickCardsByClass(lessons, children).map(({ track, cards }) => {
    const labels = cards.map(id => phonemeCardLabel(id, PHONEMES));
    return `${shortLevelName(track)} ${labels.join(', ')}`;
  });
  return sounds.length > 0 ? sounds.join('; ') : null;
}

function quickCardsByClass(lessons: TrackLessons, children: ClubChildren) {
  const absent = levelsWithoutChildren(children);
  // The order of this list is the order on paper. An empty array makes `flatMap` leave the track
  // out.
  return (['B1', 'B2'] as const).flatMap(track => {
    const lesson = lessons[track];
    const cards = lesson && !absent.includes(track) ? quickCardsOf(track, lesson) : [];
    return cards.length > 0 ? [{ track, cards }] : [];
  });
}
