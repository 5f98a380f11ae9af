import { LinkButton, type LinkButtonProps } from '../../shell/routing/LinkButton.tsx';
import { session } from '../../shell/session/session.ts';

/**
 * Leads from the projector to the teacher's pages. The projector stays open while the laptop is locked, and
 * its keyboard may be a child's by then: names are shown only to who is signed in on the laptop, or has the PIN.
 */
export function ExitButton({ onClick, ...props }: LinkButtonProps) {
  async function leave(event: MouseEvent & { currentTarget: HTMLAnchorElement }): Promise<void> {
    onClick?.(event);
    if (!window.opener) return;
    event.preventDefault();
    await session.lock();
    // Opens again for the adult who is signed in on the laptop now.
    await session.start();
    location.hash = props.href;
  }
  return <LinkButton {...props} onClick={leave} />;
}
