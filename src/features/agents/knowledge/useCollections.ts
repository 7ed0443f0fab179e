import { useEffect, useEffectEvent, useState } from 'react'
import { type KnowledgeCollection, knowledgeBase } from '@/services/knowledge/knowledgeBase'

/** The knowledge bases, reloaded after every change; `undefined` until they have been loaded. */
export function useCollections() {
  const [collections, setCollections] = useState<KnowledgeCollection[]>()
  const [failed, setFailed] = useState(false)
  const load = async () => {
    try {
      setCollections(await knowledgeBase.getCollections())
      setFailed(false)
    } catch (error) {
      console.error('Failed to load KB collections', error)
      setFailed(true)
    }
  }
  const reload = useEffectEvent(load)
  useEffect(() => {
    void reload()
    return knowledgeBase.subscribe(() => reload())
  }, [])
  return { collections, failed, load }
}
