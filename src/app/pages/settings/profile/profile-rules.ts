export function isUnacceptableUserEmail(email: string): boolean {
  return !/^\w+(?:[-.]\w+)*@[A-Za-z0-9]+(?:[.-][A-Za-z0-9]+)*\.[A-Za-z]+$/.test(email);
}
