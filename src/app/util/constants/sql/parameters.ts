/** Each binds the parameter's name. */
export function SQL_PARAM(): string {
  // A name that is not in the table gives no row at all.
  return 'SELECT Value FROM Param WHERE Name = ?';
}

export function SQL_CLIENT_PARAM(): string {
  return 'SELECT Value FROM ClientParam WHERE Name = ?';
}

export function SQL_LOCAL_PARAM(): string {
  return 'SELECT Value FROM LocalParam WHERE Name = ?';
}
