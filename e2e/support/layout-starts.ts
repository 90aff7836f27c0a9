/** The next widths of the window at which the marked rows change their layout. */
export interface LayoutStarts {
  /** Whatever the text's size. */
  inPixels: number[];
  /** Where so many letters have room. */
  byText: number[];
}

/** Runs in the page. What it can't know is how columns share a wider window: it takes them for equal. */
export function findLayoutStarts(): LayoutStarts {
  const starts: LayoutStarts = { inPixels: [], byText: [] };
  const letter = parseFloat(getComputedStyle(document.documentElement).fontSize);

  // Begins at the parent, because an element can't answer a container query about itself. A rule
  // without a name takes the nearest container.
  const boxOf = (row: Element, name: string) => {
    for (let box = row.parentElement; box; box = box.parentElement) {
      const { containerType, containerName } = getComputedStyle(box);
      if (containerType !== 'normal' && (!name || containerName.split(' ').includes(name))) return box;
    }
    return null;
  };
  const note = (rule: CSSRule, part: Element) => {
    const box = rule instanceof CSSContainerRule ? boxOf(part, rule.containerName) : null;
    const room = box?.clientWidth || innerWidth;
    const columns = Math.round(innerWidth / room);
    const { conditionText } = rule as CSSConditionRule;
    for (const [feature] of conditionText.matchAll(/\([^()]*width[^()]*\)/g)) {
      for (const [, size, unit] of feature.matchAll(/([\d.]+)(px|rem)/g)) {
        const isByText = unit === 'rem' && !!box;
        // In a media query rem ignores the root's size and is taken as 16 px; in a container query
        // it follows the root.
        const width = Number(size) * (unit === 'px' ? 1 : isByText ? letter : 16);
        // A box gets only its column's share of a wider window. At 800 px a box of 390 px makes 2
        // columns, so min-width 400px starts at 800 + 10 × 2 = 820. With max-width 400px the old
        // layout still holds at 820, so the next starts at 821.
        const start = Math.ceil(innerWidth + (width - room) * columns) + Number(/<=|max/.test(feature));
        if (start > innerWidth) starts[isByText ? 'byText' : 'inPixels'].push(start);
      }
    }
  };
  const isInRow = (part: Element) => part.closest('[data-fits-row]');
  const read = (rules: CSSRuleList, conditions: CSSRule[]) => {
    for (const rule of rules) {
      if (rule instanceof CSSStyleRule) {
        if (!conditions.length) continue;
        // Pseudo-elements are cut off because querySelectorAll finds none, and :is() passes over
        // selectors it can't read instead of throwing.
        const parts = document.querySelectorAll(`:is(${rule.selectorText.replace(/::[\w-]+/g, '')})`);
        const part = [...parts].findLast(isInRow);
        if (part) for (const condition of conditions) note(condition, part);
      } else if (rule instanceof CSSContainerRule || rule instanceof CSSMediaRule)
        read(rule.cssRules, [...conditions, rule]);
      else if (rule instanceof CSSGroupingRule) read(rule.cssRules, conditions);
    }
  };
  for (const { cssRules } of document.styleSheets) read(cssRules, []);
  return starts;
}
