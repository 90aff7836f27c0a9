/** What no nickname may have in it: blanks, and signs that mean something elsewhere. */
const UNWANTED = /[\s\-!$%^&*()_+|~=`{}[\]\\:";'<>?,.@#/]/;

export function isUnacceptableUserName(name: string): boolean {
  return name.length < 2 || name.length > 10 || UNWANTED.test(name);
}

export function isUnacceptableUserEmail(email: string): boolean {
  return !/^\w+(?:[-.]\w+)*@[A-Za-z0-9]+(?:[.-][A-Za-z0-9]+)*\.[A-Za-z]+$/.test(email);
}

/** The server calls a new member "馬迷" and their number, until they choose a name of their own. */
export const isDefaultName = (name: string, userId: string | null) => name === `馬迷${userId}`;
