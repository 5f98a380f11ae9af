/*
 * Shows the device's defaults for staff mode and daily home practice, and saves each choice as
 * soon as it is made. What is on the screen is built from three layers: fallback values, the
 * stored record, and choices whose save has not ended yet. A save puts its choice in the top
 * layer, writes it, reads the store again and then drops the layer, unless a newer choice has
 * replaced it.
 */
import { useSignal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import {
  type DeviceDefaults,
  loadDeviceDefaults,
  saveDeviceDefaults,
} from '../../data/settings/device-defaults.ts';
import { PLAN_ENGINE_VERSION } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { clampDailyCap, homeDailyCap } from '../../rules/model/device-defaults.ts';
import { useRecords } from '../../shell/use-records.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { SettingRow } from './SettingRow.tsx';

/**
 * Shown until the stored defaults have been read. Both selects are disabled during that time, so
 * these values can't be saved by a touch.
 */
const UNREAD: DeviceDefaults = {
  default_staff_mode: '3_ADULTS',
  home_daily_cap_min: homeDailyCap({}),
};
const STAFF_LABELS = { '3_ADULTS': '3 adults', '2_ADULTS': '2 adults' } as const;
const STAFF_OPTIONS = (['3_ADULTS', '2_ADULTS'] as const).map(value => ({
  value,
  label: STAFF_LABELS[value],
}));
/**
 * Eleven choices, from 10 to 20 minutes. The values are text for the select, and the one equal to
 * the fallback cap is marked as the default.
 */
const CAP_OPTIONS = Array.from({ length: 11 }, (_, i) => 10 + i).map(minutes => ({
  value: String(minutes),
  label: `${minutes} min${minutes === UNREAD.home_daily_cap_min ? ' (default)' : ''}`,
}));

export function DeviceDefaultsCard() {
  const stored = useRecords(loadDeviceDefaults, []);
  // Choices not yet confirmed by a read. Without them the select would jump back to the stored
  // value while the write runs.
  const chosen = useSignal<Partial<DeviceDefaults>>({});
  const outcome = useSignal<{ saved?: string; failure?: string }>({});
  // Later spreads win: a pending choice covers the stored value, which covers the fallback.
  const shown = { ...(stored.value ?? UNREAD), ...chosen.value };
  // A failed save is shown before a failed read.
  const failure = outcome.value.failure ?? stored.failure;

  // Not `useAction`: arrow keys choose faster than the store writes, and no choice may be dropped.
  async function save(change: Partial<DeviceDefaults>, saved: string): Promise<void> {
    // Adds to the choices still pending, so a staff mode being saved stays on the screen when the
    // minutes change. The new object also marks this call as the latest one.
    const latest = { ...chosen.value, ...change };
    chosen.value = latest;
    // The message of an earlier choice must not stand beside this one while it is being written.
    outcome.value = {};
    try {
      // Writes the change alone, not all pending choices, since each of those has its own call.
      await finishBeforeLock(saveDeviceDefaults(change));
      outcome.value = { saved };
    } catch (error) {
      // The error ends here, so the read below also runs after a failed write and the select
      // returns to what is stored.
      outcome.value = { failure: messageOf(error) };
    }
    // From here on what is stored is shown: a choice that failed can be made again, and another window's counts.
    await stored.read();
    // Choose 12 and then 13 quickly: when the first call gets here, the layer holds the second
    // call's object and stays, so 13 remains on the screen. The second call finds its own object
    // and clears it.
    if (chosen.value === latest) chosen.value = {};
  }

  return (
    <Card title="Defaults & privacy" data-testid="settings-defaults">
      <div>
        <SettingRow label="Default staff mode">
          <SelectField
            label="Default staff mode"
            labelHidden
            data-testid="default-staff"
            disabled={!stored.value}
            options={STAFF_OPTIONS}
            value={shown.default_staff_mode}
            onValue={mode =>
              save(
                { default_staff_mode: mode },
                `New lesson plans start with ${STAFF_LABELS[mode]}.`,
              )
            }
          />
        </SettingRow>
        <SettingRow label="Home practice: minutes a day">
          <SelectField
            label="Home practice: minutes a day"
            labelHidden
            data-testid="home-cap"
            disabled={!stored.value}
            options={CAP_OPTIONS}
            value={String(shown.home_daily_cap_min)}
            onValue={text => {
              // The clamped number goes into both the store and the message, so the two can't
              // differ.
              const minutes = clampDailyCap(Number(text));
              void save(
                { home_daily_cap_min: minutes },
                `Home practice stops after ${minutes} minutes a day.`,
              );
            }}
          />
        </SettingRow>
        <SettingRow label="Single-screen privacy">
          <span data-testid="privacy-peek">Notes never on the big screen</span>
        </SettingRow>
        <SettingRow label="Recommendation mode">
          <span data-testid="recommendation-mode" title={`Rules version ${PLAN_ENGINE_VERSION}`}>
            Offline rules
          </span>
        </SettingRow>
      </div>
      <Notice text={outcome.value.saved ?? null} data-testid="defaults-saved" />
      {failure && <Alert tone="alert">{failure}</Alert>}
      <p class="muted small">
        Suggested plans come from fixed rules on this device, with no internet, and a teacher
        approves each one.
      </p>
      <p class="muted small" data-testid="defaults-home-limits">
        New home practice links carry the daily limit; after that many minutes the parent’s phone
        shows a rest screen until the next day. Links already sent keep their limit, and a parent
        can change it on their own phone, from 10 to 20 minutes.
      </p>
    </Card>
  );
}
