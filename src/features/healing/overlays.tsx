import { object, optional, picklist, string } from 'valibot'
import { asPage, type OverlayTable, overlay, resultInProfile } from '@/blocks/overlays/overlay'
import { DEFAULT_TOTEM_RESULT, withChakras, withTotemGuardian } from '@/services/profile/testResults'
import { CHAKRA_IDS } from '@/services/profile/userProfile'

const crystalHealing = overlay(
  async () => (await import('./crystals/CrystalHealingScreen')).CrystalHealingScreen,
  ({ profile, onUpdateProfile, onBack, open }) => ({
    profile,
    onUpdateProfile,
    onBack,
    onOpenCrystal: (crystalId) => open('crystal_details', { crystalId }),
  }),
)
const chakraEnergy = overlay(
  async () => (await import('./chakras/ChakraCalibrationScreen')).ChakraCalibrationScreen,
  ({ profile, onUpdateProfile, onBack, open }) => ({
    profile,
    onUpdateProfile,
    onBack,
    onOpenTest: () => open('chakra_test'),
    onOpenDetail: () => open('chakra_detail'),
    onOpenGuidance: () => open('chakra_guidance'),
  }),
  { fullHeight: true },
)
const meditationHealing = overlay(
  async () => (await import('./meditation/MeditationSpaceScreen')).MeditationSpaceScreen,
  ({ params, onBack }) => ({ initialThemeId: params.initialThemeId, onBack }),
  {
    fullHeight: true,
    /** The track that plays first. Repeats the ids of `MEDITATION_TRACKS`, which loads only with its screen. */
    params: object({ initialThemeId: optional(picklist(['local-ocean', 'local-ambient1', 'local-yoga'])) }),
  },
)

export const healingOverlays = {
  tree_hollow: overlay(
    async () => (await import('./treeHollow/TreeHollowChatScreen')).TreeHollowChatScreen,
    ({ onBack, open }) => ({ onBack, onOpenMoodDiary: () => open('mood_diary_page', { initialTab: 'today' }) }),
    { back: 'pop', fullHeight: true },
  ),
  lucky_wisdom: overlay(
    async () => (await import('./mentor/LuckyWisdomScreen')).LuckyWisdomScreen,
    ({ profile, onBack }) => ({ nickname: profile.nickname, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  flower_healing: overlay(
    async () => (await import('./flowers/FlowerHealingScreen')).FlowerHealingScreen,
    ({ profile, onBack, open }) => ({
      profile,
      onBack,
      onOpenRecords: () => open('flower_records'),
      onOpenCollection: () => open('flower_collection'),
    }),
    { back: 'pop' },
  ),
  flower_records: overlay(
    async () => (await import('./flowers/FlowerRecordsScreen')).FlowerRecordsScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  flower_collection: overlay(
    async () => (await import('./flowers/FlowerCollectionScreen')).FlowerCollectionScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),

  chakra_status: overlay(
    async () => (await import('./chakras/ChakraGalaxyView')).ChakraGalaxyView,
    ({ profile, onBack, open }) => ({
      profile,
      onBack,
      onOpenCalibration: () => open('chakra_energy_page'),
      onSelectChakra: (chakraId) => open('chakra_detail_view', { chakraId }),
    }),
    { back: 'pop', fullHeight: true },
  ),
  /** One chakra. */
  chakra_detail_view: overlay(
    async () => (await import('./chakras/ChakraDetailView')).ChakraDetailView,
    ({ profile, params, onBack, open }) => ({
      profile,
      chakraId: params.chakraId,
      onBack,
      onOpenCalibration: () => open('chakra_energy_page'),
      onOpenMeditation: () => open('meditation_healing_page'),
    }),
    { back: 'pop', fullHeight: true, params: object({ chakraId: optional(picklist(CHAKRA_IDS), 'heart') }) },
  ),
  chakra_energy: chakraEnergy,
  chakra_energy_page: asPage(chakraEnergy),
  chakra_guidance: overlay(
    async () => (await import('./chakras/ChakraGuidanceScreen')).ChakraGuidanceScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  /** The report on all chakras. */
  chakra_detail: overlay(
    async () => (await import('./chakras/report/ChakraDetailScreen')).ChakraDetailScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenTest: () => open('chakra_test') }),
    { back: 'pop', fullHeight: true },
  ),
  chakra_test: overlay(
    async () => (await import('./chakras/ChakraTestScreen')).ChakraTestScreen,
    resultInProfile(withChakras, 'chakra_energy_page'),
    { back: 'pop', fullHeight: true },
  ),

  crystal_healing: crystalHealing,
  crystal_healing_page: asPage(crystalHealing),
  crystal_details: overlay(
    async () => (await import('./crystals/CrystalDetailsScreen')).CrystalDetailsScreen,
    ({ profile, params, onBack }) => ({ profile, crystalId: params.crystalId, onBack }),
    { back: 'pop', params: object({ crystalId: string() }) },
  ),

  totem_guardian: overlay(
    async () => (await import('./totem/TotemGuardianScreen')).TotemGuardianScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onNavigate: (id) => open(id) }),
    { back: 'pop', fullHeight: true },
  ),
  totem_guardian_test: overlay(
    async () => (await import('./totem/TotemTestScreen')).TotemTestScreen,
    ({ onBack, onUpdateProfile, open }) => ({
      onBack,
      onComplete: (result) => {
        onUpdateProfile(withTotemGuardian(result))
        // Closes the test first, so that back leads from the report to the totem screen.
        onBack()
        open('totem_guardian_result')
      },
      onLeave: (result) => onUpdateProfile(withTotemGuardian(result)),
    }),
    { back: 'pop', fullHeight: true },
  ),
  totem_guardian_result: overlay(
    async () => (await import('./totem/TotemReportScreen')).TotemReportScreen,
    ({ profile, useAIInterpretation, onUpdateProfile, onBack, open }) => ({
      profile,
      result: profile.totemGuardian ?? DEFAULT_TOTEM_RESULT,
      useAIInterpretation,
      onUpdateProfile,
      onBack,
      onRetest: () => open('totem_guardian_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),

  meditation_healing: meditationHealing,
  meditation_healing_page: asPage(meditationHealing),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healingOverlays> {}
}
