import type { LanguageCode } from '#core/profile/profile.records';
import type { RacePriority } from '#schedule/schedule.records';

interface FeasibilityTexts {
  notAhead: string;
  sameWeek: (race: string) => string;
  distance: (distance: string, priority: RacePriority) => string;
  monday: string;
  nearA: (weeks: number, race: string) => string;
  longRuns: (weeks: number) => string;
}

/** Why a race can't have a certain priority. Shown beside the choice of the priority. */
export const FEASIBILITY_TEXTS: Record<LanguageCode, FeasibilityTexts> = {
  en: {
    notAhead: 'A race must lie in the next two years.',
    sameWeek: (race) => `You have a race in that week already: ${race}.`,
    distance: (distance, priority) => `A ${distance} cannot have priority ${priority}.`,
    monday: 'B Races cannot be added on a Monday.',
    nearA: (weeks, race) => `This is within ${weeks} weeks of your A race ${race}.`,
    longRuns: (weeks) => `Your long runs need at least ${weeks} weeks to build up to this distance.`,
  },
  es: {
    notAhead: 'La carrera debe ser en los próximos dos años.',
    sameWeek: (race) => `Ya tienes una carrera esa semana: ${race}.`,
    distance: (_, priority) => `Una carrera de esta distancia no puede tener prioridad ${priority}.`,
    monday: 'Las carreras B no se pueden añadir un lunes.',
    nearA: (weeks, race) => `Tu carrera A ${race} es como mucho ${weeks} semanas antes o después.`,
    longRuns: (weeks) => `Tus tiradas largas necesitan al menos ${weeks} semanas para llegar a esta distancia.`,
  },
  de: {
    notAhead: 'Ein Wettkampf muss in den nächsten zwei Jahren liegen.',
    sameWeek: (race) => `In dieser Woche hast du schon einen Wettkampf: ${race}.`,
    distance: (_, priority) => `Ein Wettkampf über diese Distanz kann nicht Priorität ${priority} haben.`,
    monday: 'B-Wettkämpfe können nicht auf einen Montag gelegt werden.',
    nearA: (weeks, race) => `Dein A-Wettkampf ${race} liegt höchstens ${weeks} Wochen davor oder danach.`,
    longRuns: (weeks) => `Deine langen Läufe brauchen mindestens ${weeks} Wochen, um diese Distanz zu erreichen.`,
  },
};
