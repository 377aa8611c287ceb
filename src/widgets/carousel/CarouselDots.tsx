/** Tells which of the slides is in sight. They lie in a notch, to be seen over any picture. */
export function CarouselDots({ index, count }: { index: number; count: number }) {
  return (
    <div
      aria-hidden
      className="pointer-events-none absolute bottom-0 left-1/2 flex h-16 -translate-x-1/2 items-center gap-4 rounded-t-8 bg-white px-12"
    >
      {Array.from({ length: count }, (_, i) => (
        <span
          key={String(i)}
          className={`h-6 rounded-full transition-[width] ${i === index ? 'w-16 bg-brand' : 'w-6 bg-faint'}`}
        />
      ))}
    </div>
  )
}
