import { LinkButton, type LinkButtonProps } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import type { PartRow } from './part-rows.ts';

interface AssessLinkProps extends Omit<LinkButtonProps, 'href'> {
  sessionId: string;
  row: PartRow;
}

/** Nothing in a part without assessments, or for an adult who may not run them. */
export function AssessLink({ sessionId, row, ...look }: AssessLinkProps) {
  const block = row.assessmentBlock;
  if (block === null || !session.can('assessment.run')) return null;
  return (
    <LinkButton {...look} href={href('/assessment', { session: sessionId, block })}>
      Start assessment
    </LinkButton>
  );
}
