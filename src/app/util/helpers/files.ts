/** The app's own files, by path. */
interface FileSystem {
  exists(path: string): Promise<boolean>;
  copy(from: string, to: string): Promise<void>;
  remove(path: string): Promise<void>;
}

/** The old file goes only when the new one is there. */
export async function renameFile(
  files: FileSystem,
  directory: string,
  oldName: string,
  newName: string,
): Promise<void> {
  const [from, to] = [`${directory}/${oldName}`, `${directory}/${newName}`];
  try {
    if (!(await files.exists(from))) throw new Error(`There is no file ${from}`);
    if (from !== to) {
      await files.copy(from, to);
      await files.remove(from);
    }
    console.log('File renamed successfully:', newName);
  } catch (error) {
    console.error('Error during file rename:', error);
    throw error;
  }
}

interface QueryResult {
  rows: { readonly length: number; item(index: number): { name?: unknown } };
}

/** Whether a row of the result has this name. */
export async function isExistOnResult(value: unknown, result: QueryResult): Promise<boolean> {
  return Array.from({ length: result.rows.length }, (_, i) => result.rows.item(i)).some(
    ({ name }) => name === value,
  );
}
