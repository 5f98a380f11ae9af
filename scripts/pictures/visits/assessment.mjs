/*
 * Lists the pages to open for skill checks, placement, guides, sound tables, scoring practice and
 * printing, with the steps that bring each page to the state wanted. A visit names the kinds of
 * device data it applies to, then an address, then one or more arrays holding a picture name
 * followed by its steps. Those arrays build on one another: "Teacher view" is pressed for one
 * picture because the picture before it switched to the child's view. The card visit is exported
 * separately because it leaves the device locked, so the combined list puts it after the visits
 * that need an open device.
 */
import { allRight, enter, item, later, press, pressId, shown, type } from './steps.mjs';
import { ALL, CLUB, FILLED, LITTLE, visit } from './visit.mjs';

/**
 * Order matters most in the long skill checks, where a step relies on the buttons and marks left
 * by the steps before it. For child-004, items 0 to 4 are marked first, then "End" has to come
 * before the second "Start timer", and "Finish skill check" before "Show the result". Moving or
 * dropping one picture therefore breaks those after it. The map call also hands item the index and
 * the whole array, so a second parameter added to item would be filled by accident. The room code
 * is a string because the number would lose its leading zero.
 */
export const ASSESSMENT_VISITS = [
  visit(ALL, '/assessment', ['hub-board']),
  visit(LITTLE, '/assessment?session=gone', ['hub-board-skill', press('Skill check')]),
  visit(ALL, '/assessment/placement', ['hub-placement']),
  visit(FILLED, '/assessment/placement', [
    'hub-placement-picked',
    press('5 Letter sounds'),
    pressId('placement-pick-child'),
  ]),
  visit(
    FILLED,
    '/assessment/big',
    ['hub-big'],
    ['hub-big-picked', press('4 Letter sounds'), pressId('big-pick-child')],
    ['hub-big-words', press('5 Made-up words')],
  ),
  visit(CLUB, '/assessment/skill', ['hub-skill']),
  visit(LITTLE, '/assessment/skill', ['hub-skill-review', press('6 Grammar'), press('Review')]),
  visit(LITTLE, '/guide/skill-check', ['hub-guide']),
  visit(LITTLE, '/guide', ['guides-volunteer']),
  visit(LITTLE, '/guide/ene', ['guides-accent', press('Play oo · moon'), shown('ene-status')]),
  visit(LITTLE, '/guide/routine', ['guides-routine'], ['guides-routine-long', press('180 min')]),
  visit(LITTLE, '/guide/mentor', ['guides-mentor']),
  visit(LITTLE, '/guide/teaching', ['guides-teaching']),
  visit(LITTLE, '/help', ['guides-help'], ['guides-help-topic', press('Forgot your PIN?')]),

  visit(
    LITTLE,
    '/student/assess?id=child-006&purpose=MOVE_UP_CHECK',
    ['skill-move-up'],
    ['skill-move-up-running', press('Start timer'), item(2), item(4)],
    ['skill-move-up-read', later(20), press('Finished – stop timer'), item(8)],
    ['skill-move-up-done', press('Done with this part')],
    ['skill-move-up-result', press('Finish skill check'), press('Show the result')],
  ),
  visit(
    LITTLE,
    '/student/assess?id=child-004&purpose=ON_DEMAND&prefill=subtest1,subtest2,subtest4,subtest5',
    ['skill-letters'],
    ['skill-letters-wrong', press('Start timer'), ...[0, 1, 2, 3, 4].map(item)],
    ['skill-sounds-running', press('End'), press('Start timer'), item(3)],
    ['skill-child-view', press('Show to child')],
    ['skill-words', press('Teacher view'), later(20), press('Finished – stop timer'), item(12)],
    [
      'skill-passage',
      press('Done with this part'),
      press('Start'),
      press('Child finished'),
      item(11),
      press('Done with this part'),
      press('Start timer'),
      press('Pause'),
    ],
    ['skill-questions', press('Stop here'), item(22), press('Done with this part'), press('Start')],
    ['skill-finish', allRight, press('Done with this part')],
    ['skill-thanks', press('Finish skill check')],
    ['skill-result', press('Show the result')],
    ['skill-plan-change', press('Override + note')],
  ),

  visit(ALL, '/sounds', ['sounds-by-child']),
  visit(
    ['year'],
    '/sounds?level=B1',
    ['sounds-by-child-names', page => page.getByTestId('sounds-export-names').press('Space')],
    ['sounds-by-child-pin', pressId('sounds-export-make')],
    ['sounds-by-child-no-pin', press('Cancel')],
  ),

  visit(['no-club', 'empty'], '/irr', ['practice-home']),
  visit(
    LITTLE,
    '/irr',
    ['practice-run', press('Start practice')],
    ['practice-script', enter(page => page.locator('summary'))],
    ['practice-own-scores', pressId('irr-score-here'), press('Done')],
  ),
  visit(LITTLE, '/irr/run?id=nothing', ['practice-gone']),
  visit(
    LITTLE,
    '/irr/score',
    ['practice-room', press('Start scoring')],
    ['practice-scoring', type('Room code', '0417'), press('Start scoring'), item(19)],
    ['practice-code', press('Done')],
  ),

  visit(LITTLE, '/print/cards', ['print-placement-cards']),
  visit(LITTLE, '/print/sheet', ['print-placement-sheet']),
  visit(LITTLE, '/print/wave-cards', ['print-big-cards']),
  visit(LITTLE, '/print/wave-sheet', ['print-big-sheet']),
  visit(LITTLE, '/print/skill-cards', ['print-skill-cards']),
];

/** Whoever leaves the cards finds the device locked. */
export const CARD_SCREEN_VISIT = visit(
  LITTLE,
  '/cards?kind=big',
  ['card-screen-choice'],
  ['card-screen-paragraph', press('Big form 1')],
  ['card-screen-list', press('Next ›'), press('Next ›'), press('Next ›'), press('4 / 7')],
);
