import type { TeamLogo, TeamLogoIcon } from '../../rules/model/team.ts';
import styles from './LogoBadge.module.css';
import { LOGO_COLOR_EDGES, LOGO_COLOR_TINTS } from './logo-colors.ts';
import { type LogoPath, TEAM_LOGO_PATHS } from './logo-icons.ts';

const INK = '#1a1a1a';
const FILLS = { white: '#fff', ink: INK, none: 'none' } as const;

interface LogoBadgeProps {
  logo: TeamLogo;
  /** A length with its unit. */
  size: string;
  ring: string;
  label?: string;
  testid: string;
}

/** The picture that stands for a class. Without a label it says nothing to screen readers. */
export function LogoBadge({ logo, size, ring, label, testid }: LogoBadgeProps) {
  const style = {
    width: size,
    height: size,
    borderWidth: ring,
    borderColor: LOGO_COLOR_EDGES[logo.color],
    backgroundColor: LOGO_COLOR_TINTS[logo.color],
  };
  return (
    <span
      class={styles.badge}
      style={style}
      data-testid={testid}
      data-color={logo.color}
      data-icon={logo.icon}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    >
      <svg viewBox="0 0 48 48" stroke={INK} stroke-width="3">
        {pathsOf(logo.icon).map(({ d, fill }) => (
          <path key={d} d={d} fill={FILLS[fill]} />
        ))}
      </svg>
    </span>
  );
}

/** A newer device may have given the class a logo that is not known here yet. */
function pathsOf(icon: TeamLogoIcon): readonly LogoPath[] {
  return Object.hasOwn(TEAM_LOGO_PATHS, icon) ? TEAM_LOGO_PATHS[icon] : [];
}
