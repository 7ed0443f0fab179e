import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

const loadFoodTool = async () => (await import('./foods/FoodToolScreen')).FoodToolScreen

export const dietOverlays = {
  dietary_health: overlay(
    async () => (await import('./season/DietaryHealthScreen')).DietaryHealthScreen,
    ({ profile, useAIInterpretation, onBack, open }) => ({
      profile,
      useAIInterpretation,
      onBack,
      onOpenTeaDrink: () => open('tea_drink'),
      onOpenDietLog: () => open('diet_log'),
      onOpenHomeCooking: () => open('home_cooking'),
    }),
  ),
  food_encyclopedia: overlay(
    async () => (await import('./encyclopedia/FoodEncyclopediaScreen')).FoodEncyclopediaScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop', fullHeight: true },
  ),
  diet_log: overlay(
    async () => (await import('./log/DietLogScreen')).DietLogScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop' },
  ),
  tea_drink: overlay(
    async () => (await import('./drinks/TeaDrinkScreen')).TeaDrinkScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
  ),
  drink_guide: overlay(
    async () => (await import('./guide/DrinkGuideScreen')).DrinkGuideScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop' },
  ),
  home_cooking: overlay(
    async () => (await import('./kitchen/HomeCookingScreen')).HomeCookingScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenHealthyDiet: () => open('healthy_diet') }),
  ),
  healthy_diet: overlay(
    async () => (await import('./kitchen/HealthyDietScreen')).HealthyDietScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  nutrition_query: overlay(loadFoodTool, ({ profile, onBack }) => ({ profile, onBack, initialTool: 'query' as const })),
  nutrition_pk: overlay(loadFoodTool, ({ profile, onBack }) => ({ profile, onBack, initialTool: 'pk' as const })),
  nutrition_ranking: overlay(loadFoodTool, ({ profile, onBack }) => ({
    profile,
    onBack,
    initialTool: 'leaderboard' as const,
  })),
  nutrient_elements: overlay(
    async () => (await import('./foods/NutrientElementsScreen')).NutrientElementsScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof dietOverlays> {}
}
