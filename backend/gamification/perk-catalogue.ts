import type { LanguageCode } from '#core/profile/profile.records';
import type { FeaturePerkType } from '#gamification/perk.records';

type Texts = Record<LanguageCode, [title: string, subtitle: string, description: string]>;

export interface Perk {
  type: FeaturePerkType;
  fromLevel?: number;
  requires?: FeaturePerkType;
  /** Whether the perk can't be unlocked yet. */
  comingSoon?: boolean;
  texts: Texts;
}

function discount(percent: 5 | 10 | 15, requires?: FeaturePerkType): Perk {
  return {
    type: `KORVID_STORE_DISCOUNT_${percent}`,
    requires,
    texts: {
      en: [`${percent}% Store Discount`, 'Save in the Korvid store', `A code for ${percent}% off every order.`],
      es: [
        `${percent} % de descuento`,
        'Ahorra en la tienda Korvid',
        `Un código con un ${percent} % de descuento en cada pedido.`,
      ],
      de: [`${percent} % Rabatt`, 'Spare im Korvid-Shop', `Ein Code für ${percent} % Rabatt auf jede Bestellung.`],
    },
  };
}

function gear(type: FeaturePerkType, fromLevel: number, en: string, es: string, de: string): Perk {
  return {
    type,
    fromLevel,
    texts: {
      en: [`${en} Gear`, `From level ${fromLevel}`, 'Kit in the colours of your rank.'],
      es: [`Equipación ${es}`, `Desde el nivel ${fromLevel}`, 'Ropa con los colores de tu rango.'],
      de: [`${de}-Ausrüstung`, `Ab Level ${fromLevel}`, 'Kleidung in den Farben deines Rangs.'],
    },
  };
}

/** A perk's id is its position in this list, so add new ones at the end. */
export const PERKS: Perk[] = [
  {
    type: 'STRENGTH_SESSIONS',
    texts: {
      en: ['Strength Sessions', 'Stay strong and healthy', 'Adds strength sessions to your weekly schedule.'],
      es: ['Sesiones de fuerza', 'Mantén la fuerza y la salud', 'Añade sesiones de fuerza a tu semana.'],
      de: ['Krafteinheiten', 'Bleib stark und gesund', 'Ergänzt deine Woche um Krafteinheiten.'],
    },
  },
  {
    type: 'SWIM_FORM_ANALYSIS',
    texts: {
      en: ['Swim Form Analysis', 'Know your stroke', 'Finds your swim type and the drills that suit it.'],
      es: [
        'Análisis de natación',
        'Conoce tu brazada',
        'Descubre tu tipo de nadador y los ejercicios que le convienen.',
      ],
      de: ['Schwimmstil-Analyse', 'Kenne deinen Zug', 'Findet deinen Schwimmtyp und die passenden Übungen.'],
    },
  },
  {
    type: 'FITNESS_STRESS_READINESS',
    texts: {
      en: ['Fitness, Stress & Readiness', 'See your form', 'Charts how your training builds fitness and fatigue.'],
      es: ['Forma, estrés y disposición', 'Mira tu estado', 'Muestra cómo el entrenamiento genera forma y fatiga.'],
      de: [
        'Fitness, Belastung & Bereitschaft',
        'Sieh deine Form',
        'Zeigt, wie dein Training Fitness und Ermüdung aufbaut.',
      ],
    },
  },
  {
    type: 'GENOVARA',
    texts: {
      en: ['Genovara', 'Train with your genes', 'Fits your training to the results of a genetic test.'],
      es: ['Genovara', 'Entrena con tus genes', 'Adapta tu entrenamiento a los resultados de un test genético.'],
      de: ['Genovara', 'Trainiere mit deinen Genen', 'Stimmt dein Training auf die Ergebnisse eines Gentests ab.'],
    },
  },
  {
    type: 'ADVANCED_RACE_EXECUTION',
    texts: {
      en: ['Advanced Race Execution', 'Plan your race', 'Opens the advanced race predictions in Vantrix.'],
      es: ['Estrategia de carrera avanzada', 'Planifica tu carrera', 'Abre las predicciones avanzadas de Vantrix.'],
      de: ['Erweiterte Rennstrategie', 'Plane deinen Wettkampf', 'Öffnet die erweiterten Prognosen in Vantrix.'],
    },
  },
  discount(5),
  discount(10, 'KORVID_STORE_DISCOUNT_5'),
  discount(15, 'KORVID_STORE_DISCOUNT_10'),
  gear('KORVID_GEAR_BRONZE', 10, 'Bronze', 'Bronce', 'Bronze'),
  gear('KORVID_GEAR_SILVER', 20, 'Silver', 'Plata', 'Silber'),
  gear('KORVID_GEAR_GOLD', 30, 'Gold', 'Oro', 'Gold'),
  gear('KORVID_GEAR_PLATINUM', 40, 'Platinum', 'Platino', 'Platin'),
  gear('KORVID_GEAR_DIAMOND', 50, 'Diamond', 'Diamante', 'Diamant'),
  { ...gear('KORVID_GEAR_DOUBLE_DIAMOND', 60, 'Double Diamond', 'Doble diamante', 'Doppeldiamant'), comingSoon: true },
];
