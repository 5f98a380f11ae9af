import { isAssessmentBlock } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { firstLessonOfTaught } from '../../../rules/club/classes/empty-classes.ts';
import { textForClass } from '../../../rules/club/classes/one-table.ts';
import { namedByRound } from '../../../rules/club/run/children-to-test.ts';
import { CARD_TRACKS } from '../../../rules/course/cards/mission-cards.ts';
import { gameKindOf } from '../../../rules/course/games/club-game/club-game-board.ts';
import { BLOCK_MATERIAL_LABELS } from '../../../rules/course/plan/block-types/block-names.ts';
import { blocksForAdults } from '../../../rules/course/plan/block-types/type-tasks.ts';
import { isOnlyCard } from '../../../rules/course/plan/block-types/typed-block-screen.ts';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import { everySlot } from '../../../rules/course/plan/lessons/lessons-by-slot.ts';
import { type AdultCueCard, blockCueCards } from '../../../rules/course/run/adult-cue-cards.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import {
  BLOCK_CONTROLS,
  gameControls,
  withoutStars,
} from '../../../rules/planning/block-controls.ts';
import { lessonsOfWarmUp, rowLessons } from '../../../rules/planning/builder/class-row.ts';
import { gameChoice, lessonsWithGame } from '../../../rules/planning/builder/game-choice.ts';
import { cuesOfDay, leadingCues, rowCues } from '../../../rules/planning/builder/row-cues.ts';
import { resolveGameType } from '../../../rules/planning/game-types.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { BlockRowProps, ClassView } from '../class-view.ts';
import { DoneButton } from '../rows/RowButtons.tsx';
import { usePlannedDay } from '../use-planned-day.ts';
import { BlockHowTo } from './BlockHowTo.tsx';
import { CardEditor } from './CardEditor.tsx';
import styles from './RowDetails.module.css';
import { RowLessonPanel } from './RowLessonPanel.tsx';
import { toldCards } from './told-cards.ts';

/** Everything that an adult needs to prepare one block. */
export function RowDetails({ view, row }: BlockRowProps) {
  const { planner, day, plan, cls, stories } = view;
  const blocks = blocksForAdults(day.config, plan.blocks);
  const block = blocks[row.block_index!]!;
  const { instance_id } = block;
  // A template has no lesson: its cues are those of this week.
  const example = day.session ? null : day.week.lessons.WHOLE;
  const ofRow = () =>
    block.block_type === 'silent_signal' ? lessonsOfWarmUp(day) : rowLessons(day, block, row);
  const ofDay = row.whole ? ofRow() : day.lessons;
  const taught = day.session ? ofDay : { ...everySlot(null), WHOLE: example };
  const lessons = lessonsWithGame(day, taught, block);
  // Whoever leads an older class in the groups has the task of A3, also on a day for two.
  const isAtTable = row.half !== null;
  const staff_mode = isAtTable ? '3_ADULTS' : plan.staff_mode;
  const cued = { ...plan, blocks, staff_mode, blockTypes: day.config };
  const cards = blockCueCards(lessons, cued, instance_id)?.cards ?? [];
  const { empty } = day.options;
  const others = isAtTable && plan.staff_mode === '2_ADULTS' ? [...empty, ...CARD_TRACKS] : empty;
  const ofClass = cards.map(card => {
    if (card.source === 'PLAN') return card;
    const text = day.session ? namedByRound(card.text, day.config, day.session) : card.text;
    return { ...card, text: firstLessonOfTaught(textForClass(text, cls.level, others), empty) };
  });
  const records = planner.records.value;
  const teachers = records?.teachers;
  const adults = day.session &&
    teachers && {
      records: { teachers },
      session: day.session,
      timeline: { plan, staff_mode: plan.staff_mode },
    };
  // Nobody knows who is there where the adults can't be read.
  const club = usePlannedDay(planner.club, teachers ? records : null, planner.sessionId, plan);
  // On a day for two no phone has the task of A3, whom the rows at the tables ask for.
  const isOnPhones = !isAtTable || plan.staff_mode === '3_ADULTS';
  const areBooksUnread = stories.failure.value !== null;
  const told =
    (isOnPhones && club && toldCards(club, block, stories.packOf, areBooksUnread)) || ofClass;
  const cues = withTexts(rowCues(told, row, block, adults ?? null));
  const leading = leadingCues(cuesOfDay(told, adults ?? null), row.who);
  const game = block.block_type === 'learning_game' && gameChoice(day, block, row).played;
  const kind = game ? gameKindOf(game) : 'BINGO';
  const allControls = kind === 'BINGO' ? BLOCK_CONTROLS[block.block_type] : gameControls(kind);
  const hasStars = !game || resolveGameType(day.config, game).stars;
  const controls = hasStars ? allControls : withoutStars(allControls);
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
              data-testid="row-start-assessment"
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
        cues={row.whole ? withTexts(leading) : cues}
        teachFrom={example && lessonCode(day.week.pack, cls.level, example.lesson_id)}
      />
    </div>
  );
}

/** With a library book only one adult has a task. */
function withTexts(cues: readonly AdultCueCard[]) {
  return cues.filter(({ text, also }) => text || also);
}

function SharedWarmUp({ view: { summaries, cls } }: { view: ClassView }) {
  const withSounds = summaries
    .filter(({ sounds }) => sounds)
    .sort((a, b) => Number(b.cls.key === cls.key) - Number(a.cls.key === cls.key));
  if (withSounds.length === 0) return null;
  return (
    <section class={styles.part} data-testid="row-shared-warmup">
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
