/*
 * Draws a search input whose text belongs to the owner, with a button to clear it while there is
 * any. Typing goes through `type`, which may first scroll the box to the top and then reports the
 * text.
 */
import { useRef } from 'preact/hooks';
import { isTouchDevice } from '../../base/touch-device.ts';
import { IconButton } from '../buttons/IconButton.tsx';
import { classNames } from '../class-names.ts';
import { Icon } from '../Icon.tsx';
import { type NativeInputProps, useChange } from './Field.tsx';
import { putKeyboardAway } from './put-keyboard-away.ts';
import styles from './SearchBox.module.css';

interface SearchBoxProps extends Omit<NativeInputProps, 'ref'> {
  /** What is searched, such as "Search children": shown in the empty box. */
  label: string;
  value: string;
  onValue: (value: string) => void;
  class?: string;
}

export function SearchBox({ label, value, onValue, class: extra, ...rest }: SearchBoxProps) {
  const change = useChange(onValue);
  // `value` is still the text from before this input, so only the first letter in an empty box
  // scrolls the page.
  const type = (field: HTMLInputElement) => {
    // What is found stands below, where a phone has its keyboard.
    if (value === '' && isTouchDevice()) field.scrollIntoView({ block: 'start' });
    change(field.value);
  };
  const input = useRef<HTMLInputElement>(null);
  const clear = () => {
    onValue('');
    // The pressed button goes away with the text, and the focus would be lost with it.
    input.current?.focus();
  };
  return (
    <div role="search" class={classNames(styles.box, extra)}>
      <Icon name="search" />
      <input
        placeholder={label}
        autocomplete="off"
        spellcheck={false}
        enterKeyHint="search"
        {...rest}
        ref={input}
        type="search"
        aria-label={label}
        value={value}
        class={styles.input}
        onInput={event => type(event.currentTarget)}
        onKeyDown={putKeyboardAway}
      />
      {value && <IconButton icon="close" label="Clear search" onClick={clear} />}
    </div>
  );
}
