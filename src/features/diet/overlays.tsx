import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const dietOverlays = {
  food_encyclopedia: overlay(
    async () => (await import('./encyclopedia/FoodEncyclopediaScreen')).FoodEncyclopediaScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop', fullHeight: true },
  ),
  dietary_health: upcoming('时令膳食'),
  diet_log: overlay(
    async () => (await import('./log/DietLogScreen')).DietLogScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop' },
  ),
  tea_drink: overlay(
    async () => (await import('./drinks/TeaDrinkScreen')).TeaDrinkScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
  ),
  drink_guide: upcoming('茶饮健康指南', { back: 'pop' }),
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
