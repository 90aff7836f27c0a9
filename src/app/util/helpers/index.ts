export * from './clock';
export * from './dates';
export * from './presence';
export * from './race-times';
export * from './seasons';
export * from './services';
export * from './user-backups';
