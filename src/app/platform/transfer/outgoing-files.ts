import { Injectable } from '@angular/core';

/** Browsers drop whatever a page saves beyond ten files a second. Milliseconds. */
const PAUSE = 120;

/** Hands files to other apps. Phones have a sheet for it; most computers have none. */
@Injectable({ providedIn: 'root' })
export class OutgoingFiles {
  readonly hasSheet = 'canShare' in navigator;

  /** A file of the app itself, as the page has it already. Its name keeps the folder's, or all would be called alike. */
  async read(address: string): Promise<File> {
    const answer = await fetch(address);
    if (!answer.ok) throw new Error(`${answer.status} ${address}`);
    const content = await answer.blob();
    return new File([content], address.split('/').slice(-2).join('-'), { type: content.type });
  }

  /** False when this device does not pass on such files, or not so many. A sheet that was closed has done its work. */
  async share(files: File[]): Promise<boolean> {
    if (!this.hasSheet || !navigator.canShare({ files })) return false;
    try {
      await navigator.share({ files });
      return true;
    } catch (error) {
      return (error as DOMException).name === 'AbortError';
    }
  }

  /** Among the downloads, or in the photo album where the phone sorts them so. */
  async save(files: readonly File[]): Promise<void> {
    for (const [i, file] of files.entries()) {
      if (i) await new Promise((resolve) => setTimeout(resolve, PAUSE));
      this.download(file);
    }
  }

  private download(file: File): void {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(file);
    link.download = file.name;
    link.click();
    // Some browsers read it only after the click has been dealt with.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}
