import { StatusPill } from '../../ui/status/StatusPill.tsx';

/** Marks the session that comes next. */
export function NextMark() {
  return <StatusPill tone="sun">Next</StatusPill>;
}
