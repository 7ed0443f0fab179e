import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { saveBigFive, saveEnneagram, saveMbti, saveMentalAge, saveTemperament } from '@/services/profile/testResults'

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
    ({ onBack, onUpdateProfile, finishTest }) => ({
      onBack,
      onComplete: (code) => finishTest(saveMbti(code), 'mbti_result'),
      onLeave: (code) => onUpdateProfile(saveMbti(code)),
    }),
    { back: 'pop', fullHeight: true },
  ),
  mbti_result: overlay(
    async () => (await import('./mbti/MbtiResultScreen')).MbtiResultScreen,
    ({ profile, onBack, open, goHome }) => ({
      mbtiType: profile.mbti || 'INFJ',
      isSample: !withoutSamplePerson(profile).mbti,
      onBack,
      onRetest: () => open('mbti_test'),
      onHome: goHome,
    }),
    { back: 'pop', fullHeight: true },
  ),
  temperament_test: overlay(
    async () => (await import('./temperament/TemperamentTestScreen')).TemperamentTestScreen,
    ({ onBack, onUpdateProfile, finishTest }) => ({
      onBack,
      onComplete: (scores) => finishTest(saveTemperament(scores), 'temperament_result'),
      onLeave: (scores) => onUpdateProfile(saveTemperament(scores)),
    }),
    { back: 'pop', fullHeight: true },
  ),
  temperament_result: overlay(
    async () => (await import('./temperament/TemperamentResultScreen')).TemperamentResultScreen,
    ({ profile, onBack, open }) => ({
      scores: profile.temperamentScores,
      onBack,
      onRetest: () => open('temperament_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),
  enneagram_test: overlay(
    async () => (await import('./enneagram/EnneagramTestScreen')).EnneagramTestScreen,
    ({ onBack, onUpdateProfile, finishTest }) => ({
      onBack,
      onComplete: (scores) => finishTest(saveEnneagram(scores), 'enneagram_result'),
      onLeave: (scores) => onUpdateProfile(saveEnneagram(scores)),
    }),
    { back: 'pop', fullHeight: true },
  ),
  enneagram_result: overlay(
    async () => (await import('./enneagram/EnneagramResultScreen')).EnneagramResultScreen,
    ({ profile, onBack, open }) => ({
      scores: profile.enneagramScores,
      onBack,
      onRetest: () => open('enneagram_test'),
    }),
    { back: 'pop', fullHeight: true },
  ),
  bigfive_test: overlay(
    async () => (await import('./bigFive/BigFiveTestScreen')).BigFiveTestScreen,
    ({ onBack, onUpdateProfile, finishTest }) => ({
      onBack,
      onComplete: (result) => finishTest(saveBigFive(result), 'bigfive_result'),
      onLeave: (result) => onUpdateProfile(saveBigFive(result)),
    }),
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
    ({ onBack, onUpdateProfile, finishTest }) => ({
      onBack,
      onComplete: (result) => finishTest(saveMentalAge(result), 'mental_age_result'),
      onLeave: (result) => onUpdateProfile(saveMentalAge(result)),
    }),
    { back: 'pop', fullHeight: true },
  ),
  mental_age_result: overlay(
    async () => (await import('./mentalAge/MentalAgeResultScreen')).MentalAgeResultScreen,
    ({ profile, onUpdateProfile, onBack, open }) =>
      profile.mentalAge
        ? {
            result: profile.mentalAge,
            profile,
            onUpdateProfile,
            onBack,
            onRetest: () => open('mental_age_test'),
          }
        : null,
    { back: 'pop', fullHeight: true },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof psychologyOverlays> {}
}
