/*
 * Wraps a link so that a click runs the caller's handler first, then cancels the browser's own
 * navigation and gives `href` to `session.leaveScreen`.
 */
import { LinkButton, type LinkButtonProps } from '../../shell/routing/LinkButton.tsx';
import { session } from '../../shell/session/session.ts';

/** Leads from the projector to the teacher's pages. */
export function ExitButton({ onClick, ...props }: LinkButtonProps) {
  function leave(event: MouseEvent & { currentTarget: HTMLAnchorElement }): void {
    onClick?.(event);
    event.preventDefault();
    void session.leaveScreen(props.href);
  }
  return <LinkButton {...props} onClick={leave} />;
}
