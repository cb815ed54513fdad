import { displayName, initialsOf } from './person-name';

it.each([
  [{ firstName: 'ab-CD', lastName: "x'yz" }, "Ab-Cd X'Yz", 'AX'],
  [{ firstName: 'ángel luis', lastName: 'MÜLLER' }, 'Ángel Luis Müller', 'ÁM'],
  [{}, '', ''],
])('writes the name %j', (person, name, initials) => {
  expect([displayName(person), initialsOf(person)]).toEqual([name, initials]);
});
