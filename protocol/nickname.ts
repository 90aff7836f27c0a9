/** What no nickname may have in it: blanks, what nobody sees, and signs that mean something elsewhere. */
const UNWANTED = /[\s\u2800\p{C}\p{Default_Ignorable_Code_Point}\-!$%^&*()_+|~=`{}[\]\\:";'<>?,.@#/]/u;

export function isUnacceptableUserName(name: string): boolean {
  return name.length < 2 || name.length > 10 || UNWANTED.test(name);
}

/** What a new member is called until they choose a name of their own. */
export const defaultName = (userId: string | number | null) => `馬迷${userId}`;
