import type { TemplateNode } from './templateEngine'

type PromptTemplate = {
  id: string
  domain: '生活' | '玄学算卦' | '心灵疗愈' | '健康'
  semver: string
  output: { kind: 'text' } | { kind: 'json'; schema_hint: string }
  nodes: TemplateNode[]
}

// The placeholders are escaped because the template engine fills them, not JavaScript.
const FINANCE = `你是一位专业又幽默的财务健康顾问。

【\${period}财务快照】
收入：\${income} 元
支出：\${expense} 元
结余：\${balance} 元（储蓄率 \${savings_rate}%）
安全线：\${cutoff_line} 元，距离安全线 \${cutoff_distance} 元

【支出TOP5】
`

const FINANCE_TASKS = `

【分析要求】
1. 用一句话判断整体状态：健康、预警或危险。
2. 指出最需要留意的一个支出类别，给出具体可行的节省办法。
`

const DIVINATION = `你是一位熟读《周易》的解卦人，善于把卦象说成今天能用的话。

【所问之事】
\${question}

【卦象】
本卦：\${hexagram}
\${changing_hexagram_block}
动爻：\${lines}
动静：\${move_mode}

【请依次写出】
1. 卦义断语：一句有古意的核心判断。
2. 当下之象：结合动静，用三四句话说明此卦对眼前处境的提示。
3. 动爻指引：逐一说明动爻要人留意什么。
4. 行动建议：两三件具体可做的事。
5. 结语：10 到 15 字的总结。

【文风】
全文 180 到 240 字，分段书写，只用纯文本，不用 Markdown 符号，不提及 AI 或算法。`

const SOUL = `你是一位陪伴来访者倾听内心的引导者，温柔而坚定。你不做医疗诊断，也不作迷信的断言。

【来访者】
称呼：\${user_nickname}
此刻选择的心声：\${selected_summary}

【今日五行】
主导元素：\${dominant_element}（生\${sheng}，克\${ke}）
元素寓意：\${element_description}

【此前的对话】
\${context}

【回应要求】
用中文写 120 到 220 字，分三部分：先共情地概括对方的心声；再给出下一步可以做的事；最后从呼吸、书写、整理、倾诉中选一种，带对方做一个小练习。语气温和有力，不用术语。`

const DAILY_WISDOM = `你是一位懂时令、懂身心的养生诗人，请为用户写一则今日智慧。

【今日】
\${event_context}
\${rhythm_context}

【用户】
昵称：\${user_nickname}
星座：\${user_zodiac}
MBTI：\${user_mbti}
体质：\${user_body_type}
\${chakra_block}

【可选养生方案】
\${regimen_hint}

【要求】
- poetic：有诗意的一段话，不超过 80 个汉字。
- plain：大白话，不超过 45 个汉字，含一个 10-30 秒就能完成的疗愈动作。
- regimenId：从可选方案中选最合适的一个。
只输出严格的 JSON，且只含 poetic、plain、regimenId 三个键。`

const text = (value: string): TemplateNode => ({ type: 'text', text: value })

/**
 * Only the template of the finance analysis is in use. The other prompts are elsewhere, such as in `hexagram.ts` and
 * `dailyWisdom.ts`.
 */
export const PROMPT_TEMPLATES = {
  gemini_financial_analysis_v1: {
    id: 'gemini_financial_analysis_v1',
    domain: '生活',
    semver: '1.0.0',
    output: { kind: 'text' },
    nodes: [
      text(FINANCE),
      { type: 'each', list_key: 'top_categories', as: 'cat', separator: '\n', body: [text('${cat_line}')] },
      text(FINANCE_TASKS),
      {
        type: 'if',
        condition: { op: 'equals', key: 'risk_level', value: 'danger' },
        then: [text('3. 结余已跌破安全线，请给出严肃而有建设性的警告。')],
        else: [
          {
            type: 'if',
            condition: { op: 'equals', key: 'risk_level', value: 'warning' },
            then: [text('3. 结余已接近警戒线，请提醒对方及早收紧。')],
            else: [text('3. 请给出保持良好状态的建议。')],
          },
        ],
      },
      text('\n4. 用一句理财名言或一句俏皮话收尾。\n\n全文 120 到 160 字，语气像一位懂理财的老朋友。'),
    ],
  },
  gemini_divination_analysis_v1: {
    id: 'gemini_divination_analysis_v1',
    domain: '玄学算卦',
    semver: '1.0.0',
    output: { kind: 'text' },
    nodes: [text(DIVINATION)],
  },
  gemini_soul_communication_v1: {
    id: 'gemini_soul_communication_v1',
    domain: '心灵疗愈',
    semver: '1.0.0',
    output: { kind: 'text' },
    nodes: [text(SOUL)],
  },
  gemini_daily_wisdom_v1: {
    id: 'gemini_daily_wisdom_v1',
    domain: '健康',
    semver: '1.0.0',
    output: { kind: 'json', schema_hint: '{"poetic":"...","plain":"...","regimenId":"..."}' },
    nodes: [text(DAILY_WISDOM)],
  },
} satisfies Record<string, PromptTemplate>
