/*
 * Mounts the three link components together to check which of them survive when the signed-in
 * adult may not open their page, then measures a button with a very long name.
 */
import { beforeEach, expect, test } from 'vitest';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { BackLink } from './BackLink.tsx';
import { Link } from './Link.tsx';
import { LinkButton } from './LinkButton.tsx';
import { href } from './router.ts';

const Links = () => (
  <>
    <Link href={href('/assess', { student: 'ada' })}>Ada</Link>
    <Link alone href={href('/sessions/new')}>
      Create a session
    </Link>
    <BackLink href={href('/sessions')}>All sessions</BackLink>
    <LinkButton href={href('/huddle')}>Open session review</LinkButton>
    <LinkButton href="https://example.org/#/huddle">Another site</LinkButton>
  </>
);

beforeEach(() => signInAs('ADMIN'));

test('to a page that is closed to the adult there is no link, only the words of a sentence', async () => {
  const host = mount(<Links />);
  // Only the plain `Link` keeps its words, Ada; those drawn alone vanish. The other site's address
  // doesn't start with #, so no permission is asked and its anchor stays.
  expect(host.textContent).toBe('AdaAnother site');
  expect(host.querySelectorAll('a')).toHaveLength(1);
  await signInAs('TEACHER');
  // The tree that is already mounted must redraw after the sign-in, hence the poll.
  await expect.poll(() => host.querySelectorAll('a').length).toBe(5);
});

test('a button link with a name of 60 letters stays within a phone’s width', () => {
  const host = mount(<LinkButton href="#/">Back to {'Chukwuemek'.repeat(6)}</LinkButton>);
  host.style.width = '336px';
  expect(host.scrollWidth).toBe(336);
});
