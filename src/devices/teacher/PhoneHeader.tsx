/*
 * Draws the head of the class notes pages: the way back, the session, the tabs and a message about
 * an address taken from a code. Without a session only the title and that message remain. The
 * session and the loaded data come in as props, while the path, the query and the shared
 * codeAddress counters are read during rendering, so they decide the current tab, the back link
 * and the hint to sync.
 */
import type { TeacherPhoneData } from '../../data/devices/teacher-phone-data.ts';
import { splitTriggers } from '../../rules/assessment/notes/triggers.ts';
import { remotePageUrl } from '../../rules/devices/helper/probe.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { isNativeShell } from '../../shell/device.ts';
import { BrandLogo } from '../../shell/frame/BrandLogo.tsx';
import { codeAddress, storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { PrivatePill } from '../../ui/status/PrivatePill.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './PhoneHeader.module.css';

const TABS = [
  { label: 'Log', path: '/teacher/live-log' },
  { label: 'Queue', path: '/teacher/queue' },
  { label: 'Sync', path: '/teacher/sync' },
];

/** The pages that lead here, by the address's `from`. */
const CAME_FROM = [
  { from: 'review', path: '/huddle', label: 'Session review' },
  { from: 'run', path: '/class', label: 'Run the session' },
];

interface Props {
  classSession: ClassSession | null;
  data: TeacherPhoneData | undefined;
}

export function PhoneHeader({ classSession, data }: Props) {
  // A missing or unknown `from` finds nothing, and then no back link is drawn. The tabs pass the
  // raw value on, so the way back survives a change of tab.
  const back = CAME_FROM.find(({ from }) => from === router.query.get('from'));
  return (
    <>
      {classSession && back && (
        <BackLink href={href(back.path, { session: classSession.class_session_id })}>
          {back.label}
        </BackLink>
      )}
      <header class={styles.header}>
        <div class={styles.name}>
          <BrandLogo size={36} alt="" />
          <h1>Class notes</h1>
          <PrivatePill />
        </div>
        {classSession && (
          <>
            <p class={styles.session} data-testid="teacher-session">
              {sessionLabel(classSession)}
            </p>
            <PhoneTabs sessionId={classSession.class_session_id} data={data} />
          </>
        )}
      </header>
      {codeAddress.taken > 0 && (
        <Alert tone="good" role="status" data-testid="address-from-code">
          Laptop address filled in from the code.
          {classSession && codeAddress.taken > codeAddress.used && ' Tap Sync.'}
        </Alert>
      )}
    </>
  );
}

interface TabsProps extends Pick<Props, 'data'> {
  sessionId: string;
}

function PhoneTabs({ sessionId, data }: TabsProps) {
  const { observations = [], students } = data ?? {};
  const { today, earlier } = splitTriggers(observations, sessionId, students);
  // Today's notes can include some that are no longer queued, so they are filtered; the earlier
  // ones are all counted. One queued and one cancelled note today and one earlier give 2. While
  // data is still undefined there are no notes, and no number is shown.
  const waiting = today.filter(note => note.trigger.status === 'QUEUED').length + earlier.length;
  return (
    <nav class={styles.tabs} aria-label="Class notes pages">
      {TABS.map(({ label, path }) => (
        <Link
          key={path}
          href={href(path, { session: sessionId, from: router.query.get('from') ?? undefined })}
          aria-current={path === router.path ? 'page' : undefined}
          data-testid="teacher-tab"
        >
          {label}{' '}
          {path === '/teacher/queue' && waiting > 0 && (
            <StatusPill tone="careful" data-testid="queue-count">
              {waiting}
            </StatusPill>
          )}
        </Link>
      ))}
      <RemoteLink key={codeAddress.taken} sessionId={sessionId} />
    </nav>
  );
}

/**
 * PhoneTabs gives this codeAddress.taken as its key: each address taken from a code mounts it
 * anew, and the stored address is read again.
 */
function RemoteLink({ sessionId }: { sessionId: string }) {
  if (isNativeShell()) {
    return (
      <Link href={href('/phone/remote')} data-testid="open-remote-native">
        Remote
      </Link>
    );
  }
  // The native shell never gets here, as it has its own remote page. A stored address that yields
  // no page address turns the link into a way to the Sync tab.
  const remotePage = remotePageUrl(storedHelperAddress.read());
  return remotePage ? (
    <a href={remotePage} target="_blank" rel="noopener noreferrer" data-testid="open-remote">
      Remote ↗
    </a>
  ) : (
    <Link
      href={href('/teacher/sync', { session: sessionId })}
      title="Type the helper address in Sync first"
      data-testid="open-remote-setup"
    >
      Remote…
    </Link>
  );
}
