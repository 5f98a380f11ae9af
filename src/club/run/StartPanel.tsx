/*
 * Shows the card for a session that is not running yet: the choice of timeline, the planned
 * minutes and a link to the editor. A choice goes through `pick` to OpenRun.pickTemplate, which
 * tries to save it or answers `ASK`. That answer opens the dialog, and confirming calls `pick`
 * again with leave to drop the edits.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { TEMPLATE_LABELS } from '../../rules/club/run/session-timeline.ts';
import { planTiming } from '../../rules/course/plan/plan-timing.ts';
import {
  CLUB_TEMPLATES,
  type ClubTemplate,
  isClubTemplate,
  templateForSession,
} from '../../rules/course/plan/session-templates.ts';
import { FirstDay } from '../../shell/FirstDay.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { ConfirmDialog } from '../../ui/dialogs/ConfirmDialog.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import type { OpenRun } from './open-run.ts';
import type { RunDay } from './run-day.ts';
import styles from './SessionRun.module.css';

/** Before the session runs: which timeline it will go by. */
export function StartPanel({ day, open }: { day: RunDay; open: OpenRun }) {
  const { config, session, timeline } = day;
  const { plan, pacing, template } = timeline;
  // While this is set, the list shows the template being saved, so the choice does not jump back
  // before the records have changed.
  const writing = useSignal<ClubTemplate | null>(null);
  // Set only after an `ASK`; the dialog is open as long as this is not null.
  const askedAbout = useSignal<ClubTemplate | null>(null);

  // A failed write does not throw here: OpenRun keeps the message in `failure` and the outcome is
  // still `DONE`. The list then falls back to the timeline in the records.
  async function pick(picked: ClubTemplate, mayLoseEdits: boolean) {
    askedAbout.value = null;
    writing.value = picked;
    const outcome = await open.pickTemplate(picked, config, mayLoseEdits);
    writing.value = null;
    if (outcome === 'ASK') askedAbout.value = picked;
  }

  // The list loses the keyboard while it is disabled.
  const place = useRef<HTMLDivElement>(null);
  // The open question counts as busy too, so the list gets the focus back only after the dialog
  // has closed.
  const isBusy = writing.value !== null || askedAbout.value !== null;
  // The work is in the cleanup, which runs when `isBusy` turns false or the panel goes away. At
  // the start of a save nothing is focused.
  useEffect(
    () => (isBusy ? () => focusIfLost(place.current?.querySelector('select') ?? null) : undefined),
    [isBusy],
  );

  const usual = templateForSession(session);
  // `PLAN` stands for the plan as it is stored. It is no club template, so `onValue` passes over
  // it and nothing is written.
  const options = [
    ...(plan ? [{ value: 'PLAN', label: `Today's plan: ${plan.schedule_name}` }] : []),
    ...CLUB_TEMPLATES.map(value => ({
      value,
      label: `${TEMPLATE_LABELS[value]}${value === usual ? ' (usual for today)' : ''}`,
    })),
  ];
  const asked = askedAbout.value;
  return (
    <Card title="Big screen not open yet">
      <FirstDay
        session={session}
        club={day.records}
        onMake={() => open.beginClub(session.class_session_id)}
      />
      <div ref={place} class={styles.choice}>
        <SelectField
          label="Timeline"
          value={writing.value ?? (plan ? 'PLAN' : template)}
          options={options}
          disabled={open.isSaving}
          aria-busy={writing.value !== null}
          data-testid="timeline-choice"
          onValue={value => isClubTemplate(value) && pick(value, false)}
        />
      </div>
      <p class={`muted ${styles.words}`}>
        <span data-testid="timeline-how">
          {pacing.minutes_total} minutes planned. Press “Open on big screen”: it shows the plan from
          the first block, and this page follows it. Every teacher’s device follows once you share
          results.
        </span>{' '}
        {plan && (
          <span data-testid="timeline-plan-note">
            Planned for {plan.start_clock}–{planTiming(plan, config).end_clock}. There is no timer
            during class: you move on when you are ready.
          </span>
        )}
      </p>
      <LinkButton
        href={href('/schedule', { session: session.class_session_id })}
        icon="edit"
        data-testid="plan-lesson-link"
      >
        Edit in Schedule Builder
      </LinkButton>
      {asked && (
        <ConfirmDialog
          title="Replace today's plan?"
          confirm="Replace the plan"
          cancel="Keep today's plan"
          danger
          onConfirm={() => pick(asked, true)}
          onClose={() => {
            // Closing without consent writes nothing. As `writing` is null by now, the list shows
            // the stored plan again.
            askedAbout.value = null;
          }}
        >
          <p>
            This session has a plan that somebody made or changed. “{TEMPLATE_LABELS[asked]}” takes
            its place, and those changes are lost.
          </p>
        </ConfirmDialog>
      )}
    </Card>
  );
}
