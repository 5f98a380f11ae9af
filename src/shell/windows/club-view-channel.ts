import { isFields, isText } from '../../base/fields.ts';
import { windowChannel } from './window-channel.ts';

/**
 * A part of a session can show several views one after the other, and only the club screen knows which one
 * is up. It tells the teacher's window.
 */
export type ClubViewMessage =
  /** A page has just opened and asks for the view. */
  | { kind: 'hello'; class_session_id: string }
  | ({ kind: 'view'; class_session_id: string } & ShownView)
  /** The club screen of that session has closed. */
  | { kind: 'closed'; class_session_id: string };

export interface ShownView {
  readonly view: string;
  /** The part of the session; null for a view that belongs to none. */
  readonly segment: number | null;
  /** What the view hides from the class, for whoever leads it. */
  readonly line: string | null;
}

export const CLUB_VIEW_CHANNEL = 'quorvel-club-view';

export const { post: postClubView, listen: onClubView } = windowChannel(
  CLUB_VIEW_CHANNEL,
  parseClubView,
);

function parseClubView(data: unknown): ClubViewMessage | null {
  if (!isFields(data)) return null;
  const { kind, class_session_id, view, segment, line } = data;
  if (!isText(class_session_id)) return null;
  if (kind === 'hello' || kind === 'closed') return { kind, class_session_id };
  if (kind !== 'view' || !isText(view)) return null;
  return {
    kind,
    class_session_id,
    view,
    segment: typeof segment === 'number' ? segment : null,
    line: isText(line) ? line : null,
  };
}
