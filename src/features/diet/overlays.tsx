import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

const loadFoodTool = async () => (await import('./foods/FoodToolScreen')).FoodToolScreen

export const dietOverlays = {
  food_encyclopedia: upcoming('食物百科', { back: 'pop', fullHeight: true }),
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
  home_cooking: upcoming('美味家常'),
  healthy_diet: upcoming('健康饮食', { back: 'pop' }),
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
