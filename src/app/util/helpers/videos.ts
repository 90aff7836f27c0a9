/*
 * Builds the addresses of race and trial media and chooses what opens a video. The builders for
 * films cut the date with dateParts, bring race or batch numbers to two places with lpad and,
 * except for the pass-through film, add the language. The same parts stand in the folders and in
 * the file name, so a change to one has to reach the other. On the opening side, openYoutubeApp
 * sorts ids from file addresses and hands on to openBroadcastVideo, which tries the launcher
 * before it falls back to goToWeb.
 */
import * as hosts from '#app/util/constants/web-and-media-addresses';
import { LANG_SIMPLIFIED, LANG_TRADITIONAL, LANG_ZH_CN } from '#app/util/constants/languages';
import { IS_WINDOWS, isEnglish } from '#app/util/constants/run-time-values';
import { STORAGE_KEY_CACHED_BROADCAST_URL } from '#app/util/constants/storage-keys';
import { createDateFromString, formatDateAsYYYYMMDD } from './dates';
import { lpad } from './texts';
import { goToWeb, type PageOpener } from './web-pages';
import type { PlatformFacts, Translator, ValueStore } from './service-types';

export type ReplayKind = 'full' | 'patrol' | 'leading' | 'drone';

/**
 * The Record type demands a host for each kind, so a new ReplayKind does not compile without one.
 * The year is joined on directly, with no slash between.
 */
const REPLAY_HOSTS: Readonly<Record<ReplayKind, string>> = {
  full: hosts.VIDEO_URL_DOMAIN_REPLAY_FULL,
  patrol: hosts.VIDEO_URL_DOMAIN_REPLAY_PATROL,
  leading: hosts.VIDEO_URL_DOMAIN_REPLAY_LEADING,
  drone: hosts.VIDEO_URL_DOMAIN_REPLAY_DRONE,
};

/** From this day on a trial's video also names its course. */
const TRIALS_NAME_COURSE = '2021-05-17';

export function getRaceVideoUrl(raceDate: string, raceNum: number): string {
  return getReplayUrl('full', raceDate, raceNum);
}

/**
 * Race 10 of 2025-12-16 as a full replay in English gives the folders 2025/20251216/10/eng/ and
 * the file replay-full_20251216_10_eng, followed by the quality extension.
 */
export function getReplayUrl(kind: ReplayKind, raceDate: string, raceNum: number): string {
  const [year, day] = dateParts(raceDate);
  const [race, language] = [lpad(raceNum, 2), languagePart()];
  const file = `replay-${kind}_${day}_${race}_${language}${hosts.VIDEO_QUALITY_EXTENSION}`;
  return `${REPLAY_HOSTS[kind]}${year}/${day}/${race}/${language}/${file}`;
}

/** The horses passing the stand: one film for all languages. */
export function getPassThroughUrl(raceDate: string, raceNum: number): string {
  const [year, day] = dateParts(raceDate);
  const race = lpad(raceNum, 2);
  const file = `passthrough_${day}_${race}${hosts.VIDEO_QUALITY_EXTENSION}`;
  return `${hosts.VIDEO_URL_DOMAIN_PASSTHROUGH}${year}/${day}/${race}/${file}`;
}

/**
 * The course goes in front of the batch number, in the folder as well as in the file name: batch
 * 12 at Happy Valley is "hv12" from the turning day on and plain "12" before it. The dates are
 * compared as text, which follows the calendar only while both are written alike with the year
 * first.
 */
export function getBarrierTrialUrl(trialDate: string, batchNo: number, courseName: string): string {
  const date = formatDateAsYYYYMMDD(createDateFromString(trialDate));
  const [year, day] = dateParts(date);
  const batch = (date >= TRIALS_NAME_COURSE ? coursePart(courseName) : '') + lpad(batchNo, 2);
  const file = `brts_${day}_${batch}_${languagePart()}${hosts.VIDEO_QUALITY_EXTENSION}`;
  return `${hosts.VIDEO_URL_DOMAIN_BRTS}${year}/${day}/${batch}/${languagePart()}/${file}`;
}

/** Photo of the finish. */
export function getRaceImageUrl(raceDate: string, raceNum: number): string {
  // Unlike the films, the photo has no year folder, and its race number is not padded.
  return `${hosts.IMAGE_URL_DOMAIN_RACERESULT}${dateParts(raceDate)[1]}R${raceNum}_L.jpg`;
}

/** "1:35"; empty when the length is not known. */
export function getFilmLength(seconds: number | null | undefined): string {
  // 95 seconds are 1 whole minute and 35 left over, hence "1:35". Zero counts as unknown, too. The
  // seconds are padded so that they keep two places below ten.
  return seconds ? `${Math.floor(seconds / 60)}:${lpad(seconds % 60, 2)}` : '';
}

/**
 * Asks by loading the picture, since an image element may load from another host without that
 * host's leave to read it. It never rejects: a failed load resolves with false. The handlers are
 * in place before src starts the load.
 */
export function checkRunningRosPhotoExists(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = address;
  });
}

/** A shell's own video player. */
export interface StreamingPlayer {
  play(address: string): Promise<unknown>;
}

export function playVideo4VideoTipster(streamingMedia: StreamingPlayer, videoUrl: string): void {
  // Both outcomes end in the console. The caller gets no promise, so a rejection has to be handled
  // here.
  streamingMedia.play(videoUrl).then(
    () => console.log('Video played'),
    () => console.error('Error streaming'),
  );
}

/** Starts another app with an address; a browser cannot. */
export interface AppLauncher {
  launch(packageId: string, address: string): Promise<unknown>;
}

export function getYoutubeUrl(videoId: string): string {
  return `${hosts.VIDEO_SITE}/watch?v=${encodeURIComponent(videoId)}`;
}

export function playiOSYouTube(
  _iosVersion: unknown,
  videoId: string,
  browserTab: (PageOpener & { isAvailable?(): Promise<boolean> }) | null,
  translateService: Translator,
  opener: PageOpener,
  _player?: unknown,
): Promise<void> {
  const address = `${hosts.VIDEO_SITE}/embed/${encodeURIComponent(videoId)}`;
  // A missing tab, or one without isAvailable, counts as not available and leads to goToWeb. The
  // tab is therefore sure to exist where it is opened.
  return Promise.resolve(browserTab?.isAvailable?.() ?? false).then((isAvailable) => {
    if (isAvailable) browserTab!.open(address);
    else goToWeb(address, translateService, opener);
  });
}

/** A video of the broadcast page: the address of a file, or the id of a shared video. */
export async function openYoutubeApp(
  videoId: string,
  platform: PlatformFacts,
  translateService: Translator,
  opener: PageOpener,
  launcher?: AppLauncher,
): Promise<boolean> {
  if (IS_WINDOWS) return openPage(getYoutubeUrl(videoId), translateService, opener);
  // A file's address is used as it stands, while an id is first made into a watch address. The
  // negated flag then keeps files away from the video app.
  const isFile = videoId.includes('sites/default/files/video');
  const address = isFile ? videoId : getYoutubeUrl(videoId);
  return openBroadcastVideo(address, !isFile, platform, translateService, opener, launcher);
}

/** True only when the video app took it; every other road ends in the device's browser. */
export async function openBroadcastVideo(
  address: string,
  isYoutube: boolean,
  platform: PlatformFacts,
  translateService: Translator,
  opener: PageOpener,
  launcher?: AppLauncher,
): Promise<boolean> {
  if (isYoutube && IS_WINDOWS) return openPage(address, translateService, opener);
  if (isYoutube && launcher) {
    const packageId = `com.google.${platform.is('ios') ? 'ios' : 'android'}.youtube`;
    // A launch that fails is only logged; control then leaves the block and reaches the browser
    // below, so the user still gets the video.
    try {
      await launcher.launch(packageId, address);
      return true;
    } catch (error) {
      console.error('Error launching YouTube app', error);
    }
  }
  // The last argument is isTargetSystem, which asks for the device's own browser instead of a
  // window of the app. The ones before it only fill their places.
  goToWeb(address, translateService, opener, true, false, false, undefined, true);
  return false;
}

/** The broadcast page exists in the two Chinese scripts; English readers get the traditional one. */
export function setBroadcastLanguage(broadcastUrl: string, language: string): string {
  // Only the first occurrence is replaced, and an address already in the wanted script comes back
  // unchanged.
  return language === LANG_ZH_CN
    ? broadcastUrl.replace(LANG_TRADITIONAL, LANG_SIMPLIFIED)
    : broadcastUrl.replace(LANG_SIMPLIFIED, LANG_TRADITIONAL);
}

/** The menu shows its broadcast entry while an address is stored. */
export function showHideBroadcastPageMenu(
  broadcastURL: string | null | undefined,
  customStorageProvider: ValueStore,
): void {
  customStorageProvider.set(STORAGE_KEY_CACHED_BROADCAST_URL, broadcastURL || '');
}

/**
 * Returns false so that callers can pass it straight on as "the video app did not take it".
 */
function openPage(address: string, translateService: Translator, opener: PageOpener): false {
  goToWeb(address, translateService, opener);
  return false;
}

/**
 * "2025-12-16 06:00:00" gives "2025" and "20251216": the time is cut off at the space. The year
 * must come first in the text.
 */
function dateParts(date: string): [year: string, day: string] {
  return [date.slice(0, 4), date.split(' ')[0]!.replaceAll('-', '')];
}

function languagePart(): 'eng' | 'chi' {
  return isEnglish() ? 'eng' : 'chi';
}

/**
 * Letter case does not matter, but the rest of the name must match exactly; whatever is neither of
 * the two named courses becomes "st".
 */
function coursePart(courseName: string): 'hv' | 'ch' | 'st' {
  const name = courseName.toLowerCase();
  return name === 'happy valley' ? 'hv' : name === 'conghua' ? 'ch' : 'st';
}
