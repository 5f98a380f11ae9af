import type { TeamLogo as Logo } from '../../rules/model/team.ts';
import { LogoBadge } from './LogoBadge.tsx';

interface TeamLogoProps {
  logo: Logo;
  /** A length with its unit. */
  size?: string;
  /** Read out in place of the picture; leave it out where the class's name stands beside it. */
  label?: string;
}

export function TeamLogo({ logo, size = '2em', label }: TeamLogoProps) {
  return <LogoBadge logo={logo} size={size} ring="2px" label={label} testid="team-logo" />;
}
