import { capitalised } from '../../../base/capitalised.ts';
import { isOneOf } from '../../../base/fields.ts';
import { listText } from '../../../base/figure-text.ts';
import { CARD_TRACKS, type CardTrack } from '../../course/cards/mission-cards.ts';
import { textForTable } from '../../course/plan/lessons/table-texts.ts';
import { TABLES_IN_PAIRS } from '../../course/plan/staff-note-texts.ts';
import { type OnlyChild, SIDE_BY_SIDE } from '../../course/run/only-child.ts';
import { BAND_SHAPES, shortLevelName } from '../../model/levels.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { TRACK_NAMES, TRACKS, type Track } from '../../model/tracks.ts';
import { withoutBookCircle } from './book-circle.ts';

/** Two groups by their shapes. As the subject of a sentence they can't become one. */
const TWO_SHAPES = /\b(circle|triangle) and (?:the )?(square|diamond)\b( groups)?(?! stand)/gi;
/** The words of one group, among those of others. */
const WORDS_OF_SHAPE = /\b(Circle|Square|Triangle|Diamond): [^.]+\. /g;
/** Begins what an adult does in a game with two groups. */
const HELPS_TWO_SHAPES =
  /^[^.:]*\b(circle|triangle)(?: and (?:the )?|: [^.]+\. )(square|diamond)\b/i;
/** On the day of the show an adult has more to do than to help two groups. A word's family is none. */
const OF_SHOW = /\bfamilies\b|\beach family\b|\bcertificates\b/;

/** The details for one class: what they say of the other older table goes when nobody is there. */
export function textForClass(
  text: string,
  level: ClubTier,
  empty: readonly ClubTier[] = [],
): string {
  const isAlone = CARD_TRACKS.some(track => track !== level && empty.includes(track));
  const told = empty.includes('MENTOR') ? withoutBookCircle(text) : text;
  return isAlone && isOneOf(CARD_TRACKS, level) ? textForTable(told, level) : told;
}

/**
 * What A2 hears about the older classes without an A3, at the end of a text or as all of it; null when nothing
 * is left.
 */
export function pairsAtTables(
  text: string,
  tables: readonly CardTrack[],
  ofOne: readonly OnlyChild[],
): string | null {
  const start = text.indexOf(TABLES_IN_PAIRS);
  if (start < 0) return text;
  if (tables.length === 0) return text.slice(0, start).trimEnd() || null;
  return text.replace(TABLES_IN_PAIRS, pairing(tables, ofOne));
}

function pairing(tables: readonly CardTrack[], ofOne: readonly OnlyChild[]): string {
  const single = ofOne.filter(({ level }) => isOneOf(tables, level));
  const alone = single.find(({ partner }) => partner === null);
  if (alone) return `${shortLevelName(alone.level)} (one child) sits near you`;
  const names = tables.map(shortLevelName).join(' and ');
  return `${names} ${single.length > 0 ? SIDE_BY_SIDE : 'work in pairs'}`;
}

/** For what everybody does together: such a text gives a class a clause, which can't be cut out. */
export function withEmptyClasses(text: string, empty: readonly ClubTier[], why: string): string {
  const isNamed = (track: Track) =>
    text.includes(TRACK_NAMES[track]) || text.includes(shortLevelName(track));
  const named = TRACKS.filter(track => empty.includes(track) && isNamed(track));
  if (named.length === 0) return text;
  return `${text} ${named.map(shortLevelName).join(' and ')}: ${why}, so skip what is for them.`;
}

/** What the words that the older readers find in a story have to do with a table's own work. */
const FOR_TABLE: Readonly<Record<CardTrack, RegExp>> = {
  INT: / (?:(?:that )?they can use in|for) their writing(?:, and write these on a sheet for their table)?|,[^,.]* as on the Intermediate card/,
  ADV: /, as on the Advanced card/,
};

/** The older readers look for words in a story also where nobody is at the table that needs them. */
export function withoutTableUse(task: string, empty: readonly Track[]): string {
  return CARD_TRACKS.filter(track => empty.includes(track)).reduce(
    (text, track) => text.replace(FOR_TABLE[track], ''),
    task,
  );
}

/** Whether the task is for two groups of which the class's screen shows neither. */
export function isForEmptyShapes(task: string, empty: readonly Track[]): boolean {
  const [, ...named] = HELPS_TWO_SHAPES.exec(task) ?? [];
  const hidden = empty.map(shapeOf);
  const isForHidden = named.every(shape => hidden.includes(shape.toLowerCase()));
  return named.length > 0 && isForHidden && !OF_SHOW.test(task);
}

/** For an adult whose own groups are empty. */
export function helpWithShapes(empty: readonly Track[]): string {
  return `Help the ${groupsText(shapesWithout(empty))}.`;
}

/**
 * The class's screen has no shape for a level without children: a task for two groups is for the other one, and on the
 * day of the show for those who are there.
 */
export function withoutEmptyShapes(text: string, empty: readonly Track[]): string {
  const shown = shapesWithout(empty);
  const ofShown = text.replace(WORDS_OF_SHAPE, (words: string, shape: string) =>
    shown.includes(shape.toLowerCase()) ? words : '',
  );
  return ofShown.replace(
    TWO_SHAPES,
    (both: string, first: string, second: string, groups?: string) => {
      const own = shown.filter(shape => shape === first.toLowerCase() || shape === second);
      const left = own.length === 0 && OF_SHOW.test(text) ? shown : own;
      if (own.length === 2 || left.length === 0) return both;
      const named = groups ? groupsText(left) : listText(left);
      return /^[A-Z]/.test(first) ? capitalised(named) : named;
    },
  );
}

const shapeOf = (level: Track) => BAND_SHAPES[level].toLowerCase();

const shapesWithout = (empty: readonly Track[]) =>
  TRACKS.filter(level => !empty.includes(level)).map(shapeOf);

const groupsText = (shapes: readonly string[]) =>
  `${listText(shapes)} ${shapes.length === 1 ? 'group' : 'groups'}`;
