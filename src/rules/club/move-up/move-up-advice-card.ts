import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { trackName } from '../../assessment/skill/skill-views.ts';
import { HOLD_MOVE_UP } from '../children/next-action.ts';
import {
  CLASS_IN_DOUBT,
  isAtTop,
  type MoveUpAdvice,
  moveUpAdviceLabel,
  PLACE_AGAIN,
  speaksForMove,
} from './move-up-advice.ts';
import type { MoveUpCheck } from './move-up-check.ts';
import type { MoveUpState } from './move-up-state.ts';

export interface MoveUpAdviceCard {
  state: MoveUpAdvice['state'];
  headline: string;
  detail: string;
  action: 'APPROVAL' | 'RERUN_CHECK' | 'RUN_CHECK' | null;
}

type Advice = Pick<MoveUpAdvice, 'state' | 'reasons' | 'track' | 'to_track'>;
type CheckState = Pick<MoveUpCheck, 'state' | 'pct'>;

const CLOSER_LOOK_DONE = 'Skill check done';
export const CHECK_FOUND_NO_GAP =
  'The skill check since then found no gap: place the child again before you change the class.';
export const WAITS_FOR_LEAD = 'Waiting for the lead teacher to approve it in the session review.';

/** What the adults read before they move a child up a track. */
export function moveUpAdviceCard(
  advice: Advice,
  check: CheckState,
  {
    needsCloserLook = true,
    step = null,
  }: Partial<Pick<MoveUpState, 'needsCloserLook' | 'step'>> = {},
): MoveUpAdviceCard {
  const { state } = advice;
  if (step === 'CHOOSE_CLASS') {
    return { state, headline: CLASS_IN_DOUBT, detail: doubtText(advice), action: null };
  }
  if (step === 'PLACE_AGAIN') {
    const detail = `${doubtText(advice)} ${CHECK_FOUND_NO_GAP}`;
    return { state, headline: PLACE_AGAIN, detail, action: null };
  }
  switch (state) {
    case 'READY_TO_MOVE_UP': {
      const headline = `Ready → ${advice.to_track ? trackName(advice.to_track) : ''}?`;
      return { state, headline, ...readyAdvice(check) };
    }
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
    default: {
      const headline = moveUpAdviceLabel(advice) ?? 'Stay';
      const isHeld = speaksForMove(advice) && check.state === 'MEMORISATION_ALERT';
      const why = isHeld ? readyAdvice(check) : { detail: stayText(advice), action: null };
      return { state, headline, ...why };
    }
  }
}

/** The short form of the card; null for a child who stays. */
export function moveUpStateLabel({
  advice,
  needsCloserLook,
  step,
}: Pick<MoveUpState, 'advice' | 'needsCloserLook' | 'step'>): string | null {
  if (step === 'ALERT') return HOLD_MOVE_UP;
  if (step === 'CHOOSE_CLASS') return CLASS_IN_DOUBT;
  if (step === 'PLACE_AGAIN') return PLACE_AGAIN;
  const isLookedInto = advice.state === 'FLAG_FOR_DIAGNOSTIC' && !needsCloserLook;
  return isLookedInto ? CLOSER_LOOK_DONE : moveUpAdviceLabel(advice);
}

function doubtText({ reasons, track }: Advice): string {
  const side = reasons.includes('ABOVE_TRACK') ? 'above' : 'below';
  return `The latest result is ${side} ${track ? trackName(track) : 'the class'}.`;
}

function readyAdvice({ state, pct }: CheckState): Pick<MoveUpAdviceCard, 'detail' | 'action'> {
  switch (state) {
    case 'PASSED':
      return {
        detail: `Made-up words ${pct}% (pass is ${MOVE_UP_PASS_PCT}%). Ready for lead teacher approval.`,
        action: 'APPROVAL',
      };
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

function suspicionText(advice: Advice): string {
  if (isAtTop(advice)) return 'At the top level for 4 weeks.';
  switch (advice.reasons[0]) {
    case 'ROTE_MEMORIZER':
      return 'The placement looks like reading from memory.';
    case 'BELOW_TRACK':
      return 'The placement is below this track.';
    default:
      return 'No progress on this track in 4 weeks.';
  }
}

function stayText({ reasons: [reason], track }: Advice): string {
  switch (reason) {
    case 'NO_PLACEMENT':
      return 'No placement yet. Run a quick placement first.';
    case 'NO_TRACK':
      return 'Not in a track yet.';
    case 'TOP_TRACK':
      return 'Already in the top track.';
    case 'REGROUPED':
      return 'The level was set after the latest placement. The next placement counts.';
    default:
      return `Not at the move-up mark for ${track ? trackName(track) : ''} yet.`;
  }
}
