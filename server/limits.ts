/** What one sender may ask of the server; in bytes, where nothing else is said. */
export const LIMITS = {
  /** A message or request of a member. The longest voice memo and the longest day of change records fit. */
  message: 12_000_000,
  /** Characters outside of quotes in one: 5,000 change records have 100,000. */
  structure: 200_000,
  /** Whatever comes without a sign-in, or has it only inside. */
  stranger: 16_000,
  /** Requests that wait for their turn on one connection. Ordinary clients ask a moment early, but never so often. */
  waiting: 100,
  /** Connections of one member: a device has one, and those that it has lost take a while to end. */
  sockets: 5,
  /** Answers to requests of one member that are not out yet: a device reads a few at a time. */
  answers: 30,
  /** What may wait for a device that reads too slowly. */
  backlog: 8_000_000,

  /** All records and memos of a member, and their picture. */
  stored: 1_000_000_000,
  /** What uploads leave of the disk: sign-ins and the next day's races need some. */
  spare: 200_000_000,
  /** A member's user file, zipped. */
  backup: 200_000_000,
  /** A voice memo; as Base64, its characters, like those of a profile picture. */
  memo: 8_000_000,
  picture: 6_000_000,
  /** Characters of the settings that the server keeps for a member. */
  settings: 20_000,
  /** Characters of a change record. No note comes near it. */
  record: 1_000_000,
  /** The highest number that a device may give one: those after it must still be exact. */
  recordId: 1e12,
  /** Of a page of them. */
  recordPage: 2_000_000,
} as const;
