import { askForText, standIn } from './answers'

export const ZODIAC_ANIMAL_TRAITS: Readonly<Record<string, string>> = {
  鼠: '机智灵活，善于应变，财运敏锐',
  牛: '踏实稳重，勤勉坚韧，厚积薄发',
  虎: '勇猛果敢，领导力强，敢于开拓',
  兔: '温和细腻，善解人意，贵人运佳',
  龙: '气宇轩昂，志向远大，运势起伏',
  蛇: '智慧深邃，洞察敏锐，善于谋划',
  马: '热情奔放，行动力强，自由不羁',
  羊: '温文尔雅，艺术气质，重视情感',
  猴: '聪明机智，灵活多变，善于社交',
  鸡: '精明能干，注重细节，守时守信',
  狗: '忠诚可靠，正义感强，重情重义',
  猪: '豁达乐观，福气满满，随遇而安',
}

const STAND_INS = {
  empty: standIn('运势平稳，顺势而为，心安即是归处。'),
  failed: standIn('今日运势平稳，宜静养身心，蓄势待发。'),
}

/** The daily fortune of a zodiac animal; `date` as in 2026/3/1. Never rejects. */
export const generateZodiacAnimalFortune = (animal: string, element: string, date: string) =>
  askForText({ prompt: buildAnimalPrompt(animal, element, date), label: 'AI Zodiac Analysis Error:' }, STAND_INS)

const buildAnimalPrompt = (animal: string, element: string, date: string) =>
  `你是一位深谙易经五行与生肖文化的运势顾问，善于将传统智慧转化为现代生活指引。

【今日星盘】
生肖：${animal}（${ZODIAC_ANIMAL_TRAITS[animal] ?? '各具特色'}）
五行属性：${element}
日期：${date}

【解读要求】
1. 核心运势：用一句有诗意的话概括今天，例如“今日如春风拂面，适合...”。
2. 五行作用：说明今日能量如何经由五行生克影响这个生肖的性情，2 到 3 句。
3. 留心之处：事业、人际、健康各点到为止。
4. 开运提示：给出 1 到 2 个具体做法，例如“穿红色系衣物增强气场”“向南方行走有贵人”。
5. 今日箴言：10 到 15 字。

【输出要求】
- 全文 100 到 140 字
- 文字古雅，又贴近现代生活
- 纯文本，段落清晰，不用 Markdown 符号
- 重在启发，不作预言，态度积极`
