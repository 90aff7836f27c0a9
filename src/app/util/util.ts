/** The helpers of the app under one name, a file for each topic in `helpers/`. Files inside `util` import those. */
export * as Util from './helpers';
