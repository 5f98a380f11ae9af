import type { ScreenLayout, ScriptAdult } from '../course/lesson/lesson-script.ts';

/** The largest count of held-back notes that a phone accepts. */
export const MAX_HIDDEN_LINES = 48;

/** The adults' notes for what the big screen shows. */
export interface ClubPrompt {
  readonly lines: readonly { readonly adult: ScriptAdult | null; readonly text: string }[];
  /** How many lines were held back. */
  readonly hidden: number;
  readonly two_adults: boolean;
}

/** What the club screen tells the phone that steers it. */
export interface ClubStatus {
  readonly block: string;
  /** Counted from 1; 0 when the block is not in the session's list. */
  readonly block_no: number;
  readonly blocks: number;
  readonly layout: ScreenLayout;
  readonly step: number;
  readonly steps: number;
  /** The words on the phone's action button. */
  readonly action: string | null;
  readonly dots: boolean | null;
  readonly mask: 'COVERED' | 'SHOWN' | null;
  readonly quiet: boolean;
  readonly black: boolean;
  readonly next: string | null;
  readonly prompt: ClubPrompt;
}

const LAYOUT_CODES: Readonly<Record<ScreenLayout, string>> = {
  WHOLE_CLASS: 'W',
  SPLIT_STATION: 'S',
  BUDDY_ENGINE: 'B',
  GAME_AND_FOLD: 'G',
};

const MASK_CODES = { COVERED: 'C', SHOWN: 'S' } as const;

export function encodeClubStatus({ prompt, ...status }: ClubStatus) {
  return {
    b: status.block,
    bn: status.block_no,
    bs: status.blocks,
    l: LAYOUT_CODES[status.layout],
    n: status.step,
    ns: status.steps,
    a: status.action,
    dt: status.dots,
    mk: status.mask && MASK_CODES[status.mask],
    q: status.quiet,
    k: status.black,
    nx: status.next,
    p: {
      ln: prompt.lines.map(({ adult, text }) => [adult, text]),
      h: prompt.hidden,
      two: prompt.two_adults,
    },
  };
}
