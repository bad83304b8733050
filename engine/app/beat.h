// How far the game goes from one picture to the next.
//
// A frame of the game is 1/60 s, while each display has a pace of its own, and the program never wakes up quite in
// time. So pictures follow an even beat that the clock only leads, and show the world on its way between its last two
// frames: then the ground glides. A display of 60 Hz, or nearly so, gets exactly one frame a picture.
#pragma once

namespace engine {

class Beat {
 public:
  struct Next {
    int frames;   // to play before the picture
    float share;  // of the way from the last frame but one to the last; 1: all of it
  };
  Next next(double seconds);  // since the picture before, as the clock has it

 private:
  double length_ = 1;  // from picture to picture, in frames
  double late_ = 0;    // what the clock is ahead of the beat
  int heard_ = 0;      // beats that the length was learned from
  int missed_ = 0;     // how often in a row a picture took several
  double share_ = 1;
};

// Where between the last two frames the picture at hand lies. 1, but for pictures that a display asks for in between.
extern float pictureShare;

}  // namespace engine
