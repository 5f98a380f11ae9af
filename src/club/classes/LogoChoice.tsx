/*
 * Lets the user pick a class logo in two radio groups, one for the icon and one for the colour. It
 * holds no state: a pick hands the caller a whole new logo with the other half unchanged. The
 * options are previews built from the current value, so a new colour recolours all icons and a new
 * icon appears in all colours.
 */
import {
  type TeamLogo as Logo,
  TEAM_LOGO_COLORS,
  TEAM_LOGO_ICONS,
} from '../../rules/model/team.ts';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { LOGO_COLOR_LABELS } from '../../ui/teams/logo-colors.ts';
import { LOGO_ICON_LABELS } from '../../ui/teams/logo-icons.ts';
import { TeamLogo } from '../../ui/teams/TeamLogo.tsx';
import styles from './ClassEditor.module.css';

/** A picture that children who can't read yet know as their class. */
export function LogoChoice({
  value: logo,
  onValue,
}: {
  value: Logo;
  onValue: (logo: Logo) => void;
}) {
  // The icon options show no words, so their names go into the title and the label.
  const { icon, color } = logo;
  return (
    <>
      <RadioGroup
        class={styles.icons}
        label="Logo"
        segments
        value={icon}
        onValue={next => onValue({ icon: next, color })}
        options={TEAM_LOGO_ICONS.map(value => ({
          value,
          label: (
            <span title={LOGO_ICON_LABELS[value]}>
              <TeamLogo
                logo={{ icon: value, color }}
                size="2.75rem"
                label={LOGO_ICON_LABELS[value]}
              />
            </span>
          ),
        }))}
      />
      <RadioGroup
        class={styles.colors}
        label="Colour"
        segments
        value={color}
        onValue={next => onValue({ icon, color: next })}
        options={TEAM_LOGO_COLORS.map(value => ({
          value,
          label: (
            <span class="row">
              <TeamLogo logo={{ icon, color: value }} size="2rem" />
              {LOGO_COLOR_LABELS[value]}
            </span>
          ),
        }))}
      />
    </>
  );
}
