/*
 * Prints one question of the form with its answer, in the manner its kind asks for. `SheetItem`
 * writes the label and `Answer` picks the shape: options to circle, boxes to tick, ruled lines or
 * underlined text. An empty answer leaves the question open to be filled in by hand.
 */
import { Fragment } from 'preact';
import { formatDate, isCalendarDate } from '../../../base/dates.ts';
import {
  VRNH_PRINT_AGES,
  type VrnhItem,
  vrnhItemLabel,
} from '../../../rules/records/vrnh/form-layout.ts';
import { Icon } from '../../../ui/Icon.tsx';
import styles from './FormSheet.module.css';

interface SheetItemProps {
  item: VrnhItem;
  /** Empty for none. */
  answer: string;
}

export function SheetItem({ item, answer }: SheetItemProps) {
  return (
    <div class={styles.item} data-item={item.no}>
      <b>{vrnhItemLabel(item)}</b>
      <Answer item={item} answer={answer} />
    </div>
  );
}

function Answer({ item, answer }: SheetItemProps) {
  switch (item.kind) {
    case 'age': {
      // The set keeps an age that is already printed from appearing twice, and the filter drops an
      // empty answer. With 8 the list stays 3 to 13; with 14 it ends in 13, 14.
      const ages = [...new Set([...VRNH_PRINT_AGES, answer])].filter(Boolean);
      return (
        <>
          {' ( '}
          <Circled options={ages} answer={answer} between=", " />
          {' )'}
        </>
      );
    }
    case 'type':
      return (
        <>
          : <Circled options={item.options} answer={answer} between=" " />
        </>
      );
    case 'choice':
      return <Boxes item={item} answer={answer} />;
    case 'long':
      return <RuledLines text={answer} />;
    // A date that is not a valid calendar date prints as it was typed.
    default:
      return (
        <>
          {' '}
          <span class={styles.underlined}>
            {item.kind === 'date' && isCalendarDate(answer) ? formatDate(answer) : answer}
          </span>
        </>
      );
  }
}

/**
 * `undefined` leaves the attribute out, where `false` would be written as text and still match
 * `[data-circled]`.
 */
function Circled(props: { options: readonly string[]; answer: string; between: string }) {
  const { options, answer, between } = props;
  return (
    <>
      {options.map((option, index) => (
        <Fragment key={option}>
          {index > 0 && between}
          <span class={styles.option} data-circled={option === answer || undefined}>
            {option}
          </span>
        </Fragment>
      ))}
    </>
  );
}

/**
 * Here `data-checked` is written as true or false on each option, so a selector has to name the
 * value.
 */
function Boxes({ item, answer }: SheetItemProps) {
  return (
    <ul class={styles.boxes}>
      {item.options.map(option => (
        <li key={option} data-checked={option === answer}>
          <span class={styles.box}>
            {option === answer && <Icon name="check" label="Ticked" />}
          </span>
          {option}
        </li>
      ))}
    </ul>
  );
}

/** As many as a sheet holds; those below the text are hidden. */
const MOST_LINES = 45;

/**
 * The lines are drawn apart from the text, so their number does not depend on its length.
 */
export function RuledLines({ text }: { text: string }) {
  return (
    <div class={styles.ruled}>
      <div class={styles.rules}>
        {Array.from({ length: MOST_LINES }, (_, line) => (
          <span key={line} />
        ))}
      </div>
      <p>{text}</p>
    </div>
  );
}
