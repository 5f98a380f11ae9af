import { type Launch, NEXT_BOARD } from '../../assessment/hub/launch.ts';
import type { AssessCard, Progress } from './assess-board.ts';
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
  if (todo.kind === 'SKILL') return card.begun_check ? resumed(start, card.begun_check.id) : start;
  const { status, run } = progressWith(card, todo);
  if (run && (status === 'IN_PROGRESS' || (session && status === 'DONE'))) {
    const path = run.is_big ? '/assess/wave' : '/assess';
    const { query, ...view } = withWayBack({ path, query: { id: run.assessment_id } }, session);
    if (status === 'DONE') return { launch: { ...view, query }, label: 'View' };
    // A run that was left open on an earlier day goes on as one of this session.
    const class_session = session?.live ? session.class_session_id : undefined;
    return { launch: { ...view, query: { ...query, class_session } }, label: 'Resume' };
  }
  // Another device has the result: there is nothing to view here.
  if (status === 'DONE' && !run) return { ...start, label: 'Place again' };
  return status === 'SAID_NO' || status === 'STOPPED' ? { ...start, label: 'Try again' } : start;
}

/** By its id: after some weeks the child's page begins a new check. */
function resumed({ launch }: { launch: Launch }, diag: string) {
  return { launch: { ...launch, query: { ...launch.query, diag } }, label: 'Resume' };
}

/** How far a child has come with one thing that its card lists. Of a skill check only one that was begun shows. */
export function progressWith(card: AssessCard, { kind }: AssessTodo): Progress {
  if (kind === 'SKILL') {
    const { begun_check: begun } = card;
    const is_unsaved = begun?.is_read ?? false;
    return { status: begun ? 'IN_PROGRESS' : 'TODO', run: null, is_unsaved };
  }
  return kind === 'BIG' ? card.big : card;
}

/** What a new result asks for besides can wait: the child has had its turn. */
export function isForAnotherDay({ status }: AssessCard, { for_session }: AssessTodo): boolean {
  return status === 'DONE' && !for_session;
}

/** A run that is stored with the board's session finds its way back by that. */
function withWayBack(launch: Launch, session: BoardSession | null): Launch {
  if (launch.query?.class_session) return launch;
  const board = session?.chosen ? session.class_session_id : NEXT_BOARD;
  return { ...launch, query: { ...launch.query, board } };
}

/** A child who is placed out of turn goes on the session's queue, and so stays on the board when done. */
export function joinsQueue(todo: AssessTodo, session: BoardSession): boolean {
  const isQueueInForce = session.has_snapshot && !session.week1;
  return todo.kind === 'PLACEMENT' && isQueueInForce && !session.snapshot.includes(todo.student_id);
}
