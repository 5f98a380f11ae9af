import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import type { WayBack } from '../back-link.ts';
import { childLooksOn, nameInSight } from '../result/child-looks-on.ts';
import { PartBar } from './PartBar.tsx';

interface WayBackBarProps {
  back: WayBack | null;
  child: { readonly student_id: string; readonly display_name: string };
}

/** The next child waits: the way on stands in sight, however many items were read. */
export function WayBackBar({ back, child }: WayBackBarProps) {
  const toChild = (
    <LinkButton
      variant={back ? 'plain' : 'primary'}
      href={href('/student', { id: child.student_id })}
    >
      Back to {nameInSight(child)}
    </LinkButton>
  );
  const toBack = back && (
    <LinkButton variant="primary" href={back.href} data-testid={back.testid}>
      {back.label}
    </LinkButton>
  );
  // The child's own page names its level, and the lists say why children are on them.
  const caution = childLooksOn() && <span class="muted">Once the child has left:</span>;
  return toBack ? (
    <PartBar above={caution} actions={toBack}>
      {toChild}
    </PartBar>
  ) : (
    <PartBar actions={toChild}>{caution}</PartBar>
  );
}
