/*
 * Assembles the opened details of one block for one class. It first puts the plan's blocks under
 * the club's block types, then derives from the typed block the cues of the row's leader, the keys
 * that work in it and whether assessment can start. These results go down to the lesson panel, the
 * card editor and the how-to section, some of which render nothing when the block is not their
 * kind.
 */
import { isAssessmentBlock } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { gameKindOf } from '../../../rules/course/games/club-game/club-game-board.ts';
import { BLOCK_MATERIAL_LABELS } from '../../../rules/course/plan/block-types/block-names.ts';
import { applyBlockTypes } from '../../../rules/course/plan/block-types/block-type-effects.ts';
import { isOnlyCard } from '../../../rules/course/plan/block-types/typed-block-screen.ts';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import { everySlot } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { blockCueCards } from '../../../rules/course/run/adult-cue-cards.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import {
  BLOCK_CONTROLS,
  gameControls,
  withoutStars,
} from '../../../rules/planning/block-controls.ts';
import { cuesOfBlock } from '../../../rules/planning/builder/cues-of-block.ts';
import { gameChoice } from '../../../rules/planning/builder/game-choice.ts';
import { resolveGameType } from '../../../rules/planning/game-types.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { BlockRowProps, ClassView } from '../class-view.ts';
import { DoneButton } from '../rows/RowButtons.tsx';
import { BlockHowTo } from './BlockHowTo.tsx';
import { CardEditor } from './CardEditor.tsx';
import styles from './RowDetails.module.css';
import { RowLessonPanel } from './RowLessonPanel.tsx';

/** Everything that an adult needs to prepare one block. */
export function RowDetails({ view, row }: BlockRowProps) {
  const { planner, day, plan, cls, stories } = view;
  // The whole list is converted, not just this block, because the lesson panel also looks at
  // neighbouring blocks.
  const blocks = applyBlockTypes(day.config, plan.blocks);
  // Rows passed here are block rows, which is what allows the first assertion. The block is picked
  // by position from the typed list, and the block prop is left unread, so what follows sees the
  // typed version.
  const block = blocks[row.block_index!]!;
  const { instance_id } = block;
  // A template has no lesson: its cues are those of this week.
  const example = day.session ? null : day.week.lessons.WHOLE;
  // Only the shared slot is filled; the slots of single classes stay null.
  const ofExample = { ...everySlot(null), WHOLE: example };
  // Pairs the plan with the typed blocks, so the cue lookups see the same blocks as this
  // component.
  const planned = { ...plan, blocks };
  // A session's cues depend on its own lessons and on library books, hence packOf. A template goes
  // through the example week, where a missing result becomes an empty list.
  const cards = day.session
    ? cuesOfBlock(day, planned, block, stories.packOf)
    : (blockCueCards(ofExample, { ...planned, blockTypes: day.config }, instance_id)?.cards ?? []);
  // Keeps the cards of the seat that leads this row. If none matches, the children get an empty
  // list and fall back to their own sentences.
  const cues = cards.filter(card => card.seat === row.who);
  const game = block.block_type === 'learning_game' && gameChoice(day, block, row).played;
  // BINGO doubles as the default for blocks that are no game. A storytelling block has game false,
  // so kind is BINGO, its keys come from BLOCK_CONTROLS under its own type, and hasStars is true,
  // which leaves them unchanged.
  const kind = game ? gameKindOf(game) : 'BINGO';
  const allControls = kind === 'BINGO' ? BLOCK_CONTROLS[block.block_type] : gameControls(kind);
  const hasStars = !game || resolveGameType(day.config, game).stars;
  const controls = hasStars ? allControls : withoutStars(allControls);
  // Depends on the row being enabled, the block's type and the signed-in person's rights. The
  // alert also needs a sessionId, because its link carries it.
  const canAssess = row.enabled && isAssessmentBlock(block) && session.can('assessment.run');
  return (
    <div class={styles.details} data-testid="row-details">
      <div class={styles.head}>
        <h3>{BLOCK_MATERIAL_LABELS[block.block_type]}</h3>
        <DoneButton view={view} row={row} />
      </div>
      {planner.sessionId && canAssess && (
        <Alert
          actions={
            <LinkButton
              variant="primary"
              href={href('/assessment', { session: planner.sessionId, block: instance_id })}
            >
              Start assessment
            </LinkButton>
          }
        >
          One child at a time, away from the big screen.
        </Alert>
      )}
      {block.block_type === 'silent_signal' && <SharedWarmUp view={view} />}
      <RowLessonPanel view={view} row={row} block={block} blocks={blocks} cues={cues} />
      <CardEditor view={view} block={block} />
      <BlockHowTo
        controls={isOnlyCard(day.config, block) ? [] : controls}
        who={row.who}
        cues={cues}
        teachFrom={example && lessonCode(day.week.pack, cls.level, example.lesson_id)}
      />
    </div>
  );
}

function SharedWarmUp({ view: { summaries, cls } }: { view: ClassView }) {
  // filter returns a new array, so sorting it leaves the shared summaries untouched. The
  // comparison moves only this class: with A, B, C and C being this one, the order becomes C, A,
  // B, as the sort is stable.
  const withSounds = summaries
    .filter(({ sounds }) => sounds)
    .sort((a, b) => Number(b.cls.key === cls.key) - Number(a.cls.key === cls.key));
  if (withSounds.length === 0) return null;
  return (
    <section class={styles.part}>
      <h4>This warm-up is shared: the cards combine every class’s sounds</h4>
      <p>
        {withSounds.map((each, i) => (
          <span key={each.cls.key}>
            {i > 0 && ' · '}
            <span class={styles.sounds} data-own={each.cls.key === cls.key}>
              <b>{planClassName(each.cls)}:</b> {each.sounds}
            </span>
          </span>
        ))}
      </p>
    </section>
  );
}
