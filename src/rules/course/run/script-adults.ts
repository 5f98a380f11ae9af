import { isOneOf } from '../../../base/fields.ts';
import type { Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { Track } from '../../model/tracks.ts';
import { CARD_TRACKS } from '../cards/mission-cards.ts';
import { stationCardName } from '../cards/reading-bookmarks.ts';
import {
  isTogetherRound,
  type LessonScreen,
  type LessonScript,
  type ScriptAdult,
  type SplitStationContent,
  screenOf,
} from '../lesson/lesson-script.ts';
import { type BlockView, isScreenId } from '../plan/block-types/block-catalogue.ts';
import { type OnlyChild, onlyChildNote } from './only-child.ts';
import { type Pacing, pacingViews, segmentForView } from './pacing.ts';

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

interface RoundFacts {
  readonly absent?: readonly Track[];
  readonly of_one?: readonly OnlyChild[];
  /** In a copied group round every adult stays with their group. */
  readonly sameGroups?: boolean;
}

/** Goes before an adult's own task of a group round; empty where there is nothing to do first. */
export function startOfRound(
  screen: LessonScreen,
  adult: ScriptAdult,
  pacing: Pacing | null,
  { absent = [], of_one = [], sameGroups = false }: RoundFacts = {},
): string {
  const isAlone = screen.teacher_actions.A2 === '';
  if (screen.layout_mode !== 'SPLIT_STATION' || isAlone || !pacing) return '';
  if (isTogetherRound(screen)) return '';
  const { screen_id, big_screen_ui, teacher_actions, student_actions } = screen;
  const segments = pacing.segments.filter(({ club_only }) => !club_only);
  const rounds = pacingViews({ segments }).filter(view => view === 'P3' || view === 'P4');
  const cards = cardsAtTables(big_screen_ui.right, absent);
  const hasTables = cards.length > 0 && adult === (teacher_actions.A3 === '' ? 'A2' : 'A3');
  if (rounds.indexOf(screen_id) <= 0) {
    if (!hasTables) return '';
    // The task of A2 has its own words for them.
    const single = adult === 'A3' ? of_one.filter(({ level }) => isOneOf(CARD_TRACKS, level)) : [];
    const note = single.length > 0 ? `${onlyChildNote(single, 'works with you')} ` : '';
    return `First hand out ${cards.join(' and ')} at the tables. ${note}`;
  }
  // On the show day both watch the big screen: only one has a task of its own.
  const isOwnWork = (['B1', 'B2'] as const).every(
    track => student_actions[track] && !absent.includes(track),
  );
  if (adult === 'A3' || !isOwnWork || sameGroups) return '';
  const turn = adult === 'A1' ? 'to' : 'away from';
  const tables = hasTables ? 'The tables go on with what they have. ' : '';
  return `Children stay, you change groups. Your new group turns ${turn} the big screen. ${tables}`;
}

/** The screen with each text for its adults changed, also the short ones for their phones. */
export function withAdultTexts<Screen extends LessonScreen>(
  screen: Screen,
  change: (text: string, adult: ScriptAdult) => string,
): Screen {
  const changed = ({ A1, A2, A3 }: LessonScreen['teacher_actions']) => ({
    A1: change(A1, 'A1'),
    A2: change(A2, 'A2'),
    A3: change(A3, 'A3'),
  });
  const { teacher_actions, teacher_cues } = screen;
  return {
    ...screen,
    teacher_actions: changed(teacher_actions),
    ...(teacher_cues && { teacher_cues: changed(teacher_cues) }),
  };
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
