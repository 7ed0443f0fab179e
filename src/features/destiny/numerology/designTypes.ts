/*
 * Looks up a human design by MBTI type in a fixed table; nothing is calculated from the time or
 * place of birth. Four types have their own entry, and the others share the default.
 */
import type { HumanDesignData } from '@/services/prompts/humanDesign'

/**
 * Extends the data type of the prompts, so a profile can be passed wherever `HumanDesignData` is
 * expected.
 */
export type HumanDesignProfile = HumanDesignData & { description: string }

/**
 * The keys are matched exactly, in capitals: a type in lower case would get the default design.
 */
const HUMAN_DESIGN_BY_MBTI: Readonly<Record<string, HumanDesignProfile>> = {
  INFJ: {
    type: '生产者 (Generator)',
    strategy: '等待回应 (Wait to Respond)',
    authority: '荐骨权威 (Sacral)',
    definition: '一分人 (Single)',
    role: '5/1 (异端者/调查者)',
    cross: '轮回交叉-左角度交叉之希望',
    description: '你的力气来自真心的回应，遇到让你眼睛一亮的事，尽管放手去做。',
  },
  INFP: {
    type: '投射者 (Projector)',
    strategy: '等待邀请 (Wait for Invitation)',
    authority: '情绪权威 (Emotional)',
    definition: '二分人 (Split)',
    role: '4/6 (机会主义者/榜样)',
    cross: '轮回交叉-右角度交叉之个人指向',
    description: '你看人看事自有深度，安心打磨懂得的东西，邀请来时便能从容接住。',
  },
  ENFP: {
    type: '显示生产者 (Manifesting Generator)',
    strategy: '等待回应并告知 (Wait to Respond & Inform)',
    authority: '情绪权威 (Emotional)',
    definition: '三分人 (Triple Split)',
    role: '4/1 (机会主义者/调查者)',
    cross: '轮回交叉-右角度交叉之不期而至',
    description: '你可以同时热爱许多事，告诉身边的人你正往哪里去，脚步会更轻快。',
  },
  ENTP: {
    type: '显示者 (Manifestor)',
    strategy: '告知 (To Inform)',
    authority: '脾脏权威 (Spleen)',
    definition: '一分人 (Single)',
    role: '5/1 (异端者/调查者)',
    cross: '轮回交叉-左角度交叉之挑战',
    description: '你敢于点燃第一把火，动身前同相关的人说一声，路上就会多些帮手。',
  },
}

/** For all other MBTI types, and for users who haven't taken the MBTI test. */
const DEFAULT_DESIGN: HumanDesignProfile = {
  type: '投影者 (Projector)',
  strategy: '等待邀请 (Wait for Invitation)',
  authority: '情绪权威 (Emotional)',
  definition: '二分人 (Split)',
  role: '2/4 (隐士/机会主义者)',
  cross: '轮回交叉-右角度交叉之伊甸园',
  description: '你是天然的领路人，不需要像别人那样忙碌，你的天赋在于看清系统并指导他人。',
}

/**
 * A missing `mbti` finds no entry and so gets the default, like a type that isn't in the table.
 * Callers therefore needn't handle an absent result.
 */
export const getHumanDesignProfile = (mbti = '') => HUMAN_DESIGN_BY_MBTI[mbti] ?? DEFAULT_DESIGN
