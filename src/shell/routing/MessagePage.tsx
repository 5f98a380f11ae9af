import type { ComponentChildren } from 'preact';
import type { IconName } from '../../ui/Icon.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { LinkButton } from './LinkButton.tsx';
import { href } from './router.ts';

interface MessagePageProps {
  title: string;
  icon?: IconName;
  /** Where the button leads, and what it says. */
  way?: { path: string; label: string };
  children?: ComponentChildren;
}

const TO_DASHBOARD = { path: '/', label: 'Go to Dashboard' };

/** A page that only says why there is nothing to see, with the way back. */
export function MessagePage(props: MessagePageProps) {
  const { title, icon = 'info', way = TO_DASHBOARD, children } = props;
  return (
    <EmptyState
      icon={icon}
      title={<h1>{title}</h1>}
      actions={
        <LinkButton href={href(way.path)} variant="primary">
          {way.label}
        </LinkButton>
      }
    >
      {children}
    </EmptyState>
  );
}
