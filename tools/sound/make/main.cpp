// Makes the game's sounds from content/sound and content/music, in build/content/Sound.
//
//   sounds               makes missing and changed ones, on all cores
//   sounds home victory  only these tunes, and all effects; each tune takes longer than all effects
//   sounds --due [...]   only checks whether there is anything to make (exit code 0)
//
// Tunes need FluidSynth and a sound font; all sounds need oggenc; --due needs nothing. build/sounds.txt lists the
// source and measurements of each file, so you can check sounds without listening. An effect is refused if it doesn't
// match its description ("low", "rises").
#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <span>
#include <sstream>
#include <thread>

#include "engine/base/files.h"
#include "tools/sound/band.h"
#include "tools/sound/measure.h"
#include "tools/sound/ogg.h"
#include "tools/sound/score.h"
#include "tools/sound/synth.h"

namespace fs = std::filesystem;
using namespace sound;

namespace {

const fs::path Out = "build/content/Sound", List = "build/sounds.txt";

struct Job {
  std::string file = {};    // below Out
  std::string source = {};  // for messages: file and line
  std::string text = {};    // what it is made from
  std::string words = {};   // how an effect should sound
  std::string stamp = {}, measures = {};
  bool music = false, done = false, wanted = true;
};

bool isDue(const Job& job) { return job.wanted && !job.done; }

void makeEffect(Job& job) {
  const Samples samples = synthesise(job.text);
  const Measures m = measure(samples);
  std::istringstream words(job.words);
  for (std::string word; words >> word;)
    if (!is(word, m))
      throw std::runtime_error(fmt::format("not {}: {:.0f} ms, {:.0f} Hz, {:.0f} Hz early, {:.0f} Hz late", word,
                                           m.milliseconds, m.pitch, m.pitchEarly, m.pitchLate));
  if (m.begin > 0.01f || m.end > 0.01f) throw std::runtime_error("clicks at an end");
  job.measures =
      fmt::format("{:5.0f} ms  peak {:.2f}  {:5.1f} dB  top after {:3.0f} ms  {:5.0f} Hz, {:5.0f} > {:5.0f}  {}",
                  m.milliseconds, m.peak, m.loudness, m.attack, m.pitch, m.pitchEarly, m.pitchLate, job.words);
  writeOgg(Out / job.file, {&samples, 1}, 6);
}

void makeMusic(Job& job) {
  const Score score = readScore(job.text);
  const Stereo heard = play(score, fs::path("build") / fs::path(job.file).stem());
  job.measures = fmt::format(
      "{:5.1f} s   peak {:.2f}  {:5.1f} dB{}", float(heard[0].size()) / Rate, std::max(peak(heard[0]), peak(heard[1])),
      overall(heard), score.loops ? fmt::format("  seam {:.3f}", std::abs(heard[0].front() - heard[0].back())) : "");
  writeOgg(Out / job.file, heard, 3);
}

// "name: description", then the recipe in indented lines.
void addEffects(std::vector<Job>& jobs) {
  const std::string path = "content/sound/effects.txt";
  std::istringstream lines(engine::readFile(path).value_or(""));
  std::string line;
  for (int n = 1; std::getline(lines, line); ++n) {
    if (line.empty() || line[0] == '#') continue;
    if (line[0] == ' ' && !jobs.empty()) {
      jobs.back().text += line + " ";
    } else {
      const size_t colon = line.find(':');
      jobs.push_back({.file = "Sfx/" + line.substr(0, colon) + ".ogg",
                      .source = fmt::format("{}:{}", path, n),
                      .words = colon == line.npos ? "" : line.substr(colon + 1)});
    }
  }
}

void addMusic(std::vector<Job>& jobs) {
  for (const auto& entry : fs::directory_iterator("content/music")) {
    const std::string path = entry.path(), text = engine::readFile(path).value_or("");
    try {
      jobs.push_back({.file = readScore(text).as + ".ogg", .source = path, .text = text, .music = true});
    } catch (const std::exception& error) {
      throw std::runtime_error(path + ": " + error.what());
    }
  }
}

// Hashes the recipe and the sources of this program that affect the result: a change of the synthesiser makes the
// effects again, a change of the band the music.
void stamp(std::vector<Job>& jobs) {
  std::vector<fs::path> sources;
  for (const auto& entry : fs::recursive_directory_iterator("tools/sound"))
    if (entry.is_regular_file()) sources.push_back(entry.path());
  std::sort(sources.begin(), sources.end());
  std::string ofEffects, ofMusic;
  for (const fs::path& source : sources) {
    const std::string text = engine::readFile(source).value_or("");
    if (source.stem() != "band" && source.stem() != "score") ofEffects += text;
    if (source.filename() != "synth.cpp") ofMusic += text;
  }
  for (Job& job : jobs)
    job.stamp =
        fmt::format("{:016x}", std::hash<std::string>()(job.text + job.words + (job.music ? ofMusic : ofEffects)));
}

// Marks sounds that are up to date, and deletes those without a recipe.
void compare(std::vector<Job>& jobs) {
  std::istringstream lines(engine::readFile(List).value_or(""));
  for (std::string stamp, file, measures;
       std::getline(lines, stamp, '\t') && std::getline(lines, file, '\t') && std::getline(lines, measures);) {
    const auto job = std::find_if(jobs.begin(), jobs.end(), [&](const Job& j) { return j.file == file; });
    if (job == jobs.end()) {
      fs::remove(Out / file);
    } else if (job->stamp == stamp && fs::exists(Out / file)) {
      job->measures = measures;
      job->done = true;
    }
  }
}

bool make(std::vector<Job>& jobs) {
  const long due = std::ranges::count_if(jobs, isDue);
  std::atomic<size_t> next = 0;
  std::atomic<long> made = 0;
  std::atomic<bool> good = true;
  const auto work = [&] {
    for (size_t i = next++; i < jobs.size(); i = next++) {
      Job& job = jobs[i];
      if (!isDue(job)) continue;
      try {
        job.music ? makeMusic(job) : makeEffect(job);
        job.done = true;
        fmt::print("[{}/{}]\n", ++made, due);  // tools/setup.sh reads this to show the progress
      } catch (const std::exception& error) {
        fmt::print(stderr, "{}: {}\n", job.source, error.what());
        good = false;
      }
    }
  };
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) workers.emplace_back(work);
  workers.clear();

  std::string list;
  for (const Job& job : jobs)
    if (job.done) list += fmt::format("{}\t{}\t{}\n", job.stamp, job.file, job.measures);
  return engine::writeFile(List, list) && good;
}

}  // namespace

int main(int count, char** words) try {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  std::vector<Job> jobs;
  addMusic(jobs);  // first, since these take longest
  addEffects(jobs);
  stamp(jobs);
  compare(jobs);
  std::span tunes(words + 1, size_t(count - 1));
  const bool onlyAsks = !tunes.empty() && std::string_view(tunes[0]) == "--due";
  if (onlyAsks) tunes = tunes.subspan(1);
  for (Job& job : jobs)
    job.wanted = !job.music || tunes.empty() || std::ranges::count(tunes, fs::path(job.source).stem());
  return (onlyAsks ? std::ranges::any_of(jobs, isDue) : make(jobs)) ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
