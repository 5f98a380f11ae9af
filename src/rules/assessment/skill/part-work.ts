import { earlyStopAfter } from './part-items.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';

/** What the adult has marked in a part that isn't finished, and its timer. */
export interface PartWork {
  responses: (boolean | null)[];
  /** Start was pressed. */
  begun: boolean;
  /** When the timer last started; null while it stands. */
  running_since: string | null;
  /** Seconds from before that. */
  banked_sec: number;
  /** The timer doesn't start again. */
  stopped: boolean;
  self_corrections: number;
  used_igbo_bridge: boolean;
}

export function newPartWork(itemCount: number): PartWork {
  return {
    responses: Array.from({ length: itemCount }, () => null),
    begun: false,
    running_since: null,
    banked_sec: 0,
    stopped: false,
    self_corrections: 0,
    used_igbo_bridge: false,
  };
}

/** In seconds; null for an untimed part. */
export const SKILL_CHECK_TIME_LIMITS: Readonly<Record<SkillCheckPart, number | null>> = {
  subtest1_letters: 60,
  subtest2_sounds: 60,
  subtest3_blend: 60,
  '4A': null,
  '4B': 60,
  subtest5_understand: null,
  subtest6_grammar: null,
};

const MOVE_UP_CHECK_SEC = 30;

export function partTimeLimit(part: SkillCheckPart, purpose: SkillCheckPurpose): number | null {
  return part === 'subtest3_blend' && purpose === 'MOVE_UP_CHECK'
    ? MOVE_UP_CHECK_SEC
    : SKILL_CHECK_TIME_LIMITS[part];
}

type Timer = Pick<PartWork, 'running_since' | 'banked_sec'>;

/** With one decimal, and never more than the limit. */
export function partElapsedSec(work: Timer, at: string, limit: number | null): number {
  const running = work.running_since === null ? 0 : secondsBetween(work.running_since, at);
  const elapsed = Math.min(work.banked_sec + running, limit ?? Number.POSITIVE_INFINITY);
  return Math.round(elapsed * 10) / 10;
}

/** Null for an untimed part. */
export function partRemainingSec(work: Timer, at: string, limit: number | null): number | null {
  return limit === null ? null : Math.max(0, limit - partElapsedSec(work, at, limit));
}

/** A clock that was set back in between counts as no time. */
function secondsBetween(earlier: string, later: string): number {
  return Math.max(0, Date.parse(later) - Date.parse(earlier)) / 1000;
}

export function canEarlyStop(
  form: SkillCheckForm,
  part: SkillCheckPart,
  { responses }: Pick<PartWork, 'responses'>,
): boolean {
  const count = earlyStopAfter(form, part);
  return count !== null && responses.slice(0, count).every(response => response === false);
}
