/** Six to ten letters, digits or underscores. */
export const PASSWORD_VALIDATION_REGEXP = /^[A-Za-z0-9_]{6,10}$/;
