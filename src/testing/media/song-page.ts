/** The word of a drawn song page that the highlight lies under. */
export function litText(page: Element): string | null {
  const light = page.querySelector<SVGRectElement>('[data-part=highlight] rect')?.getBBox();
  if (!light) return null;
  const words = [...page.querySelectorAll<SVGTextElement>('[data-part=words] text')];
  const lit = words.filter(word => {
    const [x, y] = [Number(word.getAttribute('x')), Number(word.getAttribute('y'))];
    const end = x + word.getComputedTextLength();
    return x > light.x && end < light.x + light.width && y > light.y && y < light.y + light.height;
  });
  return lit.map(word => word.textContent).join(' ');
}
