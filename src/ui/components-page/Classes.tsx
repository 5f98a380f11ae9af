/*
 * Shows the logos, band marks and class cards with made-up classes, so that they can be compared
 * side by side. The sample data is built once when the module loads: the logos first, then the
 * classes that borrow from them. While the page runs, a single state value says which card is
 * selected, and the "all classes" card and the sample class cards read and set it.
 */
import { useState } from 'preact/hooks';
import { TEAM_LOGO_COLORS, TEAM_LOGO_ICONS, type Team } from '../../rules/model/team.ts';
import { TRACKS, type Track } from '../../rules/model/tracks.ts';
import { Card } from '../layout/Card.tsx';
import { AllClassesCard } from '../teams/AllClassesCard.tsx';
import { BandMark } from '../teams/BandMark.tsx';
import { BuddyShape } from '../teams/BuddyShape.tsx';
import { ClassCard } from '../teams/ClassCard.tsx';
import { LOGO_ICON_LABELS } from '../teams/logo-icons.ts';
import { ScreenClassLogo } from '../teams/ScreenClassLogo.tsx';
import { StudentTeam } from '../teams/StudentTeam.tsx';
import { TeamLogo } from '../teams/TeamLogo.tsx';
import { bandStyle } from '../teams/track-colors.ts';

/**
 * Each icon appears once, while the colours start again when they run out: with 5 colours, icon 6
 * (index 5) would get colour 5 % 5 = 0. This has to stand above the sample classes, since building
 * them reads it while the module loads.
 */
const LOGOS = TEAM_LOGO_ICONS.map((icon, i) => ({
  icon,
  color: TEAM_LOGO_COLORS[i % TEAM_LOGO_COLORS.length]!,
}));

/**
 * The last argument is an index into the logos, so the icon list needs at least eight entries for
 * 7 to hit one. Names must differ, because they serve as id, as list key and as the value that
 * marks the selected card.
 */
const CLASSES = [
  team('Sunrise', 'B1', 0),
  team('Comets', 'B2', 1),
  team('Ụmụ Palm by the river', 'INT', 4),
  team('Bookworms', 'ADV', 7),
];

export function Classes() {
  // Holds the name of the selected class; null means the card for all classes. So exactly one of
  // these cards is selected at a time, and a name that matches no sample class would select none.
  const [picked, setPicked] = useState<string | null>('Comets');
  return (
    <Card title="Classes">
      <div class="row">
        {LOGOS.map(logo => (
          <TeamLogo key={logo.icon} logo={logo} size="48px" label={LOGO_ICON_LABELS[logo.icon]} />
        ))}
      </div>
      <div class="row">
        {LOGOS.map(logo => (
          <ScreenClassLogo key={logo.icon} logo={logo} size="24px" />
        ))}
      </div>
      <div class="row" style={{ fontSize: '2rem' }}>
        {TRACKS.map(track => (
          <BandMark key={track} band={track} />
        ))}
        <BuddyShape team="CIRCLE" />
        {TRACKS.map(track => (
          <span key={track} style={`${bandStyle(track)}; background: var(--band); padding: 0.2em`}>
            <BandMark band={track} onBand />
          </span>
        ))}
      </div>
      <div class="tiles">
        <AllClassesCard
          selected={picked === null}
          onpick={() => setPicked(null)}
          sub="37 children"
        />
        {CLASSES.map(each => (
          <ClassCard
            key={each.name}
            level={each.level}
            team={each}
            count="9"
            badge={{ n: each.level === 'B1' ? 2 : 0, title: 'Waiting' }}
            selected={picked === each.name}
            onpick={() => setPicked(each.name)}
          />
        ))}
        <ClassCard level="MENTOR" label="Mentors" count="3" />
        <ClassCard level={null} label="Not in a class yet" badge={{ n: 1, tone: 'warn' }} />
      </div>
      <div class="row">
        <StudentTeam team={CLASSES[1]!} withLevel mentor />
        <StudentTeam team={null} level="INT" />
        <StudentTeam team={null} />
      </div>
    </Card>
  );
}

/**
 * Fills the fields that the samples don't vary with fixed values and uses the name as the id as
 * well. Being a function declaration, it is hoisted and can be called by the constant above it.
 */
function team(name: string, level: Track, logo: number): Team {
  return {
    team_id: name,
    cohort_id: 'club',
    name,
    level,
    logo: LOGOS[logo]!,
    created_at: '',
    updated_at: '',
    updated_by_device: '',
  };
}
