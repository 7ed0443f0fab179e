import { Sparkles, Undo2 } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { findRunningQuestion } from '@/blocks/ai/runningQuestions'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { type ChatAgent, DEFAULT_AGENT_ICON } from '@/services/agents/chatRecords'
import { generateAgentSystemPrompt } from '@/services/prompts/agentPrompt'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { CopyButton } from '@/ui/CopyButton'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { toast } from '@/ui/notices'
import { ErrorLine } from '@/ui/states'
import { createId } from '@/utils/ids'

const MAX_KEYWORDS = 24

export const splitKeywords = (text: string): string[] => [
  ...new Set(
    text
      .split(/[,，/、\s]+/)
      .filter(Boolean)
      .slice(0, MAX_KEYWORDS),
  ),
]

const readFields = (agent: ChatAgent | undefined) => ({
  name: agent?.name ?? '',
  icon: agent?.icon ?? DEFAULT_AGENT_ICON,
  keywords: agent?.keywords.join('、') ?? '',
  description: agent?.description ?? '',
  systemPrompt: agent?.systemPrompt ?? '',
})
type Fields = ReturnType<typeof readFields>

const findProblem = ({ name, keywords, description }: Fields): string | undefined => {
  if (!name.trim()) return '请输入智能体名称。'
  if (splitKeywords(keywords).length === 0) return '请输入至少 1 个领域或关键字。'
  return description.trim() ? undefined : '请输入智能体作用描述。'
}

type AgentSheetProps = { agent?: ChatAgent; onClose: () => void }

/** Creates a custom agent, or edits `agent`. */
export function AgentSheet({ agent, onClose }: AgentSheetProps) {
  /** Each agent has its own draft. It survives a visit to the settings, and is deleted when the sheet is closed. */
  const [savedDraft] = useState(() => createDraft(readFields(agent), `agent:${agent?.id ?? 'new'}`))
  const { draft, edit, clear } = useDraft(savedDraft)
  const [problem, setProblem] = useState<string>()
  /** The system prompt that was replaced by a generated one, until the next edit. */
  const [replacedPrompt, setReplacedPrompt] = useState('')
  const change = (changed: Partial<Fields>) => {
    edit(changed)
    setProblem(undefined)
    setReplacedPrompt('')
  }
  const close = () => {
    clear()
    onClose()
  }
  const { name, icon, keywords, description, systemPrompt } = draft

  const writer = usePromptWriter(draft, (written) => {
    change({ systemPrompt: written })
    setReplacedPrompt(systemPrompt.trim() && systemPrompt)
  })
  const generate = () => {
    const found = findProblem(draft)
    setProblem(found)
    if (!found) writer.ask()
  }
  const save = async () => {
    setProblem(undefined)
    const missing = systemPrompt.trim() ? findProblem(draft) : '请先生成系统提示词，再保存。'
    if (missing) return missing
    const savedAgent = await agentChatStore.upsertCustomAgent({
      id: agent?.id,
      name,
      icon: icon.trim(),
      keywords: splitKeywords(keywords),
      description,
      systemPrompt: systemPrompt.trim(),
    })
    if (savedAgent) toast('已保存自定义智能体')
    return savedAgent !== null
  }
  return (
    <EditorSheet
      title="创建自定义智能体"
      closeLabel="关闭创建弹窗"
      onClose={close}
      save={save}
      changed={JSON.stringify(draft) !== JSON.stringify(savedDraft.empty)}
    >
      <div className="grid grid-cols-[1fr_4rem] gap-5 large-text:grid-cols-1">
        <TextField
          label="智能体名称"
          placeholder="例如：旅行规划师"
          value={name}
          onChange={(text) => change({ name: text })}
        />
        <TextField
          label="图标"
          placeholder={DEFAULT_AGENT_ICON}
          value={icon}
          onChange={(text) => change({ icon: text })}
        />
      </div>
      <TextField
        label="领域或关键字"
        placeholder="例如：旅行规划、机票、酒店、行程"
        value={keywords}
        onChange={(text) => change({ keywords: text })}
      />
      <TextArea
        label="智能体作用描述"
        showLabel
        rows={3}
        placeholder="描述该智能体的角色、能力边界、对话风格、输出偏好等..."
        className="field-sizing-content"
        value={description}
        onChange={(text) => change({ description: text })}
      />
      <section>
        <TextArea
          label="系统提示词（System Prompt）"
          showLabel
          end={
            <>
              {replacedPrompt && (
                <Button kind="link" small icon={Undo2} onClick={() => change({ systemPrompt: replacedPrompt })}>
                  换回原来的
                </Button>
              )}
              {systemPrompt && <CopyButton label="复制提示词" text={systemPrompt} />}
            </>
          }
          rows={5}
          placeholder="点击下方按钮由 AI 生成..."
          className="field-sizing-content"
          value={systemPrompt}
          onChange={(text) => change({ systemPrompt: text })}
        />
        <Button small icon={Sparkles} busy={writer.status === 'waiting'} className="mt-3 w-full" onClick={generate}>
          {writer.status === 'waiting' ? '生成中…' : 'AI 生成提示词'}
        </Button>
        {(problem || writer.status === 'failed') && (
          <div ref={bringIntoView} className="pt-3">
            {problem ? <ErrorLine text={problem} /> : <AiFailure failure={writer.failure} fallback="生成失败" />}
          </div>
        )}
      </section>
    </EditorSheet>
  )
}

/** Generates the system prompt from the other fields. Closing the sheet cancels the request. */
function usePromptWriter({ name, keywords, description }: Fields, onWritten: (systemPrompt: string) => void) {
  const [id] = useState(() => createId('agent_prompt_'))
  const request = { name: name.trim(), keywords: splitKeywords(keywords), description: description.trim() }
  const writer = useAiAnswer({ id, ask: () => generateAgentSystemPrompt(request) })
  useUnmount(() => findRunningQuestion(id)?.stop())

  const { answer } = writer
  useOnChange(answer, () => {
    if (answer) onWritten(answer.systemPrompt)
  })
  return writer
}
