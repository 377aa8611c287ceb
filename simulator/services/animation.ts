/** In the Lottie format: trucks rock along, all else swells. */
export function animationOf(name: string, picture: string) {
  const size = 200
  const middle = [size / 2, size / 2]
  const drives = name.includes('truck')
  const place = drives ? moving([85, 100], [115, 97], [85, 100]) : still(middle)
  // The 60 frames last two seconds at 30 a second. The anchor is the middle of the 96x96 picture,
  // so it swells around its centre.
  return {
    v: '5.7.0',
    fr: 30,
    ip: 0,
    op: 60,
    w: size,
    h: size,
    assets: [
      {
        id: 'picture',
        w: 96,
        h: 96,
        u: '',
        p: `data:image/svg+xml,${encodeURIComponent(picture)}`,
        e: 1,
      },
    ],
    layers: [
      {
        ty: 2,
        refId: 'picture',
        ip: 0,
        op: 60,
        st: 0,
        sr: 1,
        ks: {
          o: still(100),
          r: still(0),
          p: place,
          a: still([48, 48]),
          s: drives ? still([110, 110]) : moving([110, 110], [170, 170], [110, 110]),
        },
      },
    ],
  }
}

const still = (k: unknown) => ({ a: 0, k })

/**
 * Spreads the stops evenly over the 60 frames: three stops fall on 0, 30 and 60. It needs at least
 * two, since one would divide by zero. Equal first and last stops let the loop run without a jump.
 */
const moving = (...stops: number[][]) => ({
  a: 1,
  k: stops.map((s, i) => ({
    t: (60 * i) / (stops.length - 1),
    s,
    i: { x: [0.5], y: [1] },
    o: { x: [0.5], y: [0] },
  })),
})
