/*
 * Prints the classes with their children's names for the script cards, and the note that goes with
 * them at the foot of the card.
 */
import { Fragment } from 'preact';
import { formatDate, localDate } from '../../base/dates.ts';
import { type ClassLine, LEVELS_BY_SHAPE } from '../../rules/print/class-lines.ts';
import styles from './ScriptSheet.module.css';

export function ClassLines({ classes }: { classes: readonly ClassLine[] }) {
  // Splits after each comma and keeps the comma with the name: “Ada, Uche” becomes “Ada,” and
  // “Uche”. The space is lost in the split and put back before each name.
  return classes.map(({ name, children }) => (
    <p key={name} data-testid="script-class">
      <b>{name}:</b>
      {children.split(/(?<=,) /).map((child, index) => (
        <Fragment key={index}>
          {' '}
          <span class={styles.child}>{child}</span>
        </Fragment>
      ))}
    </p>
  ));
}

/** What the foot of a card adds about its `ClassLines`. */
export function classesNote(classes: readonly ClassLine[]): string {
  // No classes, no note. Otherwise the text begins with a space, so it can follow other text
  // directly.
  if (classes.length === 0) return '';
  const today = formatDate(localDate());
  return ` ${LEVELS_BY_SHAPE}. Classes as of ${today}: the laptop knows who has moved since.`;
}
