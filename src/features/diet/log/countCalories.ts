/** Calories of an amount of food. */
export const countCalories = (caloriesPer100g: number, grams: number) => Math.round((caloriesPer100g * grams) / 100)
