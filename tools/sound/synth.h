// A small synthesiser: turns a line of text into a sound effect.
//
// A recipe is a sum of layers, "source pitch length options + ...":
//
//   source   sine tri saw pluck bell toll wood glass drum   tones with their overtones
//            noise      a band of wind, an octave wide
//            crackle    the same band, made of single grains
//            room       no pitch: echoes everything summed up so far, from near walls, for its length
//   pitch    Hz or a note
//            600>300    glides, evenly by loudness
//            c5,e5/80   one after the other, 80 ms apart
//   length   ms; 2 ms to rise, then an even fade to 1 %
//   options  v.5        loudness
//            @90        starts after 90 ms
//            in40       rises over 40 ms
//            x3/80      three times, 80 ms apart
//            vib9       trembles 9 times a second
//            drive3     compressed, so that small speakers can play a low tone
//
// The same text always gives the same samples.
#pragma once

#include <string_view>
#include <vector>

namespace sound {

constexpr int Rate = 44100;
using Samples = std::vector<float>;

// One channel, silent at both ends, as loud as all other effects. Throws std::runtime_error that names a wrong word.
Samples synthesise(std::string_view recipe);

}  // namespace sound
