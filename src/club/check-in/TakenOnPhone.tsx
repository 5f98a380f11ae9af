import { useRef, useState } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { hasAnybodyCome } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** Where the check-in may wait among what phones have sent: whoever marks all again would overrule it. */
export function TakenOnPhone({ session }: { session: ClassSession }) {
  const [marksAtFirst] = useState(session.attendance_records.length);
  const isShown = useRef(false);
  // After a lock, packs are found only once the list is open. Nothing may move its rows under a hand that marks.
  isShown.current ||=
    phonesBanner.count > 0 &&
    session.attendance_records.length === marksAtFirst &&
    !hasAnybodyCome(session) &&
    session.session_date <= localDate();
  if (!isShown.current) return null;
  const mayMerge = signedIn.can('bundle.merge_results');
  return (
    <Alert
      tone="careful"
      data-testid="taken-on-phone"
      actions={
        mayMerge && (
          <LinkButton size="small" href={href('/import', { via: 'phones' })}>
            Merge
          </LinkButton>
        )
      }
    >
      Was the check-in taken on a phone?{' '}
      {mayMerge
        ? 'Merge what phones have sent before you mark anybody here: the newer marks count.'
        : 'Then mark only who comes late: a lead teacher merges what phones have sent, and the newer marks count.'}
    </Alert>
  );
}
