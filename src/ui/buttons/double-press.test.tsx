/*
 * Checks which of two close presses counts, for clicks, taps, held keys and double clicks. Most
 * tests send made-up clicks whose time stamps are set by hand, so that the gaps are exact; the
 * others let the browser press for real. The module under test remembers the last press across
 * tests, so each made-up sequence starts either far ahead on a shared clock or after
 * forgetLastPress.
 */
import { useState } from 'preact/hooks';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { Dialog } from '../dialogs/Dialog.tsx';
import { InlineQuestion } from '../dialogs/InlineQuestion.tsx';
import { CheckboxField } from '../fields/CheckboxField.tsx';
import { NumberField } from '../fields/NumberField.tsx';
import { EVERY_PRESS_COUNTS, forgetLastPress, LEADS_ON, NEIGHBOURS_COUNT } from './double-press.ts';

const button = (name: string) => page.getByRole('button', { name, exact: true });

/**
 * The same clock that double-press.ts reads when it notes that an answer was drawn.
 */
const now = () => new Event('now').timeStamp;
/**
 * Shared by the tests of this file and only ever moved forward, so that a press left over from one
 * test cannot swallow the first press of the next.
 */
let clock = 0;

/** A click `after` milliseconds after the one before it. The first comes after all that is drawn meanwhile. */
function press(name: string, { after = 5000, ...init }: PointerEventInit & { after?: number }) {
  // With the usual 5000 ms the stamp lies ahead of real time. Noting the drawing then leaves
  // shownAt at the stamp itself, and a following press with 250 is judged as exactly 250 ms later.
  clock = Math.max(clock, now()) + after;
  pressAt(name, clock, init);
}

/**
 * A count of 1 marks a pointer's click; with 0 it would pass as a key and be let through
 * unchecked. An event's own timeStamp cannot be set through its constructor, so a property on the
 * object covers it.
 */
function pressAt(name: string, timeStamp: number, init: PointerEventInit = {}) {
  const click = new PointerEvent('click', { bubbles: true, cancelable: true, detail: 1, ...init });
  Object.defineProperty(click, 'timeStamp', { value: timeStamp });
  button(name).element().dispatchEvent(click);
}

// The system's count of 2 decides even at 480 ms, past the limit of 400. At 250 ms distance
// decides: 20 pixels lie within a finger's reach of 32, but beyond a mouse's 4. A tap after 600 ms
// is late enough, and a key is never held back.
test.each([
  ['a click that the system counts as the second', { detail: 2, after: 480 }, false],
  ['a quick click on the spot', { pointerType: 'mouse', after: 250 }, false],
  ['a quick tap beside the first', { pointerType: 'touch', after: 250, clientX: 20 }, false],
  ['a quick click after moving the mouse', { pointerType: 'mouse', after: 250, clientX: 20 }, true],
  ['a tap after a look', { pointerType: 'touch', after: 600 }, true],
  ['a key', { detail: 0, after: 100 }, true],
])('%s answers a question: %j → %s', (_, second, answers) => {
  const onConfirm = vi.fn();
  mount(
    <>
      <button type="button">Ask</button>
      <InlineQuestion label="Sure?" confirm="Yes" onConfirm={onConfirm} onClose={() => {}}>
        Sure?
      </InlineQuestion>
    </>,
  );
  press('Ask', {});
  press('Yes', second);
  expect(onConfirm).toHaveBeenCalledTimes(answers ? 1 : 0);
});

// The button 3 stands in a second place of the same kind. Its press is dropped in each row,
// because presses count on end only within one and the same place.
test.each([
  ['digits', EVERY_PRESS_COUNTS, '1 1 2'],
  ['words that a child reads', NEIGHBOURS_COUNT, '1 2'],
  ['anything else', {}, '1'],
])('quick presses on 1, 1, 2 and beside them, on %s', (_, place, taken) => {
  const pressed: string[] = [];
  mount(
    <>
      <div {...place}>
        {['1', '2'].map(name => (
          <button key={name} type="button" onClick={() => pressed.push(name)}>
            {name}
          </button>
        ))}
      </div>
      <div {...place}>
        <button type="button" onClick={() => pressed.push('elsewhere')}>
          3
        </button>
      </div>
    </>,
  );
  press('1', {});
  // On unmarked buttons the last press comes 450 ms after the first and is still dropped: a
  // dropped press becomes the new start for the 400 ms, so the gap that matters stays 150.
  for (const name of ['1', '2', '3']) press(name, { after: 150 });
  expect(pressed.join(' ')).toBe(taken);
});

// After 600 ms the answer is younger than the 1000 ms that such a place asks for, so the press is
// dropped. Another 500 ms later it is 1100 ms old and the dropped press more than 400 ms past, so
// this one counts.
test.each([
  ['again half a second later', [600], ['Words']],
  ['again and then after a look', [600, 500], ['Words', 'Letters']],
])('a slow phone’s “Words done”, pressed %s, ends these parts', (_, again, ended) => {
  const parts: string[] = [];
  mount(
    ['Words', 'Letters'].map(part => (
      <div key={part} {...LEADS_ON}>
        <button type="button" onClick={() => parts.push(part)}>
          {part} done
        </button>
      </div>
    )),
  );
  press('Words done', { pointerType: 'touch' });
  for (const after of again) press('Letters done', { pointerType: 'touch', after });
  expect(parts).toEqual(ended);
});

// Each gap is longer than its place's waiting time, 1100 against 1000 and 600 against 400. The
// second press is dropped only because the time runs from the drawing of the answer.
test.each([
  ['“Words done”', LEADS_ON, 1100],
  ['anything else', {}, 600],
])('a phone that hangs takes %s once, pressed twice before it answers', (_, place, after) => {
  const onClick = vi.fn();
  mount(
    <button type="button" {...place} onClick={onClick}>
      Done
    </button>,
  );
  // The made-up clock may have run ahead of real time. Measured against such a press, the stamps
  // below would look too early and the first would be dropped.
  forgetLastPress();
  // The browser hands both over when it has time again.
  const first = now() - 2000;
  // Handled now, this press sets shownAt to about first + 2000. The second one, stamped before
  // that, comes out as unread.
  pressAt('Done', first);
  pressAt('Done', first + after);
  expect(onClick).toHaveBeenCalledOnce();
});

// Places where every press counts don't wait for the drawing. The gap is thus the plain 500 ms
// between the stamps; measured from the drawing it would be about zero, and the digit would be
// lost.
test('a PIN that is asked for again on a slow phone has its first digit', () => {
  const typed: string[] = [];
  mount(
    ['first', 'again'].map(pad => (
      <div key={pad} {...EVERY_PRESS_COUNTS}>
        <button type="button" onClick={() => typed.push(pad)}>
          7 {pad}
        </button>
      </div>
    )),
  );
  forgetLastPress();
  const last = now() - 500;
  pressAt('7 first', last, { pointerType: 'touch' });
  pressAt('7 again', last + 500, { pointerType: 'touch' });
  expect(typed).toEqual(['first', 'again']);
});

// The key goes down three times without coming up, so the second and third are repeats, whose
// default action is prevented unless the place lets them count.
test('Enter that is held down presses once, but for steps that are meant to be quick', async () => {
  const pressed: string[] = [];
  function Blocks(place: object) {
    const [block, setBlock] = useState(1);
    const goOn = () => {
      pressed.push(`${block}`);
      setBlock(block + 1);
    };
    return (
      <button type="button" {...place} onClick={goOn}>
        Next
      </button>
    );
  }
  const held = async (place: object) => {
    // Both runs share the list.
    pressed.length = 0;
    const host = mount(<Blocks {...place} />);
    host.querySelector('button')!.focus();
    await userEvent.keyboard('{Enter>3/}');
    return pressed.join(' ');
  };
  expect(await held({})).toBe('1');
  expect(await held(EVERY_PRESS_COUNTS)).toBe('1 2 3');
});

// An input gets no repeats from Enter, even inside a place where every press counts. Only the
// first keydown can submit.
test('Enter that is held down in a field sends its form once, though the steps beside it repeat', async () => {
  const onSubmit = vi.fn((event: Event) => event.preventDefault());
  mount(
    <form onSubmit={onSubmit}>
      <NumberField label="Seconds" value={45} onValue={() => {}} />
      <button type="submit">Done</button>
    </form>,
  );
  await page.getByLabelText('Seconds').click();
  await userEvent.keyboard('{Enter>3/}');
  expect(onSubmit).toHaveBeenCalledOnce();
});

// Day lets quick presses count, but the first press was on Create, outside that place, so the
// click is dropped and its dblclick with it. Later both clicks fall on Day and count, so the
// dblclick passes.
test('a double click whose second half was dropped opens nothing either', () => {
  const onDblClick = vi.fn();
  mount(
    <>
      <button type="button">Create</button>
      <button type="button" {...EVERY_PRESS_COUNTS} onDblClick={onDblClick}>
        Day
      </button>
    </>,
  );
  const doubleClick = () =>
    button('Day')
      .element()
      .dispatchEvent(new MouseEvent('dblclick', { bubbles: true }));
  press('Create', {});
  press('Day', { after: 150 });
  doubleClick();
  expect(onDblClick).not.toHaveBeenCalled();
  press('Day', {});
  press('Day', { after: 150 });
  doubleClick();
  expect(onDblClick).toHaveBeenCalledOnce();
});

test('a double click neither takes two steps on one button nor reaches the page behind a dialog', async () => {
  const behind = vi.fn();
  // The button behind fills the window. When step 3 takes the dialog away, a second click at any
  // spot would land on it.
  function Steps() {
    const [step, setStep] = useState(1);
    return (
      <>
        <button
          type="button"
          style={{ position: 'fixed', inset: 0, width: '100%', height: '100%' }}
          onClick={behind}
        >
          Behind
        </button>
        {step < 3 && (
          <Dialog title="Steps" onClose={() => {}}>
            <button type="button" onClick={() => setStep(step + 1)}>
              Step {step}
            </button>
          </Dialog>
        )}
      </>
    );
  }
  mount(<Steps />);
  await button('Step 1').dblClick();
  await expect.element(button('Step 2')).toBeVisible();
  // Aims near the corner instead of the middle: mouse clicks more than 4 pixels apart are separate
  // presses, so this one may go on to step 3.
  await button('Step 2').dblClick({ position: { x: 10, y: 10 } });
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(behind).not.toHaveBeenCalled();
});

// The browser sends a second click from the label to its box at once. Dropping it as a second half
// would undo the tick.
test('a label in a dialog still ticks its box', async () => {
  const onValue = vi.fn();
  mount(
    <Dialog title="Consent" onClose={() => {}}>
      <CheckboxField label="Signed" checked={false} onValue={onValue} />
    </Dialog>,
  );
  await page.getByText('Signed').click();
  expect(onValue).toHaveBeenCalledExactlyOnceWith(true);
});
