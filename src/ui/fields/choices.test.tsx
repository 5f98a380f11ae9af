/*
 * Tries the controls that choose among values or count, in a real browser: radio groups, selects,
 * number fields, tabs and chips. Small owners hold the state where a test follows a change; where
 * a choice must be refused, or only the look counts, `onValue` does nothing and the value stays
 * fixed.
 */
import { useState } from 'preact/hooks';
import { expect, onTestFinished, test } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { Tabs } from '../layout/Tabs.tsx';
import { NumberField } from './NumberField.tsx';
import { RadioGroup } from './RadioGroup.tsx';
import { SelectField } from './SelectField.tsx';
import { ToggleChip } from './ToggleChip.tsx';

const DAYS = [
  { value: 'FRI', label: 'Friday', testid: 'friday' },
  { value: 'SAT', label: 'Saturday', testid: 'saturday' },
] as const;

/**
 * `'FRI' | 'SAT'`, read off the list, so a new day needs no second entry here.
 */
type Day = (typeof DAYS)[number]['value'];

test.each([false, true])(
  'one of the choices is taken by its words or its mark (segments: %s)',
  async segments => {
    function Choice() {
      const [day, setDay] = useState<Day | null>(null);
      return (
        <RadioGroup label="Day" value={day} onValue={setDay} options={DAYS} segments={segments} />
      );
    }
    mount(<Choice />);
    await page.getByText('Saturday').click();
    await expect.element(page.getByLabelText('Saturday')).toBeChecked();
    // The test id sits on the radio input itself, so this presses the mark and not the words.
    await page.getByTestId('friday').click();
    await expect.element(page.getByLabelText('Friday')).toBeChecked();
    await expect.element(page.getByLabelText('Saturday')).not.toBeChecked();
  },
);

test('a choice that the owner refuses is not shown as taken', async () => {
  mount(
    <>
      <RadioGroup label="Day" value="FRI" onValue={() => {}} options={DAYS} />
      <SelectField label="Club day" value="FRI" onValue={() => {}} options={DAYS} />
    </>,
  );
  // The browser checks Saturday by itself, and the owner's unchanged value brings no render of its
  // own to undo that.
  await page.getByLabelText('Saturday').click();
  await page.getByLabelText('Club day').selectOptions('SAT');
  await expect.element(page.getByLabelText('Friday')).toBeChecked();
  await expect.element(page.getByLabelText('Club day')).toHaveValue('FRI');
});

test('the keys of a number keep it between its ends, and an empty field is no number', async () => {
  function Minutes() {
    const [minutes, setMinutes] = useState<number | null>(9);
    return (
      <>
        <NumberField label="Minutes" value={minutes} onValue={setMinutes} min={1} max={10} />
        <output>{String(minutes)}</output>
      </>
    );
  }
  mount(<Minutes />);
  await page.getByRole('button', { name: 'One more' }).click();
  // The focus is still on the button. The first press went from 9 to 10; these two ask for 11 and
  // are held at 10, where the button is only `aria-disabled` and so can still be pressed.
  await userEvent.keyboard('{Enter}{Enter}');
  await expect.element(page.getByRole('status')).toHaveTextContent('10');
  await page.getByLabelText('Minutes').fill('');
  await expect.element(page.getByRole('status')).toHaveTextContent('null');
  // From an empty field the first step gives `min`, here 1, and not one more than it.
  await page.getByRole('button', { name: 'One more' }).click();
  await expect.element(page.getByLabelText('Minutes')).toHaveValue(1);
});

test('a number that was just typed stays while the mouse wheel scrolls on', async () => {
  function Seconds() {
    const [seconds, setSeconds] = useState<number | null>(null);
    return <NumberField label="Seconds" value={seconds} onValue={setSeconds} />;
  }
  mount(<Seconds />);
  const field = page.getByLabelText('Seconds');
  await field.click();
  await userEvent.keyboard('45');
  // Listens before the wheel turns, or the event could be over before anyone waits for it.
  const scrolled = new Promise(resolve => addEventListener('wheel', resolve, { once: true }));
  await userEvent.wheel(field, { delta: { y: 120 } });
  await scrolled;
  // One more frame gives the browser time to change the number, if it were going to.
  await new Promise(requestAnimationFrame);
  await expect.element(field).toHaveValue(45);
});

test('the arrow keys lead from tab to tab and round the end', async () => {
  function Days() {
    const [day, setDay] = useState<Day>('SAT');
    return (
      <Tabs label="Day" tabs={DAYS} value={day} onValue={setDay}>
        Plan for {day}
      </Tabs>
    );
  }
  mount(<Days />);
  await page.getByRole('tab', { name: 'Saturday' }).click();
  // Saturday is the last tab, so the next one is Friday at the start.
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByRole('tab', { name: 'Friday' })).toHaveFocus();
  await expect
    .element(page.getByRole('tabpanel', { name: 'Friday' }))
    .toHaveTextContent('Plan for FRI');
});

// With forced colors the browser puts its own palette in place of a page's backgrounds, so a
// choice marked by an ordinary background alone would no longer stand out.
test('in high contrast, too, what is chosen differs from what is not', async () => {
  const setForcedColors = async (value: 'active' | 'none') => {
    await cdp().send('Emulation.setEmulatedMedia', {
      features: [{ name: 'forced-colors', value }],
    });
  };
  // Registered before the colors are switched on, so a failing test does not leave them on for the
  // next.
  onTestFinished(() => setForcedColors('none'));
  await setForcedColors('active');
  mount(
    <>
      <RadioGroup label="Day" value="FRI" onValue={() => {}} options={DAYS} segments />
      <ToggleChip pressed={false} onValue={() => {}}>
        Home
      </ToggleChip>
      <ToggleChip pressed onValue={() => {}}>
        Here
      </ToggleChip>
    </>,
  );
  // Works because the segment's label and the chip's button hold their text directly: the element
  // found is the one with the background.
  const groundOf = (text: string) =>
    getComputedStyle(page.getByText(text, { exact: true }).element()).backgroundColor;
  // Polled until the styles have settled; the comparisons after it read only once.
  await expect.poll(() => groundOf('Here')).not.toBe(groundOf('Home'));
  expect(groundOf('Friday')).toBe(groundOf('Here'));
  expect(groundOf('Saturday')).not.toBe(groundOf('Friday'));
});
