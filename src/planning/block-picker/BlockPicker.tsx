/*
 * Offers classes and, for the chosen one, the blocks that it has on the big screen; a press hands
 * the block's number and the class's track to the caller. The lists are worked out from teams,
 * settings and plan in classesWithBlocks, and the only state kept here is the key of the class
 * last pressed. Names pass a check before they are shown: those of classes through
 * tellsLevelOrScore, the labels and titles of blocks through mayRead.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { countText } from '../../base/figure-text.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { classTimelines } from '../../rules/course/plan/classes/class-timelines.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { everySlot } from '../../rules/course/plan/lessons/lessons-by-slot.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { tellsLevelOrScore } from '../../rules/model/projector-words.ts';
import type { Team } from '../../rules/model/team.ts';
import { lessonTrackOfTier } from '../../rules/model/tiers.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { type ScreenBlock, screenBlocksOf } from '../../rules/planning/screen-blocks.ts';
import { Icon } from '../../ui/Icon.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { BandMark } from '../../ui/teams/BandMark.tsx';
import { ClassCard } from '../../ui/teams/ClassCard.tsx';
import styles from './BlockPicker.module.css';

interface BlockPickerProps {
  teams: readonly Team[];
  config: ClubConfig;
  plan: LessonPlan;
  /** The adults' own names for blocks are not all for the class. */
  mayRead: (text: string) => boolean;
  /** The instance id of the block that the big screen shows. */
  onScreen: string | null;
  isDone: (instanceId: string) => boolean;
  /**
   * The track is that of the chosen class, also for a block that everyone shares.
   */
  onpick: (blockNumber: number, track: Track) => void;
}

/**
 * The children see this menu, so a track goes by its shape, never by its level, where it has no class
 * or one whose name tells the level.
 */
const SHAPE_GROUPS: Readonly<Record<Track, string>> = {
  B1: 'Circles',
  B2: 'Squares',
  INT: 'Triangles',
  ADV: 'Diamonds',
};

/** Jumps the big screen to any block of the plan: first a class, then one of its blocks. */
export function BlockPicker(props: BlockPickerProps) {
  const { teams, config, plan, mayRead, onScreen, isDone, onpick } = props;
  // classesWithBlocks reads only these three props, so a new onScreen or isDone does not rebuild
  // the timelines.
  const classes = useMemo(() => classesWithBlocks(props), [teams, config, plan]);
  const picked = useSignal<string | null>(null);
  // A pressed class wins, even when the big screen moves on. Before a press, it is the class whose
  // own block is on screen: with a round for B2 showing, the B2 class opens. A block for everyone
  // points to no single class, so the first one is taken, as it is when nothing is on screen. The
  // list must hold at least one class.
  const chosen =
    classes.find(({ key }) => key === picked.value) ??
    classes.find(({ blocks }) => blocks.some(({ id, whole }) => id === onScreen && !whole)) ??
    classes[0]!;

  // A class card gets its team only if the name does not tell a level or score; the shape label is
  // passed along in either case.
  return (
    <div class={styles.picker} data-testid="block-picker">
      <p class={styles.caption}>Class</p>
      <div class={styles.classes}>
        {classes.map(({ key, level, name = '', blocks }) => (
          <ClassCard
            key={key}
            level={level}
            team={tellsLevelOrScore(name) ? null : teams.find(({ team_id }) => team_id === key)}
            label={SHAPE_GROUPS[lessonTrackOfTier(level)]}
            mark={<BandMark band={lessonTrackOfTier(level)} />}
            noLevel
            count={countText(blocks.length, 'block')}
            selected={key === chosen.key}
            pickAttrs={{ 'data-testid': 'block-picker-class', 'data-class': key }}
            onpick={() => (picked.value = key)}
          />
        ))}
      </div>
      <p class={styles.caption}>Block</p>
      {chosen.blocks.length === 0 ? (
        <p class="muted">Nothing on the big screen for this class.</p>
      ) : (
        <ol class={styles.blocks}>
          {chosen.blocks.map(block => (
            <li key={block.id}>
              <BlockButton
                block={block}
                label={mayRead(block.label) ? block.label : `Block ${block.no}`}
                title={block.title && mayRead(block.title) ? block.title : null}
                isOnScreen={block.id === onScreen}
                isDone={isDone(block.id)}
                onClick={() => onpick(block.no, lessonTrackOfTier(chosen.level))}
              />
            </li>
          ))}
        </ol>
      )}
    </div>
  );
}

interface BlockButtonProps {
  block: ScreenBlock;
  label: string;
  title: string | null;
  isOnScreen: boolean;
  isDone: boolean;
  onClick: () => void;
}

/**
 * The label and title arrive already checked: in place of a refused label the caller sends the
 * block's number, in place of a refused title null.
 */
function BlockButton({ block, label, title, isOnScreen, isDone, onClick }: BlockButtonProps) {
  return (
    <button
      type="button"
      class={styles.block}
      aria-current={isOnScreen ? 'step' : undefined}
      data-testid="block-picker-block"
      data-block={block.no}
      data-done={isDone}
      onClick={onClick}
    >
      <span class={styles.clock}>{block.clock && `≈ ${block.clock}`}</span>
      <b>{label}</b>
      {title && <span>{title}</span>}
      {isDone && <Icon name="check" label="Done" />}
      {block.whole && <StatusPill>Everyone</StatusPill>}
      {isOnScreen && <StatusPill tone="good">On screen now</StatusPill>}
    </button>
  );
}

function classesWithBlocks({ teams, config, plan }: BlockPickerProps) {
  const classes = planClasses(teams);
  // The menu names blocks, never lessons.
  const timelines = classTimelines(plan, everySlot(null), { classes, blockTypes: config });
  // A class without a timeline is treated as having an empty one.
  return classes.map(planClass => ({
    ...planClass,
    blocks: screenBlocksOf(plan, timelines.get(planClass.key) ?? []),
  }));
}
