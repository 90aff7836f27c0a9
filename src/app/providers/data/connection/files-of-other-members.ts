/** Where a member's files wait while somebody else is signed in. */
type Place = 'waiting' | 'waiting-local';

export const waitingName = (place: Place, userId: string) =>
  `${place}/${encodeURIComponent(userId).replaceAll('%', '_')}.db`;
