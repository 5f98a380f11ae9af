import { EmptyState } from '../../ui/status/EmptyState.tsx';

/** In place of the whole application: over plain http the browser offers no cipher, locks or worker. */
export function InsecureAddressPage() {
  return (
    <main>
      <EmptyState icon="lock" title={<h1>This address is not secure</h1>}>
        Open Zembri Lumbrel at an address that begins with https:// or, on the laptop that runs it,
        at the localhost address shown when it starts.
      </EmptyState>
    </main>
  );
}
