// The limits of a member's answers about swimming, cycling and running, for the forms and the back end.

/** Both limits are valid answers. `message` is the key of the text that names them. */
export interface AnswerBounds {
  min: string;
  max: string;
  message: string;
}

const bounds = (min: string, max: string, message: string): AnswerBounds => ({ min, max, message });

export const ANSWER_BOUNDS = {
  /** Per 100 yards, and per 100 metres. */
  swimPace: {
    yards: bounds('00:45', '03:59', 'swimPerformance.validators.yardsTimeError'),
    meters: bounds('00:52', '04:21', 'swimPerformance.validators.metersTimeError'),
  },
  /** Over 15 miles, and over 25 kilometres. */
  bikeTime: {
    miles: bounds('28:56', '1:34:00', 'bikePerformance.validators.milesAutoTimeError'),
    kilometers: bounds('29:58', '1:37:00', 'bikePerformance.validators.kmAutoTimeError'),
  },
  /** In watts. */
  bikePower: bounds('30', '700', 'bikePerformance.validators.powerTimeError'),
  runTime: {
    '5k': bounds('12:30', '1:05:00', 'runPerformance.validators.auto5KError'),
    '10k': bounds('26:00', '2:15:00', 'runPerformance.validators.auto10KError'),
  },
  /** Per mile, and per kilometre. A threshold pace has the limits of the 10k. */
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
