import { shortLevelName } from '../../model/levels.ts';
import type { Track } from '../../model/tracks.ts';

/** The only child of a level, who has no partner there. */
export interface OnlyChild {
  readonly level: Track;
  /** The level whose children work beside it; null where only an adult can be the partner. */
  readonly partner: Track | null;
}

/** What children of two levels can do together: each level has cards of its own. */
export const SIDE_BY_SIDE = 'sit side by side and help each other';
const OWN_CARDS = `${SIDE_BY_SIDE}, each with their own card.`;

/** What a child without a partner does. An adult who teaches a class meanwhile can't be one. */
type WithAdult = 'sits near an adult' | 'works with you' | 'sits near you';

export function partnerNote(
  partner: Track | null,
  alone: WithAdult = 'sits near an adult',
): string {
  return partner
    ? `For work in pairs, this child and ${shortLevelName(partner)} ${OWN_CARDS}`
    : `For work in pairs, this child ${alone}.`;
}

/** What the adults read about levels to which only one child comes. It names no child: the class may see it. */
export function onlyChildNote(children: readonly OnlyChild[], alone?: WithAdult): string {
  const told = new Set<Track>();
  const notes = children.flatMap(({ level, partner }) => {
    if (told.has(level)) return [];
    const other = children.find(child => child.level === partner && child.partner === level);
    if (!other) return `${shortLevelName(level)}: only one child. ${partnerNote(partner, alone)}`;
    told.add(other.level);
    const names = `${shortLevelName(level)} and ${shortLevelName(other.level)}`;
    return `${names}: only one child each. For work in pairs, they ${OWN_CARDS}`;
  });
  return notes.join(' ');
}
