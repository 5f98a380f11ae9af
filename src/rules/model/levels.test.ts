/*
 * Checks how a placement level and a chosen group settle the band, and how unknown names are
 * handled.
 */
import { describe, expect, it } from 'vitest';
import { bandOf, fullLevelName, groupNameOf, shortLevelName } from './levels.ts';

describe('levels', () => {
  it.each([
    ['L0', undefined, 'B1'],
    ['L2', undefined, 'B2'],
    ['L3', undefined, 'INT'],
    ['L4', undefined, 'ADV'],
    ['L2', 'UGO_A', 'B2'],
    ['L1', 'UGO_A', 'B1'],
    ['L4', 'UGO_A', 'B1'],
    ['L0', 'ODUM_B', 'INT'],
    ['L3', 'MIXED_BC', null],
  ] as const)('level %s with the chosen group %s is taught in %s', (level, group, band) => {
    // Under UGO_A the level still decides, but just between B1 and B2, so even L4 gives B1.
    expect(bandOf({ assigned_level: level, teacher_override_group: group })).toBe(band);
  });

  it('what is no level keeps its own name', () => {
    expect(shortLevelName('B2')).toBe('F2');
    expect(fullLevelName('INT')).toBe('Intermediate');
    expect(shortLevelName('MENTOR')).toBe('MENTOR');
    // The names are in a Map, which has no inherited keys to find here.
    expect(groupNameOf('constructor')).toBeUndefined();
  });
});
