export const FOLLOW_UP_KINDS = [
  'ABSENT',
  'RETURNEE',
  'CHECK_DUE',
  'MOVE_UP',
  'PLAN_REVIEW',
  'CATCH_UP',
] as const;
export type FollowUpKind = (typeof FOLLOW_UP_KINDS)[number];

export const FOLLOW_UP_LABELS: Readonly<Record<FollowUpKind, string>> = {
  ABSENT: 'Missed sessions',
  RETURNEE: 'Returnee',
  CHECK_DUE: 'Check requested',
  MOVE_UP: 'Move up?',
  PLAN_REVIEW: 'Plan to review',
  CATCH_UP: 'Catch-up group',
};

/** Something that an adult should see to, or has seen to. */
export interface FollowUp {
  kind: FollowUpKind;
  key: string;
  student_ids: string[];
  title: string;
  detail: string;
  /** The screen, and the session, that it came from. */
  from: string;
  action: FollowUpAction | null;
  session_id: string | null;
}

export interface FollowUpAction {
  label: string;
  path: string;
  query?: Record<string, string>;
}

export interface FollowUps {
  open: FollowUp[];
  /** Of the current 24 weeks. */
  done: FollowUp[];
}

/** By the ids of all sessions that devices made for the day. */
export function followUpsOfDay({ open, done }: FollowUps, ids: ReadonlySet<string>): FollowUps {
  const isOfDay = ({ session_id }: FollowUp) => session_id !== null && ids.has(session_id);
  return { open: open.filter(isOfDay), done: done.filter(isOfDay) };
}
