import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { Card } from '../../ui/Card.tsx';
import { Icon } from '../../ui/Icon.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import { StatusPill } from '../../ui/StatusPill.tsx';

/** Stands in place of the club's pages while the device has no club: how to get one onto it. */
export function TodaySummary() {
  const unexported = useSignal<number | null>(null);
  const mayCreate = session.can('cohort.create');
  const mayImport = session.can('bundle.import_roster');

  useEffect(() => {
    getStore()
      .unexportedCount()
      .then(
        count => {
          unexported.value = count;
        },
        () => undefined,
      );
  }, []);

  return (
    <Card title="No club yet">
      <p>
        {mayCreate
          ? "Create a club in Settings, or import the children's list from another device."
          : "Ask an admin to create a club, or import the children's list from another device."}
      </p>
      {(mayCreate || mayImport) && (
        <div class="row">
          {mayCreate && (
            <LinkButton variant="primary" href={href('/settings')}>
              Create a cohort
            </LinkButton>
          )}
          {mayImport && <LinkButton href={href('/import')}>Import from another device</LinkButton>}
        </div>
      )}
      {unexported.value !== null && <ExportState count={unexported.value} />}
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
      {count === 1 ? '1 record not exported yet.' : `${count} records not exported yet.`}
    </p>
  );
}
