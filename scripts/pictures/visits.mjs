// What is to be seen: every built screen with its forms, dialogs and menus.

/** How much is on the device: not even a profile, no club, a club without children, and so on. */
export const AMOUNTS = ['new', 'no-club', 'empty', 'little', 'year'];

const CLUB = ['empty', 'little', 'year'];
const ALL = ['no-club', ...CLUB];
const FILLED = ['little', 'year'];
const LITTLE = ['little'];
const STORY = 'asb-23465-alake-loves-visitors';

// By keyboard, so that each picture also shows where the keyboard is afterwards.
const enter = find => page => find(page).first().press('Enter');
const press = name => enter(page => page.getByRole('button', { name, exact: true }));
const pressId = testid => enter(page => page.getByTestId(testid));
const choose = name => page =>
  page.getByRole('radio', { name, exact: true }).first().press('Space');
const tick = page => page.getByRole('checkbox').first().press('Space');
const type = (label, text) => page => page.getByLabel(label, { exact: true }).fill(text);
const item = index => page => page.locator(`button[data-index="${index}"]`).click();
const pin = async page => {
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  await page.keyboard.type('135790');
};

/** An address, and the pictures taken there: each a name and the steps from the picture before it. */
const visit = (amounts, path, ...shots) => ({ amounts, path, shots });

export const VISITS = [
  visit(
    ['new'],
    '/',
    ['setup-device'],
    ['setup-device-problem', press('Next')],
    ['setup-teacher', type('Device name', 'Club laptop'), press('Next')],
    ['setup-pin', type('Name', 'Ngozi'), press('Next')],
    ['setup-pin-again', pin],
    ['setup-storage', pin],
    ['setup-club', press('Next')],
    ['setup-new-club', press('Start a new club')],
    ['setup-ready', type('Club name', 'Saturday readers'), press('Create club')],
    ['lock', press('Finish setup'), press('Lock')],
  ),

  visit(['no-club', 'empty'], '/dashboard', ['dashboard']),
  visit(['no-club', 'little'], '/settings', ['settings']),
  visit(LITTLE, '/nowhere', ['not-found']),

  visit(ALL, '/sessions', ['sessions']),
  visit(CLUB, '/sessions/new', ['session-new']),
  visit(
    FILLED,
    '/session?id=session-2026-12-19',
    ['session-edit'],
    ['session-delete', press('Delete')],
    ['session-delete-again', press('Yes, delete')],
  ),
  visit(ALL, '/phone/checkin', ['check-in']),
  visit(LITTLE, '/phone/checkin', ['check-in-new-child', press('+ New child')]),
  visit(ALL, '/week?n=50', ['week']),
  visit(ALL, '/huddle', ['review']),
  visit(FILLED, '/huddle', [
    'review-approve',
    enter(page => page.getByTestId('promo-row').getByRole('button', { name: /^Approve/ })),
  ]),

  visit(ALL, '/groups', ['classes']),
  visit(CLUB, '/groups', ['class-new', pressId('team-new')]),
  visit(
    FILLED,
    '/groups',
    ['class-edit', pressId('team-edit')],
    ['class-level', choose('Advanced'), press('Save class')],
  ),
  visit(FILLED, '/groups?student=child-002', ['class-move']),

  visit(ALL, '/students', ['children']),
  visit(FILLED, '/students', ['children-menu', pressId('roster-menu')]),
  visit(LITTLE, '/students', ['children-none', type('Search by name or code', 'zzz')]),
  visit(FILLED, '/students', ['move-up', enter(page => page.locator('[data-kind=MOVE_UP]'))]),
  visit(['no-club', 'empty'], '/students/new', ['child-new']),
  visit(['empty'], '/students/new', ['child-new-problems', press('Add child')]),
  visit(FILLED, '/student?id=child-002', ['child']),
  visit(FILLED, '/student?id=child-014&added=1', ['child-added']),
  visit(LITTLE, '/student?id=child-002', ['child-edit', press('Edit details')]),
  visit(
    LITTLE,
    '/student?id=child-002',
    ['child-delete', press('Delete this child')],
    ['child-delete-again', pin],
  ),
  visit(LITTLE, '/student?id=nobody', ['child-gone']),

  visit(
    LITTLE,
    '/paper?student=child-002',
    ['paper'],
    ['paper-part', choose('Form A'), press('Start entering')],
  ),
  visit(
    LITTLE,
    '/paper/wave?student=child-002',
    ['paper-big'],
    ['paper-big-part', choose('Baseline'), choose('Big form 1'), press('Start entering')],
  ),

  visit(
    LITTLE,
    '/assess?student=child-003',
    ['placement-start'],
    ['placement-paragraph', tick, press('Start')],
    ['placement-stop', press('Stop…')],
    [
      'placement-words',
      press('No, go on'),
      item(1),
      item(2),
      choose('Halting (word by word)'),
      press('Paragraph done'),
      item(0),
    ],
    ['placement-child-view', press('Show to child')],
    ['placement-made-up', press('Teacher view'), press('Words done')],
    ['placement-result', press('Practice done — start'), press('Made-up words done')],
  ),
  visit(
    LITTLE,
    '/assess?student=child-005',
    [
      'placement-story',
      tick,
      press('Start'),
      choose('Fluent sentence reading'),
      press('Paragraph done'),
    ],
    ['placement-story-running', press('Start timer'), item(3)],
    [
      'placement-story-read',
      press('Finished early'),
      item(30),
      choose('Fluent (reads in phrases)'),
    ],
    ['placement-question', press('Story done')],
  ),

  visit(
    LITTLE,
    '/assess/wave?student=child-004',
    ['big-start'],
    ['big-welcome', tick, press('Start')],
    ['big-paragraph', press('The child is ready')],
    [
      'big-words',
      choose('Halting (word by word)'),
      press('Paragraph done'),
      ...[0, 1, 2, 3, 4].map(item),
    ],
    ['big-sounds', press('Step down')],
    ['big-timed', press('Letter sounds done')],
    ['big-timed-running', press('Start timer'), item(7)],
    ['big-timed-read', press('Finished – stop timer'), item(30)],
    [
      'big-thanks',
      press('Next'),
      press('Start timer'),
      press('Finished – stop timer'),
      press('Next'),
    ],
    ['big-habits', press('The child has left')],
    ['big-result', press('Save')],
  ),
  visit(ALL, '/waves', ['big-results']),

  visit(
    LITTLE,
    '/student/assess?id=child-006&purpose=MOVE_UP_CHECK',
    ['skill-move-up'],
    ['skill-move-up-running', press('Start timer'), item(2), item(4)],
    ['skill-move-up-read', press('Finished – stop timer'), item(8)],
    ['skill-move-up-done', press('Done with this part')],
    ['skill-move-up-result', press('Finish skill check')],
  ),
  visit(
    LITTLE,
    '/student/assess?id=child-004&purpose=ON_DEMAND&prefill=subtest1,subtest2,subtest4,subtest5',
    ['skill-letters'],
    ['skill-letters-wrong', press('Start timer'), ...[0, 1, 2, 3, 4].map(item)],
    ['skill-sounds-running', press('End'), press('Start timer'), item(3)],
    ['skill-child-view', press('Show to child')],
    ['skill-words', press('Teacher view'), press('Finished – stop timer'), item(12)],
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
    ['skill-finish', press('Done with this part')],
    ['skill-result', press('Finish skill check')],
    ['skill-plan-change', press('Override + note')],
  ),

  visit(LITTLE, `/story?id=${STORY}`, ['story-not-approved']),
  visit(LITTLE, '/story?id=nothing', ['story-gone']),
  visit(
    LITTLE,
    `/story/review?id=${STORY}`,
    ['story-review'],
    ['story-review-reason', press('Reject'), press('Reject this story')],
    ['story-review-approved', press('Cancel'), press('Approve for class')],
  ),
  visit(
    LITTLE,
    `/story?id=${STORY}`,
    ['story-preview'],
    ['story-read', press('Next: Read →')],
    ['story-read-marks', pressId('anchor-toggle'), pressId('whisper'), pressId('page-next')],
    ['story-questions', press('Next: Review →')],
  ),

  visit(LITTLE, '/students', ['lock-who', press('Lock')]),
];

/** Only in a narrow window. */
export const NARROW_VISITS = [visit(LITTLE, '/students', ['menu', press('Menu')])];
