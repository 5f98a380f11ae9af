/*
 * Walks children through the paper forms, the placement check and its big-screen counterpart, one
 * picture per stage. Each visit opens an address for one child and then only presses on, so a shot
 * depends on every answer given in the shots before it. Time is moved by hand instead of waited
 * for.
 */
import { choose, item, later, press, tick } from './steps.mjs';
import { ALL, LITTLE, visit } from './visit.mjs';

/**
 * The three assessment visits use different children (003, 005 and 004), so none of them meets
 * answers that another one gave. In a timed stage the order is start, `later(20)`, finish: the
 * page's clock jumps 20 seconds while the timer runs, and only then is the last item marked.
 * `map(item)` also passes the position and the array, but `item` takes just its first argument, so
 * items 0 to 4 are clicked in turn.
 */
export const PLACEMENT_VISITS = [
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
    ['placement-thanks', press('Practice done — start'), press('Made-up words done')],
    ['placement-result', press('Show the result')],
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
      later(20),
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
    ['big-timed-read', later(20), press('Finished – stop timer'), item(30)],
    [
      'big-thanks',
      press('Next'),
      press('Start timer'),
      later(20),
      press('Finished – stop timer'),
      press('Next'),
    ],
    ['big-habits', press('The child has left')],
    ['big-result', press('Save')],
  ),
  visit(ALL, '/waves', ['big-results']),
];
