/*
 * Picks and draws the one control that sets a block's main value, chosen by the kind of its type:
 * a select, a text field, a lesson list or a book button. Choices and texts share one path for
 * storing, lessons are written through the planner, and books go to the parent as a request for
 * the picker. Where no control fits, the cell shows a short text or nothing at all.
 */
import type { ComponentChildren } from 'preact';
import { gameTypeLabel } from '../../../rules/course/games/club-game/game-names.ts';
import { TYPED_BLOCK } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { BlockType } from '../../../rules/course/plan/block-types/block-type-record.ts';
import { blockTypeOf } from '../../../rules/course/plan/block-types/block-types.ts';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import { storyName } from '../../../rules/course/story/story-sequence.ts';
import { type BookRequest, chosenBook } from '../../../rules/planning/builder/book-choice.ts';
import { gameChoice } from '../../../rules/planning/builder/game-choice.ts';
import {
  chooseLesson,
  lessonCodeOf,
  lessonRefOfCode,
} from '../../../rules/planning/builder/lesson-choices.ts';
import {
  MAIN_TEXT_MAX,
  mainCellCaption,
  mainCellValue,
  setMainCellValue,
} from '../../../rules/planning/builder/main-cell.ts';
import type { PlanDay } from '../../../rules/planning/builder/plan-day.ts';
import { resolveGameType } from '../../../rules/planning/game-types.ts';
import fieldStyles from '../../../ui/fields/Field.module.css';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import type { BlockRowProps } from '../class-view.ts';
import { GroupedSelect } from '../GroupedSelect.tsx';
import { useTypedText } from '../use-typed-text.ts';
import { BlockFieldInput, BookButton, LessonOptions } from './BlockFieldInput.tsx';
import styles from './PlanRow.module.css';

const StoryCover = lazyPart(
  async () => (await import('../../../ui/stories/StoryCover.tsx')).StoryCover,
);

interface MainCellProps extends BlockRowProps {
  onBook: (request: BookRequest) => void;
}

interface ControlProps extends MainCellProps {
  type: BlockType;
}

/** The setting that matters most for a block: its lesson, book, cards, game or title. */
export function MainCell(props: MainCellProps) {
  const { view, row, block } = props;
  const type = blockTypeOf(view.day.config, block);
  // Null means that this block has nothing to set here, and the branch below decides what stands
  // in its place.
  const control = controlOf({ ...props, type });
  if (!control) {
    // A missing book control leaves the cell empty. A missing lesson control does too, unless
    // there is a session and the row is for the whole club: then a dash is shown. Kinds other than
    // these two show a text in any case.
    const isSilent = type.main.kind === 'BOOK' || type.main.kind === 'LESSON';
    if (isSilent && !(type.main.kind === 'LESSON' && view.day.session && row.whole)) return null;
    const words = block.block_type === 'tiered_qa' ? 'From the picture book' : '—';
    return <p class={styles.place}>{words}</p>;
  }
  // The caption is one string with parts divided by dots: "A · B · C" becomes A, followed by a
  // separate span with "· B · C".
  const [caption, ...note] = mainCellCaption(type, block, row).split(' · ');
  return (
    <div class={styles.cell}>
      <span class={styles.caption}>
        {caption} {note.length > 0 && <span>· {note.join(' · ')}</span>}
      </span>
      {control}
    </div>
  );
}

/**
 * The order of the tests matters. Choices and texts need no session, and club-made types have
 * their own input that works without one, so these are settled before the test for a session and a
 * lesson. What remains is a built-in lesson or book.
 */
function controlOf(props: ControlProps): ComponentChildren {
  const { view, row, block, type } = props;
  const { kind } = type.main;
  if (kind === 'CHOICE') return <ChoiceSelect {...props} />;
  if (kind === 'TEXT') return <TitleField {...props} />;
  if (kind === 'NONE') return null;
  if (block.block_type === TYPED_BLOCK) return <BlockFieldInput {...props} />;
  // Only undefined counts as a row without a lesson setting; null would still get its control.
  if (!view.day.session || row.lesson === undefined) return null;
  return kind === 'LESSON' ? <LessonSelect {...props} /> : <StoryButton {...props} />;
}

function LessonSelect({ view: { planner, cls, day }, row, block, type }: ControlProps) {
  // Says in the label whom the change reaches, because a lesson set on a whole row applies to
  // every class.
  const forWhom = row.whole ? ' (every class)' : `, ${planClassName(cls)}`;
  return (
    <GroupedSelect
      aria-label={`${type.main.label} for ${row.label}${forWhom}`}
      data-testid="row-lesson"
      value={lessonCodeOf(row.lesson, cls.level)}
      onValue={code =>
        planner.change(plan => chooseLesson(plan, block, cls, lessonRefOfCode(code), day))
      }
    >
      <LessonOptions level={cls.level} />
    </GroupedSelect>
  );
}

function StoryButton({ view: { day, stories }, row, block, type, onBook }: ControlProps) {
  // There are three outcomes: a library book with its title and perhaps a cover, a lesson's story
  // with its code, or nothing picked, shown as "No lesson".
  const picked = chosenBook(block, row, day.season.pack);
  const entry = picked?.src === 'LIBRARY' && stories.entryOf(picked.story_id);
  let code = '';
  let title = picked?.src === 'LIBRARY' ? stories.titleOf(picked.story_id) : 'No lesson';
  if (picked?.src === 'LESSON') {
    const { pack, lesson } = picked.lesson;
    code = storyName(pack, lesson);
    // Replaces the "No lesson" set above. If the lesson can't be found the title is empty, and the
    // code alone stands for the story; the trim in the label removes the space left over.
    title = day.options.lessonOf(pack, lesson)?.tiered_qa.story_title ?? '';
  }
  return (
    <BookButton
      label={`${type.main.label} for ${row.label}: ${`${code} ${title}`.trim()}`}
      title={title}
      onClick={() => onBook({ instance_id: block.instance_id, mode: 'LESSON', picked })}
    >
      {entry && <StoryCover head={entry} small />}
      {code && <b>{code}</b>}
    </BookButton>
  );
}

function ChoiceSelect(props: ControlProps) {
  const { view, row, block, type } = props;
  const value = mainCellValue(type, block);
  // Games are worked out from the day and the row, while other choices use the type's fixed list,
  // where the stored value is also the text shown. A type without options gives an empty list.
  const options =
    type.main.app === 'game'
      ? gameOptions(props)
      : (type.main.options ?? []).map(option => ({ value: option, label: option }));
  return (
    <GroupedSelect
      aria-label={`${type.main.label} for ${row.label}`}
      data-testid="row-choice"
      value={value}
      onValue={text => storeMainValue({ view, block, type }, text)}
    >
      {options.map(option => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      ))}
    </GroupedSelect>
  );
}

/**
 * Builds the list in a fixed order: the lesson's own game under the empty value, the games on
 * offer, then a picked game that is not among them. Without that last entry the select would have
 * no option for its current value.
 */
function gameOptions({ view: { day }, row, block }: ControlProps) {
  const { own, games, played } = gameChoice(day, block, row);
  const picked = block.content?.game;
  const nameOf = (id: string) => gameNameIn(day.config, id);
  // Filled only when the game played differs from the one picked, and shown only on the extra last
  // entry. If A is picked but not on offer and B is played, it reads "A (today: B)".
  const today = played && played !== picked ? ` (today: ${nameOf(played)})` : '';
  return [
    { value: '', label: `This lesson’s${own ? ` (${nameOf(own)})` : ''}` },
    ...games.map(id => ({ value: id, label: nameOf(id) })),
    // Picked for another lesson, or in a template of another season.
    ...(picked && !games.includes(picked)
      ? [{ value: picked, label: nameOf(picked) + today }]
      : []),
  ];
}

/** The club's own name for the game, if it has given it one. */
function gameNameIn(config: PlanDay['config'], id: string): string {
  // Resolving without a config gives the standard name to compare with. If both are the same the
  // club has not renamed the game, and the usual label is used instead.
  const { name } = resolveGameType(config, id);
  return name === resolveGameType(null, id).name ? gameTypeLabel(id) : name;
}

function TitleField(props: ControlProps) {
  const { row, block, type } = props;
  // The hook's own onValue is taken out because it expects a text and not an event; the remaining
  // props go onto the input as they are.
  const { onValue, ...field } = useTypedText(mainCellValue(type, block), text =>
    storeMainValue(props, text),
  );
  return (
    <input
      {...field}
      class={fieldStyles.control}
      maxLength={MAIN_TEXT_MAX}
      autocomplete="off"
      aria-label={`${type.main.label} for ${row.label}`}
      placeholder={type.main.app === 'card_title' ? 'Card title' : type.main.label}
      data-testid="row-text"
      onInput={event => onValue(event.currentTarget.value)}
    />
  );
}

/**
 * Shared by the select and the text field, which is why it asks for just the three props it uses.
 */
function storeMainValue(
  { view, block, type }: Pick<ControlProps, 'view' | 'block' | 'type'>,
  text: string,
): void {
  // The index comes from the planner at the time of the edit, found by the block's id, so a row
  // that has moved since it was drawn still changes the right block.
  view.planner.changeBlock(block.instance_id, (plan, at) => setMainCellValue(plan, at, type, text));
}
