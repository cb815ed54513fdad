export interface Named {
  firstName?: string | null;
  lastName?: string | null;
}

/** Returns the name with capital initials: "ab-CD x'yz" becomes "Ab-Cd X'Yz". */
export function displayName({ firstName, lastName }: Named): string {
  const name = [firstName, lastName].filter(Boolean).join(' ').toLowerCase();
  return name.replace(/(?<=^|[\s'’-])\p{L}/gu, (letter) => letter.toUpperCase());
}

export function initialsOf({ firstName, lastName }: Named): string {
  return [firstName, lastName].map((name) => [...(name?.trim() ?? '')][0]?.toUpperCase() ?? '').join('');
}
