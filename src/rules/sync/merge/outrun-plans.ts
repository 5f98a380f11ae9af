import type { ClassSession } from '../../model/class-session.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { isPlanOutrun, isPlanReplaced } from './merge-session.ts';

/**
 * Says which changes to a plan the merge leaves out, because the other device was teaching the session by
 * then, or replaces by a later plan that was made without them: whoever made them would go on waiting for what they
 * planned.
 */
export function outrunPlans({ local, bundle }: Pick<MergePreview, 'local' | 'bundle'>): string[] {
  const held = new Map(local.class_sessions.map(session => [session.class_session_id, session]));
  return incomingLists(bundle).class_sessions.flatMap(incoming => {
    const here = held.get(incoming.class_session_id);
    if (!here) return [];
    if (isPlanOutrun(here, incoming)) return textOf('This', 'kept', here);
    if (isPlanReplaced(here, incoming)) return replacedText(here);
    return isPlanOutrun(incoming, here) ? textOf('The other', 'taken over', here) : [];
  });
}

function textOf(whose: string, done: string, session: ClassSession): string {
  return `${whose} device’s change to the plan of ${sessionLabel(session)} is not ${done}: the session started without it.`;
}

function replacedText(session: ClassSession): string {
  return `The plan of ${sessionLabel(session)} was changed on two devices. The other device’s plan counts, as it was changed last: look at it and add what is missing.`;
}
