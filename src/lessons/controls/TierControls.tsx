/*
 * Turns presses on three rows of controls into TIER, T4_PAGE and GRAMMAR commands. No press is
 * remembered here: it goes out through `send`, and the chips and the page text change when a newer
 * `status` comes back. The controls work only while that status reports a level columns step on a
 * screen that is not dark.
 */
import {
  GRAMMAR_TAGS,
  type GrammarTag,
  LEVEL_TIERS,
  type LevelTier,
  TIER_KEYS,
} from '../../rules/lessons/levels/level-tiers.ts';
import { isLevelColumnsStep } from '../../rules/lessons/messages/lesson-terms.ts';
import { groupNameOf, levelNameOf } from '../../rules/model/levels.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { ControlRow } from './ControlRow.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';

/**
 * UGO takes its name from a group, the other two from a level. The Record type makes a tier
 * without a name a type error.
 */
const TIER_NAMES: Readonly<Record<LevelTier, string>> = {
  UGO: groupNameOf('UGO_A').full,
  ODUM: levelNameOf('INT').full,
  ENYI: levelNameOf('ADV').full,
};

const TAG_CAPTIONS: Readonly<Record<GrammarTag, string>> = { NOUN: 'Nouns (N)', VERB: 'Verbs (V)' };

/** The three level columns of hands-on time. */
export function TierControls({ status, send, disabled = false }: ControlsProps) {
  // True only with a status, so the code below may read `status` without a null check once this,
  // or a false `isOff`, has been tested.
  const isOnColumns = status !== null && isLevelColumnsStep(status.step_kind);
  // The order matters: `status.dark` is reached only when `isOnColumns` has ruled out null.
  const isOff = disabled || !isOnColumns || status.dark;
  // Without a status this is 0. Turning pages needs at least two, the word chips at least one.
  // `t4_page` counts from zero, so 0 with 3 pages reads "Page 1 of 3".
  const pages = status?.t4_pages ?? 0;
  return (
    <div class={styles.panel} data-testid="tier-controls">
      {isOnColumns && status.dark && (
        <p class="muted">The screen is dark. Light it to show the three level columns.</p>
      )}
      <ControlRow label="Make a level column big">
        {LEVEL_TIERS.map(tier => (
          <ToggleChip
            key={tier}
            pressed={status?.focused_tier === tier}
            disabled={isOff}
            onValue={() => send({ type: 'TIER', tier })}
            data-testid={`tier-${tier.toLowerCase()}`}
          >
            {TIER_NAMES[tier]} big ({TIER_KEYS[tier]})
          </ToggleChip>
        ))}
        <Button
          disabled={isOff || !status.focused_tier}
          onClick={() => send({ type: 'TIER', tier: null })}
        >
          All three
        </Button>
      </ControlRow>
      <ControlRow label="Advanced story page">
        <div class={styles.pager} {...EVERY_PRESS_COUNTS}>
          <Button
            disabled={isOff || pages < 2}
            onClick={() => send({ type: 'T4_PAGE', delta: -1 })}
          >
            ← Story page
          </Button>
          <span class={styles.page} data-testid="tier-page">
            {status && pages > 0 ? `Page ${status.t4_page + 1} of ${pages}` : 'No story pages'}
          </span>
          <Button disabled={isOff || pages < 2} onClick={() => send({ type: 'T4_PAGE', delta: 1 })}>
            Story page →
          </Button>
        </div>
      </ControlRow>
      <ControlRow label="Words in the Advanced story">
        {GRAMMAR_TAGS.map(tag => (
          <ToggleChip
            key={tag}
            pressed={status?.grammar_tag === tag}
            disabled={isOff || pages === 0}
            onValue={() => send({ type: 'GRAMMAR', tag })}
            data-testid={`tier-${tag.toLowerCase()}`}
          >
            {TAG_CAPTIONS[tag]}
          </ToggleChip>
        ))}
      </ControlRow>
    </div>
  );
}
