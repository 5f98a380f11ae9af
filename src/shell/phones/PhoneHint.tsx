import { isTouchDevice } from '../device.ts';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';

/** On the laptop "Phone" is where one looks first for a way to get the club onto a phone. */
export function PhoneHint() {
  if (isTouchDevice()) return null;
  return (
    <p class="muted">
      These pages are made for a phone. To put the club on one, go to{' '}
      <Link href={href('/export')}>Data › Export</Link>.
    </p>
  );
}
