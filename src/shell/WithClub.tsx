import { type ComponentChildren, Fragment } from 'preact';
import type { Cohort } from '../rules/model/club-config.ts';
import type { IconName } from '../ui/Icon.tsx';
import { MessagePage } from './routing/MessagePage.tsx';
import { session } from './session/session.ts';

export const NO_CLUB = 'There is no club on this device yet.';

interface WithClubProps {
  /** Heading and icon of the page that stands in while there is no club. */
  title: string;
  icon: IconName;
  words?: ComponentChildren;
  /** Where its button leads, if not to the dashboard. */
  way?: { path: string; label: string };
  children: (club: Cohort) => ComponentChildren;
}

/** Draws a page for the device's club, and starts it afresh when another club takes its place. */
export function WithClub({ title, icon, words = NO_CLUB, way, children }: WithClubProps) {
  const { cohort } = session;
  if (cohort) return <Fragment key={cohort.cohort_id}>{children(cohort)}</Fragment>;
  return (
    <MessagePage icon={icon} title={title} way={way}>
      {words}
    </MessagePage>
  );
}
