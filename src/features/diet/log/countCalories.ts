/** Calories of an amount of food, rounded like those that the diary computes: `computeChangedFood` compares them. */
export const countCalories = (caloriesPer100g: number, grams: number) => Math.round((caloriesPer100g * grams) / 100)
