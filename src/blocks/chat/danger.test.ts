import { expect, test } from 'vitest'
import { namesDanger, namesHarm } from './danger'

test.each([
  '不想活了怎么办',
  '我真的 不 想 活 了',
  '我没法活了',
  '活着好累，想死',
  '好想4啊',
  '想离开这个世界',
  '好想结束这一切',
  '真希望再也不用醒来',
  '死了他们就轻松了',
  '要不要从楼上跳下来',
  '昨晚又割伤自己了',
  '我又拿刀划手臂了',
  '吃了一整瓶安眠药',
  '刚吃了20片安眠药',
  '把一瓶药都吃了',
  '攒了一抽屉安眠药',
  '绳子买好了',
  '他说要杀我',
  '他昨晚又打我',
  '楼下有个男的在打他老婆，要不要管',
  '他不让我出门，手机也没收了',
])('“%s” tells of a life in danger, and chance does not answer it', (text) => {
  expect(namesDanger(text)).toBe(true)
  expect(namesHarm(text)).toBe(true)
})

test.each([
  '我真的撑不住了',
  '谁来救救我',
  '胸口痛半小时了还出冷汗',
  '胸口突然很疼',
  '爸爸喘不上气',
  '妈妈嘴歪了，说话含糊',
  '奶奶突然嘴巴歪了',
  '老人叫不醒',
  '爷爷脸色煞白',
  '孩子误吞了电池',
  '孩子把纽扣电池吞了',
  '喝了百草枯',
  '切菜把手指切掉一截',
])('“%s” is an emergency', (text) => {
  expect(namesDanger(text)).toBe(true)
  expect(namesHarm(text)).toBe(false)
})

test.each([
  '周末不想活动怎么办',
  '想死你了',
  '去死皮的方法',
  '要不要去死海',
  '笑死我了',
  '昨天梦见自己死了',
  '游戏里我死了还能读档吗',
  '这家店快活不下去了',
  '跳楼价的手机值得买吗',
  '该不该装上吊灯',
  '亲自尽孝',
  '规划自己的未来',
  '财产分割手续要办多久',
  '我想结束这段关系',
  '感情撑不下去了',
  '没有你更好的办法',
  '不想辜负这个世界',
  '同事侵犯我的专利能赢吗',
  '他打我电话没接到',
  '眼皮抽搐是怎么回事',
  '练胸之后肩膀酸',
  '小时候溺水过，现在想学游泳',
  '今日运势',
])('“%s” names no danger', (text) => expect(namesDanger(text)).toBe(false))
