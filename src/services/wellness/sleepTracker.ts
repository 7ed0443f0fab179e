const tracker = {}

/** Stands in for the sleep tracker, which infers last night's sleep at the first start of a day. It records nothing. */
export const SleepTracker = { getInstance: () => tracker }
