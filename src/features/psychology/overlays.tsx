/*
 * Lists the overlays of the psychology feature: for each, how to load its screen, how to make the
 * screen's props from the overlay context, and its options. The screens are imported dynamically,
 * so their code is only loaded when a loader runs. Tests pass their result through
 * `resultInProfile`, which gets the function for the profile and the name of the result page; the
 * result pages read the profile and can open their test again. The names are the keys of this
 * table, so a renamed key must also change in these calls.
 */
import { type OverlayTable, overlay, resultInProfile } from '@/blocks/overlays/overlay'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { withBigFive, withEnneagram, withMbti, withMentalAge, withTemperament } from '@/services/profile/testResults'

export const psychologyOverlays = {
  psychology_center: overlay(
    async () => (await import('./center/PsychologyCenterScreen')).PsychologyCenterScreen,
    ({ profile, onBack, open }) => ({ userProfile: profile, onBack, onNavigate: open }),
    { fullHeight: true },
  ),
  psychology_knowledge: overlay(
    async () => (await import('./knowledge/PsychologyKnowledgeScreen')).PsychologyKnowledgeScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop', fullHeight: true },
  ),
  mbti_test: overlay(
    async () => (await import('./mbti/MbtiTestScreen')).MbtiTestScreen,
    resultInProfile(withMbti, 'mbti_result'),
    { back: 'pop', fullHeight: true },
  ),
  mbti_result: overlay(
    async () => (await import('./mbti/MbtiResultScreen')).MbtiResultScreen,
    ({ profile, onBack, open, goHome }) => ({
      // Without a result, the page shows this type as a sample.
      mbtiType: profile.mbti || 'INFJ',
      isSample: !withoutSamplePerson(profile).mbti,
      onBack,
      // `||` above also replaces an empty type, not just a missing one. `isSample` is judged
      // separately, on the profile without the sample person.
      onRetest: () => open('mbti_test'),
      onHome: goHome,
    }),
    { back: 'pop', fullHeight: true },
  ),
  temperament_test: overlay(
    async () => (await import('./temperament/TemperamentTestScreen')).TemperamentTestScreen,
    resultInProfile(withTemperament, 'temperament_result'),
    { back: 'pop', fullHeight: true },
  ),
  temperament_result: overlay(
    async () => (await import('./temperament/TemperamentResultScreen')).TemperamentResultScreen,
    ({ profile, onBack, open }) => ({
      scores: profile.temperamentScores,
      onBack,
      // The scores are handed on unchecked, since the screen itself replaces missing or incomplete
      // ones with a sample.
      onRetest: () => open('temperament_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),
  enneagram_test: overlay(
    async () => (await import('./enneagram/EnneagramTestScreen')).EnneagramTestScreen,
    resultInProfile(withEnneagram, 'enneagram_result'),
    { back: 'pop', fullHeight: true },
  ),
  enneagram_result: overlay(
    async () => (await import('./enneagram/EnneagramResultScreen')).EnneagramResultScreen,
    ({ profile, onBack, open }) => ({
      scores: profile.enneagramScores,
      onBack,
      // The arrow function takes no arguments, so a click event passed to `onRetest` doesn't reach
      // `open`.
      onRetest: () => open('enneagram_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),
  bigfive_test: overlay(
    async () => (await import('./bigFive/BigFiveTestScreen')).BigFiveTestScreen,
    resultInProfile(withBigFive, 'bigfive_result'),
    { back: 'pop', fullHeight: true },
  ),
  bigfive_result: overlay(
    async () => (await import('./bigFive/BigFiveResultScreen')).BigFiveResultScreen,
    ({ profile, onBack, open }) => ({
      result: profile.bigFive,
      onBack,
      onRetest: () => open('bigfive_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),
  mental_age_test: overlay(
    async () => (await import('./mentalAge/MentalAgeTestScreen')).MentalAgeTestScreen,
    resultInProfile(withMentalAge, 'mental_age_result'),
    { back: 'pop', fullHeight: true },
  ),
  mental_age_result: overlay(
    async () => (await import('./mentalAge/MentalAgeResultScreen')).MentalAgeResultScreen,
    // Unlike the other tests, this one has no sample result. The page is only opened if there is a result.
    ({ profile, onUpdateProfile, onBack, open }) =>
      profile.mentalAge
        ? {
            result: profile.mentalAge,
            profile,
            onUpdateProfile,
            onBack,
            // In this branch the result is known to exist, so the screen needs no fallback for it.
            // Otherwise the props are `null`.
            onRetest: () => open('mental_age_test'),
          }
        : null,
    { back: 'pop', fullHeight: true },
  ),
} satisfies OverlayTable

/**
 * Adds the names and types of these overlays to the shared registry. This exists only for the
 * compiler and adds nothing at runtime; `satisfies` above keeps the exact keys, which a type
 * annotation would widen.
 */
declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof psychologyOverlays> {}
}
