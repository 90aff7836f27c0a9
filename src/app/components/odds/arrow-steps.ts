/** Where the arrow keys lead in a grid of odds, by the name of the key. */
export const ARROW_STEPS: Readonly<Record<string, readonly [rowsDown: number, columnsRight: number]>> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
};
