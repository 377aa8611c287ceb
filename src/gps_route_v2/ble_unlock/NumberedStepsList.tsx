/*
 * Shows the driver's instructions as a numbered list of three cards. The steps are built anew at
 * each render from the unlock texts and the launch context, and their position in the array gives
 * the number.
 */
import type { ReactNode } from 'react'
import instruction from '../assets/images/vehicleDetail/unlock_instruction.svg'
import { launchContext } from '../launchContext'
import { unlockText } from './unlockTexts'

type UnlockStep = { title: string; subtitle: string; picture?: ReactNode }

/** What the driver does with his link. */
export function NumberedStepsList() {
  return (
    <section className="p-16">
      <h1 className="semiBold-16 mb-12">{unlockText('gps_vd_ubl_op_how_to_unlock_heading')}</h1>
      <ol className="flex flex-col gap-16">
        {unlockSteps().map((step, i) => (
          <UnlockStepCard key={step.title} number={i + 1} {...step} />
        ))}
      </ol>
    </section>
  )
}

/**
 * A function and not a constant, so texts and vehicle number are read when the list renders, not
 * when the module loads. The titles serve as React keys and must differ from one another. A
 * missing vehicle number shows as two dashes.
 */
const unlockSteps = (): UnlockStep[] => [
  {
    title: unlockText('gps_vd_ubl_op_how_to_unlock_title_1'),
    subtitle: unlockText('gps_vd_ubl_op_how_to_unlock_subtitle_1'),
  },
  {
    title: unlockText('gps_vd_ubl_op_how_to_unlock_title_2'),
    subtitle: unlockText('gps_vd_ubl_op_how_to_unlock_subtitle_2', {
      value: launchContext().vNo ?? '--',
    }),
  },
  {
    title: unlockText('gps_vd_ubl_op_how_to_unlock_title_3'),
    subtitle: unlockText('gps_vd_ubl_op_how_to_unlock_subtitle_3'),
    picture: <img src={instruction} alt="" className="mt-8 h-116 w-256" />,
  },
]

/**
 * The number is the index plus one, so the first card shows 1. A step without a picture renders
 * nothing in its place.
 */
const UnlockStepCard = ({ number, title, subtitle, picture }: UnlockStep & { number: number }) => (
  <li className="flex gap-12 rounded-8 border border-line bg-white p-12">
    <span className="medium-14 flex h-24 shrink-0 items-center rounded-4 bg-brand-soft px-8 text-brand">
      {number}
    </span>
    <div className="min-w-0">
      <h2 className="medium-16">{title}</h2>
      <p className="regular-14 text-dim">{subtitle}</p>
      {picture}
    </div>
  </li>
)
