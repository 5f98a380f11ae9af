/*
 * Opens the details of a child picked in a to-do, with the drawer's code loaded on first use. The
 * pick holds an id and the tapped element: the id finds the child in the current data, and the
 * element gets the focus back on closing.
 */
import type { PupilDrawerProps } from '../../records/drawer/PupilDrawer.tsx';
import type { DashboardData } from '../../rules/dashboard/dashboard-data.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { OnDemand } from './OnDemand.tsx';
import { TODO_HEADING_ID } from './todo/DashTodo.tsx';

/**
 * Must stay one function at module level: `OnDemand` keeps the loaded code under it and loads
 * again whenever it changes.
 */
const loadDrawer = () => import('../../records/drawer/PupilDrawer.tsx');

export interface ChildPick {
  id: string;
  /** The name that was tapped. */
  element: HTMLElement;
}

interface PickedChildProps
  extends Pick<PupilDrawerProps, 'next' | 'matrix' | 'onsaved' | 'onclose'> {
  pick: ChildPick;
  data: DashboardData;
}

/** The drawer of the child whose name was tapped in a to-do. */
export function PickedChild({ pick, data, ...rest }: PickedChildProps) {
  const student = data.students.find(child => child.student_id === pick.id);
  // The child may be gone from newly read data while the pick still stands.
  if (!student) return null;
  const failed = (
    <Dialog title={namesAmong(data.students)(student)} onClose={rest.onclose}>
      <p>The details could not load on this device. Close the app and open it again.</p>
    </Dialog>
  );
  return (
    <OnDemand load={loadDrawer} failed={failed}>
      {({ PupilDrawer }) => (
        <PupilDrawer
          {...rest}
          student={student}
          students={data.students}
          teams={data.teams}
          sessions={data.sessions}
          placements={data.assessments}
          diagnostics={data.diagnostics}
          plans={data.plans}
          focusAfter={() => placeToReturnTo(pick)}
        />
      )}
    </OnDemand>
  );
}

/** A plan decided in the drawer takes the tapped name off its to-do. */
function placeToReturnTo({ id, element }: ChildPick): HTMLElement | null {
  // If the tapped name has left the page, the same child's name in another to-do is tried, then
  // the list's heading. The id is escaped because it goes into a selector.
  if (element.isConnected) return element;
  const sameChild = `[data-testid=dash-todo-child][data-student="${CSS.escape(id)}"]`;
  return document.querySelector<HTMLElement>(sameChild) ?? document.getElementById(TODO_HEADING_ID);
}
