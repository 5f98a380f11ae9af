import { saveMoveUpDecision } from '../../data/club/move-up-decision.ts';
import { updateStudent } from '../../data/club/students.ts';
import type { PromotionRow } from '../../rules/club/move-up/promotions.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import { setFlag } from '../../rules/model/student.ts';
import type { Store } from '../../store/store.ts';
import { aClub } from './club.ts';

type Decided = Omit<Parameters<typeof saveMoveUpDecision>[1], 'row'>;
type Fields = Partial<Decided> & { readonly row?: Partial<PromotionRow> };

/** What a session's review holds beside the decisions. */
const BASIS = {
  top: { error: [], accent: [] },
  newRoteIds: [],
  parityPassed: true,
};

/** The lead teacher decides on `child-1`, whom a note has nominated: it moves up to F2, unless told otherwise. */
export function decideOnMoveUp(
  store: Store,
  { row, ...fields }: Fields = {},
  sessionId = 'session-1',
) {
  const decided = {
    row: {
      student_id: 'child-1',
      kind: 'WATCH',
      assessment_id: null,
      target: 'UGO_A2',
      decision: null,
      ...row,
    },
    decision: 'APPROVED',
    reason: 'Reads new words.',
    cohortStart: aClub().start_date,
    layout: SPLIT_BASE_4_TRACKS,
    ...fields,
  } as const;
  return saveMoveUpDecision(sessionId, decided, BASIS, store);
}

/** `child-1` is nominated and decided on in one go. */
export async function nominateAndDecide(
  store: Store,
  decision: PromotionDecision['decision'],
  target: GroupCode = 'UGO_A2',
) {
  await updateStudent('child-1', child => setFlag(child, 'FLAG_PROMOTION_WATCH', true), store);
  return decideOnMoveUp(store, { row: { target }, decision });
}
