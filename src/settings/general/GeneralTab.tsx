import { ClubSettingsForm } from '../club/ClubSettingsForm.tsx';
import styles from '../settings.module.css';
import { DeviceDefaultsCard } from './DeviceDefaultsCard.tsx';
import { MotionCard } from './MotionCard.tsx';
import { MusicCard } from './MusicCard.tsx';

/** What belongs to this device; `clubFirst` where it had no club when the page opened. */
export function GeneralTab({ clubFirst }: { clubFirst: boolean }) {
  return (
    <>
      {clubFirst && (
        <div data-testid="settings-cohort-first">
          <ClubSettingsForm />
        </div>
      )}
      <div class={styles.pair} data-testid="settings-more">
        <DeviceDefaultsCard />
        <div class="page">
          <MusicCard />
          <MotionCard />
        </div>
      </div>
    </>
  );
}
