/** What a key does on the live big screen. */
export type LiveAction =
  | { readonly type: 'STEP'; readonly delta: -1 | 1 }
  | {
      readonly type: 'QUIET' | 'BLACK' | 'CLOSE' | 'EXIT' | 'FULLSCREEN' | 'PEEK' | 'MUSIC';
    };

/** One entry of the key help: the keys, if any, and what they do. */
export interface KeyItem {
  readonly keys: readonly string[];
  readonly does: string;
}
export type KeyGroup = readonly KeyItem[];

const HELP_LINE_MAX = 110;

export function liveKey(key: string, shift: boolean): LiveAction | null {
  switch (key) {
    case 'ArrowRight':
    case 'ArrowDown':
    case 'PageDown':
      return { type: 'STEP', delta: 1 };
    case 'ArrowLeft':
    case 'ArrowUp':
    case 'PageUp':
      return { type: 'STEP', delta: -1 };
    case 'b':
    case 'B':
      return { type: shift ? 'BLACK' : 'QUIET' };
    case 'Escape':
      return { type: shift ? 'EXIT' : 'CLOSE' };
    case 'f':
    case 'F':
      return { type: 'FULLSCREEN' };
    case 't':
    case 'T':
      return { type: 'PEEK' };
    case '=':
      return { type: 'MUSIC' };
    default:
      return null;
  }
}

/** A view that steps inside itself has the first say; null when it took the step. */
export function passStep<Step>(
  handler: ((step: Step) => boolean) | null | undefined,
  step: Step,
): Step | null {
  return handler?.(step) ? null : step;
}

/** Null without groups. A long line keeps its first two groups. */
export function keysHelpLine(groups: readonly KeyGroup[] | null | undefined): string | null {
  if (!groups?.length) return null;
  const line = helpText(groups);
  return line.length > HELP_LINE_MAX ? helpText(groups.slice(0, 2)) : line;
}

function helpText(groups: readonly KeyGroup[]): string {
  return groups
    .flat()
    .map(({ keys, does }) => [...keys, does].join(' '))
    .join(' · ');
}
