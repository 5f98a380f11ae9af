/*
 * Draws a link to the sessions page with this session's id in the address; the caller picks its
 * look.
 */
import type { ClassSession } from '../../rules/model/class-session.ts';
import { LinkButton, type LinkButtonProps } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';

interface Props extends Pick<LinkButtonProps, 'variant' | 'size'> {
  session: ClassSession;
}

/** Leads to the dialog that ends the session, as long as it is open. */
export function EndSessionLink({ session, ...look }: Props) {
  // The dialog's own button needs the same right, so without it the link would lead nowhere
  // useful.
  if (session.ended_at || !signedIn.can('huddle.view')) return null;
  return (
    <LinkButton
      {...look}
      href={href('/sessions', { id: session.class_session_id })}
      data-testid="end-session-link"
    >
      End session
    </LinkButton>
  );
}
