export * from './addresses';
export * from './display';
export * from './languages';
export * from './limits';
export * from './parameter-names';
export * from './server-values';
export * from './session-keys';
export * from './sql';
export * from './storage-keys';
export { jockeysBackgroundColor, trainerBackgroundColor } from './name-colours';
export {
  isEnglish,
  setInstallationLists,
  setIsLoggedIn,
  setIsMobile,
  setIsWindows,
  setLanguage,
} from './running';
