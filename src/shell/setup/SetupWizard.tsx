import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
// The shell checks these forms a moment later. If the network failed it then, the window would load again, and what
// was typed here would be lost.
import '../../content/assessment/placement.ts';
import { messageOf } from '../../base/message-of.ts';
import { stopAllBackups } from '../../data/damaged-device.ts';
import { normalizeName } from '../../rules/model/club-config.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { isNativeShell, isTouchDevice } from '../device.ts';
import { BrandLogo } from '../frame/BrandLogo.tsx';
import { href } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { ClubForm } from './ClubForm.tsx';
import { ClubReady } from './ClubReady.tsx';
import { DeviceStep } from './DeviceStep.tsx';
import { PinChooser } from './PinChooser.tsx';
import { StorageStep } from './StorageStep.tsx';
import styles from './setup.module.css';
import { clearSetupDraft, setupDraft } from './setup-draft.ts';
import { STEP_COUNT, STEPS, type Step } from './steps.ts';
import { TeacherStep } from './TeacherStep.tsx';

/** A new device: its name, its first adult, a PIN, protected storage and the club. */
export function SetupWizard() {
  const step = useSignal<Step>(firstStep());
  const error = useSignal<string | null>(null);

  const stepHeading = useRef<HTMLHeadingElement>(null);
  const hasMoved = useRef(false);

  function go(next: Step, problem: string | null = null): void {
    hasMoved.current = true;
    step.value = next;
    error.value = problem;
  }

  // The pressed button is gone: scroll position and focus move to the new step's heading.
  useEffect(() => {
    if (!hasMoved.current) return;
    window.scrollTo(0, 0);
    stepHeading.current?.focus({ preventScroll: true });
  }, [step.value]);

  async function setUpDevice(pin: string): Promise<void> {
    go('saving');
    const teacher = setupDraft.teacher.value;
    // An erase that was cut off may have left them. Whoever opens them later waits for this.
    void stopAllBackups();
    try {
      await session.initDevice({
        deviceName: normalizeName(setupDraft.deviceName.value),
        firstTeacher: { ...teacher, display_name: normalizeName(teacher.display_name) },
        pin,
      });
      go('storage');
    } catch (failure) {
      go('pin', messageOf(failure));
    }
  }

  function finish(path: string): void {
    session.finishSetup();
    location.hash = href(path);
  }

  // What was typed stays while the adult reads the help page, and goes with the setup itself.
  useEffect(
    () => () => {
      if (session.status !== 'setup') clearSetupDraft();
    },
    [],
  );

  const { number, heading } = STEPS[step.value];
  const problem = error.value && <Alert tone="alert">{error.value}</Alert>;
  const otherAddress = step.value === 'device' ? otherAddressHere() : null;
  return (
    <div class={styles.card}>
      <header class={styles.head}>
        <BrandLogo size={96} />
        <h1>Set up Zembri Lumbrel</h1>
        <p class={styles.count}>
          Step {number} of {STEP_COUNT}
        </p>
        <ol class={styles.progress} aria-hidden="true">
          {Array.from({ length: STEP_COUNT }, (_, index) => (
            <li key={index} class={index < number ? styles.reached : undefined} />
          ))}
        </ol>
      </header>
      <section key={step.value} class={styles.step}>
        <h2 ref={stepHeading} tabIndex={-1}>
          {heading}
        </h2>
        {step.value === 'device' && <DeviceStep problem={problem} onStep={go} />}
        {step.value === 'teacher' && <TeacherStep problem={problem} onStep={go} />}
        {step.value === 'pin' && (
          <>
            <p>
              You need this PIN to open the app. It also locks the children's data on this device.
              Do not share it.
            </p>
            {problem}
            <PinChooser onDone={setUpDevice} />
            <Button onClick={() => go('teacher')}>Back</Button>
          </>
        )}
        {step.value === 'saving' && <Loading>This takes a few seconds.</Loading>}
        {step.value === 'storage' && <StorageStep onNext={() => go('club')} />}
        {step.value === 'club' && (
          <>
            <p>
              Is this the first device for this club, or does another device already have the list
              of children?
            </p>
            {/* A phone nearly always joins the laptop's club. */}
            <Button
              variant={isTouchDevice() ? 'plain' : 'primary'}
              size="large"
              wide
              onClick={() => go('new-club')}
            >
              Start a new club
            </Button>
            <Button
              variant={isTouchDevice() ? 'primary' : 'plain'}
              size="large"
              wide
              onClick={() => finish('/import')}
            >
              Import the list from another device
            </Button>
          </>
        )}
        {step.value === 'new-club' && (
          <ClubForm
            doneLabel="Finish setup"
            draft={setupDraft.club}
            onCancel={() => go('club')}
            onDone={() => finish('/')}
          />
        )}
        {step.value === 'ready' && session.cohort && (
          <ClubReady club={session.cohort} doneLabel="Finish setup" onDone={() => finish('/')} />
        )}
      </section>
      {otherAddress && (
        <a class={styles.help} href={otherAddress.href}>
          Had a club here before? Look for it
        </a>
      )}
      {/* The icon on a family's home screen leads here once the browser has cleared its data. */}
      {step.value === 'device' && isTouchDevice() && (
        <a class={styles.help} href={href('/home')}>
          For parents: Home practice
        </a>
      )}
      <a class={styles.help} href={href('/help')}>
        Help: PINs, safety and forgotten PINs
      </a>
    </div>
  );
}

/** One server answers at both, but the browser keeps a club only where it began. */
const OTHER_HOSTS: Record<string, string> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' };

function otherAddressHere(): URL | null {
  const host = OTHER_HOSTS[location.hostname];
  if (!host || isNativeShell()) return null;
  const address = new URL(location.pathname, location.href);
  address.hostname = host;
  return address;
}

/** After a look at the help page the wizard goes on where the device stands. */
function firstStep(): Step {
  if (!session.teacher) return 'device';
  return session.cohort ? 'ready' : 'club';
}
