import { environment } from '#environment';
import type { FeaturePerkType } from '../../perk.records';

export interface PerkPopUpText {
  featurePerkType: FeaturePerkType;
  title: string;
  description: string;
  buttonText: string;
  /** The route that the button opens, or "vantrix" for the race application. */
  link?: string;
  /** Only a store discount has a code and a subtitle. */
  code?: string;
  subtitle?: string;
}

type Texts = Omit<PerkPopUpText, 'featurePerkType' | 'link' | 'code'>;

const LINKS = {
  SWIM_FORM_ANALYSIS: '/swimform',
  GENOVARA: '/genetics',
  ADVANCED_RACE_EXECUTION: 'vantrix',
  STRENGTH_SESSIONS: '/user/user-profile/preferences',
  FITNESS_STRESS_READINESS: '/my-metrics/fsr',
};
const CODES = { 5: environment.STORE_CODE_5, 10: environment.STORE_CODE_10, 15: environment.STORE_CODE_15 };
const TIERS = ['BRONZE', 'SILVER', 'GOLD', 'PLATINUM', 'DIAMOND', 'DOUBLE_DIAMOND'] as const;

interface Wording {
  features: Record<keyof typeof LINKS, Texts>;
  discount: (percent: number) => Texts;
  gear: (tier: string) => Texts;
  /** The names of the tiers, in the order of `TIERS`. */
  tiers: string[];
}

const ENGLISH: Wording = {
  features: {
    SWIM_FORM_ANALYSIS: {
      title: 'You’ve unlocked Swim Form Analysis',
      description:
        'By unlocking swim form analysis you’ll be provided with more information about your swim form, customized swim drills, and benefit from more Perivane™.',
      buttonText: 'Go to Swim Form Analysis page',
    },
    GENOVARA: {
      title: 'You’ve unlocked Genovara',
      description:
        'By unlocking Genovara you’ve gained access to full genetic analysis. Head over to your genetic analysis page to learn more about how your genetic profile relates to your training.',
      buttonText: 'Upload Your Genome File',
    },
    ADVANCED_RACE_EXECUTION: {
      title: 'You’ve unlocked Advanced Race Prediction Analysis',
      description:
        'With advanced race prediction analysis you’ll get even more power and insight into your race predictions; create custom race scenarios, what-if analysis, and experiment with custom gear loadouts, weather patterns, etc.',
      buttonText: 'Visit Vantrix',
    },
    STRENGTH_SESSIONS: {
      title: 'You’ve unlocked Strength Sessions',
      description:
        'Navigate to your weekly training preferences to turn on strength sessions. Strength sessions can be enabled or disabled, depending on your training needs.',
      buttonText: 'Turn on Strength Sessions',
    },
    FITNESS_STRESS_READINESS: {
      title: 'You’ve Unlocked Your FSR Graph!',
      description:
        'Unlock your fitness, stress, and readiness (FSR) graph to get advanced graphical insight into your current, past, and planned Residual Training Stress (RTS), 7-Day RTS (RTS7), Dravelon (DRV), and Performance Readiness.',
      buttonText: 'View My FSR',
    },
  },
  discount: (percent) => ({
    title: `You’ve unlocked\nKorvid Store Discount (${percent}%)`,
    description: `Your ${percent}% Off Korvid Store Code`,
    subtitle: 'Your code should never be shared.',
    buttonText: 'Visit the Korvid Store',
  }),
  gear: (tier) => ({
    title: `You’ve unlocked access to ${tier} Korvid Gear!`,
    description: `Your exclusive ${tier} Korvid gear is waiting for you! You’ll receive an email with instructions on how to access your ${tier} Gear store page.`,
    buttonText: `Pick up my ${tier} Gear`,
  }),
  tiers: ['Bronze', 'Silver', 'Gold', 'Platinum', 'Diamond', 'Double Diamond'],
};

const SPANISH: Wording = {
  features: {
    SWIM_FORM_ANALYSIS: {
      title: 'Has desbloqueado el análisis de natación',
      description:
        'Con el análisis de natación recibirás más información sobre tu técnica y ejercicios personalizados, y sacarás más partido de Perivane™.',
      buttonText: 'Ir al análisis de natación',
    },
    GENOVARA: {
      title: 'Has desbloqueado Genovara',
      description:
        'Con Genovara tienes acceso al análisis genético completo. Visita tu página de análisis genético para saber más sobre la relación entre tu perfil genético y tu entrenamiento.',
      buttonText: 'Sube tu archivo de genoma',
    },
    ADVANCED_RACE_EXECUTION: {
      title: 'Has desbloqueado el análisis avanzado de predicción de carrera',
      description:
        'Con el análisis avanzado sacarás aún más de tus predicciones de carrera: crea tus propios escenarios, analiza hipótesis y experimenta con distintos equipamientos, condiciones meteorológicas, etc.',
      buttonText: 'Visitar Vantrix',
    },
    STRENGTH_SESSIONS: {
      title: 'Has desbloqueado las sesiones de fuerza',
      description:
        'Ve a tus preferencias de entrenamiento semanal para activar las sesiones de fuerza. Puedes activarlas o desactivarlas según lo que necesite tu entrenamiento.',
      buttonText: 'Activar las sesiones de fuerza',
    },
    FITNESS_STRESS_READINESS: {
      title: '¡Has desbloqueado tu gráfico FSR!',
      description:
        'Tu gráfico de forma, estrés y disposición (FSR) te muestra en detalle los valores actuales, pasados y previstos de tu estrés residual de entrenamiento (RTS), RTS de 7 días (RTS7), Dravelon (DRV) y disposición para rendir.',
      buttonText: 'Ver mi FSR',
    },
  },
  discount: (percent) => ({
    title: `Has desbloqueado\nel descuento de la tienda Korvid (${percent}%)`,
    description: `Tu código del ${percent}% de descuento en la tienda Korvid`,
    subtitle: 'No compartas nunca tu código.',
    buttonText: 'Visitar la tienda Korvid',
  }),
  gear: (tier) => ({
    title: `¡Has desbloqueado el acceso a la equipación Korvid ${tier}!`,
    description: `¡Tu equipación exclusiva Korvid ${tier} te espera! Recibirás un correo con las instrucciones para acceder a la página de la equipación ${tier} en la tienda.`,
    buttonText: `Recoger mi equipación ${tier}`,
  }),
  tiers: ['Bronce', 'Plata', 'Oro', 'Platino', 'Diamante', 'Doble Diamante'],
};

function tableOf({ features, discount, gear, tiers }: Wording): PerkPopUpText[] {
  return [
    ...(Object.keys(LINKS) as (keyof typeof LINKS)[]).map((type) => ({
      featurePerkType: type,
      link: LINKS[type],
      ...features[type],
    })),
    ...([5, 10, 15] as const).map((percent) => ({
      featurePerkType: `KORVID_STORE_DISCOUNT_${percent}` as const,
      code: CODES[percent],
      ...discount(percent),
    })),
    ...TIERS.map((tier, index) => ({ featurePerkType: `KORVID_GEAR_${tier}` as const, ...gear(tiers[index]!) })),
  ];
}

/** There is no German table: members who use German see the English one. */
export const PerkPopUpTextTable = { en: tableOf(ENGLISH), es: tableOf(SPANISH) };
