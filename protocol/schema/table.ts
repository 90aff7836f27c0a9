/** How a table is written down, and the statements that make it. */

export interface Column {
  readonly name: string;
  /** Type, default and constraints, as they stand behind the name in SQL. */
  readonly definition: string;
}

export interface Table {
  readonly name: string;
  readonly columns: readonly Column[];
  /** Constraints over several columns. */
  readonly constraints: readonly string[];
  /** Column lists, each in the order that its queries filter by. */
  readonly indexes: readonly string[];
}

interface TableExtras {
  constraints?: readonly string[];
  indexes?: readonly string[];
}

/**
 * One column a line: its name, then its definition. `SectionTime1..6 INTEGER` stands for six columns;
 * what follows `--` is for the reader.
 */
export function table(name: string, lines: string, extras: TableExtras = {}): Table {
  const columns = lines.split('\n').flatMap((line) => {
    const text = line.replace(/--.*/, '').trim();
    if (!text) return [];
    const [first, ...rest] = text.split(/\s+/);
    const definition = rest.join(' ');
    const range = /^(\w*?)(\d+)\.\.(\d+)$/.exec(first);
    if (!range) return [{ name: first, definition }];
    const [from, to] = [Number(range[2]), Number(range[3])];
    return Array.from({ length: to - from + 1 }, (_, i) => ({ name: `${range[1]}${from + i}`, definition }));
  });
  return { name, columns, constraints: extras.constraints ?? [], indexes: extras.indexes ?? [] };
}

export function createTable(table: Table, schema = 'main'): string {
  const columns = table.columns.map(({ name, definition }) => `\`${name}\` ${definition}`);
  return `CREATE TABLE IF NOT EXISTS ${schema}.${table.name} (${[...columns, ...table.constraints].join(', ')})`;
}

export function createIndexes(table: Table, schema = 'main'): string[] {
  return table.indexes.map(
    (columns) =>
      `CREATE INDEX IF NOT EXISTS ${schema}.${indexName(table, columns)} ON ${table.name} (${columns})`,
  );
}

/** For files that were made before the column existed. */
export function addColumn(table: Table, column: string, schema = 'main'): string {
  const found = table.columns.find(({ name }) => name === column);
  if (!found) throw new Error(`${table.name} has no column ${column}`);
  return `ALTER TABLE ${schema}.${table.name} ADD COLUMN \`${found.name}\` ${found.definition}`;
}

/** An insert of a whole row in column order, one placeholder a column. */
export function insertRow(table: Table, schema = 'main', verb = 'INSERT'): string {
  const names = table.columns.map(({ name }) => `\`${name}\``).join(', ');
  return `${verb} INTO ${schema}.${table.name} (${names}) VALUES (${table.columns.map(() => '?').join(', ')})`;
}

function indexName(table: Table, columns: string): string {
  return `${table.name}By${columns.replace(/\W+/g, '')}`;
}
