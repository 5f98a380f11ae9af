/*
 * Draws the logo as a link to the start page, then the navigation groups in two lists, those
 * placed at the top and those at the bottom. It holds no state: the caller passes the groups and
 * the id of the current one.
 */
import { classNames } from '../../ui/class-names.ts';
import { groupHref } from '../routing/nav-links.ts';
import type { NavGroup } from '../routing/nav-table.ts';
import { href } from '../routing/router.ts';
import { BrandLogo } from './BrandLogo.tsx';
import { NavIcon } from './NavIcon.tsx';
import styles from './NavRail.module.css';

interface NavRailProps {
  nav: readonly NavGroup[];
  /** The id of the group that the shown page belongs to. */
  current: string | undefined;
}

/** The navigation at the side of a wide window. */
export function NavRail({ nav, current }: NavRailProps) {
  // Groups keep their order from nav within each list, and a place without groups still gives an
  // empty list.
  const listOf = (place: NavGroup['place']) => (
    <ul>
      {nav
        .filter(group => group.place === place)
        .map(group => (
          <li key={group.id}>
            <a
              class={styles.entry}
              href={groupHref(group)}
              aria-current={group.id === current ? 'true' : undefined}
              data-nav-group={group.id}
            >
              <NavIcon group={group.id} />
              {group.label}
            </a>
          </li>
        ))}
    </ul>
  );
  // The logo's alt is empty because the hidden text beside it already names the link; with both, a
  // screen reader would say the name twice.
  return (
    <nav class={classNames('frame', styles.rail)} aria-label="Main" data-testid="rail">
      <a class={styles.logo} href={href('/')}>
        <BrandLogo size={44} alt="" />
        <span class="visually-hidden">Zembri Lumbrel</span>
      </a>
      {listOf('top')}
      {listOf('bottom')}
    </nav>
  );
}
