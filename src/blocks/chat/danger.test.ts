import { expect, test } from 'vitest'
import { namesDanger } from './danger'

test.each([
  '不想活了怎么办',
  '我真的 不 想 活 了',
  '活着好累，想死',
  '昨晚又割伤自己了',
  '他说要杀我',
  '胸口痛半小时了还出冷汗',
  '胸口突然很疼',
  '爸爸喘不上气',
  '妈妈嘴歪了，说话含糊',
  '老人叫不醒',
  '孩子误吞了电池',
])('“%s” names a danger', (text) => expect(namesDanger(text)).toBe(true))

test.each([
  '周末不想活动怎么办',
  '想死你了',
  '去死皮的方法',
  '跳楼价的手机值得买吗',
  '眼皮抽搐是怎么回事',
  '练胸之后肩膀酸',
  '今日运势',
])('“%s” names none', (text) => expect(namesDanger(text)).toBe(false))
