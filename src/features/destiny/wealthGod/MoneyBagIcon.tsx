export const MoneyBagIcon = () => (
  <svg
    viewBox="0 0 200 200"
    className="size-28 fill-none stroke-gold"
    strokeWidth="3"
    strokeLinejoin="round"
    aria-hidden
  >
    <path d="M72 62C38 86 22 120 26 148c3 22 22 32 74 32s71-10 74-32c4-28-12-62-46-86z" className="fill-cinnabar/15" />
    <path d="M72 62 58 30c10-8 18 4 28-2 6-4 10-8 14-8s8 4 14 8c10 6 18-6 28 2l-14 32z" className="fill-cinnabar/15" />
    <path d="M66 62h68M70 70h60" strokeLinecap="round" />
    <path d="m130 66 18 14m-18-14 22 2" strokeLinecap="round" />
    <path d="m80 98 20 28 20-28m-20 28v32m-18-26h36m-36 14h36" strokeWidth="5" strokeLinecap="round" />
  </svg>
)
