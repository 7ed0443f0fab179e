// Sample data of a user who has filled the application's long lists every day for more than a year, by storage key.

const DAYS = 400
const DAY_MS = 24 * 60 * 60 * 1000
const MEALS = ['breakfast', 'breakfast', 'lunch', 'lunch', 'dinner', 'dinner', 'snack']

export function createYearOfRecords(now = new Date()) {
  const days = Array.from({ length: DAYS }, (_, index) => {
    const moment = new Date(now - (DAYS - 1 - index) * DAY_MS).toISOString()
    // The UTC date, which may differ from the user's local one by a day: that makes no difference here.
    return { index, moment, dateKey: moment.slice(0, 10) }
  })
  const createRecords = (perDay, createRecord) =>
    days.flatMap((day) =>
      Array.from({ length: perDay }, (_, indexInDay) => createRecord(day, `${day.index}-${indexInDay}`, indexInDay)),
    )
  const getTimestamps = ({ moment }) => ({ createdAt: moment, updatedAt: moment })

  return {
    solvane_diet_log_v2: createRecords(MEALS.length, (day, id, indexInDay) => ({
      id,
      dateKey: day.dateKey,
      mealCategory: MEALS[indexInDay],
      foodCategory: 'vegetable',
      name: '清炒西兰花',
      score: 7,
      calories: 90,
      grams: 150,
      ...getTimestamps(day),
      nutrition: { calories: 60, protein: 4.1, fat: 2.7, carbs: 6.2, source: 'estimate', cachedAt: Number(now) },
    })),
    solvane_exercise_records_v1: createRecords(1, (day, id) => ({
      id,
      type: '快走',
      duration: 45,
      calories: 160,
      date: day.dateKey,
      timestamp: day.moment,
    })),
    solvane_todo_list: createRecords(2, (day, id) => ({
      id,
      description: '给妈妈打电话',
      category: '生活',
      tags: ['重要'],
      dueDate: day.dateKey,
      dueTime: '08:30',
      // Those of the last days are still open.
      completed: day.index < DAYS - 12,
      createdAt: day.moment,
    })),
    solvane_bp_records_v1: createRecords(2, ({ dateKey, index }, id, indexInDay) => ({
      id,
      dateKey,
      time: indexInDay ? '21:10' : '07:30',
      systolic: 118 + (index % 20),
      diastolic: 76,
      pulse: 68,
    })),
    solvane_weight_trend_v1: createRecords(1, (day, id) => ({
      id,
      dateKey: day.dateKey,
      weightKg: 62 + (day.index % 10) / 10,
      heightCm: 168,
      ...getTimestamps(day),
    })),
    solvane_countdown_events: Array.from({ length: 12 }, (_, index) => ({
      id: `${index}`,
      title: `体检${index + 1}`,
      createdAt: now.toISOString(),
      // One every 25 days; the first ones have passed.
      targetAt: new Date(Number(now) + (index - 2) * 25 * DAY_MS).toISOString(),
    })),
  }
}
