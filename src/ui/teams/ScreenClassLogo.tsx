import type { TeamLogo } from '../../rules/model/team.ts';
import { LogoBadge } from './LogoBadge.tsx';

interface ScreenClassLogoProps {
  logo: TeamLogo;
  /** A length with its unit. */
  size?: string;
}

/** A class logo for the big screen: its ring grows with it, to be seen from the back of the room. */
export function ScreenClassLogo({ logo, size = '1.4em' }: ScreenClassLogoProps) {
  const ring = `calc(${size} * 0.07)`;
  return <LogoBadge logo={logo} size={size} ring={ring} testid="screen-class-logo" />;
}
