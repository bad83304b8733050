// Collects the log while it lives.
#pragma once

#include "engine/base/log.h"

struct Heard {
  std::string text;
  // Captures this object, so a copy would go on writing into the original, which is why copying is
  // deleted. The destructor needs the same delegate to unsubscribe.
  engine::Delegate<engine::Severity, std::string> listen = engine::Delegate<engine::Severity, std::string>::with(
      {}, [this](engine::Severity, const std::string& line) { text += line + "\n"; });

  Heard() { engine::onLog += listen; }
  ~Heard() { engine::onLog -= listen; }
  Heard(const Heard&) = delete;
  bool has(std::string_view part) const { return text.find(part) != std::string::npos; }
};
