import { ChevronDown, ChevronUp } from 'lucide-react'
import { flushSync } from 'react-dom'
import {
  DEFAULT_HOME_LAYOUT,
  HOME_FEATURES,
  type HomeLayout,
  MAX_HOME_SHORTCUTS,
} from '@/services/catalogue/homeFeatures'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button, IconButton } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { getFeatureIcon } from '@/ui/featureIcons'
import { alertDialog, announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { moveShortcut, showMostShortcuts, toggleShortcut } from './shortcutLayout'

type ShortcutEditorProps = { profile?: UserProfile; onUpdateProfile?: UpdateProfile }

/** Selects the shortcuts on the home tab, and their order. */
export function ShortcutEditor({ profile, onUpdateProfile }: ShortcutEditorProps) {
  if (!profile || !onUpdateProfile) {
    return <p className="pt-8 text-small text-soft">当前用户资料不可用，无法保存功能排序配置。</p>
  }
  const layout = profile.homeQuickActions
  // In the user's order, without unknown ids.
  const features = layout.order.flatMap((id) => HOME_FEATURES.filter((feature) => feature.id === id))
  const save = (homeQuickActions: HomeLayout) => onUpdateProfile((current) => ({ ...current, homeQuickActions }))

  const toggle = (id: string) => {
    const next = toggleShortcut(layout, id)
    if (next === layout) void alertDialog(`最多显示 ${MAX_HOME_SHORTCUTS} 个固定入口`)
    else save(next)
  }
  const arrange = (next: HomeLayout, message: string) => {
    save(next)
    offerUndo(message, () => save(layout))
  }

  return (
    <section className="pt-8">
      <SectionHead title="功能排序">
        <span className="flex gap-4">
          <Button kind="link" onClick={() => arrange(showMostShortcuts(layout), '已显示最多入口')}>
            显示最多
          </Button>
          <Button kind="link" onClick={() => arrange(DEFAULT_HOME_LAYOUT, '已恢复默认排序')}>
            重置默认
          </Button>
        </span>
      </SectionHead>
      <p className="nums">
        已显示 {layout.visibleIds.length}/{MAX_HOME_SHORTCUTS}
      </p>
      <p className="mb-3 text-label text-faint">{`支持自定义顺序与显示数量（最多3行${MAX_HOME_SHORTCUTS}个）`}</p>
      <Rows as="ul">
        {features.map((feature, index) => (
          <ShortcutRow
            key={feature.id}
            feature={feature}
            isFirst={index === 0}
            isLast={index === features.length - 1}
            isVisible={layout.visibleIds.includes(feature.id)}
            // Rendered at once, as `keepInPlace` measures the new position of the row.
            onMove={(step) => {
              flushSync(() => save(moveShortcut(layout, feature.id, step)))
              announce(`第 ${index + step + 1} 位`)
            }}
            onToggle={() => toggle(feature.id)}
          />
        ))}
      </Rows>
    </section>
  )
}

/**
 * Scrolls along with the row that moves, so that its button stays under the finger for the next tap. The element that
 * scrolls is in `AppRoot`.
 */
function keepInPlace(button: HTMLElement, move: () => void) {
  const before = button.getBoundingClientRect().top
  move()
  button.closest('.overflow-y-auto')?.scrollBy(0, button.getBoundingClientRect().top - before)
}

type ShortcutRowProps = {
  feature: (typeof HOME_FEATURES)[number]
  isFirst: boolean
  isLast: boolean
  isVisible: boolean
  onMove: (step: -1 | 1) => void
  onToggle: () => void
}

function ShortcutRow({ feature: { id, label, icon }, isFirst, isLast, isVisible, onMove, onToggle }: ShortcutRowProps) {
  const Icon = getFeatureIcon(icon)
  const action = isVisible ? '隐藏' : '显示'
  return (
    <Row as="li">
      <Icon size={20} className={isVisible ? 'text-paper' : 'text-faint'} />
      <span className="min-w-0 flex-[1_1_5em] large-text:basis-3/5">
        <span className={`block ${isVisible ? '' : 'text-soft'}`}>{label}</span>
        <span className="block wrap-anywhere text-faint text-micro uppercase tracking-wide" aria-hidden>
          {/* Zero-width spaces allow a line break after each underscore. */}
          {id.replaceAll('_', '_\u200b')}
        </span>
      </span>
      <span className="flex items-center">
        <IconButton
          icon={ChevronUp}
          label={`上移 ${label}`}
          disabled={isFirst}
          onClick={({ currentTarget }) => keepInPlace(currentTarget, () => onMove(-1))}
        />
        <IconButton
          icon={ChevronDown}
          label={`下移 ${label}`}
          disabled={isLast}
          onClick={({ currentTarget }) => keepInPlace(currentTarget, () => onMove(1))}
        />
        <Button
          kind="link"
          className={`pl-3 ${isVisible ? 'text-(--accent)' : ''}`}
          aria-label={`${action} ${label}`}
          onClick={onToggle}
        >
          {action}
        </Button>
      </span>
    </Row>
  )
}
