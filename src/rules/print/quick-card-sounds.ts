import { listText } from '../../base/figure-text.ts';
import { type ClubChildren, levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { quickCardsOf, type TrackLessons } from '../course/board/quick-cards.ts';
import { phonemeCardLabel } from '../course/board/sound-cards.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import { shortLevelName } from '../model/levels.ts';
import { QUICK_CARD_PAGES } from './mission-print-run.ts';

/** Which quick cards each class needs, for a club that copies them by hand; null when none does. */
export function quickCardSounds(lessons: TrackLessons, children: ClubChildren): string | null {
  const sounds = quickCardsByClass(lessons, children).map(({ track, cards }) => {
    const labels = cards.map(id => phonemeCardLabel(id, PHONEMES));
    return `${shortLevelName(track)} ${labels.join(', ')}`;
  });
  return sounds.length > 0 ? sounds.join('; ') : null;
}

/** The printed pages that hold these cards: "page 1", "pages 1 and 4", "all 7 pages". */
export function quickCardPagesText(lessons: TrackLessons, children: ClubChildren): string {
  const needed = new Set(quickCardsByClass(lessons, children).flatMap(({ cards }) => cards));
  const pages = QUICK_CARD_PAGES.flatMap((sounds, at) =>
    sounds.some(({ id }) => needed.has(id)) ? [String(at + 1)] : [],
  );
  if (pages.length === QUICK_CARD_PAGES.length) return `all ${pages.length} pages`;
  return `${pages.length === 1 ? 'page' : 'pages'} ${listText(pages)}`;
}

function quickCardsByClass(lessons: TrackLessons, children: ClubChildren) {
  const absent = levelsWithoutChildren(children);
  return (['B1', 'B2'] as const).flatMap(track => {
    const lesson = lessons[track];
    const cards = lesson && !absent.includes(track) ? quickCardsOf(track, lesson) : [];
    return cards.length > 0 ? [{ track, cards }] : [];
  });
}
