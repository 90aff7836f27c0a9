import type { RawDatabase, SqliteFiles } from './sqlite-files';

const REGISTRY = '/registry';

/**
 * Which file on the disk holds which database. An import never touches the old file: it writes one
 * with a new number, and one commit here puts it in the old one's place.
 */
export class FileRegistry {
  private readonly db: RawDatabase;

  constructor(private readonly files: SqliteFiles) {
    this.db = this.openTable();
    this.adoptUnknownFiles();
    for (const { id, name } of this.rows('WHERE live = 0')) this.discard(pathOf(name, id));
  }

  names(): string[] {
    return this.rows('WHERE live = 1 ORDER BY name').map(({ name }) => name);
  }

  /** The path of a database that exists. */
  find(name: string): string | undefined {
    const [file] = this.rows('WHERE live = 1 AND name = ?', name);
    const path = file && pathOf(name, file.id);
    return path && this.files.exists(path) ? path : undefined;
  }

  create(name: string): string {
    this.db.run('DELETE FROM file WHERE live = 1 AND name = ?', [name]);
    return pathOf(name, this.insert(name, 1));
  }

  /** A path for a file that is not yet to be trusted. What is left of it after a crash is removed. */
  reserve(name: string): string {
    return pathOf(name, this.insert(name, 0));
  }

  /** Puts a reserved file in its place and returns the path of the one it replaces. */
  replace(path: string): string | undefined {
    const { name, id } = parse(path)!;
    const old = this.find(name);
    this.db.run('UPDATE file SET live = (id = ?) WHERE name = ? AND (live = 1 OR id = ?)', [id, name, id]);
    return old;
  }

  discard(path: string): void {
    this.files.unlink(path);
    // SQLite would replay a left-over journal into the next file of that path.
    this.files.unlink(`${path}-journal`);
    this.db.run('DELETE FROM file WHERE id = ?', [parse(path)!.id]);
  }

  close(): void {
    this.db.close();
  }

  private insert(name: string, live: number): number {
    return this.db.run('INSERT INTO file (name, live) VALUES (?, ?)', [name, live]).insertId!;
  }

  private rows(where: string, ...params: string[]): { id: number; name: string }[] {
    const { rows } = this.db.run(`SELECT id, name FROM file ${where}`, params);
    return rows.map(([id, name]) => ({ id: id as number, name: name as string }));
  }

  private openTable(): RawDatabase {
    const create = () => {
      const db = this.files.open(REGISTRY);
      if (db.run("SELECT 1 FROM sqlite_schema WHERE name = 'file'").rows.length) return db;
      // Numbers are never used twice, so no file can meet the journal of an earlier one.
      db.run(
        'CREATE TABLE file (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, live INTEGER NOT NULL)',
      );
      return db;
    };
    try {
      return create();
    } catch (error) {
      if ((error as { reason?: string }).reason !== 'corrupt') throw error;
      // The names can be read off the files themselves.
      this.files.unlink(REGISTRY);
      this.files.unlink(`${REGISTRY}-journal`);
      return create();
    }
  }

  /** After the loss of the registry: the newest sound file of each name is the one to keep. */
  private adoptUnknownFiles(): void {
    const known = new Set(this.rows('').map(({ id }) => id));
    const unknown = this.files.list().flatMap((path) => parse(path) ?? []);
    const lost = unknown.filter(({ id }) => !known.has(id)).sort((a, b) => b.id - a.id);
    for (const name of new Set(lost.map((file) => file.name))) {
      const ids = lost.filter((file) => file.name === name).map((file) => file.id);
      const kept = this.find(name)
        ? undefined
        : (ids.find((id) => isSound(this.files, pathOf(name, id))) ?? ids[0]);
      for (const id of ids) {
        this.db.run('INSERT INTO file (id, name, live) VALUES (?, ?, ?)', [id, name, id === kept]);
      }
    }
  }
}

export function isSound(files: SqliteFiles, path: string): boolean {
  let db: RawDatabase | undefined;
  try {
    db = files.open(path);
    const { rows } = db.run('PRAGMA quick_check(1)');
    return rows[0]?.[0] === 'ok';
  } catch (error) {
    if ((error as { reason?: string }).reason === 'corrupt') return false;
    throw error;
  } finally {
    db?.close();
  }
}

/** Folders are part of the name alone: not every place for files has them. */
const pathOf = (name: string, id: number) => `/${name.replaceAll('/', '+')}.${id}`;

function parse(path: string): { name: string; id: number } | undefined {
  const [, name, id] = /^\/(.+)\.(\d+)$/.exec(path) ?? [];
  return name && id ? { name: name.replaceAll('+', '/'), id: Number(id) } : undefined;
}
