/*
 * Checks in a real browser which take-home papers are offered when families use the link and when
 * all goes home on paper. Each case fills the store with two classes of one child each and a
 * session, loads the records from it and mounts the component.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { loadPlannerRecords } from '../../data/planning/planner-records.ts';
import { isHomeOnPaper } from '../../shell/device.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { ThingsToBring } from './ThingsToBring.tsx';

// Spying keeps the module's real functions and only lets a test override single answers.
vi.mock('../../shell/device.ts', { spy: true });

afterEach(() => vi.restoreAllMocks());

// On paper the list has a book link but no card link, so the second link is undefined and INT
// appears in the text alone.
test.each([
  { onPaper: false, list: 'take-home-others', card: '#/print/club-cards?card=INT-2A' },
  { onPaper: true, list: 'take-home', card: undefined },
])(
  'a family without the link gets the paper of its child’s level (all on paper: $onPaper)',
  async ({ onPaper, list, card }) => {
    // Set before the mount, since the component asks for it while rendering.
    vi.mocked(isHomeOnPaper).mockReturnValue(onPaper);
    await signInAs('LEAD_TEACHER');
    const store = getStore();
    // The level also serves as team and student id, which ties each child to its class.
    const groups = { B1: 'UGO_A1', INT: 'ODUM_B' } as const;
    for (const [level, current_group] of Object.entries(groups)) {
      await store.teams.put(aClass({ team_id: level, level: level as keyof typeof groups }));
      await store.students.put(aChild({ student_id: level, team_id: level, current_group }));
    }
    const day = sessionOfWeek(2);
    await store.classSessions.put(day);
    // Loaded after the writes above, so the records hold both children and the session.
    const records = await loadPlannerRecords('club-1', day.class_session_id);
    mount(<ThingsToBring sessionId={day.class_session_id} records={records} />);
    await expect.element(page.getByTestId(list)).toHaveTextContent(/Little book \(F1\).*INT/);
    // `elements()` does not wait, so it must follow the awaited text check. Index 1 is the link
    // after the book.
    const links = page.getByTestId(list).getByRole('link').elements();
    expect(links.map(link => link.getAttribute('href'))[1]).toBe(card);
  },
);
