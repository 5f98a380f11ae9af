import type { LessonId } from '../../model/lesson-ids.ts';
import type { CardTrack } from './mission-cards.ts';

/** What the children of a table write in one lesson and take up again in later ones. */
export interface KeptPaper {
  readonly track: CardTrack;
  /** Of all its children, as adults are told. */
  readonly name: string;
  /** The lessons that work with it, in order: it goes home after the last. */
  readonly lessons: readonly LessonId[];
  /** The cards of all of them ask for it by this name, and mean the same sheet. */
  readonly material?: string;
}

export const READING_RECORD_LESSONS = ['L06', 'L08', 'L11'] as const;

/** The same in every theme pack. */
const KEPT_PAPERS: readonly KeptPaper[] = [
  {
    track: 'INT',
    name: 'reading records',
    lessons: READING_RECORD_LESSONS,
    material: 'One-minute reading record',
  },
  { track: 'INT', name: 'texts for the show', lessons: ['L10', 'L12'] },
  {
    track: 'ADV',
    name: 'story plans and own books',
    lessons: ['L04', 'L05', 'L06', 'L07', 'L08', 'L09', 'L10', 'L11'],
  },
];

/** The papers that a table works with in a lesson. */
export function keptPapersOf(track: CardTrack, lesson: LessonId): KeptPaper[] {
  return KEPT_PAPERS.filter(paper => paper.track === track && paper.lessons.includes(lesson));
}

export function isFirstUse({ lessons }: KeptPaper, lesson: LessonId): boolean {
  return lessons[0] === lesson;
}
