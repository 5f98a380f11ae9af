import { countText } from '../../base/figure-text.ts';
import { loadUnexportedCount } from '../../data/club/club-records.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Icon } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';

/** Stands in place of the club's pages while the device has no club: how to get one onto it. */
export function TodaySummary() {
  const unexported = useRecords(loadUnexportedCount, []);
  const mayCreate = session.can('cohort.create');

  return (
    <Card title="No club yet">
      <p>
        {mayCreate
          ? "Create a club in Settings, or import the children's list from another device."
          : "Ask an admin to create a club, or import the children's list from another device."}
      </p>
      <p>Was the club on this device before? Open its last backup: a new club would refuse it.</p>
      <div class="row">
        <LinkButton variant="primary" href={href('/settings')}>
          Create a cohort
        </LinkButton>
        <LinkButton href={href('/import')}>Import from another device</LinkButton>
        <LinkButton href={href('/import', { via: 'file' })}>Open a backup</LinkButton>
      </div>
      {unexported.value !== undefined && <ExportState count={unexported.value} />}
    </Card>
  );
}

function ExportState({ count }: { count: number }) {
  if (count === 0) {
    return (
      <StatusPill tone="good" data-testid="unexported-count">
        <Icon name="check" />
        Everything on this device has been exported.
      </StatusPill>
    );
  }
  return (
    <p class="muted" data-testid="unexported-count">
      {countText(count, 'record')} not exported yet.
    </p>
  );
}
