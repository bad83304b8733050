// How many game frames to play before the next picture.
//
// A game frame is 1/60 s, but each display has its own rate, and the program never wakes up exactly in time. So
// pictures follow an even beat, which is adjusted slowly to the clock, and show the world between its last two frames:
// then the ground glides. A display of 60 Hz, or nearly so, gets exactly one frame for each picture.
#pragma once

namespace engine {

class Beat {
 public:
  struct Next {
    int frames;   // to play before the picture
    float share;  // how far the picture is from the second-last frame to the last; 1: shows the last
  };
  Next next(double seconds);  // seconds since the picture before, by the clock

 private:
  double length_ = 1;  // from picture to picture, in frames
  double late_ = 0;    // how far the clock is ahead of the beat
  int heard_ = 0;      // beats that length_ is averaged over
  int missed_ = 0;     // how many pictures in a row took several beats
  double share_ = 1;
};

// The picture's position between the last two frames. 1, except for pictures that a fast display shows in between.
extern float pictureShare;

}  // namespace engine
