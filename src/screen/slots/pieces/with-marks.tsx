import type { ComponentChild, VNode } from 'preact';
import look from './look.module.css';

/** The parts of a text. A line could break between a button and its full stop: these stay together. */
export function withMarks(parts: readonly (string | VNode)[]): ComponentChild[] {
  const runs: (string | VNode)[][] = [[]];
  for (const part of parts) {
    for (const piece of typeof part === 'string' ? part.split(/(\s+)/) : [part]) {
      if (typeof piece === 'string' && /\s/.test(piece)) runs.push([piece], []);
      else runs.at(-1)!.push(piece);
    }
  }
  return runs.map((run, index) =>
    run.every(piece => typeof piece === 'string') ? (
      run.join('')
    ) : (
      <span key={index} class={look.unbroken}>
        {run}
      </span>
    ),
  );
}
