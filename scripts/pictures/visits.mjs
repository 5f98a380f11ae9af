// What is to be seen: every built screen with its forms, dialogs and menus.

/** How much is on the device: not even a profile, no club, a club without children, and so on. */
export const AMOUNTS = ['new', 'no-club', 'empty', 'little', 'year'];

/**
 * A visit is made once for each amount in its list, at each size that has it. One under `CLUB` is
 * made on three devices where one under `LITTLE` is made on one, so a longer list costs time as
 * well as pictures.
 */
const CLUB = ['empty', 'little', 'year'];
/**
 * 'new' is left out: nothing is filled in on that device, and the visit that sets it up is the
 * only one made there.
 */
const ALL = ['no-club', ...CLUB];
/**
 * For addresses that name a record, such as class-1, child-002 or session-2026-12-19. The little
 * club has nine children, so a visit to child-014 goes under 'year' alone.
 */
const FILLED = ['little', 'year'];
/**
 * Most visits with many steps are made with this amount only. They share one device at each size,
 * so what one of them saves is still there for those after it.
 */
const LITTLE = ['little'];
/**
 * Playwright takes a relative path from the folder that the script is started in, so the run has
 * to start at the project's root. The visit that opens this file types a fixed transfer code, and
 * the two have to change together.
 */
const BUNDLE_FILE = 'src/data/sync/files/version-1.qvb';
/**
 * The visits to this story build on each other: first it is shown as not approved, then the review
 * approves it, then it is read. `fillShelf` comes later still, as it may approve it too. Moving
 * one of these visits changes what the others show.
 */
const STORY = 'asb-23465-alake-loves-visitors';

// By keyboard, so that each picture also shows where the keyboard is afterwards.
const enter = find => page => find(page).first().press('Enter');
/**
 * Exact, so that 'Next' doesn't also find 'Next: PIN' or 'Next ›'. The button is looked up when
 * the step runs, not when the list is made, so a step can name a button that the step before it
 * brings up.
 */
const press = name => enter(page => page.getByRole('button', { name, exact: true }));
/**
 * Takes the first element with this id, such as the first row of a plan. For another one the
 * visits use `enter` with `nth`, which counts from 0: `nth(1)` is the second row.
 */
const pressId = testid => enter(page => page.getByTestId(testid));
/**
 * Space is the key that checks a radio button; Enter doesn't. If several groups have an option of
 * this name, the first group on the page gets it.
 */
const choose = name => page =>
  page.getByRole('radio', { name, exact: true }).first().press('Space');
/**
 * The first checkbox on the page, whatever its label, so a new one above it would be ticked
 * instead. Space turns a box over: a second `tick` on the same page clears the first.
 */
const tick = page => page.getByRole('checkbox').first().press('Space');
/**
 * `fill` replaces all that is in the field, so `type('Block name', '')` empties it. A date field
 * takes only the form 2026-12-19, whatever the page's language shows.
 */
const type = (label, text) => page => page.getByLabel(label, { exact: true }).fill(text);
/**
 * One word or letter to mark, counted from 0, and clicked rather than pressed. There is no
 * `first()` here, so two buttons with the same index make the step fail. `[0, 1, 2, 3,
 * 4].map(item)` gives five steps, each with a click of its own.
 */
const item = index => page => page.locator(`button[data-index="${index}"]`).click();
/**
 * Does nothing but wait until the element can be seen, for as long as the page's 30 seconds allow.
 * It is for what may come after the page has already stood still, such as the outcome of a check
 * or of opening a file.
 */
const shown = testid => page => page.getByTestId(testid).waitFor();
/**
 * Types a whole PIN, and can follow itself: 'settings-teacher-added' has `pin, pin`, once to
 * choose the PIN and once to repeat it.
 */
const pin = async page => {
  // An empty entry has to be there before the first digit, or the digits of a second PIN could
  // still fall into the first. 'attached' asks only that the text is in the page, not that it can
  // be seen.
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  // The keys go to whatever has the focus, as no field is named. The same digits choose a PIN on a
  // new device and are asked for on a filled one, so they have to fit the PIN that the filler
  // gives its teachers.
  await page.keyboard.type('135790');
};
/**
 * Spread into one shot, so the picture is taken after the last step, when the child has been
 * saved. The child stays on the 'empty' device: visits further down, such as the one to '/report',
 * find one child there. The consent is dated on the day that the page's clock is set to.
 */
const ADD_CHILD = [
  type('Name', 'Adaeze'),
  type('Age', '7'),
  tick,
  type('Consent form number', 'F-1'),
  type('Date on the consent form', '2026-12-19'),
  press('Add child'),
];
/**
 * Goes forward through a family's practice until the selector fits something. There is no way
 * back, so the shots that use it have to follow the order of the practice: a word, then a page,
 * then the end.
 */
const practiseUntil = selector => async page => {
  // Looked for before each press, so nothing is pressed when it is already there. `count` answers
  // at once, but the press waits for its button: if that is gone and the selector still fits
  // nothing, the step fails after the page's 30 seconds and ends the visit.
  while (!(await page.locator(selector).count())) await pressId('home-next')(page);
};
/**
 * Gets past the question that keeps children out of the parents' part. The answer is worked out
 * from the page, so the step holds whichever numbers are asked.
 */
const answerSum = async page => {
  // The numbers are read from `data-a` and `data-b`, not from the words of the question. The
  // spread makes a plain object of the element's `dataset`, which can be handed from the page to
  // Node.
  const { a, b } = await page.getByTestId('gate-question').evaluate(sum => ({ ...sum.dataset }));
  // Both come as strings, and the multiplication turns them into numbers: '6' and '7' give 42.
  // `fill` wants a string again.
  await page.getByTestId('gate-answer').fill(String(a * b));
  // `fill` has left the focus in the answer's field, so Enter is pressed there.
  await page.keyboard.press('Enter');
};
/**
 * How far down this goes decides the kind of picture. `takePicture` keeps the window as it is when
 * its lower edge is beyond 2400 px, which in a window 768 px high means scrolled past 1632. Above
 * that it goes back to the top and takes the page from there.
 */
const toCharts = page => page.getByTestId('dash-levels-chart').scrollIntoViewIfNeeded();
/**
 * Changes the little club for the rest of its visits, so the visit that uses it stands after those
 * that want a club of a few weeks.
 */
const addLongTimeChild = page =>
  page.evaluate(async () => {
    // This is the page's own function of that name, not the step around it: `evaluate` sends the
    // inner function to the browser, where nothing of this module exists.
    await globalThis.addLongTimeChild();
    // The child was put into the store without the open list knowing. The event stands for a
    // return to the window, upon which the list reads again; the next step needs the child's link
    // in it. Sent before the writing is done, it would bring back the old list.
    dispatchEvent(new Event('focus'));
  });
/**
 * Puts today's session into a run of this template, as if its big screen had just been opened.
 * Each call writes a new run over the one before, so 'run-first-week' starts afresh although
 * 'run-last' was near the end of another plan.
 */
const startRun = template => async page => {
  // The run is started by script, with no key pressed. Without a focus set by hand the keyboard
  // would be nowhere, and `faultsOf` would report that as a fault of the page.
  await page.getByTestId('timeline-open-screen').focus();
  // The template goes along as an argument, as a function sent to the page can't see the variables
  // around it.
  await page.evaluate(async chosen => {
    // The same session as in the visit's address. With another id the run would start in a session
    // that the page doesn't show.
    await globalThis.startRunOf('session-2026-12-19', chosen);
    // Only after the run is stored, so that the open page reads the session with the run in it.
    dispatchEvent(new Event('focus'));
  }, template);
};
/**
 * Two visits call this, '/stories' and '/books', so that either can be taken alone when only its
 * pictures are asked for. In a full run the second call sets the same approvals once more.
 */
const fillShelf = page => page.evaluate(() => globalThis.fillShelf());
/**
 * The loans name child-001, child-002 and child-003, so this needs a filled club. The 'empty'
 * device shows the book bank without it.
 */
const fillBookBank = page => page.evaluate(() => globalThis.fillBookBank());
/**
 * Installs a small song pack through the page's own folder field, so the page reads it as it would
 * a folder that someone picked.
 */
const installSongs = async page => {
  // `evaluate` on a locator hands the element itself to the function, which puts the files into it
  // and sends the change event. The files are made in the page, so none have to lie on the disk.
  await page.getByTestId('song-folder').evaluate(picker => globalThis.pickSongPack(picker));
  // `focus` waits for the first song, so the picture can't be taken before the pack is in. It also
  // gives the keyboard a place again, which `faultsOf` asks for.
  await page.getByTestId('song').first().focus();
};
/**
 * Chooses a book that names no credits together with a file that is no book. The next steps wait
 * for the form with the book's details, save it, and then skip the one after.
 */
const pickBooks = async page => {
  // Made in the page, where the application's test helpers can be imported, and handed over as an
  // array of numbers from which `Buffer.from` makes the bytes again.
  const book = await page.evaluate(() => globalThis.bookWithoutCredits());
  // Both files arrive in one choice, as from a file dialog with several marked. Their type is left
  // empty, so the page has only the names and the contents to tell them apart.
  await page.getByTestId('storypack-files').setInputFiles([
    { name: 'the-goat.epub', mimeType: '', buffer: Buffer.from(book) },
    { name: 'photo.png', mimeType: '', buffer: Buffer.from('') },
  ]);
};

/** An address, and the pictures taken there: each a name and the steps from the picture before it. */
const visit = (amounts, path, ...shots) => ({ amounts, path, shots });

/**
 * The order counts. At each size one device goes through its visits from top to bottom and keeps
 * its records, so a visit that changes something stands after those that must not see it;
 * 'lock-who' is last, as it leaves the device locked. Within a visit each shot goes on from the
 * one before, and a failing step drops the rest of that visit. Asking for one shot by name
 * therefore runs its whole visit. A name may come twice only under different amounts, like
 * 'book-bank', or one picture would replace the other.
 */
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

  visit(ALL, '/dashboard', ['dashboard']),
  visit(
    LITTLE,
    '/dashboard',
    ['dashboard-drawer', pressId('dash-todo-child'), shown('pupil-drawer')],
    ['dashboard-charts', pressId('drawer-close'), toCharts],
  ),
  visit(['no-club', 'little'], '/settings', ['settings']),
  visit(
    LITTLE,
    '/settings/cohort',
    ['settings-club'],
    [
      'settings-club-problem',
      type('Level size guide: smallest', '21'),
      press('Save club settings'),
    ],
  ),
  visit(
    LITTLE,
    '/settings/teachers',
    ['settings-teachers'],
    ['settings-teacher-delete', press('Delete Obi')],
    ['settings-teacher-new', press('Cancel'), press('Add a teacher')],
    ['settings-teacher-pin', type('Name', 'Amaka'), press('Next: PIN')],
    ['settings-teacher-added', pin, pin, page => page.getByText('can now unlock').waitFor()],
  ),
  visit(
    LITTLE,
    '/settings/offline',
    ['settings-offline', shown('asset-verdict')],
    ['settings-erase-review', pressId('erase-start')],
    ['settings-erase-pin', pressId('erase-continue')],
    ['settings-erase-confirm', pin, shown('erase-confirm')],
  ),
  visit(LITTLE, '/settings/recordings', ['settings-recordings']),
  visit(LITTLE, '/settings/audit', ['settings-audit']),
  visit(LITTLE, '/songs', ['songs', shown('songs-empty')], ['songs-installed', installSongs]),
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
  visit(FILLED, '/checkin?id=session-2026-12-19', ['session-check-in']),
  visit(ALL, '/phone/checkin', ['check-in']),
  visit(LITTLE, '/phone/checkin', ['check-in-new-child', press('+ New child')]),
  visit(ALL, '/week?n=50', ['week']),
  visit(ALL, '/huddle', ['review']),
  visit(FILLED, '/huddle', [
    'review-approve',
    enter(page => page.getByTestId('promo-row').getByRole('button', { name: /^Approve/ })),
  ]),

  visit(ALL, '/classes?class=ALL', ['overview']),
  visit(
    FILLED,
    '/classes?class=class-1',
    ['overview-class'],
    ['overview-done', enter(page => page.locator('[data-testid=attendance-col]:visible'))],
  ),
  visit(LITTLE, '/classes?class=class-1&session=session-2026-12-19', ['overview-today']),
  visit(LITTLE, '/classes?class=class-1&session=next-new', ['overview-not-created']),

  visit(['no-club', 'empty'], '/class', ['run-nothing']),
  visit(
    LITTLE,
    '/class?session=session-2026-12-19',
    ['run-start'],
    ['run-warm-up', startRun('CLUB_120')],
    ['run-groups', pressId('timeline-next-block')],
    ['run-questions', enter(page => page.getByRole('button', { name: 'Go here: block 5' }))],
    ['run-last', pressId('timeline-next-block')],
    ['run-first-week', startRun('CLUB_BASELINE')],
    ['run-lesson', startRun('BIGSCREEN_90')],
  ),
  visit(['empty'], '/buddies', ['buddies-nothing']),
  visit(LITTLE, '/buddies', ['buddies', shown('buddy-session')]),

  visit(ALL, '/schedule', ['planner-template']),
  visit(LITTLE, '/schedule/templates', ['planner-templates']),
  visit(
    LITTLE,
    '/curriculum?season=A&level=B1&lesson=L01',
    ['teach-map', shown('map-detail')],
    ['teach-map-audio', pressId('audio-check'), pressId('audio-check-item')],
    ['teach-map-large', pressId('audio-check-close'), pressId('preview-open')],
  ),
  visit(LITTLE, '/curriculum?level=B2', ['teach-map-now']),
  visit(LITTLE, '/curriculum?level=INT&lesson=L12', ['teach-map-cards']),
  visit(['no-club'], '/curriculum?level=SHARED', ['teach-map-shared']),
  visit(
    LITTLE,
    '/games',
    ['teach-games'],
    ['teach-games-alien', enter(page => page.getByTestId('game-item').nth(1))],
    [
      'teach-games-changed',
      enter(page => page.getByTestId('game-item').last()),
      type('Game name', 'Wụọ aka ekpe'),
      shown('game-reset'),
    ],
  ),
  visit(
    LITTLE,
    '/blocks?type=station_split',
    ['teach-blocks'],
    ['teach-blocks-own', pressId('new-block-type'), pressId('add-setting'), type('Block name', '')],
    ['teach-blocks-delete', pressId('block-delete')],
  ),
  visit(
    LITTLE,
    '/lesson?session=session-2026-12-19',
    ['teach-lesson', press('All'), pressId('call-child')],
    ['teach-lesson-saved', pressId('rating'), shown('score-undo')],
  ),
  visit(['year'], '/lesson?session=session-2026-02-14', [
    'teach-lesson-quiz',
    page => page.getByTestId('tab-quiz').focus(),
  ]),
  visit(
    FILLED,
    '/schedule?session=session-2026-12-19',
    ['planner'],
    ['planner-all', pressId('plan-class-all')],
  ),
  visit(
    LITTLE,
    '/schedule?session=session-2026-12-19',
    ['planner-warm-up', pressId('plan-class'), pressId('row-toggle')],
    ['planner-groups', enter(page => page.getByTestId('row-toggle').nth(1))],
    ['planner-story', enter(page => page.getByTestId('row-toggle').nth(3))],
    ['planner-add', pressId('add-only')],
    ['planner-card', pressId('add-custom_card')],
    ['planner-books', pressId('row-book')],
    ['planner-library', pressId('book-tab-library'), tick],
  ),
  visit(
    LITTLE,
    '/schedule?session=session-2026-12-19',
    ['planner-file', pressId('plan-menu')],
    ['planner-adults', pressId('plan-menu'), pressId('plan-adults')],
  ),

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
  visit(['year'], '/student?id=child-014&added=1', ['child-added']),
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

  visit(
    LITTLE,
    '/cards?kind=big',
    ['card-screen-choice'],
    ['card-screen-paragraph', press('Big form 1')],
    ['card-screen-list', press('Next ›'), press('Next ›'), press('Next ›'), press('4 / 7')],
  ),
  visit(LITTLE, '/print/cards', ['print-placement-cards']),
  visit(LITTLE, '/print/sheet', ['print-placement-sheet']),
  visit(LITTLE, '/print/wave-cards', ['print-big-cards']),
  visit(LITTLE, '/print/wave-sheet', ['print-big-sheet']),
  visit(LITTLE, '/print/skill-cards', ['print-skill-cards']),

  visit(['no-club', 'little'], '/stories', ['stories-shelf-empty']),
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
  visit(
    LITTLE,
    '/stories',
    ['stories-shelf', fillShelf],
    ['stories-shelf-details', pickBooks, shown('book-details'), pressId('book-details-save')],
    ['stories-shelf-summary', pressId('book-details-skip'), pressId('review-tab-ALL')],
  ),
  visit(['empty'], '/books', ['book-bank']),
  visit(
    LITTLE,
    '/books',
    ['book-bank', fillShelf, fillBookBank],
    ['book-bank-edit', pressId('book-edit')],
  ),

  visit(FILLED, '/student/record?id=child-008', ['record']),
  visit(
    ['empty'],
    '/students/new',
    ['child-added', ...ADD_CHILD],
    ['record-new-child', pressId('tab-record')],
  ),
  visit(
    LITTLE,
    '/vrnh?student=child-003',
    ['vrnh-child'],
    ['vrnh-form', press('Create form')],
    ['vrnh-form-missing', press('Use suggestion'), press('Finish form')],
    ['vrnh-child-started', enter(page => page.getByRole('link', { name: /^← VRNH forms/ }))],
    ['vrnh-print', enter(page => page.getByRole('link', { name: 'Print', exact: true }))],
  ),
  visit(LITTLE, '/vrnh/compare?student=child-003', ['vrnh-compare']),
  // From here on the club has two years of sessions.
  visit(
    LITTLE,
    '/students',
    [
      'record-two-years',
      addLongTimeChild,
      enter(page => page.getByRole('link', { name: /^Ọnyedịkachukwu/ })),
    ],
    ['record-checks', pressId('record-chip-SKILL_CHECK'), pressId('record-more')],
  ),

  visit(ALL, '/export', ['data-send']),
  visit(
    LITTLE,
    '/export',
    ['data-send-codes', press('Show QR codes'), tick],
    ['data-send-done', press('The other device has them all')],
  ),
  visit(['no-club', 'little'], '/export/csv', ['export-csv']),
  visit(
    LITTLE,
    '/export/csv',
    ['export-csv-names', tick],
    ['export-csv-pin', press('Make the files')],
    ['export-csv-ready', pin, shown('csv-ready')],
    ['export-csv-columns', enter(page => page.locator('summary'))],
  ),
  visit(ALL, '/report', ['export-report']),
  visit(LITTLE, '/student/records?id=child-003', ['export-child-records']),
  visit(
    ['no-club'],
    '/cloud',
    ['data-cloud-settings', type('Server address', 'http://sync.example.org'), press('Save')],
    [
      'data-cloud-start',
      type('Server address', 'https://sync.example.org'),
      type('Device token', 'device-token-0123456789'),
      press('Save'),
      shown('cloud-server'),
    ],
  ),
  visit(LITTLE, '/import', ['data-import']),
  visit(LITTLE, '/import?via=phones', ['data-import-phones']),
  visit(LITTLE, '/import?via=laptop', ['data-import-laptop']),
  visit(LITTLE, '/import?via=scan', ['data-import-scan']),
  visit(
    ['no-club'],
    '/import?via=file',
    ['data-import-code', page => page.getByTestId('qvb-file').setInputFiles(BUNDLE_FILE)],
    [
      'data-import-preview',
      type('Transfer code', '23456789'),
      press('Open the file'),
      shown('merge-preview'),
    ],
  ),
  visit(
    LITTLE,
    '/data/backup',
    ['data-backup'],
    [
      'data-backup-plain',
      enter(page => page.locator('summary', { hasText: 'More' })),
      pressId('backup-plain'),
    ],
  ),

  visit(ALL, '/teacher/live-log', ['notes-log']),
  visit(
    LITTLE,
    '/teacher/live-log',
    ['notes-blocks', pressId('live-context')],
    ['notes-child', press('Station R1 · F1'), pressId('child-chip')],
    ['notes-tags', pressId('signal'), pressId('tag')],
    ['notes-own-words', pressId('add-note'), type('Note (optional)', 'Says “tin” for “thin”.')],
    ['notes-when', pressId('trigger-type2')],
    ['notes-saved', press('Next week')],
    ['notes-queue', enter(page => page.getByRole('link', { name: 'Queue' }))],
  ),
  visit(
    LITTLE,
    '/teacher/sync',
    ['notes-sync', enter(page => page.locator('summary'))],
    ['notes-codes', pressId('sync-qr')],
    ['notes-sent', pressId('qr-done')],
  ),
  visit(['empty', 'year'], '/teacher/queue', ['notes-queue']),
  visit(LITTLE, '/screen/phone-demo?room=demo', ['remote-demo']),
  visit(LITTLE, '/phone/scan', ['phone-scan']),
  visit(LITTLE, '/remote', [
    'remote',
    enter(page => page.getByText('Old way: no helper, two codes').locator('..')),
  ]),
  visit(LITTLE, '/phone/remote', ['remote-native']),
  visit(
    LITTLE,
    '/probe',
    ['probe'],
    [
      'probe-problems',
      press('Run the probe'),
      press('Read back'),
      page => page.locator('[data-testid=probe-read]:enabled').waitFor(),
    ],
  ),

  visit(LITTLE, '/print/club-script', ['kit-script', shown('script-lesson')]),
  visit(CLUB, '/print/certificates', ['kit-certificates']),
  visit(LITTLE, '/print/catch-up?sounds=b,g&kids=child-001,child-002&week=11', ['kit-catch-up']),
  visit(LITTLE, '/print/club-cards', ['kit-mission-sheets']),
  visit(LITTLE, '/mini-books', ['kit-book-shelf'], ['kit-book-reader', pressId('mini-book')]),
  visit(LITTLE, '/print/mini-books', ['kit-book-sheet']),
  visit(
    LITTLE,
    '/club/cards',
    ['kit-mission-list'],
    ['kit-mission-card', pressId('mission-open')],
    ['kit-mission-pages', pressId('mission-print'), shown('print-one-card')],
  ),

  visit(ALL, '/home-hub', ['home-hub']),
  visit(LITTLE, '/home-hub', [
    'home-hub-open',
    pressId('hp-qr-toggle'),
    enter(page => page.locator('summary')),
  ]),
  visit(FILLED, '/student/card?id=child-002', ['family-card']),
  visit(LITTLE, '/home?k=00G0G08M', ['family-entry']),
  visit(
    LITTLE,
    '/home?c=QVH1:01RSG73F050281N:Ada',
    ['family-sound', shown('home-sound')],
    ['family-word', pressId('home-install-dismiss'), practiseUntil('[data-kind=WORD]')],
    ['family-page', practiseUntil('[data-kind=PAGE]')],
    ['family-done', practiseUntil('[data-testid=home-all-done]')],
    ['family-gate', pressId('home-parent-gate')],
    ['family-parent', answerSum, shown('home-parent')],
    ['family-book', pressId('home-last-book'), shown('home-page')],
  ),

  visit(LITTLE, '/students', ['lock-who', press('Lock')]),
];

/** Only in a narrow window. */
export const NARROW_VISITS = [visit(LITTLE, '/students', ['menu', press('Menu')])];

/**
 * Pressed wherever the focus is, since a big screen listens for keys on the whole page: `key('3')`
 * asks the preview for its third view. `press` looks for a button by its name instead.
 */
const key = name => page => page.keyboard.press(name);
/**
 * Ends within the query, so a block can be added to it: `&block=3` opens the third. The session
 * belongs to the day in `NOW`, and the two have to move together. The projector's sizes have
 * devices of their own, so nothing that was changed in `VISITS` is seen here.
 */
const CLUB_SCREEN = '/screen/club?session=session-2026-12-19';

/** What the class sees. `check-screens.mjs` draws every step of every lesson; these are the pages. */
export const PROJECTOR_VISITS = [
  visit(ALL, '/screen/groups', ['projector-groups']),
  visit(CLUB, '/screen/timer', ['projector-timer']),
  visit(
    CLUB,
    '/screen/lesson',
    ['projector-lesson'],
    ['projector-lesson-menu', pressId('shell-menu-button')],
  ),
  visit(LITTLE, '/screen/story', ['projector-stories']),
  visit(['no-club', 'empty'], '/screen/club', ['projector-club']),
  ...[1, 2, 3, 4, 5, 6].map(block =>
    visit(FILLED, `${CLUB_SCREEN}&block=${block}`, [`projector-club-${block}`, shown('club')]),
  ),
  visit(
    LITTLE,
    CLUB_SCREEN,
    ['projector-club-menu', pressId('live-block')],
    ['projector-club-phone', key('Escape'), pressId('phone-pair')],
  ),
  visit(
    LITTLE,
    '/screen/club-preview?lesson=L10',
    ...[1, 2, 3, 4, 5, 6, 7, 8].map(view => [`projector-preview-${view}`, key(`${view}`)]),
    ['projector-preview-menu', pressId('live-block')],
  ),
  visit(
    LITTLE,
    '/cards?kind=big',
    ['projector-cards'],
    ['projector-cards-paragraph', press('Big form 1')],
  ),
];
