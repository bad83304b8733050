// A small synthesiser: from a line of text to a sound effect.
//
// A recipe is a sum of layers, "source pitch length options + ...":
//
//   source   sine tri saw pluck bell toll wood glass drum   tones, by the overtones they have
//            noise      a band of wind, an octave wide
//            crackle    the same band out of single grains
//            room       no pitch: what has been summed up so far, echoed from near walls for its length
//   pitch    Hz or a note
//            600>300    glides, evenly over what is heard of it
//            c5,e5/80   one after the other, 80 ms apart
//   length   ms; 2 ms in, then a fade to 1 %, by the same ratio at each moment
//   options  v.5        loudness
//            @90        starts after 90 ms
//            in40       comes in over 40 ms
//            x3/80      three times, 80 ms apart
//            vib9       trembles 9 times a second
//            drive3     pressed, so that small speakers carry a low tone
//
// The same text always gives the same samples.
#pragma once

#include <string_view>
#include <vector>

namespace sound {

constexpr int Rate = 44100;
using Samples = std::vector<float>;

// One channel, silent at both ends, as loud as every other effect. Throws std::runtime_error that names a wrong word.
Samples synthesise(std::string_view recipe);

}  // namespace sound
