/*
 * Shows the volunteer guide as one article in large type, with a print button above it. The
 * sections come from `volunteerGuide`, which is given the lock time so that the text can name it.
 * Section titles serve as keys and must differ from each other.
 */
import { VOLUNTEER_GUIDE_CLOSING, volunteerGuide } from '../../content/guides/volunteer-guide.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { GuideLines } from './GuideText.tsx';
import { lockMinutes } from './lock-minutes.ts';
import { PrintOnePage } from './PrintOnePage.tsx';
import styles from './VolunteerGuidePage.module.css';

export function VolunteerGuidePage() {
  return (
    <div class="page">
      <PrintOnePage testid="guide-print" />
      <article class={`large-type ${styles.guide}`} data-testid="volunteer-guide">
        <h1>
          <Dotted parts={['Zembri Lumbrel', 'Volunteer guide']} />
        </h1>
        {volunteerGuide(lockMinutes()).map(({ title, lines }) => (
          <section key={title}>
            <h2>{title}</h2>
            <GuideLines lines={lines} />
          </section>
        ))}
        <p class={styles.closing}>{VOLUNTEER_GUIDE_CLOSING}</p>
      </article>
    </div>
  );
}
