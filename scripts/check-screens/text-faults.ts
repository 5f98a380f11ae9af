/** In 1920ths of the stage's width: smaller type can't be read even from the front. */
const SMALLEST_TYPE = 17;
/** Letters overhang a little, and sizes are rounded. */
const SLACK = 3;

interface Ink {
  readonly text: string;
  readonly element: Element;
  readonly box: { left: number; right: number; top: number; bottom: number };
}

const ruler = document.createElement('canvas').getContext('2d')!;

/** What is wrong with the text that the stage shows now. */
export function textFaults(body: Element): string[] {
  const unit = body.getBoundingClientRect().width / 1920;
  const slack = SLACK * unit;
  const inks = inksIn(body);
  const faults = inks.flatMap((ink, index) => {
    const size = Number.parseFloat(getComputedStyle(ink.element).fontSize) / unit;
    const isSmall = size < SMALLEST_TYPE && !ink.element.closest('svg');
    const frame = framesOf(ink.element, body).find(
      each => !holds(each.getBoundingClientRect(), ink.box, slack),
    );
    const under = inks.slice(index + 1).find(other => overlaps(ink, other, slack));
    return [
      isSmall && `"${ink.text}" is set in ${Math.round(size)}`,
      frame &&
        `"${ink.text}" leaves ${frame.closest('[data-testid]')?.getAttribute('data-testid')}`,
      under && `"${ink.text}" lies over "${under.text}"`,
    ];
  });
  return [...new Set(faults.filter(fault => typeof fault === 'string'))];
}

/** Word by word, and only as high as the letters: the lines of the reading font are far higher. */
function inksIn(body: Element): Ink[] {
  const inks: Ink[] = [];
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  while (texts.nextNode()) {
    const node = texts.currentNode as Text;
    const element = node.parentElement!;
    if (
      !element.checkVisibility({ visibilityProperty: true }) ||
      element.closest('.visually-hidden, [data-testid="signal-story"] svg')
    )
      continue;
    const { fontWeight, fontSize, fontFamily } = getComputedStyle(element);
    ruler.font = `${fontWeight} ${fontSize} ${fontFamily}`;
    for (const { 0: text, index } of node.data.matchAll(/[^\s-]+/g)) {
      range.setStart(node, index);
      range.setEnd(node, index + text.length);
      const { left, right, top, height } = range.getBoundingClientRect();
      const size = ruler.measureText(text);
      const scale = height / (size.fontBoundingBoxAscent + size.fontBoundingBoxDescent);
      const baseline = top + scale * size.fontBoundingBoxAscent;
      const box = {
        left,
        right,
        top: baseline - scale * size.actualBoundingBoxAscent,
        bottom: baseline + scale * size.actualBoundingBoxDescent,
      };
      if (height > 0) inks.push({ text, element, box });
    }
  }
  return inks;
}

/** The boxes around a text that cut it or can be seen. A bubble may leave what it floats over. */
function framesOf(element: Element, body: Element): Element[] {
  const frames = [body];
  let floats = false;
  for (let box: Element | null = element; box && box !== body; box = box.parentElement) {
    const { overflowX, backgroundColor, borderTopWidth, position, display } = getComputedStyle(box);
    const isSeen = backgroundColor !== 'rgba(0, 0, 0, 0)' || borderTopWidth !== '0px';
    const isCaptionCard = box.matches('[data-testid="story-caption-card"]');
    if (display !== 'contents' && (overflowX !== 'visible' || isCaptionCard || (isSeen && !floats)))
      frames.push(box);
    floats ||= position === 'absolute';
  }
  return frames;
}

function holds(frame: DOMRect, box: Ink['box'], slack: number): boolean {
  return (
    box.left >= frame.left - slack &&
    box.right <= frame.right + slack &&
    box.top >= frame.top - slack &&
    box.bottom <= frame.bottom + slack
  );
}

/** A word also lies over another when only its bubble does. */
function overlaps(one: Ink, other: Ink, slack: number): boolean {
  const [first, second] = [one, other].map(({ element }) =>
    element.closest('[data-testid$="-gloss"]'),
  );
  if (first && first === second) return false;
  const [a, b] = [
    first?.getBoundingClientRect() ?? one.box,
    second?.getBoundingClientRect() ?? other.box,
  ];
  return (
    Math.min(a.right, b.right) - Math.max(a.left, b.left) > slack &&
    Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > slack
  );
}
