/** Runs in the page: each marked cell that does not stand whole and free in its row, and why. */
export async function findMisfits(): Promise<string[]> {
  const SLIP = 1;
  /** After it is drawn: until then, what follows the size of another part has not been told of it. */
  const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

  const around = (part: Element): Element | null =>
    part.assignedSlot ?? part.parentElement ?? (part.getRootNode() as ShadowRoot).host ?? null;
  const nameOf = (part: Element | null) =>
    `"${part?.textContent?.trim().replace(/\s+/g, ' ').slice(0, 40) || part?.outerHTML.slice(0, 60)}"`;

  const range = document.createRange();
  /** The lines and pictures in the range, without the air above and below the letters. */
  const inkInRange = () =>
    [...range.getClientRects()]
      .filter(({ width, height }) => width > 1 && height > 1)
      .map(({ left, right, top, bottom, height }) => {
        const air = height / 5;
        return { left, right, top: top + air, bottom: bottom - air };
      });
  const hasLines = (ink: ReturnType<typeof inkInRange>) => ink.some(({ top }) => top > ink[0]!.bottom);
  /** A Latin word that goes on in the next line. Chinese may break anywhere. */
  const brokenWordOf = (cell: Element): string | undefined => {
    const texts = document.createTreeWalker(cell, NodeFilter.SHOW_TEXT);
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      for (const { 0: word, index } of text.nodeValue!.matchAll(/[a-z]{3,}/gi)) {
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        if (hasLines(inkInRange())) return word;
      }
    }
    return undefined;
  };
  /** All that lies in a row, and where: also words that flow out of their own part. */
  const partsOf = (row: Element) =>
    [...row.querySelectorAll('*')].map((part) => {
      const boxes = [...part.getClientRects()];
      for (const text of part.childNodes) {
        if (text.nodeType !== Node.TEXT_NODE) continue;
        range.selectNode(text);
        boxes.push(...range.getClientRects());
      }
      return { part, boxes };
    });
  const bringIntoView = (row: Element) => {
    for (let part: Element | null = row; part; part = around(part)) {
      const { overflowX, overflowY, scrollPaddingLeft, scrollPaddingTop } = getComputedStyle(part);
      const [down, aside] = [overflowY, overflowX].map((overflow) => /auto|scroll/.test(overflow));
      if (!down && !aside) continue;
      const { left, top, width, height } = row.getBoundingClientRect();
      const view = part.getBoundingClientRect();
      // What keeps its place at the top or at the side covers the rest.
      const head = parseFloat(scrollPaddingTop) || 0;
      if (down) part.scrollTop += top + height / 2 - (view.top + (view.height + head) / 2);
      const room = view.width - (parseFloat(scrollPaddingLeft) || 0);
      // A row that is too wide for its strip stays cut.
      if (aside && width <= room) part.scrollLeft += left + width / 2 - (view.right - room / 2);
    }
  };
  const faultOf = (cell: Element, row: Element, parts: ReturnType<typeof partsOf>): string | undefined => {
    range.selectNodeContents(cell);
    const ink = inkInRange();
    const broken = hasLines(ink) && brokenWordOf(cell);
    if (broken) return `breaks inside "${broken}"`;
    for (let box: Element | null = cell; box; box = around(box)) {
      const isCutting = getComputedStyle(box).overflow !== 'visible';
      if (!isCutting && box !== row) continue;
      const edge = box.getBoundingClientRect();
      const beyond = Math.max(
        ...ink.map(({ left, right, top, bottom }) =>
          Math.max(edge.left - left, right - edge.right, edge.top - top, bottom - edge.bottom),
        ),
      );
      if (beyond > SLIP)
        return `${isCutting ? 'is cut' : 'stands out of its row'} by ${Math.ceil(beyond)} px`;
    }
    const others = parts
      .filter(({ part }) => !part.contains(cell) && !cell.contains(part))
      .flatMap(({ boxes }) => boxes);
    for (const [i, { left, right, top, bottom }] of ink.entries()) {
      const isShared = others.some(
        (box) => box.left < right && box.right > left && box.top < bottom && box.bottom > top,
      );
      const middle = (left + right) / 2;
      // It is dear to ask the browser: where nothing else of the row lies, once for each cell.
      const places = isShared ? [left + SLIP, middle, right - SLIP] : i ? [] : [middle];
      for (const x of places) {
        const hit = document.elementFromPoint(x, (top + bottom) / 2);
        if (!cell.contains(hit)) return `is covered by ${nameOf(hit)}`;
      }
    }
    return undefined;
  };

  const findRows = () => {
    const pages = document.querySelectorAll(
      `ion-modal.show-modal, app-anchored-overlay,
      ion-router-outlet .ion-page:not(.ion-page-hidden, .ion-page-invisible)`,
    );
    const rows = [...[...pages].at(-1)!.querySelectorAll('[data-fits-row]')];
    // Long lists of rows that are all alike: the first three tell.
    return rows.filter((row) => !row.closest('[data-fits-few] > :nth-child(n + 4)'));
  };

  /** The header of a page shows at its top. A change of the window would find it half out of sight. */
  const goToTop = async () => {
    const rows = findRows();
    const last = rows.findLast((row) => row.closest('ion-content')) ?? rows.at(-1) ?? null;
    let hasMoved = false;
    for (let part: Element | null = last; part; part = around(part)) {
      hasMoved ||= part.scrollTop !== 0;
      part.scrollTop = 0;
    }
    if (hasMoved) await nextFrame();
  };

  await goToTop();
  await nextFrame();
  const lookAt = (row: Element) => {
    const faults = () => {
      const parts = partsOf(row);
      return [...row.querySelectorAll<HTMLElement>('[data-fits]')].flatMap((cell) => {
        const fault = cell.checkVisibility({ visibilityProperty: true })
          ? faultOf(cell, row, parts)
          : cell.dataset['fits'] === 'always' && !cell.getClientRects().length && 'does not show';
        return fault ? [`${nameOf(cell)} ${fault}`] : [];
      });
    };
    // Most rows are in view with the one before, and each scroll makes the browser draw.
    if (!faults().length) return [];
    bringIntoView(row);
    return faults();
  };
  let misfits = findRows().flatMap(lookAt);
  // New figures may come in the middle of a change of size. What is really cut is so a moment later, too.
  if (misfits.length) {
    await goToTop();
    await nextFrame();
    misfits = findRows().flatMap(lookAt);
  }
  await goToTop();
  return findRows().length ? misfits : ['nothing is marked'];
}
