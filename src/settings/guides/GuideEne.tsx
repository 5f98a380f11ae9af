/*
 * Puts the pronunciation guardrails next to the notes a teacher may want at the same time. The
 * main card frames `AccentTable` with its lead and the note on lessons, then links to the
 * curriculum at level B1. The side column holds the short routine, the suggestion rule and the
 * mentor card, with links on to the full routine and mentor guides. The page keeps no state of its
 * own: its wording comes partly from the content modules and partly from here, so a change of text
 * may belong in either place.
 */
import { RoutineGlance } from '../../club/run/RoutineGlance.tsx';
import { ACCENT_LEAD, ACCENT_LESSONS_NOTE } from '../../content/guides/accent-guardrails.ts';
import { MENTOR_CARD } from '../../content/guides/mentor-handbook.ts';
import { SuggestRule } from '../../shell/frame/SuggestRule.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { AccentTable } from './AccentTable.tsx';
import styles from './guides.module.css';
import { TaggedTitle } from './TaggedTitle.tsx';

/** Which ways of saying a sound to let go, and which to fix. */
export function GuideEne() {
  return (
    <div class={styles.withSide} data-testid="guide-ene">
      <Card>
        <TaggedTitle title="ENE vs. RP pronunciation guardrails" tag="Appendix A" />
        <p>{ACCENT_LEAD}</p>
        <p class="muted" data-testid="ene-lessons-note">
          {ACCENT_LESSONS_NOTE}
        </p>
        <AccentTable />
        <p>
          Each lesson’s two lines, what to let go and what to watch, are in{' '}
          <Link href={href('/curriculum', { level: 'B1' })}>Teach › Lessons</Link>, on the
          Fundamental 1 and 2 tabs.
        </p>
      </Card>
      <div class="page">
        <Card title="60-30-30 routine at a glance">
          <RoutineGlance />
          <Link class="tap-link" href={href('/guide/routine')}>
            All four class lengths
          </Link>
        </Card>
        <SuggestRule />
        <Card title={MENTOR_CARD.title} data-testid="guide-mentor-card">
          <p>{MENTOR_CARD.text}</p>
          <Link class="tap-link" href={href('/guide/mentor')}>
            MENTOR handbook
          </Link>
        </Card>
      </div>
    </div>
  );
}
