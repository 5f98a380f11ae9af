import { localDateOf } from '../../../base/dates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { isPlanChangedThere, isPlanOutrun, isPlanReplaced } from './merge-session.ts';

/**
 * Says which changes to a plan the merge leaves out, because the other device was teaching the session by
 * then, or replaces by a later plan that was made without them: whoever made them would go on waiting for what they
 * planned. It also names the days to come that an adult has planned anew on another device, which may have been no
 * more than a look at a preset. A phone gets the laptop's plans in any case.
 */
export function outrunPlans({
  local,
  bundle,
  isFollowing,
}: Pick<MergePreview, 'local' | 'bundle' | 'isFollowing'>): string[] {
  const sentOn = localDateOf(bundle.created_at) ?? '';
  const held = new Map(local.class_sessions.map(session => [session.class_session_id, session]));
  return incomingLists(bundle).class_sessions.flatMap(incoming => {
    const here = held.get(incoming.class_session_id);
    if (!here) return [];
    if (isPlanOutrun(here, incoming)) return textOf('This', 'kept', here);
    if (isPlanReplaced(here, incoming)) return replacedText(here);
    if (isPlanOutrun(incoming, here)) return textOf('The other', 'taken over', here);
    const isToCome = here.session_date >= sentOn;
    return !isFollowing && isToCome && isPlanChangedThere(here, incoming) ? changedText(here) : [];
  });
}

function textOf(whose: string, done: string, session: ClassSession): string {
  return `${whose} device’s change to the plan of ${sessionLabel(session)} is not ${done}: the session started without it.`;
}

function replacedText(session: ClassSession): string {
  return `The plan of ${sessionLabel(session)} was changed on two devices. The other device’s plan counts, as it was changed last: look at it and add what is missing.`;
}

function changedText(session: ClassSession): string {
  return `The plan of ${sessionLabel(session)} was changed on another device. That plan counts, as it was changed last: look at it.`;
}
