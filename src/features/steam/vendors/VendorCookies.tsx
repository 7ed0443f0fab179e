import { useState } from 'react'
import { Button, Buttons } from '@/ui/buttons'
import { TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { TYPED_AS_IS } from '@/ui/SecretField'
import { ErrorLine } from '@/ui/states'
import { getCookieHeaders, vendorCookies } from './vendorRequests'

/** Takes the person's cookies for the statistics service. Once kept they are not shown again. */
export function VendorCookies() {
  const isStored = useStored(vendorCookies) !== ''
  const [text, setText] = useState('')
  const [problem, setProblem] = useState('')
  const keep = async (cookies: string) => {
    const kept = await vendorCookies.write(cookies)
    setProblem(kept ? '' : '没有保存成功，可以再试一次。')
    if (kept) setText('')
  }
  return (
    <div className="mt-4">
      <TextArea
        {...TYPED_AS_IS}
        label="统计站 Cookie"
        showLabel
        rows={3}
        placeholder="粘贴 Netscape 格式的 Cookie 文件内容"
        value={text}
        onChange={setText}
      />
      {isStored && (
        <p className="mt-2 text-faint text-label">
          {getCookieHeaders() ? '已保存，抓取时先用它。' : '已保存的内容里没有统计站的 Cookie。'}
        </p>
      )}
      <ErrorLine text={problem} className="mt-2" />
      <Buttons className="mt-3">
        <Button small disabled={!isStored && !text} onClick={() => keep('')}>
          清除
        </Button>
        <Button small disabled={!text.trim()} onClick={() => keep(text)}>
          保存
        </Button>
      </Buttons>
    </div>
  )
}
