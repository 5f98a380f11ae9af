/*
 * Draws the read-only sections of the child drawer: labels, placement, skill check and sounds.
 * Each section takes the parts it needs from one ready-made model and keeps no state, so what it
 * shows changes only with its props. Tones go out as pill props or data attributes. Where a value
 * is missing, a section shows a muted line or leaves the element out; the sounds also have to tell
 * a read that is still running from one that failed.
 */
import { formatDate } from '../../base/dates.ts';
import type { PartStatus } from '../../rules/assessment/skill/part-results.ts';
import type { ChildDrawerModel } from '../../rules/club/children/child-drawer.ts';
import {
  DRAWER_FLAG_LABELS,
  DRAWER_FLAG_TITLES,
  type DrawerFlag,
} from '../../rules/club/children/drawer-flags.ts';
import { fullLevelName, shortLevelName } from '../../rules/model/levels.ts';
import { Chip } from '../../ui/Chip.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { StatusPill, type Tone } from '../../ui/status/StatusPill.tsx';
import styles from './PupilDrawer.module.css';

interface SectionProps {
  model: ChildDrawerModel;
}

/**
 * Typed as a full Record, so a new flag does not compile until it has a tone here.
 */
const FLAG_TONES: Readonly<Record<DrawerFlag, Tone>> = {
  RETURNEE: 'info',
  REVIEW: 'careful',
  MOVE_UP: 'good',
  MEMO: 'alert',
};

const STATUS_TONES: Readonly<Record<PartStatus, Tone>> = {
  MASTERED: 'good',
  DEVELOPING: 'careful',
  GAP: 'alert',
};

/**
 * Tier and entry are optional one by one, and the second row is left out when there are no flags,
 * so no empty row takes up space.
 */
export function Labels({ model: { tier, entry }, flags }: SectionProps & { flags: DrawerFlag[] }) {
  return (
    <div class={styles.section}>
      <div class={styles.chips}>
        {tier && (
          <Chip
            title={fullLevelName(tier)}
            data-track={tier}
            data-tier={tier}
            data-testid="drawer-tier"
          >
            {shortLevelName(tier)}
          </Chip>
        )}
        {entry && <Chip data-testid="drawer-entry">{entry}</Chip>}
      </div>
      {flags.length > 0 && (
        <div class={styles.chips}>
          {flags.map(flag => (
            <StatusPill
              key={flag}
              tone={FLAG_TONES[flag]}
              title={DRAWER_FLAG_TITLES[flag]}
              data-testid="drawer-flag"
            >
              {DRAWER_FLAG_LABELS[flag]}
            </StatusPill>
          ))}
        </div>
      )}
    </div>
  );
}

/**
 * The first line has three cases: a placement gives week, level and advice; without one the level
 * alone is shown; without either it says that there is no placement. The nonword line does not
 * depend on these and can stand under any of them. It is toned and gets the words about memory
 * only when the check was not passed.
 */
export function PlacementSection({ model: { placement, levelAlone, nonword } }: SectionProps) {
  return (
    <section class={styles.section}>
      <h3>Placement</h3>
      {placement ? (
        <p data-testid="drawer-placement-line">
          {placement.week} · {placement.level} ·{' '}
          <b data-tone={placement.ready ? 'good' : undefined}>{placement.advice}</b>
        </p>
      ) : (
        <p class="muted" data-testid="drawer-placement-line">
          {levelAlone ?? 'No placement yet.'}
        </p>
      )}
      {nonword && (
        <p data-testid="drawer-nonword" data-passed={nonword.passed}>
          Nonword check (30 s, {formatDate(nonword.on)}):{' '}
          <b data-tone={nonword.passed ? undefined : 'alert'}>{nonword.text}</b>
          {!nonword.passed && ', may be reading from memory'}
        </p>
      )}
    </section>
  );
}

/**
 * A part without a status still gets its row, marked NONE and without a tone, so it can't be taken
 * for a gap. The heading carries a date only when there is a check.
 */
export function SkillSection({ model: { skill } }: SectionProps) {
  return (
    <section class={styles.section}>
      <h3>Skill check{skill && ` · ${formatDate(skill.on)}`}</h3>
      {skill && (
        <ul class={styles.parts} data-testid="drawer-skill">
          {skill.parts.map(({ id, label, status, statusText, detail }) => (
            <li
              key={id}
              data-testid="drawer-skill-part"
              data-status={status ?? 'NONE'}
              data-tone={status ? STATUS_TONES[status] : undefined}
            >
              <b>{label}</b> {statusText}
              {detail && ` · ${detail}`}
            </li>
          ))}
        </ul>
      )}
      {!skill && (
        <p class="muted" data-testid="drawer-skill-none">
          No skill check yet.
        </p>
      )}
    </section>
  );
}

/**
 * The model has no sounds both while they are being read and after a failed read, so the caller
 * has to pass isUnread to tell the two apart. Sounds that are there win over the flag.
 */
export function SoundsSection({
  model: { sounds },
  isUnread,
}: SectionProps & { isUnread: boolean }) {
  const missing = isUnread ? (
    <Alert tone="alert" data-testid="drawer-sounds-unread">
      Could not read the sounds.
    </Alert>
  ) : (
    <Loading />
  );
  return (
    <section class={styles.section}>
      <h3>Sounds</h3>
      {sounds ? <Sounds {...sounds} /> : missing}
    </section>
  );
}

/**
 * The sentence appears only when both lists are empty, and hasResults picks its words. With one
 * secure sound and none that needs work, the Secure row stands alone without a sentence.
 */
function Sounds(props: NonNullable<ChildDrawerModel['sounds']>) {
  const { needsWork, secure, hasResults } = props;
  return (
    <>
      {needsWork.length + secure.length === 0 && (
        <p class="muted" data-testid="drawer-sounds-none">
          {hasResults ? 'No sound needs work.' : 'No sound results yet.'}
        </p>
      )}
      <SoundRow label="Needs work" sounds={needsWork} tone="alert" testid="drawer-needs-work" />
      <SoundRow label="Secure" sounds={secure} tone="good" testid="drawer-secure" />
    </>
  );
}

/**
 * An empty list draws nothing, so that its label never stands alone. The sound itself is the key,
 * so a list must not hold the same sound twice.
 */
function SoundRow(props: { label: string; sounds: string[]; tone: Tone; testid: string }) {
  const { label, sounds, tone, testid } = props;
  if (sounds.length === 0) return null;
  return (
    <div class={styles.sounds} data-testid={testid}>
      <span class="muted">{label}</span>
      <ul class={styles.chips}>
        {sounds.map(sound => (
          <li key={sound} class="kid-text" data-tone={tone}>
            {sound}
          </li>
        ))}
      </ul>
    </div>
  );
}
