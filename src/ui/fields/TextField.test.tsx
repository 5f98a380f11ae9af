/*
 * Tries the text field in a real browser: the letter keys beside it, its description, its text
 * area, an owner that filters the text, and short years in dates. Most tests mount `NameField`,
 * which keeps the text and repeats it in an output, so both the field and what its owner received
 * can be checked.
 */
import { useState } from 'preact/hooks';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { TextField, type TextFieldProps } from './TextField.tsx';

function NameField(props: Partial<TextFieldProps>) {
  // A given `value` is only the starting text; after that the state rules.
  const [value, setValue] = useState(props.value ?? '');
  return (
    <>
      <TextField label="Name" {...props} value={value} onValue={setValue} />
      <output>{value}</output>
    </>
  );
}

test('an Igbo letter goes in at the caret, and typing goes on behind it', async () => {
  mount(<NameField value="Chma" />);
  const input = page.getByLabelText('Name').element() as HTMLInputElement;
  input.focus();
  // Between `Ch` and `ma`. The key makes `Chịma` and must leave the caret at 3 and the focus in
  // the field, or the `o` would not land behind the new letter.
  input.setSelectionRange(2, 2);
  await page.getByRole('button', { name: 'ị' }).click();
  await userEvent.keyboard('o');
  await expect.element(page.getByRole('status')).toHaveTextContent('Chịoma');
});

test('the capital key counts for one letter', async () => {
  mount(<NameField />);
  await page.getByRole('button', { name: 'Capital letter' }).click();
  await page.getByRole('button', { name: 'Ọ' }).click();
  // Found by its small letter, so this also shows that the keys have gone back from capitals.
  await page.getByRole('button', { name: 'ọ' }).click();
  await expect.element(page.getByRole('status')).toHaveTextContent('Ọọ');
});

test('the letter keys stop at the longest text that the field takes', async () => {
  // The three letters already fill the field. Browsers hold `maxlength` against typing, not
  // against a text set by a script.
  mount(<NameField value="Ada" maxlength={3} />);
  await page.getByRole('button', { name: 'ọ' }).click();
  await expect.element(page.getByLabelText('Name')).toHaveValue('Ada');
});

test('a disabled field takes no letters', async () => {
  mount(<NameField value="Ada" disabled />);
  await expect.element(page.getByRole('button', { name: 'ọ' })).toBeDisabled();
});

test('hint and problem are read out with the field', async () => {
  mount(<NameField hint="As the family says it." error="Type a name." />);
  const input = page.getByLabelText('Name');
  await expect.element(input).toHaveAccessibleDescription('As the family says it. Type a name.');
  await expect.element(input).toBeInvalid();
});

test('a note has several lines and the same letter keys', async () => {
  mount(<NameField rows={3} />);
  await page.getByLabelText('Name').fill('one\ntwo ');
  await page.getByRole('button', { name: 'ụ' }).click();
  await expect.element(page.getByLabelText('Name')).toHaveValue('one\ntwo ụ');
});

test('what the owner does not take does not stay in the field', async () => {
  function CodeField() {
    const [code, setCode] = useState('12');
    return (
      <TextField label="Code" value={code} onValue={next => setCode(next.replace(/\D/g, ''))} />
    );
  }
  mount(<CodeField />);
  await page.getByLabelText('Code').click();
  // The `a` is cut out again, so the owner's state stays `12` and brings no new render; the `3`
  // then makes `123`.
  await userEvent.keyboard('a3');
  await expect.element(page.getByLabelText('Code')).toHaveValue('123');
});

// The first tab leads from the year to the button of the calendar.
test.each(['050526{Tab}{Tab}', '050526{Enter}', '05052026{Tab}{Tab}'])(
  'a date typed as %s is of this century',
  async keys => {
    mount(<NameField type="date" igbo={false} />);
    page.getByLabelText('Name').element().focus();
    // Day and month are both 05, so their order in the browser's language does not matter. A typed
    // 26 is read as `0026-05-05`, and leaving the field or Enter turns it into `2026-05-05`.
    await userEvent.keyboard(keys);
    await expect.element(page.getByRole('status')).toHaveTextContent('2026-05-05');
    await expect.element(page.getByLabelText('Name')).toHaveValue('2026-05-05');
  },
);
