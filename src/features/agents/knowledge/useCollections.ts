import { useEffect, useState } from 'react'
import { type KnowledgeCollection, knowledgeBase } from '@/services/knowledge/knowledgeBase'

/** The collections as they are stored, whoever changes them; none until they are read for the first time. */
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads nothing of the drawing that it comes from.
  useEffect(() => {
    void load()
    return knowledgeBase.subscribe(load)
  }, [])
  return { collections, failed, load }
}
