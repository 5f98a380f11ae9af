import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { LaptopProbe } from './LaptopProbe.tsx';
import { PhoneProbe } from './PhoneProbe.tsx';
import styles from './Probe.module.css';

/** Tries the way from a phone to the laptop on real devices, with nothing but a random code. */
export function Probe() {
  return (
    <div class="page" data-testid="probe">
      <PageHeader
        title="Connection probe"
        lede="A test for the real-device trial: can this app open the connection helper's page and pass it a code? Only a random code is sent. No children's data."
      />
      <p class="muted" data-testid="probe-where">
        This page: {location.origin} · secure context: {isSecureContext ? 'yes' : 'no'}
      </p>
      <div class={styles.sides}>
        <PhoneProbe />
        <LaptopProbe />
      </div>
    </div>
  );
}
