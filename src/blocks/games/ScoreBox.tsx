import { Figure } from '@/ui/measures'

export const ScoreBox = ({ score }: { score: number }) => (
  <dl className="text-center">
    <dt className="text-faint text-label tracking-widest">SCORE</dt>
    <Figure as="dd" size="display" className="nums mt-1">
      {score}
    </Figure>
  </dl>
)
