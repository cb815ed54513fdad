// The limits for a member's answers about swimming, cycling and running, for the forms and the back end.

/** The smallest and the largest valid answer, and the key of the error message that names them. */
export interface AnswerBounds {
  min: string;
  max: string;
  message: string;
}

const bounds = (min: string, max: string, message: string): AnswerBounds => ({ min, max, message });

export const ANSWER_BOUNDS = {
  /** The time per 100 yards or 100 metres. */
  swimPace: {
    yards: bounds('00:45', '03:59', 'swimPerformance.validators.yardsTimeError'),
    meters: bounds('00:52', '04:21', 'swimPerformance.validators.metersTimeError'),
  },
  /** The time over 15 miles or 25 kilometres. */
  bikeTime: {
    miles: bounds('28:56', '1:34:00', 'bikePerformance.validators.milesAutoTimeError'),
    kilometers: bounds('29:58', '1:37:00', 'bikePerformance.validators.kmAutoTimeError'),
  },
  /** The threshold power in watts. */
  bikePower: bounds('30', '700', 'bikePerformance.validators.powerTimeError'),
  runTime: {
    '5k': bounds('12:30', '1:05:00', 'runPerformance.validators.auto5KError'),
    '10k': bounds('26:00', '2:15:00', 'runPerformance.validators.auto10KError'),
  },
  /** The pace per mile (`standard`) or per kilometre (`metric`). A threshold pace has the limits of the 10k. */
  runPace: {
    '5k': {
      standard: bounds('4:01', '20:55', 'runPerformance.validators.manual5KStandardError'),
      metric: bounds('2:30', '13:00', 'runPerformance.validators.manual5KMetricError'),
    },
    '10k': {
      standard: bounds('4:11', '21:44', 'runPerformance.validators.manual10KStandardError'),
      metric: bounds('2:36', '13:30', 'runPerformance.validators.manual10KMetricError'),
    },
  },
  longestSession: {
    swim: bounds('00:15:00', '04:00:00', 'lib.swimManualEntry.longestSwimBetween'),
    bike: bounds('00:15:00', '10:00:00', 'lib.bikeManualEntry.longestBikeBetween'),
    run: bounds('00:15:00', '07:00:00', 'lib.runManualEntry.longestRunBetween'),
  },
} as const;
