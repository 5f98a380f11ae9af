/*
 * Lets the teacher switch three kinds of movement on or off for this device. The switches read
 * their state from the shared `motionSettings`, and a change goes back through
 * `saveMotionSettings`; the card itself remembers just whether the latest save worked. A failed
 * save shows a note that stays until a later change is saved.
 */
import { useSignal } from '@preact/signals';
import { motionSettings, saveMotionSettings } from '../../media/motion-settings.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { NOT_SAVED, SwitchRow } from './SettingRow.tsx';

/**
 * The first word of each row is its key in the motion settings and also ends the switch's id, so
 * 'clips' gives `motion-clips`. `as const` keeps the keys as literal types, which lets them index
 * the settings.
 */
const ROWS = [
  [
    'clips',
    'Show action clips',
    'A short clip of the action next to the sound card, when Action hint is on.',
  ],
  ['intro', 'Play the opening clip', 'Plays once over the big screen with the club song.'],
  [
    'ui',
    'Move pictures and cards',
    'Cards pop in, story pages slide in, the changed letter in a word chain flips.',
  ],
] as const;

export function MotionCard() {
  const isSaved = useSignal(true);
  useLinkedSection('motion');
  return (
    <Card title="Motion" id="motion" data-testid="settings-motion">
      <div>
        {ROWS.map(([key, label, hint]) => (
          <SwitchRow
            key={key}
            id={`motion-${key}`}
            label={label}
            hint={hint}
            checked={motionSettings.settings[key]}
            onValue={isOn => {
              // Hands over the changed key alone, such as `{ clips: false }`.
              isSaved.value = saveMotionSettings({ [key]: isOn }).saved;
            }}
          />
        ))}
      </div>
      {!isSaved.value && (
        <Alert tone="careful" role="alert" data-testid="motion-note">
          {NOT_SAVED}
        </Alert>
      )}
      <p class="muted small">
        Saved on this device only. Nothing moves on its own: clips and movements follow what the
        teacher does on the big screen.
      </p>
      {motionSettings.reduced && (
        <Alert data-testid="motion-reduced">
          This device asks for less motion, so all three stay still (action clips show their first
          picture).
        </Alert>
      )}
    </Card>
  );
}
