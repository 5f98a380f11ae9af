import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import styles from './Prompts.module.css';

interface OnYourPhoneProps {
  sessionId: string;
  /** What the big screen shows in this part. */
  screen: string;
}

/** When children are scored and noted, and by whom: the ways to it are there all day. */
export function OnYourPhone({ sessionId, screen }: OnYourPhoneProps) {
  if (!session.can('assessment.run')) return null;
  const ofSession = { session: sessionId };
  if (screen === 'P3' || screen === 'P4') {
    return (
      <p class={styles.buttons} data-testid="prompt-phone">
        While you lead your group, on your phone:{' '}
        <LinkButton size="small" href={href('/lesson', ofSession)}>
          Score children
        </LinkButton>{' '}
        <LinkButton size="small" href={href('/teacher/live-log', { ...ofSession, from: 'run' })}>
          Write class notes
        </LinkButton>
      </p>
    );
  }
  if (screen !== 'P6') return null;
  return (
    <p class={styles.buttons} data-testid="prompt-phone">
      Time left after the game? On your phone:{' '}
      <LinkButton size="small" href={href('/lesson', { ...ofSession, quiz: 1 })}>
        End-of-class quiz
      </LinkButton>
    </p>
  );
}
