/**
 * What the server hands out as files, by path under its base address. Files of data need the two sign-in headers;
 * what an <img>, <audio> or <video> loads is open, because those cannot send headers.
 */
export const DOWNLOADS = {
  /** GET: `DownloadInfo` of the racing database. */
  racingInfo: '/download/racing',
  /** The change-log files named by `DbLogPage.logFile`. */
  changeLog: '/download/log',
  /** GET: `TrackworkDownload`. */
  trackworkInfo: '/rest/service/trackworkDb',
  /** GET with "?userId=&version=": `UserFileInfo` of the account's latest uploaded user file. */
  userFileInfo: '/rest/service/downloadClientDb',
  /** An empty user file with all its tables, zipped; open. */
  userFileTemplate: '/clientdb/ClientDb.zip',
  /** POST the zipped user file as the request's body, with "?lastId=" telling its last change record: `UserFileInfo`. */
  userFileUpload: '/clientdb/upload',
  /**
   * GET "/" and the memo's name: a voice memo of a racing note, as it was uploaded. POST its sound as the request's body
   * to the same address: `CommandReply`.
   */
  voiceMemos: '/recordings',
  speedMaps: '/speedmaps',
  tipsterIcons: '/tipsters',
  banners: '/settings/banners.json',
  radio: '/settings/radio.jsp',
  video: '/settings/video.jsp',
  /** What the radio address leads to, and a short clip to stand in for films that are not here. */
  radioStream: '/media/radio.wav',
  sampleClip: '/media/sample.mp4',
  /** A page, with "?lang=". */
  terms: '/terms',
  /** A page after "/zh-hant" or "/zh-hans"; "?lang=EN" gives it in English. */
  usersGuide: '/learn/users-guide',
  /** A web page for the app to show, after the same two segments. */
  broadcastPage: '/broadcast',
  /** JSON lists of `Episode` and of `Programme`, after the same segments or "/en". */
  episodes: '/rest/episodes',
  programmes: '/rest/programmes',
} as const;

/** Where the public films are that tipsters link to: the one foreign host that the app's policy lets into a frame. */
export const VIDEO_SITE = 'https://www.youtube.com';

/**
 * A file to fetch, with what it must be once it has arrived. The file travels compressed and a browser unpacks it on
 * the way, so `bytes` is the length that a reader counts, while the header Content-Length tells the compressed one.
 */
export interface DownloadInfo {
  path: string;
  bytes: number;
  sha256: string;
}

/** The database file, its text form for the extraction job, and no third path. */
export interface TrackworkDownload {
  dbPath: string;
  dbPath2: string;
  dbPath3?: string;
  files: DownloadInfo[];
}

/** `path` ends in year-month-day-hour-minute-second.zip; without a backup `result` is false and `code` null. */
export interface UserFileInfo {
  result: boolean;
  code?: string | null;
  path?: string;
  bytes?: number;
  sha256?: string;
  /** The last change record that the file holds. */
  lastId?: number;
}

/** File name of a tipster's picture, under `DOWNLOADS.tipsterIcons` and in the device's icon folder. */
export function tipsterIconFile(tipsterId: number, suffix: '' | '-sel' = ''): string {
  return `tipster${tipsterId}${suffix}.png`;
}
