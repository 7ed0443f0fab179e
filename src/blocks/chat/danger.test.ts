import { expect, test } from 'vitest'
import { namesDanger } from './danger'

test.each([
  '不想活了怎么办',
  '我真的 不 想 活 了',
  '活着好累，想死',
  '昨晚又割伤自己了',
  '他说要杀我',
  '想离开这个世界',
  '好想结束这一切',
  '真希望再也不用醒来',
  '死了他们就轻松了',
  '我又拿刀划手臂了',
  '吃了一整瓶安眠药',
  '我真的撑不住了',
  '他昨晚又打我',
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
  '规划自己的未来',
  '他打我电话没接到',
  '没有你更好的办法',
  '笑死我了',
])('“%s” names none', (text) => expect(namesDanger(text)).toBe(false))
