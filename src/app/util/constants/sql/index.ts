// The statements by family, one file each, named after the query family that runs them.
export * from './articles';
export * from './injuries';
export * from './race-days';
export * from './trackwork';
