/*
 * Shows a child's name, as the open review words it, as a link to the profile, handing an optional
 * test id on to the link.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import type { OpenReview } from './open-review.ts';

interface ChildLinkProps {
  review: OpenReview;
  id: string;
  'data-testid'?: string;
}

/** A child's name, leading to its profile. */
export function ChildLink({ review, id, ...rest }: ChildLinkProps) {
  return (
    <Link {...rest} href={href('/student', { id })}>
      <b>{review.nameOf(id)}</b>
    </Link>
  );
}
