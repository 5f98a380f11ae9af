/*
 * Explains the marks of the growth chart by drawing them with the same components that the lanes
 * use, so key and chart cannot drift apart in shape.
 */
import type { ComponentChildren } from 'preact';
import { HomeMark, PlacementMark, SessionMark, SkillMark } from './ChartMarks.tsx';

/**
 * The middle of the 16 by 16 box that Entry draws.
 */
const CENTRE = { x: 8, y: 8 };
/**
 * With radius 4 the ring of a returnee reaches 4 + 3 = 7, which still fits the 8 from centre to
 * edge.
 */
const DOT = { ...CENTRE, radius: 4 };

export function ChartKey({ hasBig }: { hasBig: boolean }) {
  return (
    <ul aria-label="Key" class="legend">
      <Entry mark={<PlacementMark {...CENTRE} />}>Placement</Entry>
      {hasBig && <Entry mark={<PlacementMark {...CENTRE} big />}>Big assessment</Entry>}
      <Entry mark={<SkillMark {...CENTRE} status="MASTERED" />}>Strong</Entry>
      <Entry mark={<SkillMark {...CENTRE} status="DEVELOPING" />}>Developing</Entry>
      <Entry mark={<SkillMark {...CENTRE} status="GAP" />}>Gap</Entry>
      <Entry mark={<SessionMark {...DOT} status="P" />}>Here</Entry>
      <Entry mark={<SessionMark {...DOT} status="A" />}>Away</Entry>
      <Entry mark={<SessionMark {...DOT} status="P" returnee />}>Back after a gap</Entry>
      <Entry mark={<HomeMark {...DOT} />}>Home ticked at check-in</Entry>
    </ul>
  );
}

/**
 * The drawing is hidden from screen readers, so the text beside it has to carry the meaning.
 */
function Entry({ mark, children }: { mark: ComponentChildren; children: string }) {
  return (
    <li>
      <svg width={16} height={16} aria-hidden="true">
        {mark}
      </svg>
      {children}
    </li>
  );
}
