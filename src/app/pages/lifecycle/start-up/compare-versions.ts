/** Whether the server's version, named first, is newer than the app's. */
export { isNewerVersion as compareVersions } from '#app/util/helpers/versions';
