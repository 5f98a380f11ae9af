/*
 * Lays out a sample overview page: a main column with cards, figures and tabs, and a sidebar with
 * things to do. The table gets its content from two constants, the rows and the column
 * descriptions, where each column has a function that turns a row into its cell. The one piece of
 * state is the open tab, which decides whether the table or the term list is rendered. The figures
 * in the cards are fixed text and aren't worked out from the rows.
 */
import { useState } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import { Chip } from '../Chip.tsx';
import { Card } from '../layout/Card.tsx';
import { type Column, DataTable } from '../layout/DataTable.tsx';
import { Fold } from '../layout/Fold.tsx';
import { Tabs } from '../layout/Tabs.tsx';
import { TermList } from '../layout/TermList.tsx';
import { WithSidebar } from '../layout/WithSidebar.tsx';
import { ProgressBar } from '../status/ProgressBar.tsx';
import { StatusPill } from '../status/StatusPill.tsx';
import styles from './ComponentsPage.module.css';

/**
 * One row of the sample table, with the values as the column functions read them.
 */
interface ClassRow {
  /**
   * Also the row key of the table, so it must be unique.
   */
  name: string;
  /**
   * Isn't shown as text; it goes into data-track on the level chip and around the progress bar.
   */
  track: string;
  level: string;
  children: number;
  /**
   * A percentage and not a head count: 86 beside 11 children means 86 % came.
   */
  came: number;
  /**
   * Ready-made text, since it holds either a count such as '14 of 18' or a dash where there is
   * none to show.
   */
  sounds: string;
}

/**
 * Covers both forms of the sounds column: two classes with a count and two with a dash.
 */
const CLASSES: ClassRow[] = [
  {
    name: 'Sun readers',
    track: 'B1',
    level: 'Fundamental 1',
    children: 11,
    came: 86,
    sounds: '14 of 18',
  },
  {
    name: 'River boats',
    track: 'B2',
    level: 'Fundamental 2',
    children: 10,
    came: 74,
    sounds: '22 of 30',
  },
  { name: 'Bright stars', track: 'INT', level: 'Intermediate', children: 9, came: 92, sounds: '—' },
  { name: 'Ụmụ Palm', track: 'ADV', level: 'Advanced', children: 7, came: 64, sounds: '—' },
];

/**
 * The order here is the order of the columns. A cell function may return text, a number or markup,
 * and it gets the whole row, so one cell can combine several fields, as the level chip does with
 * track and level.
 */
const COLUMNS: Column<ClassRow>[] = [
  { label: 'Class', cell: row => row.name },
  { label: 'Level', cell: row => <Chip data-track={row.track}>{row.level}</Chip> },
  { label: 'Children', cell: row => row.children, numeric: true },
  {
    label: 'Came, last 4 weeks',
    // The label carries the class name and the number, for example 'Sun readers: 86 % came', so
    // that the bar makes sense without the rest of its row. No max is passed, so the value is read
    // on the bar's own default scale.
    cell: row => (
      <div data-track={row.track} style={{ width: '110px' }}>
        <ProgressBar label={`${row.name}: ${row.came} % came`} value={row.came} />
      </div>
    ),
  },
  { label: 'Sounds secure', cell: row => row.sounds },
];

export function Lists() {
  // The type names the same two values as the tabs below. Only the content of the chosen tab is
  // rendered, so the table is taken out of the page while 'child' is open and built anew on the
  // way back.
  const [tab, setTab] = useState<'classes' | 'child'>('classes');
  return (
    <WithSidebar
      main={
        <div class="page">
          <Card tone="accent">
            <div class="row">
              <div style={{ flex: 1 }}>
                <strong>Week 9 · Lesson 5, Market & Home</strong>
                <p>3 adults · 34 children expected · plan ready</p>
              </div>
              <Button>Check in</Button>
              <Button variant="sun">Run the session</Button>
            </div>
          </Card>
          <div class="tiles">
            <Card>
              <div>
                <p class="muted">Here last time</p>
                <p class={styles.number}>31</p>
                <StatusPill tone="good">▲ 3 more than before</StatusPill>
              </div>
            </Card>
            <Card>
              <div>
                <p class="muted">Placed</p>
                <p class={styles.number}>35</p>
                <StatusPill tone="careful">2 to assess</StatusPill>
              </div>
            </Card>
            <Card>
              <div>
                <p class="muted">Moved up this cycle</p>
                <p class={styles.number}>9</p>
                <StatusPill>4 ready to review</StatusPill>
              </div>
            </Card>
          </div>
          <Card>
            <Tabs
              label="Shown"
              value={tab}
              onValue={setTab}
              tabs={[
                { value: 'classes', label: 'Classes' },
                { value: 'child', label: 'One child' },
              ]}
            >
              {tab === 'classes' ? (
                <DataTable
                  label="Classes"
                  columns={COLUMNS}
                  rows={CLASSES}
                  rowKey={row => row.name}
                />
              ) : (
                <TermList
                  terms={[
                    ['Name', 'Ọluchi'],
                    ['Class', 'River boats'],
                    ['Came', '7 of the last 8 weeks'],
                  ]}
                />
              )}
            </Tabs>
          </Card>
        </div>
      }
      side={
        <Card title="To do" actions={<StatusPill>2</StatusPill>}>
          <Fold title="Back up the club" note="9 days ago" open>
            <p>The last backup is older than a week.</p>
            <Button variant="primary">Back up now</Button>
          </Fold>
          <Fold title="Assess 2 new children" note="8 minutes">
            <p>Chidi and Ada have no level yet.</p>
          </Fold>
        </Card>
      }
    />
  );
}
