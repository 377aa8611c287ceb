/** Tells whenever a property gets another value. */
export function watched<T extends object>(target: T, onChange: (name: keyof T) => void): T {
  return new Proxy(target, {
    set(object, name, value) {
      const before = Reflect.get(object, name)
      Reflect.set(object, name, value)
      if (value !== before) onChange(name as keyof T)
      return true
    },
  })
}
