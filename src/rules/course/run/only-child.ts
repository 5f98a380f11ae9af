import { shortLevelName } from '../../model/levels.ts';
import type { Track } from '../../model/tracks.ts';

/** The only child of a level, who has no partner there. */
export interface OnlyChild {
  readonly level: Track;
  /** The nearest level with children; null when nobody else is here. */
  readonly partner: Track | null;
}

export function partnerNote(partner: Track | null): string {
  const name = partner ? shortLevelName(partner) : 'an adult';
  return `For work in pairs, this child works with ${name}.`;
}

/** What the adults read about levels to which only one child comes. It names no child: the class may see it. */
export function onlyChildNote(children: readonly OnlyChild[]): string {
  const told = new Set<Track>();
  const notes = children.flatMap(({ level, partner }) => {
    if (told.has(level)) return [];
    const other = children.find(child => child.level === partner && child.partner === level);
    if (!other) return `${shortLevelName(level)}: only one child. ${partnerNote(partner)}`;
    told.add(other.level);
    const names = `${shortLevelName(level)} and ${shortLevelName(other.level)}`;
    return `${names}: only one child each. For work in pairs, these two work together.`;
  });
  return notes.join(' ');
}
