/**
 * Reads the header rules of the static host: a path pattern on a line of its own, and below it,
 * set in, one header a line. `*` at the end of a pattern stands for any rest.
 */
export function parseHeaderRules(text) {
  const rules = [];
  for (const line of text.split(/\r?\n/)) {
    if (!line.trim() || line.startsWith('#')) continue;
    if (!/^\s/.test(line)) {
      rules.push({ pattern: line.trim(), headers: [] });
      continue;
    }
    const colon = line.indexOf(':');
    rules.at(-1).headers.push([line.slice(0, colon).trim(), line.slice(colon + 1).trim()]);
  }
  return rules;
}

const fits = (pattern, path) =>
  pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern;

/** The headers that the rules give a path, from every rule that fits. */
export function headersFor(rules, path) {
  return Object.fromEntries(rules.filter(r => fits(r.pattern, path)).flatMap(r => r.headers));
}
