/*
 * Offers typing in a paper sheet and scoring practice, each only to adults with the permission for
 * it. The child picked elsewhere on the tab comes in through a signal and decides where the paper
 * link leads.
 */
import type { ReadonlySignal } from '@preact/signals';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { goToPicker } from '../tabs/ChildPicker.tsx';
import panels from '../tabs/panels.module.css';

interface OtherWaysProps {
  students: readonly Student[];
  pickedId: ReadonlySignal<string | null>;
}

/** What else there is than marking a child on this device. */
export function OtherWays({ students, pickedId }: OtherWaysProps) {
  const mayAssess = session.can('assessment.run');
  const mayLead = session.can('irr.lead');
  // With neither permission the card would be an empty list under a title, so it is left out.
  if (!mayAssess && !mayLead) return null;
  // Reading the signal here renders the card again when the pick changes. An id that belongs to an
  // inactive child counts as no pick.
  const picked = students.find(child => child.active && child.student_id === pickedId.value);
  return (
    <Card title="Other ways to record">
      <ul class={panels.ways}>
        {mayAssess && <PaperWay child={picked} />}
        {mayLead && (
          <li>
            <Link class="tap-link" href={href('/irr')} data-testid="irr-link">
              Scoring practice
            </Link>
            <p>Do all adults score the same way?</p>
          </li>
        )}
      </ul>
    </Card>
  );
}

/** A sheet is typed in for one child: until one is picked, the link leads to the picker. */
function PaperWay({ child }: { child: Student | undefined }) {
  // Stops the link's own navigation and calls goToPicker instead.
  const toPicker = (event: Event) => {
    event.preventDefault();
    goToPicker('placement');
  };
  // Both cases carry a real href, so the element stays a proper link. Only the one without a child
  // has a click handler.
  const link = child
    ? { href: href('/paper', { student: child.student_id }) }
    : { href: href('/assessment/placement'), onClick: toPicker };
  return (
    <li>
      <Link class="tap-link" {...link} data-testid="paper-link">
        Enter from a paper sheet
      </Link>
      <p>
        The phone was flat: type in what was marked on paper.{!child && ' Pick the child first.'}
      </p>
    </li>
  );
}
