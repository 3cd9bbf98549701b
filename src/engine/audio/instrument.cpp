/*
 * Holds the table of voices and looks them up by name. A row gives name, envelope, attack, ring
 * and partials, then perhaps vibrato and its rate. In "marimba", {4, .3f, 3} is an overtone at
 * four times the note's frequency, with 0.3 of its strength and a damping of 3. Held rows have a
 * ring of 0, which leaves the length of a note to the recipe.
 */
#include "engine/audio/instrument.h"

namespace {

using enum Instrument::Envelope;
using enum Instrument::Source;

// clang-format off
constexpr Instrument kInstruments[] = {
    {"pop",     Struck, .002f, .09f, {{{1, 1}, {2, .12f, 1}}}},
    {"marimba", Struck, .002f, .55f, {{{1, 1}, {4, .3f, 3}, {9.9f, .06f, 8}}}},
    {"bell",    Struck, .002f, .9f,  {{{1, 1}, {2, .25f, .6f}, {2.76f, .22f, 2}, {5.4f, .1f, 4}}}},
    {"pluck",   Struck, .003f, .6f,  {{{1, .8f}, {2, .5f, .5f}, {3, .3f, 1}, {4, .18f, 2}, {5, .1f, 3}}}},
    {"wood",    Struck, .001f, .08f, {{{1, 1}, {2.57f, .55f, .7f}, {4.2f, .3f, 1.5f}}}},
    {"metal",   Struck, .001f, .3f,  {{{1, .7f}, {1.48f, .5f, .3f}, {2.31f, .4f, .6f}, {3.7f, .3f, 1}}}},
    {"spring",  Struck, .004f, .4f,  {{{1, 1}, {2, .4f, .5f}, {3, .2f, 1}}}, .11f, 21},
    {"bass",    Held,   .008f, 0,    {{{1, 1, .15f}, {2, .5f, .4f}, {3, .22f, .8f}, {4, .08f, 1}}}},
    {"flute",   Held,   .03f,  0,    {{{1, 1}, {2, .2f}, {3, .08f}}}, .005f},
    {"reed",    Held,   .02f,  0,    {{{1, .8f}, {3, .36f}, {5, .16f}, {7, .06f}}}, .004f},
    {"brass",   Held,   .025f, 0,    {{{1, .6f}, {2, .45f}, {3, .33f}, {4, .22f, .1f}, {5, .13f, .2f}, {6, .08f, .3f}}}, .005f},
    {"pad",     Held,   .18f,  0,    {{{1, .6f}, {1.004f, .4f}, {2.003f, .2f}, {3, .06f}}}},
    {"warble",  Held,   .02f,  0,    {{{1, 1}, {2, .25f}, {3, .1f}}}, .08f, 13},
    {.name = "snap",  .attack = .001f, .ring = .08f, .source = Hiss},
    {.name = "swish", .envelope = Swell, .source = Hiss},
    {.name = "boom",  .ring = .6f, .source = Rumble},
};
// clang-format on

}  // namespace

// The answer points into a constant table, so callers may keep it for as long as the program runs.
// Names must match exactly.
const Instrument* Instrument::Find(std::string_view name) {
  for (const Instrument& instrument : kInstruments) {
    if (instrument.name == name) return &instrument;
  }
  return nullptr;
}
