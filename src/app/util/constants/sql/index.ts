// The statements by family, one file each, named after the query family that runs them.
export * from './articles';
export * from './finesse-feed';
export * from './fix-ups';
export * from './injuries';
export * from './numbered-statements';
export * from './parameters';
export * from './race-days';
export * from './trackwork';
