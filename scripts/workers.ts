import { existsSync, readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'

const CPU_MAX = '/sys/fs/cgroup/cpu.max'

/** What a container may use of its machine. Node tells only from version 22 on. */
export function processorsIn(cpuMax: string): number {
  const [, quota, period] = /^(\d+) (\d+)$/.exec(cpuMax.trim()) ?? []
  return Math.max(1, Math.floor(Number(quota) / Number(period))) || Infinity
}

/** So many tests run at once: each browser keeps a processor busy. */
export const workers = Math.min(
  6,
  availableParallelism(),
  processorsIn(existsSync(CPU_MAX) ? readFileSync(CPU_MAX, 'utf8') : ''),
)
