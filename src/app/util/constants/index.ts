export * from './app-stores';
export * from './database-names';
export * from './display';
export * from './languages';
export * from './limits';
export * from './parameter-names';
export * from './server-values';
export * from './session-keys';
export * from './sql';
export * from './storage-keys';
export * from './web-and-media-addresses';
export { jockeysBackgroundColor, trainerBackgroundColor } from './name-colours';
export {
  isEnglish,
  setInstallationLists,
  setIsLoggedIn,
  setIsMobile,
  setIsWindows,
  setLanguage,
} from './run-time-values';
