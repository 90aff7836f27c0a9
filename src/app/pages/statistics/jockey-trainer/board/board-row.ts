export type * from '#app/model/board-row';
