import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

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
  nutrition_query: upcoming('营养查询'),
  nutrition_pk: upcoming('营养对比'),
  nutrition_ranking: upcoming('营养排行'),
  nutrient_elements: upcoming('营养元素', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof dietOverlays> {}
}
