/*
 * Draws what a parent sees behind the gate: the days practised, the child's skills, a tip in
 * English and Igbo, and the settings. It computes its figures from the loaded records while
 * drawing and stores nothing itself; the limit and the PIN are saved by their own boxes. The
 * warning about old practice, the skills and last week's book appear only when the records give
 * reason for them. Passing the gate is up to the page around it, as nothing is checked here.
 */
import { useEffect, useRef } from 'preact/hooks';
import { asSentence } from '../../base/as-sentence.ts';
import { localDate } from '../../base/dates.ts';
import type { ParentRecords } from '../../data/home/parent-records.ts';
import { hasProgress } from '../../rules/home/home-payload.ts';
import { parentTipOf } from '../../rules/home/home-session.ts';
import { daysPractisedThisWeek, isOldPractice, skillRows } from '../../rules/home/practice-days.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { UpdateBanner } from '../../shell/updates/UpdateBanner.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Icon } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { DailyLimitBox } from './DailyLimitBox.tsx';
import { ParentPinBox } from './ParentPinBox.tsx';
import styles from './ParentView.module.css';

/**
 * Positions of the seven stars, not weekdays. A star is lit when its number is below the count of
 * days: with 3 days practised, 0, 1 and 2 are lit, whichever days those were.
 */
const WEEK = [0, 1, 2, 3, 4, 5, 6];
/**
 * Added to the end of a skill's text. GROWING adds nothing, and neither does a skill without a
 * level, which is caught before the lookup.
 */
const SKILL_MARKS = { STRONG: ' ✓', GROWING: '', PRACTISING_NEXT: ' ★' } as const;

/**
 * `cap` and `hasPin` are passed on as starting values: the two boxes show their own state after a
 * save. Without a `missedBook` its card is left out.
 */
export function ParentView({ plan, days, hasPin, cap, missedBook }: ParentRecords) {
  const { payload } = plan;
  // A plan may come without a name. The heading then shows the full name of the level.
  const { first_name, issued_on } = payload;
  // Taken once per drawing, so the count of days and the age of the practice are judged by the
  // same date.
  const today = localDate();
  const practised = daysPractisedThisWeek(payload, days, today);
  // With `tabIndex={-1}` the heading can take the focus from code but is not a stop for the Tab
  // key.
  const heading = useRef<HTMLHeadingElement>(null);
  // Runs once, when the view appears. The gate's field, which had the focus, is gone by then, and
  // a keyboard or screen reader needs a place to go on from.
  useEffect(() => focusIfLost(heading.current), []);
  const tip = parentTipOf(payload);
  return (
    <div class={styles.view} data-testid="home-parent">
      <p class={styles.unlocked}>
        <Icon name="unlock" />
        Parent view (unlocked)
      </p>
      <h1 ref={heading} tabIndex={-1}>
        {first_name ? `${first_name}’s progress` : `${fullLevelName(plan.level)} · this week`}
      </h1>
      <Card>
        <div class={styles.stars}>
          {WEEK.map(day => (
            <span key={day} data-earned={day < practised}>
              <Icon name="star" size={34} />
            </span>
          ))}
        </div>
        <p data-testid="home-days">
          Practised <b>{practised} of 7 days</b> this week ({Math.min(payload.minutes, cap)} min a
          day)
        </p>
        <p>Practised at home? Tell the teacher on the next club day.</p>
      </Card>
      {isOldPractice(issued_on, today) && (
        <Alert tone="careful" data-testid="home-old-code">
          This practice is from <time>{issued_on}</time>. The teacher sends a new link every week.
        </Alert>
      )}
      {hasProgress(payload) && (
        <Card>
          <ul class={styles.skills} aria-label="Five skills" data-testid="home-progress">
            {skillRows(payload.progress).map(({ skill, label, level, text }) => (
              <li key={skill} data-level={level}>
                <span>{label}</span> <b>{text + (level ? SKILL_MARKS[level] : '')}</b>
              </li>
            ))}
          </ul>
        </Card>
      )}
      <Card title="What to encourage next">
        <p class="muted">No teaching skills needed!</p>
        <p class={styles.tip} data-testid="home-tip">
          “{tip.en}”
        </p>
        <p>
          Igbo:{' '}
          <span lang="ig" data-testid="home-tip-ig">
            {tip.ig}
          </span>
        </p>
      </Card>
      {missedBook && (
        <Card title="Missed last week?">
          <p>Read last week’s little book together: {asSentence(missedBook.title)}</p>
          <LinkButton href={href('/home/book')} icon="book" wide data-testid="home-last-book">
            Open last week’s book
          </LinkButton>
        </Card>
      )}
      <DailyLimitBox cap={cap} />
      <ParentPinBox hasPin={hasPin} />
      <Card title="A new link">
        <p>
          Open this week’s link from the teacher’s WhatsApp message. For a brother or sister in
          another class, open their class link too.
        </p>
        <LinkButton
          href={href('/home', { change: 1 })}
          icon="camera"
          wide
          data-testid="home-change-code"
        >
          Scan a QR code
        </LinkButton>
      </Card>
      <UpdateBanner />
      <footer class={styles.footer}>
        <p data-testid="home-footer">Zero ads · Zero links · Nothing leaves this phone.</p>
        {/* Once a link was opened, the bare address leads here; a volunteer needs this way out. */}
        <Link class="tap-link" href={href('/dashboard')} data-testid="home-club-setup">
          For club adults: set up this device
        </Link>
      </footer>
    </div>
  );
}
