// The statements by family, one file each, named after the query family that runs them.
export * from './articles';
export * from './finesse-feed';
export * from './fix-ups';
export * from './horse-preferences';
export * from './injuries';
export * from './jockeys-trainers';
export * from './last-runs';
export * from './numbered-statements';
export * from './parameters';
export * from './race-cards';
export * from './race-days';
export * from './races';
export * from './trackwork';
