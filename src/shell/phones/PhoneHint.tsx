import { canPhoneOpenApp } from '../../rules/devices/helper/phone-links.ts';
import { NO_ONLINE_COPY_TEXT } from '../../rules/devices/packs/pack-words.ts';
import { appLinkBase, isNativeShell, isTouchDevice } from '../device.ts';
import { Link } from '../routing/Link.tsx';
import { href } from '../routing/router.ts';

/** On the laptop "Phone" is where one looks first for a way to get the club onto a phone. */
export function PhoneHint() {
  if (isTouchDevice()) return null;
  const address = appLinkBase(isNativeShell(), location.origin, location.pathname);
  const isOnline = canPhoneOpenApp(address);
  return (
    <p class="muted" data-testid="phone-hint">
      These pages are made for a phone. {!isOnline && `${NO_ONLINE_COPY_TEXT} `}
      {isOnline ? (
        <>
          To put the club on one, first open <b>{address}</b> there. Then
        </>
      ) : (
        'Does the phone have the app? Then'
      )}{' '}
      go to <Link href={href('/export')}>Data › Export</Link> on this laptop. Codes with a phone’s
      results are scanned at <Link href={href('/import', { via: 'scan' })}>Data › Import</Link>.
    </p>
  );
}
