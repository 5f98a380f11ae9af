import { type Launch, NEXT_BOARD } from '../../assessment/hub/launch.ts';
import type { QueueStatus } from '../../assessment/queue/session-queue.ts';
import type { AssessCard } from './assess-board.ts';
import type { AssessTodo, AssessTodoKind } from './assess-todo.ts';
import type { BoardSession } from './board-session.ts';

const START_LABELS: Readonly<Record<AssessTodoKind, string>> = {
  PLACEMENT: 'Start placement',
  SKILL: 'Start skill check',
  BIG: 'Start big assessment',
};

/** Where the button of a card leads, and what it says. */
export function cardAction(
  card: AssessCard,
  todo: AssessTodo,
  session: BoardSession | null,
): { launch: Launch; label: string } {
  const start = { launch: withWayBack(todo.launch, session), label: START_LABELS[todo.kind] };
  const status = statusWith(card, todo);
  const { run } = card;
  if (session && run && (status === 'DONE' || status === 'IN_PROGRESS')) {
    const path = run.is_big ? '/assess/wave' : '/assess';
    const { query, ...view } = withWayBack({ path, query: { id: run.assessment_id } }, session);
    if (status === 'DONE') return { launch: { ...view, query }, label: 'View' };
    // A run that was left open on an earlier day goes on as one of this session.
    const class_session = session.live ? session.class_session_id : undefined;
    return { launch: { ...view, query: { ...query, class_session } }, label: 'Resume' };
  }
  return status === 'SAID_NO' || status === 'STOPPED' ? { ...start, label: 'Try again' } : start;
}

/** How far a child has come with one thing that its card lists. A skill check shows no progress. */
export function statusWith({ status }: AssessCard, { kind }: AssessTodo): QueueStatus {
  return kind === 'SKILL' ? 'TODO' : status;
}

/** A run that is stored with the board's session finds its way back by that, but not to a block's own list. */
function withWayBack(launch: Launch, session: BoardSession | null): Launch {
  const query = { ...launch.query };
  if (session?.from) query['board'] = `${session.class_session_id} ${session.from.instance_id}`;
  else if (!query['class_session']) {
    query['board'] = session?.chosen ? session.class_session_id : NEXT_BOARD;
  }
  return { ...launch, query };
}

/** A child who is placed out of turn goes on the session's queue, and so stays on the board when done. */
export function joinsQueue(todo: AssessTodo, session: BoardSession): boolean {
  const isQueueInForce = session.has_snapshot && !session.week1;
  return todo.kind === 'PLACEMENT' && isQueueInForce && !session.snapshot.includes(todo.student_id);
}
