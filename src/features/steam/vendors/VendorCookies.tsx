import { useState } from 'react'
import { saveValue } from '@/platform/storedValue'
import { Button, Buttons } from '@/ui/buttons'
import { TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { TYPED_AS_IS } from '@/ui/SecretField'
import { alertIfNotSaved, DATA_UNCHANGED, INPUT_STAYS } from '@/ui/saving'
import { getCookieHeaders, vendorCookies } from './vendorRequests'

/** Lets the user save cookies for the statistics service. Saved ones are never shown. */
export function VendorCookies() {
  const isStored = useStored(vendorCookies) !== ''
  const [text, setText] = useState('')
  const save = async (cookies: string) => {
    if (await alertIfNotSaved(saveValue(vendorCookies, cookies), text ? INPUT_STAYS : DATA_UNCHANGED)) setText('')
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
      <Buttons className="mt-3">
        <Button small disabled={!isStored && !text} onClick={() => save('')}>
          清除
        </Button>
        <Button small disabled={!text.trim()} onClick={() => save(text)}>
          保存
        </Button>
      </Buttons>
    </div>
  )
}
