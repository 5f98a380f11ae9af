/*
 * Runs the four control panels in a real browser page against a lesson screen from the testing
 * helpers. A press goes through send to that screen, whose new status is put in a signal and
 * redraws the panels, so a test can follow the whole circle from button to caption. Some tests
 * change the screen directly and then have to set status.value themselves. Others look at the list
 * of sent commands, or at screen.state.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import { aLessonScreen, lessonContent } from '../../testing/course/lesson-screen.ts';
import { mount } from '../../testing/mount.tsx';
import { GameControls } from './GameControls.tsx';
import { RestControls } from './RestControls.tsx';
import { StationControls } from './StationControls.tsx';
import { TierControls } from './TierControls.tsx';

/**
 * The exact match matters for short names: '2' must not also find a longer caption with a 2 in it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

/** All four panels. With a screen, it takes their commands and answers with its status. */
function openControls(screen: ReturnType<typeof aLessonScreen> | null, disabled = false) {
  // Filled on each send, with or without a screen, in the order of the presses.
  const sent: LessonCommand[] = [];
  const status = signal<LessonStatus | null>(screen?.status ?? null);
  const send = (command: LessonCommand) => {
    sent.push(command);
    // Without a screen the status stays null, as it is before the first status comes.
    status.value = screen?.send(command).status ?? null;
  };
  // Reads the signal while it renders, so a new status redraws all four panels without a second
  // mount.
  const Panels = () =>
    [GameControls, TierControls, RestControls, StationControls].map(Panel => (
      <Panel key={Panel.name} status={status.value} send={send} disabled={disabled} />
    ));
  const host = mount(<Panels />);
  // Looks again at each call, since the enabled controls change with the status.
  const enabled = () => [
    ...host.querySelectorAll<HTMLElement>(':is(button, input, select):enabled'),
  ];
  return { sent, status, enabled };
}

test('a game is played from the panel, but not in the dark', async () => {
  const screen = aLessonScreen();
  const { status } = openControls(screen);
  await button('Shell Flip & Tic-Tac-Toe').click();
  await button('+ Star (A)').click();
  await expect
    .element(page.getByText('Boards done: 0 of 3 · Our class: 1 star (whole class, not saved)'))
    .toBeVisible();
  // The cell with the label 2 is picked. Its position comes back in board.locked, which disables
  // it.
  await button('2').click();
  await expect.element(button('2')).toBeDisabled();
  await button('Finish this round (Space)').click();
  await expect.element(page.getByTestId('game-cue')).toBeVisible();

  // Sent past the panels, so the new status has to be passed on by hand.
  status.value = screen.send({ type: 'DARK' }).status;
  await expect.element(button('Next round (Space)')).toBeDisabled();
  await expect.element(button('New rounds')).toBeEnabled();
  // This check does not wait. It comes after the awaited ones, which prove that the dark status
  // has been drawn.
  expect(document.querySelector('[data-testid=game-cue], [data-testid=board-controls]')).toBeNull();
});

test('a note goes out trimmed, with its part only when one is chosen', async () => {
  const { sent } = openControls(aLessonScreen().send({ type: 'GAME', game: 'MIND_MAP' }));
  const add = async (text: string) => {
    await page.getByTestId('board-note').fill(text);
    await button('Add').click();
  };
  await expect.element(button('Undo')).toBeDisabled();
  // Nothing is left of this after trimming, so no command goes out.
  await add('   ');
  await add(' goat ');
  await page.getByTestId('board-zone').selectOptions('Spell it');
  // Trimming touches the ends only: the spaces inside stay.
  await add('g oa t');
  // The strict comparison would also fail on a zone key that is there but undefined.
  expect(sent).toStrictEqual([
    { type: 'GAME_NOTE', text: 'goat' },
    { type: 'GAME_NOTE', text: 'g oa t', zone: 'SPELLING' },
  ]);
  await expect.element(page.getByTestId('board-note')).toHaveValue('');
  // The chosen part outlives the note, so several notes can go to the same part.
  await expect.element(page.getByTestId('board-zone')).toHaveValue('SPELLING');
  await button('Undo').click();
  // Two notes went out and one was taken back, which leaves 1.
  await expect.element(page.getByText('1 on the big screen · not saved, no names')).toBeVisible();
});

test('the stations run to their end, and the exit tree takes leaves', async () => {
  const screen = aLessonScreen().send({ type: 'SCENE', scene: 'CLOSING' }).goTo('EXIT_TREE');
  openControls(screen);
  const line = page.getByTestId('station-controls-status');
  await button('Start the station clock (Space)').click();
  await button('Pause the station clock (Space)').click();
  // Moving on keeps the clock paused: the first move leads to station 2, the next to station 3,
  // and the third ends the rotation.
  await button('Move now (N)').click();
  await expect
    .element(line)
    .toHaveTextContent('Stations: station 2 of 3, paused · 10 minutes each');
  await button('Move now (N)').click();
  await button('Move now (N)').click();
  await expect.element(line).toHaveTextContent('Stations: all stations done · 10 minutes each');
  await expect.element(button('Move now (N)')).toBeDisabled();
  await expect.element(button('Start again (R)')).toBeEnabled();
  await button('One more leaf (Space)').click();
  await expect
    .element(page.getByText('Exit tree: 2 of 12 leaves (whole class, not saved)'))
    .toBeVisible();
});

test('before the first status each press sends one command, and the columns wait', async () => {
  const { sent, enabled } = openControls(null);
  await expect.element(page.getByText('Stations: waiting for the big screen')).toBeVisible();
  // The list is taken once, before the first click, so each control is pressed a single time.
  for (const control of enabled()) control.click();
  // Each command becomes one string of its values in their order: type STATIONS with action GO
  // gives 'STATIONS GO', and a null game gives 'GAME null'.
  expect(sent.map(command => Object.values(command).map(String).join(' '))).toEqual([
    ...['null', 'TRAP_BUSTER', 'BASKET', 'LETTER_JUMP', 'FLIP', 'MIND_MAP', 'CORRECT_NEXT'].map(
      game => `GAME ${game}`,
    ),
    'EYE_REST',
    'RITUAL',
    ...['SHOW', 'GO', 'NEXT', 'RESET', 'SHORTER', 'LONGER'].map(action => `STATIONS ${action}`),
  ]);
});

// One game with cells to pick and one with the note form, so both branches of BoardControls are
// drawn.
test.each(['FLIP', 'MIND_MAP'] as const)(
  'nothing of %s can be pressed while the link is down',
  game => {
    const { enabled } = openControls(aLessonScreen().send({ type: 'GAME', game }), true);
    expect(enabled()).toEqual([]);
  },
);

test('a note that does not fit stays in the field, and the adult hears why', async () => {
  openControls(aLessonScreen().send({ type: 'GAME', game: 'MIND_MAP' }));
  const field = page.getByTestId('board-note');
  const add = async (text: string) => {
    await field.fill(text);
    await button('Add').click();
  };
  for (const text of ['Obi ran home.', 'He met a goat.', 'The goat sat.']) {
    await add(text);
    // Waits until the note has been taken. A further Add while one is on its way would be ignored.
    await expect.element(field).toHaveValue('');
  }
  // No higher count comes back for this one, so the message appears when NoteForm's wait runs out.
  await add('Obi gave it a yam.');
  await expect.element(page.getByText('There is no room for this one.')).toBeVisible();
  await expect.element(field).toHaveValue('Obi gave it a yam.');

  // Typing over the refused note frees the form. This text is then refused in the form itself and
  // is not sent.
  await add('F2 scored 80%');
  await expect.element(page.getByText('No names, levels or scores, please.')).toBeVisible();
  await add('yam');
  // The three sentences and 'yam' make 4; the two refused notes are not counted.
  await expect.element(page.getByText('4 on the big screen · not saved, no names')).toBeVisible();
  await expect.element(field).toHaveValue('');
});

test('a game without rounds says why it cannot be played', async () => {
  openControls(aLessonScreen(lessonContent('G1W1')).send({ type: 'GAME', game: 'LETTER_JUMP' }));
  await expect.element(page.getByTestId('game-no-rounds')).toHaveTextContent('needs more letters');
  // The game is chosen but has no round on the screen, so the button for the next phase is drawn
  // and disabled.
  await expect.element(page.getByTestId('game-next')).toBeDisabled();
});

test('the level columns are steered once they are lit', async () => {
  const screen = aLessonScreen().send({ type: 'SCENE', scene: 'MOD_UTILITY' });
  const { status } = openControls(screen);
  await expect.element(page.getByText('The screen is dark.', { exact: false })).toBeVisible();
  await expect.element(button('Advanced big (E)')).toBeDisabled();

  status.value = screen.send({ type: 'WAKE' }).status;
  await expect.element(button('All three')).toBeDisabled();
  await button('Intermediate big (W)').click();
  await button('Verbs (V)').click();
  await button('Story page →').click();
  // Looks at the screen itself, to prove that the three presses arrived. t4_page counts from 0, so
  // one step forward gives 1.
  expect(screen.state).toMatchObject({ focused_tier: 'ODUM', grammar_tag: 'VERB', t4_page: 1 });
  await expect.element(button('Verbs (V)')).toHaveAttribute('aria-pressed', 'true');

  // A status made by hand, with a single page: page 0 is then shown as 1 and is also the last.
  status.value = { ...screen.status, t4_page: 0, t4_pages: 1 };
  await expect.element(page.getByText('Page 1 of 1')).toBeVisible();
  await expect.element(button('Story page →')).toBeDisabled();
  await expect.element(button('Nouns (N)')).toBeEnabled();
});

test('an eye rest is asked for after 18 minutes, and the call button names what comes next', async () => {
  // One second short of 18 minutes, which are 18 × 60 = 1080 seconds. The wait of 1 below reaches
  // the limit exactly.
  const screen = aLessonScreen().wait(1079);
  const { status } = openControls(screen);
  const reminder = page.getByText(
    'The screen has been on for 18 minutes. Time for an eye rest (Z).',
  );
  await expect.element(page.getByTestId('rest-due')).not.toBeInTheDocument();
  status.value = screen.wait(1).status;
  await expect.element(reminder).toBeVisible();
  await button('Eye rest, 20 s (Z)').click();
  await expect.element(button('End the eye rest (Z)')).toBeVisible();
  await expect.element(reminder).not.toBeInTheDocument();
  // Each press changes the caption, so the three have to be found in this order. The last one
  // takes the overlay away.
  for (const caption of ['Call: Ifochakpii!', 'Answer: Waa!', 'Close the call']) {
    await button(`${caption} (I)`).click();
  }
  expect(screen.state.overlay).toBeNull();
});
