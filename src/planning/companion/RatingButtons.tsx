/*
 * Gives a score in one of two ways. A tap calls onRate at once without marks. A hold or a right
 * click opens the tag menu, where marks are collected, and closing it sends the rating with them.
 * Both ways end in rate, which remembers the marks of a failed save for the next time the menu
 * opens. The context says whose marks they are and must differ between children, unless the caller
 * gives the component a key.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { TagMenu, type TagMenuAction } from '../../assessment/runs/grid/TagMenu.tsx';
import { tagMenuColumns } from '../../assessment/runs/grid/tag-menu-columns.ts';
import { useLongPress } from '../../assessment/runs/grid/use-long-press.ts';
import { READING_TAGS } from '../../content/assessment/reading-tags.ts';
import { RATING_LABELS } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { INDEPENDENCE_LEVELS, type IndependenceLevel } from '../../rules/model/club-constants.ts';
import styles from './RatingButtons.module.css';

export interface RatingButtonsProps {
  /** Whose score it is, or for which question. */
  context: string;
  /**
   * Stops taps and new menus; a menu that is already open stays and can still save.
   */
  disabled?: boolean;
  /** Gives false when the score was not saved. */
  onRate: (rating: IndependenceLevel, tags: readonly string[]) => Promise<boolean>;
  /** The tag menu was closed without a tag. */
  onNothingSaved: () => void;
}

const SYMBOLS: Readonly<Record<IndependenceLevel, string>> = {
  INDEPENDENT: '✓',
  WITH_PROMPT: '½',
  NEEDS_SUPPORT: '✗',
};

/**
 * Made once, as the tags are the same for all buttons.
 */
const COLUMNS = tagMenuColumns(READING_TAGS);

/** A tap gives the rating; a hold first asks for accent or error marks. */
export function RatingButtons({
  context,
  disabled = false,
  onRate,
  onNothingSaved,
}: RatingButtonsProps) {
  // Null while the menu is closed; otherwise the rating that was held and the marks so far.
  const menu = useSignal<{ rating: IndependenceLevel; tags: readonly string[] } | null>(null);
  // A save that fails keeps its marks for the next hold.
  const unsaved = useRef({ context, tags: [] as readonly string[] });
  const openMenu = (index: number) => {
    // Marks left from another context are not offered.
    const tags = unsaved.current.context === context ? unsaved.current.tags : [];
    // A hold on a touch screen can also raise a context menu event. The first opening wins, so a
    // second call does not reset marks already chosen.
    if (!disabled) menu.value ??= { rating: INDEPENDENCE_LEVELS[index]!, tags };
  };
  // Null means that there is nothing to hold here, as when the buttons are disabled.
  const press = useLongPress(target => (disabled ? null : indexOfButton(target)), openMenu);

  function mark(action: TagMenuAction) {
    if (!menu.value) return;
    const { rating, tags } = menu.value;
    if (action.kind === 'clear') menu.value = { rating, tags: [] };
    // Actions without a tag end here, also "clear", which has just emptied the marks.
    if (!('tag' in action)) return;
    // If filtering made the list shorter, the mark was on and is now taken off; otherwise it is
    // added at the end. With E-bd and A-th on, A-th leaves E-bd.
    const others = tags.filter(tag => tag !== action.tag);
    menu.value = { rating, tags: others.length < tags.length ? others : [...tags, action.tag] };
  }

  async function rate(rating: IndependenceLevel, tags: readonly string[]) {
    // Set once the save has been answered: emptied on success, kept on failure. A plain tap has no
    // marks, so afterwards none are remembered either way.
    unsaved.current = { context, tags: (await onRate(rating, tags)) ? [] : tags };
  }

  function closeMenu() {
    if (!menu.value) return;
    const { rating, tags } = menu.value;
    // Closed before the save starts, so a second call to close finds no menu and can't save twice.
    menu.value = null;
    if (tags.length > 0) void rate(rating, tags);
    else onNothingSaved();
  }

  return (
    <div>
      <fieldset aria-label={`Score for ${context}`} class={styles.ratings} disabled={disabled}>
        {INDEPENDENCE_LEVELS.map((rating, index) => (
          <button
            key={rating}
            type="button"
            class={styles.rating}
            data-testid="rating"
            data-rating={rating}
            data-index={index}
            onPointerDown={press.down}
            onPointerMove={press.move}
            onPointerUp={press.cancel}
            onPointerCancel={press.cancel}
            onPointerLeave={press.cancel}
            onContextMenu={event => {
              // Returns before the default is prevented, so disabled buttons leave the browser's
              // own menu alone.
              if (disabled) return;
              event.preventDefault();
              openMenu(index);
            }}
            onClick={event => {
              // Letting go after a hold also clicks. Without this check that click would save the
              // rating at once, without its marks.
              if (!press.swallowClick(event) && !menu.value) void rate(rating, []);
            }}
          >
            <span aria-hidden="true">{SYMBOLS[rating]}</span> {RATING_LABELS[rating]}
          </button>
        ))}
      </fieldset>
      <p class={styles.hint}>Hold a button to add accent or error marks.</p>
      {menu.value && (
        <TagMenu
          token={`${context} · ${RATING_LABELS[menu.value.rating]}`}
          columns={COLUMNS}
          hesitation={false}
          closeLabel="Save"
          pressed={tag => menu.value?.tags.includes(tag) ?? false}
          onAction={mark}
          onClose={closeMenu}
        />
      )}
    </div>
  );
}

function indexOfButton(target: EventTarget | null): number | null {
  // The press may land on the symbol inside the button, so the search goes up to the button
  // itself.
  const button = target instanceof Element ? target.closest('button') : null;
  // Tests the element and not the number, so the first button gives 0 and a press outside a button
  // gives null.
  return button && Number(button.dataset.index);
}
