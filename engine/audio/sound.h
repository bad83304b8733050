// What load<Sound>() gives: an Ogg Vorbis file, unpacked when it is first heard.
#pragma once

#include <future>
#include <memory>
#include <string>

struct Mix_Chunk;

namespace engine {

struct Sound {
  float seconds = 0;
  std::string bytes;
  // Filled by the speaker. Music takes a fifth of a second to unpack, which no frame has to spare. Stands last: it
  // waits for the unpacking before the bytes go.
  mutable std::shared_future<std::shared_ptr<Mix_Chunk>> samples;
};

}  // namespace engine
