import { expect, test } from 'vitest'
import { extractCommands, findSuggestedCommands, readCommand } from './opsCommands'

test.each([
  ['a code block of one line', '```df -h```', ['df -h']],
  ['a line with a prompt', '试试：\n$ ls', ['ls']],
  ['a list, except for URLs and repetitions', '- df -h\n-   \n- http://a.example\n- df -h', ['df -h']],
  ['a code block, except for comments', '```\n# 说明\n// 说明\nls\n```', ['ls']],
  ['a list, but no more than six', '- 1\n- 2\n- 3\n- 4\n- 5\n- 6\n- 7', ['1', '2', '3', '4', '5', '6']],
  ['an answer without commands', '磁盘没有满。', []],
])('lists the possible commands of %s', (_, answer, commands) => {
  expect(extractCommands(answer)).toEqual(commands)
})

test.each([
  ['`df -h`', 'df -h'],
  ['$ df -h', 'df -h'],
  ['`cat a.log`：看看 `a.log`', 'cat a.log'],
  ['查看磁盘：`df -h /`', 'df -h /'],
  ['使用 `ls` 查看文件', 'ls'],
  ['Use `ls` to list files', 'ls'],
  ['检查磁盘空间', undefined],
  ['**inode 使用:** `df -i`，看 `IUse%`', 'df -i'],
  ['Ubuntu：`apt update`', 'apt update'],
  ['查看 `nginx` 状态：`systemctl status nginx`，或 `ps`', 'systemctl status nginx'],
  ['"CPU" & $PATH 一览：`top`', 'top'],
  ['echo `date`', 'echo `date`'],
  ['sudo echo 今天：`date`', 'sudo echo 今天：`date`'],
  ['printf "今天：`date`"', 'printf "今天：`date`"'],
  ['PATH=/opt/bin:`pwd`', 'PATH=/opt/bin:`pwd`'],
  ['grep 错误 a.log', 'grep 错误 a.log'],
  ['ls\u200b', undefined],
  ['ls \u202ecod', undefined],
  ['ls\u00a0-l', undefined],
  ['ls\rrm', undefined],
  ['ls\u3164', undefined],
  ['``', undefined],
])('reads %j as the command %j', (text, command) => {
  expect(readCommand(text)).toBe(command)
})

test.each([
  ['- 注意：`rm -rf /data` 会删除所有数据，切勿执行\n- `df -h`：注意 Use% 一列', ['df -h']],
  ['先看磁盘：\n- df -h\n\n以下命令请勿执行：\n- mkfs /dev/sda', ['df -h']],
  ['回答：不要直接重启。\n可执行命令：\n- uptime', ['uptime']],
  ['- top\n- 不要执行 `systemctl stop nginx`', ['top']],
  ['- df -h\n\n严禁执行：\n- mkfs /dev/sda', ['df -h']],
  ['绝不能执行：\n- tar xf a.tar -C /', []],
  ['请勿执行：\n```\n# 更新\napt full-upgrade\n```', []],
  ['```bash\n$ df -h\nuptime\n```', ['df -h', 'uptime']],
  ['```\ndf -h\nrm -rf /data\n```\n⚠️ 数据无法恢复。', ['df -h']],
])('from %j, suggests only %j', (content, offered) => {
  expect(findSuggestedCommands(content)).toEqual(offered)
})
