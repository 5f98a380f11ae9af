/*
 * Gives a block of a club-made type its control: a button that asks for the book picker, or a
 * select for the lesson. The book path changes nothing itself but hands a request to the parent,
 * while the lesson path writes straight to the plan through the planner. The lesson options and
 * the book button are exported so that other cells show the same choices and look.
 */
import type { ComponentChildren } from 'preact';
import {
  type BlockType,
  MAIN_FIELD,
} from '../../../rules/course/plan/block-types/block-type-record.ts';
import { blockSettingValue } from '../../../rules/course/plan/block-types/block-types.ts';
import { isLessonRef } from '../../../rules/course/plan/lessons/is-lesson-ref.ts';
import { setBlockValue } from '../../../rules/course/plan/plan-edits.ts';
import { fieldBook } from '../../../rules/course/story/story-sequence.ts';
import type { ClubTier } from '../../../rules/model/tiers.ts';
import type { BookRequest } from '../../../rules/planning/builder/book-choice.ts';
import {
  lessonCodeOf,
  lessonOptions,
  lessonRefOfCode,
} from '../../../rules/planning/builder/lesson-choices.ts';
import { classNames } from '../../../ui/class-names.ts';
import fieldStyles from '../../../ui/fields/Field.module.css';
import type { BlockRowProps } from '../class-view.ts';
import { GroupedSelect } from '../GroupedSelect.tsx';
import styles from './PlanRow.module.css';

interface BlockFieldInputProps extends BlockRowProps {
  type: BlockType;
  onBook: (request: BookRequest) => void;
}

/**
 * A select value of its own, because the empty string is already taken by "No lesson".
 */
const FOLLOW = 'follow';

/** The lesson or the book of a block whose type the club made. */
export function BlockFieldInput({ view, row, block, type, onBook }: BlockFieldInputProps) {
  const { planner, day, cls, stories } = view;
  const { instance_id } = block;
  const label = `${type.main.label} for ${row.label}`;
  if (type.main.kind === 'BOOK') {
    // Only a library book has a title to show here; with anything else, or nothing picked, the
    // button says that the book comes from the lesson.
    const picked = fieldBook(day.config, block);
    const title =
      picked?.src === 'LIBRARY' ? stories.titleOf(picked.story_id) : 'Book from the lesson';
    return (
      <BookButton
        label={`${label}: ${title}`}
        title={title}
        onClick={() => onBook({ instance_id, mode: 'FOLLOW', picked })}
      />
    );
  }
  // Three cases meet here: a lesson reference shows its code, null goes through lessonCodeOf as
  // well, and any other value shows as following the session's lesson.
  const value = blockSettingValue(type, block, MAIN_FIELD);
  const choose = (code: string) => {
    // Following is stored as undefined, which is not the same as no lesson: that choice has the
    // empty code and goes through lessonRefOfCode.
    const lesson = code === FOLLOW ? undefined : lessonRefOfCode(code);
    // The block is named by its id and the planner supplies its index, so the edit does not depend
    // on the position this row was drawn at.
    planner.changeBlock(instance_id, (plan, at) =>
      setBlockValue(plan, at, MAIN_FIELD, lesson, type),
    );
  };
  return (
    <GroupedSelect
      aria-label={label}
      value={value === null || isLessonRef(value) ? lessonCodeOf(value, cls.level) : FOLLOW}
      onValue={choose}
    >
      <option value={FOLLOW}>This session’s lesson</option>
      <LessonOptions level={cls.level} />
    </GroupedSelect>
  );
}

/**
 * Returns bare options without a select, so the caller can put its own choices in front, as the
 * follow option above does.
 */
export function LessonOptions({ level }: { level: ClubTier }) {
  return (
    <>
      <option value="">No lesson</option>
      {lessonOptions(level).map(({ label, codes }) => (
        <optgroup key={label} label={label}>
          {codes.map(code => (
            <option key={code} value={code}>
              {code}
            </option>
          ))}
        </optgroup>
      ))}
    </>
  );
}

interface BookButtonProps {
  label: string;
  title: string;
  onClick: () => void;
  /** What stands before the title. */
  children?: ComponentChildren;
}

/**
 * The visible title may be cut short by styling or lack context, so the full label for screen
 * readers comes in separately from the caller.
 */
export function BookButton({ label, title, onClick, children }: BookButtonProps) {
  return (
    <button
      type="button"
      class={classNames(fieldStyles.control, styles.book)}
      aria-label={label}
      aria-haspopup="dialog"
      title={title}
      data-testid="row-book"
      onClick={onClick}
    >
      {children} <span class={styles.bookTitle}>{title}</span>▾
    </button>
  );
}
