import { readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'

/** So many tests run at once: each browser keeps a processor busy. */
export const workers = Math.min(6, availableParallelism(), processorsIn(readCpuMax()))

/** What a container may use of its machine. Node itself knows that only from version 22 on. */
export function processorsIn(cpuMax: string): number {
  const [, quota, period] = /^(\d+) (\d+)$/.exec(cpuMax.trim()) ?? []
  return Math.max(1, Math.floor(Number(quota) / Number(period))) || Infinity
}

function readCpuMax(): string {
  try {
    return readFileSync('/sys/fs/cgroup/cpu.max', 'utf8')
  } catch {
    return '' // other systems have no such file
  }
}
