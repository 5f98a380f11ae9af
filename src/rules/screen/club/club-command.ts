import { isFields, nameOfCode } from '../../../base/fields.ts';
import type { ClubStatus } from './club-status.ts';

/** What a paired phone asks of the club screen. `on` is a wish, so a command sent twice does no harm. */
export type ClubCommand =
  | { readonly type: 'STEP' | 'BLOCK'; readonly delta: -1 | 1 }
  | { readonly type: 'ACTION' }
  | { readonly type: 'DOTS' | 'MASK' | 'QUIET' | 'BLACK'; readonly on: boolean };

export type ClubScreenEffect =
  | { readonly do: 'STEP' | 'BLOCK'; readonly delta: -1 | 1 }
  /** As if pressed on the laptop, without Shift. */
  | { readonly do: 'KEY'; readonly key: string }
  | { readonly do: 'SCREEN'; readonly quiet: boolean; readonly black: boolean };

export interface ClubCommandState extends Pick<ClubStatus, 'quiet' | 'black' | 'dots' | 'mask'> {
  /** The stage asks whether to leave. */
  readonly busy: boolean;
}

const COMMAND_CODES: Readonly<Record<ClubCommand['type'], string>> = {
  STEP: 'st',
  BLOCK: 'bl',
  ACTION: 'ac',
  DOTS: 'do',
  MASK: 'mk',
  QUIET: 'qt',
  BLACK: 'bk',
};

export function encodeClubCommand(command: ClubCommand): { y: string; d?: number; o?: boolean } {
  const y = COMMAND_CODES[command.type];
  if ('delta' in command) return { y, d: command.delta };
  return 'on' in command ? { y, o: command.on } : { y };
}

export function decodeClubCommand(value: unknown): ClubCommand | null {
  if (!isFields(value)) return null;
  const { y, d, o } = value;
  const type = nameOfCode(COMMAND_CODES, y);
  switch (type) {
    case undefined:
      return null;
    case 'ACTION':
      return { type };
    case 'STEP':
    case 'BLOCK':
      return d === 1 || d === -1 ? { type, delta: d } : null;
    default:
      return typeof o === 'boolean' ? { type, on: o } : null;
  }
}

/** Null when the command changes nothing, or the class must not see a change now. */
export function clubCommandEffect(
  command: ClubCommand,
  { quiet, black, dots, mask, busy }: ClubCommandState,
): ClubScreenEffect | null {
  if (busy) return null;
  if (command.type === 'QUIET') {
    return quiet === command.on ? null : { do: 'SCREEN', quiet: command.on, black: false };
  }
  if (command.type === 'BLACK') {
    return black === command.on ? null : { do: 'SCREEN', quiet: false, black: command.on };
  }
  if (quiet || black) return null;
  switch (command.type) {
    case 'STEP':
    case 'BLOCK':
      return { do: command.type, delta: command.delta };
    case 'ACTION':
      return { do: 'KEY', key: ' ' };
    case 'DOTS':
      return dots === null || dots === command.on ? null : { do: 'KEY', key: 'h' };
    case 'MASK':
      return mask === null || (mask === 'COVERED') === command.on ? null : { do: 'KEY', key: 'm' };
  }
}
