/*
 * Turns the advice on moving up, the latest made-up word check and the mark for a closer look into
 * wording for adults. The state of the advice picks the branch. A ready child's detail and action
 * then depend on the word check, while the other states take their detail from the first reason
 * alone. Nothing is stored here, so the same input gives the same text.
 */
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { trackName } from '../../assessment/skill/skill-views.ts';
import { type MoveUpAdvice, moveUpAdviceLabel } from './move-up-advice.ts';
import type { MoveUpState } from './move-up-state.ts';

export interface MoveUpAdviceCard {
  state: MoveUpAdvice['state'];
  headline: string;
  detail: string;
  /**
   * Set only for a ready child; a flagged or staying child gets null.
   */
  action: 'APPROVAL' | 'RERUN_CHECK' | 'RUN_CHECK' | null;
}

type Advised = Pick<MoveUpState, 'advice' | 'needsCloserLook'>;

/**
 * Shared by the card and its short form, so that both say the same.
 */
const CLOSER_LOOK_DONE = 'Skill check done';

/** What the adults read before they move a child up a track. */
export function moveUpAdviceCard({
  advice,
  check,
  needsCloserLook,
}: Advised & Pick<MoveUpState, 'check'>): MoveUpAdviceCard {
  const { state } = advice;
  switch (state) {
    case 'READY_TO_MOVE_UP': {
      const headline = `Ready → ${advice.to_track ? trackName(advice.to_track) : ''}?`;
      return { state, headline, ...readyAdvice(check) };
    }
    // A skill check doesn't change this state, so needsCloserLook decides whether one is still
    // asked for.
    case 'FLAG_FOR_DIAGNOSTIC': {
      const why = suspicionText(advice);
      return needsCloserLook
        ? {
            state,
            headline: 'Skill check suggested',
            detail: `${why} Run a skill check below.`,
            action: null,
          }
        : { state, headline: CLOSER_LOOK_DONE, detail: why, action: null };
    }
    default:
      return { state, headline: 'Stay', detail: stayText(advice), action: null };
  }
}

/** The short form of the card; null for a child who stays. */
export function moveUpStateLabel({ advice, needsCloserLook }: Advised): string | null {
  // The label of the advice knows nothing of skill checks and would go on suggesting one.
  const isLookedInto = advice.state === 'FLAG_FOR_DIAGNOSTIC' && !needsCloserLook;
  return isLookedInto ? CLOSER_LOOK_DONE : moveUpAdviceLabel(advice);
}

function readyAdvice({
  state,
  pct,
}: MoveUpState['check']): Pick<MoveUpAdviceCard, 'detail' | 'action'> {
  switch (state) {
    case 'PASSED':
      return {
        detail: `Made-up words ${pct}% (pass is ${MOVE_UP_PASS_PCT}%). Ready for lead teacher approval.`,
        action: 'APPROVAL',
      };
    // A check without its made-up word part lands here too, as 0%.
    case 'MEMORISATION_ALERT':
      return {
        detail: `Possible memorisation alert: made-up words ${pct}% (under ${MOVE_UP_PASS_PCT}%). Hold the move-up and practise blending.`,
        action: 'RERUN_CHECK',
      };
    case 'NEEDS_CHECK':
      return {
        detail: 'The placement met the move-up mark. Run the 30-second made-up word check first.',
        action: 'RUN_CHECK',
      };
  }
}

/**
 * Reading from memory is pushed before a low level, so it wins when both apply.
 */
function suspicionText({ reasons: [reason] }: MoveUpAdvice): string {
  switch (reason) {
    case 'ROTE_MEMORIZER':
      return 'The placement looks like reading from memory.';
    case 'BELOW_TRACK':
      return 'The placement is below this track.';
    default:
      // Left for NO_PROGRESS; the number repeats WEEKS_WITHOUT_PROGRESS and has to change with it.
      return 'No progress on this track in 4 weeks.';
  }
}

function stayText({ reasons: [reason], track }: MoveUpAdvice): string {
  switch (reason) {
    case 'NO_PLACEMENT':
      return 'No placement yet. Run a quick placement first.';
    case 'PLACED_ELSEWHERE':
      return 'The result is on another device: see there whether the child may move up.';
    case 'NO_TRACK':
      return 'Not in a track yet.';
    case 'TOP_TRACK':
      return 'Already in the top track.';
    case 'REGROUPED':
      return 'The level was set after the latest placement. The next placement counts.';
    // Left for BELOW_THRESHOLD, where a track is known: a child without one got NO_TRACK.
    default:
      return `Not at the move-up mark for ${track ? trackName(track) : ''} yet.`;
  }
}
