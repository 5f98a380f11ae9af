import { isTouchDevice } from '../../../shell/device.ts';
import { LinkButton, type LinkButtonProps } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import type { PartAssessment } from './part-rows.ts';

interface AssessLinkProps extends Omit<LinkButtonProps, 'href' | 'variant'> {
  sessionId: string;
  assessment: PartAssessment | null;
}

/** Nothing in a part without assessments, or for an adult who may not run them. */
export function AssessLink({ sessionId, assessment, ...look }: AssessLinkProps) {
  if (!assessment || !session.can('assessment.run')) return null;
  const { block, byOthers } = assessment;
  // The laptop is lent to whoever tests. On a helper’s own phone the link would read as her task.
  if (byOthers && isTouchDevice()) return null;
  return (
    <LinkButton
      {...look}
      // Whoever has the class meanwhile is not to begin, but may lend the device to the one who does.
      variant={byOthers ? 'quiet' : 'plain'}
      href={href('/assessment', { session: sessionId, block })}
    >
      Start assessment
    </LinkButton>
  );
}
