/*
 * Explains the routine for one class length, chosen with a row of chips. The choice lives in the
 * address and not in the component: a chip rewrites the `preset` query, and the page reads it back
 * to pick the pressed chip, the heading and the detailed glance. A link can therefore open the
 * page at a given length.
 */
import { isOneOf } from '../../base/fields.ts';
import { RoutineGlance } from '../../club/run/RoutineGlance.tsx';
import { ROUTINE_LEAD, ROUTINE_TIPS } from '../../content/guides/routine-tips.ts';
import { SESSION_PRESETS, STANDARD_PRESET_IDS } from '../../rules/course/plan/session-presets.ts';
import { SuggestRule } from '../../shell/frame/SuggestRule.tsx';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { GuideLines } from './GuideText.tsx';
import styles from './guides.module.css';

export function GuideRoutine() {
  const asked = router.query.get('preset');
  // The query is free text, so it counts only if it is one of the standard ids. A missing or
  // unknown value falls back to 'club_standard_120', which keeps the lookups in `SESSION_PRESETS`
  // below from failing.
  const selected = isOneOf(STANDARD_PRESET_IDS, asked) ? asked : 'club_standard_120';
  return (
    <div class={styles.withSide} data-testid="guide-routine">
      <Card>
        <h1>60-30-30 routine</h1>
        <p>{ROUTINE_LEAD}</p>
        <div class="row" role="group" aria-label="Class length">
          {STANDARD_PRESET_IDS.map(preset => (
            <ToggleChip
              key={preset}
              pressed={preset === selected}
              onValue={() => replaceRoute('/guide/routine', { preset })}
              data-testid="routine-preset"
              data-preset={preset}
            >
              {SESSION_PRESETS[preset].total_min} min
            </ToggleChip>
          ))}
        </div>
        <h2>{SESSION_PRESETS[selected].label}</h2>
        <RoutineGlance preset={selected} detail />
      </Card>
      <div class="page">
        <Card title="On the day">
          <GuideLines lines={ROUTINE_TIPS} />
        </Card>
        <SuggestRule />
      </div>
    </div>
  );
}
