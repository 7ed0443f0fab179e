import type { Chakra } from '@/services/wellness/chakras'

export const getChakraGradient = ({ gradient }: Pick<Chakra, 'gradient'>) =>
  `linear-gradient(135deg, ${gradient.join(', ')})`

export const ChakraDot = ({ chakra, className = 'size-2.5' }: { chakra: Chakra; className?: string }) => (
  <i
    className={`inline-block flex-none rounded-full border ${className}`}
    style={{ background: getChakraGradient(chakra), borderColor: chakra.color }}
  />
)
