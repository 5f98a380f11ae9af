import type { Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { Track } from '../../model/tracks.ts';
import { CARD_TRACKS } from '../cards/mission-cards.ts';
import { stationCardName } from '../cards/reading-bookmarks.ts';
import {
  type LessonScreen,
  type LessonScript,
  type ScriptAdult,
  type SplitStationContent,
  screenOf,
} from '../lesson/lesson-script.ts';
import { type BlockView, isScreenId } from '../plan/block-types/block-catalogue.ts';
import { type Pacing, segmentForView } from './pacing.ts';

/* The adults of a session and the views that they see on their own screens. */

export const VIEW_NAMES: Readonly<Record<BlockView, string>> = {
  P1: 'Warm-up',
  P2: 'Picture book',
  P3: 'Groups, round 1',
  P4: 'Groups, round 2',
  P5: 'Reading buddies',
  P6: 'Class game',
  P7: 'Little book',
  QA: 'Story questions',
  BREAK: 'Break',
  CUSTOM: 'Custom card',
  QUIET: 'Quiet activity',
};

export const ADULT_SEATS = { A1: 'T1', A2: 'T2', A3: 'T3' } as const satisfies Record<
  ScriptAdult,
  Seat
>;

export const ADULT_ROLES: Readonly<Record<ScriptAdult, string>> = {
  A1: 'Class teacher: at the big screen',
  A2: 'Volunteer: the offline corner',
  A3: 'Volunteer: INT and ADV tables',
};

/** Whose lesson an adult's script card is named after; the red alert is that of the first. */
export const ADULT_TRACKS = {
  A1: ['B1'],
  A2: ['B2'],
  A3: ['INT', 'ADV'],
} as const satisfies Record<ScriptAdult, readonly Track[]>;

export const adultOfSeat: (seat: Seat | null) => ScriptAdult | null = seatLabelOrNull;

/** `5–33`; null when no part of the session shows the view. */
export function viewMinutes(
  view: BlockView,
  pacing: Pacing | null | undefined,
  running: number | null = null,
): string | null {
  const segment = pacing && segmentForView(pacing, view, running);
  return segment ? `${segment.from_min}–${segment.to_min}` : null;
}

/** What the children at the tables work with, as it is named where it is printed. */
export function cardsAtTables(
  right: SplitStationContent['right'],
  absent: readonly Track[] = [],
): readonly string[] {
  return CARD_TRACKS.filter(track => !absent.includes(track)).map(
    track => `${stationCardName(right[track].card_id)} (${shortLevelName(track)})`,
  );
}

export function firstSentence(text: string): string {
  const trimmed = text.trim();
  return /^.*?[.!?](?=\s|$)/s.exec(trimmed)?.[0] ?? trimmed;
}

type AdultFields = 'teacher_actions' | 'teacher_cues' | 'student_actions' | 'things';
type WithoutAdultFields<Screen> = Screen extends unknown ? Omit<Screen, AdultFields> : never;

/** All of a lesson screen that children may see; null for a view without one. */
export function bigScreenPart(
  lesson: Pick<LessonScript, 'screens'>,
  view: BlockView,
): WithoutAdultFields<LessonScreen> | null {
  const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
  if (!screen) return null;
  const {
    teacher_actions: _actions,
    teacher_cues: _cues,
    student_actions: _students,
    things: _things,
    ...shown
  } = screen;
  return shown as WithoutAdultFields<LessonScreen>;
}
