import type { Person } from './people.ts';

function person(id: number, firstName: string, lastName: string): Person {
  return { id, firstName, lastName, email: `${firstName}.${lastName}@example.com`.toLowerCase() };
}

/** The coaches who fill the directory, together with Daniel. */
export const FURTHER_COACHES = [
  'Helen Marsh',
  'Victor Almeida',
  'Yuki Tanabe',
  'Owen Pritchard',
  'Carla Benedetti',
  'Malik Haddad',
  'Freya Lund',
  'Pablo Serrano',
  'Grace Mwangi',
  'Walter Kern',
  'Bea Novak',
].map((name, index) => person(511 + index, ...(name.split(' ') as [string, string])));

/** A coach with athletes of her own, who has nothing to do with Daniel. */
export const HELEN = FURTHER_COACHES[0]!;
/** Daniel is the mentor of Victor, and Victor of Yuki. */
export const VICTOR = FURTHER_COACHES[1]!;
export const YUKI = FURTHER_COACHES[2]!;
/** A coach who no longer takes new athletes. */
export const WALTER = FURTHER_COACHES[9]!;
/** A coach without photo, texts or social media accounts. */
export const BEA = FURTHER_COACHES[10]!;

const WOMEN = 'Alice Bianca Chloe Dana Elif Fiona Greta Hana Iris Julia Keiko'.split(' ');
const MEN = 'Aaron Bruno Caleb Diego Emil Felix Gavin Hugo Ivan Joel Kofi'.split(' ');
const FAMILIES =
  'Abbott Brandt Costa Dalton Eriksen Ferrer Gallo Holm Ibarra Jansen Kowal Larkin Moreau Nakano Olsen Petrov Quinn Rossi Silva Thorne Ueda Vidal Weiss'.split(
    ' ',
  );
const FIRST_ID = 1101;

/** The athletes who fill the coaches' lists and the leaderboards. Women and men alternate. */
export const FURTHER_ATHLETES = Array.from({ length: 42 }, (_, index) =>
  person(
    FIRST_ID + index,
    (index % 2 ? MEN : WOMEN)[Math.floor(index / 2) % WOMEN.length]!,
    FAMILIES[(index * 5) % FAMILIES.length]!,
  ),
);

export const isFurtherAthlete = (id: number): boolean => id >= FIRST_ID && id < FIRST_ID + FURTHER_ATHLETES.length;
