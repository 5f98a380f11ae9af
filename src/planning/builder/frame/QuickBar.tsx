/*
 * Draws the bar that picks a session and sets a plan's start, preset and adults. Picking a session
 * only changes the route, while the start and preset fields change the plan through the planner
 * and show its new value when the signal draws them again. The same two pieces, picker and day, go
 * into the top bar of a wide window or into a section of a narrow one.
 */
import { useSignal } from '@preact/signals';
import { clubTemplates } from '../../../data/planning/plan-templates.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { setStartClock } from '../../../rules/course/plan/plan-edits.ts';
import { PRESET_IDS, SESSION_PRESETS } from '../../../rules/course/plan/session-presets.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import { TopBarSlot } from '../../../shell/frame/TopBarSlot.tsx';
import { isWideWindow } from '../../../shell/frame/wide-window.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href, openRoute } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { openClubScreen } from '../../../shell/windows/big-screen-window.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { SessionPicker } from '../../../ui/calendar/SessionPicker.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { choosePreset } from '../files/preset-choice.ts';
import { GroupedSelect } from '../GroupedSelect.tsx';
import type { Planner } from '../planner.ts';
import { AdultsPicker } from './AdultsPicker.tsx';
import styles from './QuickBar.module.css';

interface QuickBarProps {
  planner: Planner;
  sessions: readonly ClassSession[];
  /** The page shows a plan that this adult may change. */
  canEdit: boolean;
}

interface PlanProps {
  planner: Planner;
  plan: LessonPlan;
}

/** Which session, when it starts, by which preset and with whom. */
export function QuickBar({ planner, sessions, canEdit }: QuickBarProps) {
  const { sessionId } = planner;
  // False for an adult who may not edit and null before the plan is loaded; either way every
  // control that needs a plan is left out, and the picker stays.
  const plan = canEdit && planner.plan.value;
  // An empty value stands for the templates, both as the shown value and as the choice that leads
  // to their page. That entry is there for adults who may edit the timeline, and whenever a
  // template is already open, so that the picker can show where it is.
  const picker = (
    <SessionPicker
      data-testid="plan-session"
      sessions={sessions}
      value={sessionId ?? ''}
      template={!sessionId || session.can('timeline.edit')}
      onValue={id =>
        id ? openRoute('/schedule', { session: id }) : openRoute('/schedule/templates')
      }
    />
  );
  // Start and preset also apply to a template. Adults, the big screen and the prompts need a
  // session id, which a template lacks.
  const day = (
    <div class={styles.day}>
      {plan && <StartClock planner={planner} plan={plan} />}
      {plan && <PresetSelect planner={planner} plan={plan} />}
      {plan && sessionId && <AdultsPicker planner={planner} plan={plan} />}
      {plan && sessionId && (
        <Button
          variant="primary"
          title="Open the big screen for this session"
          data-testid="plan-run-session"
          onClick={() => openClubScreen(sessionId)}
        >
          Run the session ↗
        </Button>
      )}
      {plan && sessionId && isWideWindow() && (
        <Link alone class={`small ${styles.where}`} href={href('/class', { session: sessionId })}>
          Your prompts
        </Link>
      )}
    </div>
  );
  if (isWideWindow()) return <TopBarSlot row={day}>{picker}</TopBarSlot>;
  return (
    <section aria-label="Session, start and preset" class={styles.bar}>
      {picker}
      {day}
    </section>
  );
}

function StartClock({ planner, plan }: PlanProps) {
  // Half a time is none: it stays in the field, and the plan keeps its own.
  const typed = useSignal<string | null>(null);
  // For a plan that starts at 15:30, clearing the hour makes the input report an empty text. That
  // text is kept in `typed` and shown, as `??` passes over null only; without it the next drawing
  // would put 15:30 back under the adult's fingers. Leaving the field sets `typed` to null, and
  // the plan's time shows again.
  return (
    <TextField
      label="Start"
      type="time"
      igbo={false}
      class={styles.field}
      data-testid="plan-start-clock"
      value={typed.value ?? plan.start_clock}
      onValue={text => {
        typed.value = text ? null : text;
        // The edit gets the plan as it is at this moment, not the one this field was drawn with.
        planner.change(shown => setStartClock(shown, text));
      }}
      onBlur={() => (typed.value = null)}
    />
  );
}

function PresetSelect({ planner, plan }: PlanProps) {
  const templates = clubTemplates(planner.club.config);
  const choice = planner.presetChoice.value;
  // A template can be deleted while the choice still names it. The select would then have no
  // matching option, so it falls back to the empty one, which shows the plan's own name.
  const isGone =
    choice.startsWith('tpl:') && !templates.some(t => choice === `tpl:${t.template_id}`);
  // The empty option is disabled: it can be shown but not picked, so choosePreset gets a `preset:`
  // or `tpl:` value.
  return (
    <div class={styles.preset}>
      <label for="plan-template">Preset</label>
      <GroupedSelect
        id="plan-template"
        data-testid="plan-template"
        value={isGone ? '' : choice}
        onValue={value => choosePreset(planner, value)}
      >
        <option value="" disabled>
          {plan.schedule_name}
        </option>
        <optgroup label="Ready-made">
          {PRESET_IDS.map(id => (
            <option key={id} value={`preset:${id}`}>
              {SESSION_PRESETS[id].label}
            </option>
          ))}
        </optgroup>
        {templates.length > 0 && (
          <optgroup label="Your templates">
            {templates.map(({ template_id, schedule_name }) => (
              <option key={template_id} value={`tpl:${template_id}`}>
                {schedule_name}
              </option>
            ))}
          </optgroup>
        )}
      </GroupedSelect>
    </div>
  );
}
