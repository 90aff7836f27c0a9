import { FbConfig } from './build-settings';

// The app's entries in the stores. They are empty until it is published there.
export const IOS_APP_ID = '';
export const ANDROID_APP_ID = '';
export const AMAZON_ASIN = '';
export const WINDOWS_PRODUCT_ID = '';
/** By which the push service of Android knows the sender. */
export const PUSH_SENDER_ID = '';
/** For devices without a store. */
export const APP_DOWNLOAD_URL = `${FbConfig.MEDIA_BASE_URL}/`;
