/*
 * Serves a drawing of a fuel tank as SVG from a router of its own.
 */
import { Hono } from 'hono'

/** Stand-ins for pictures that belong to the fuel report alone. */
export const fuelPictures = new Hono()

// The path ends in .png but the body is SVG, so the Content-Type header must tell the browser how
// to draw it.
fuelPictures.get('/new_structure/operator/gps/img/fuel/fuel_tank.png', c =>
  c.body(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 140 100"><path d="M34 14h22v12H34z" fill="#30343a"/><rect x="6" y="22" width="128" height="70" rx="22" fill="#5b6b7d"/><path d="M26 22v70M114 22v70" stroke="#3f4b58" stroke-width="6"/><rect x="44" y="40" width="58" height="32" rx="8" fill="#fff"/></svg>',
    200,
    { 'Content-Type': 'image/svg+xml' },
  ),
)
