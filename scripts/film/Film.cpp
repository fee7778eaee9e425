// Films a room while the steps of its test play it, and writes every frame in which a good part of
// the picture changed at once. scripts/make-film builds it.
#include <SDL.h>
#include <gtest/gtest.h>

#include <fstream>
#include <iostream>

#include "engine/Launch.h"
#include "engine/base/ScratchStore.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/ScreenPainter.h"
#include "tests/Game/WholeGame/Steps.h"

using namespace engine;
using namespace Tavimor;

namespace {

constexpr int kCell = 8;  // pixels; a picture is compared cell by cell

const char* Setting(const char* name, const char* otherwise) {
  const char* value = std::getenv(name);
  return value ? value : otherwise;
}
const std::string kFolder = Setting("FILM_OUT", ".");
const float kEvery = std::stof(Setting("FILM_EVERY", "0.4"));
// Cells that change in one frame and then rest.
const int kJump = std::stoi(Setting("FILM_JUMP", "70"));

Pixels Shot() {
  const int width = static_cast<int>(Screen::Size().x), height = static_cast<int>(Screen::Size().y);
  static SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  static SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
  static ScreenPainter painter(renderer, 1.0f);
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
  Drawing::Get().DrawScreen(painter);
  SDL_RenderFlush(renderer);
  painter.Tidy();
  Pixels shot(width, height);
  for (int y = 0; y < height; ++y) {
    std::memcpy(shot.At(0, y), static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch,
                static_cast<size_t>(width) * 4);
  }
  return shot;
}

void Write(const Pixels& shot, float time, const char* kind) {
  char name[32];
  std::snprintf(name, sizeof name, "/%s%07.2f.ppm", kind, time);
  std::ofstream file(kFolder + name, std::ios::binary);
  file << "P6\n" << shot.width / 2 << " " << shot.height / 2 << "\n255\n";
  for (int y = 0; y + 1 < shot.height; y += 2) {
    for (int x = 0; x + 1 < shot.width; x += 2)
      file.write(reinterpret_cast<const char*>(shot.At(x, y)), 3);
  }
}

struct Change {
  int cells = 0, left = 1 << 20, top = 1 << 20, right = 0, bottom = 0;
};

Change Between(const Pixels& a, const Pixels& b) {
  Change change;
  for (int top = 0; top + kCell <= a.height; top += kCell) {
    for (int left = 0; left + kCell <= a.width; left += kCell) {
      int difference = 0;
      for (int y = top; y < top + kCell; y += 2) {
        for (int x = left; x < left + kCell; x += 2) {
          for (int c = 0; c < 3; ++c) difference += std::abs(a.At(x, y)[c] - b.At(x, y)[c]);
        }
      }
      if (difference < 16 * 60) continue;
      ++change.cells;
      change.left = std::min(change.left, left);
      change.right = std::max(change.right, left + kCell - 1);
      change.top = std::min(change.top, top);
      change.bottom = std::max(change.bottom, top + kCell - 1);
    }
  }
  return change;
}

void Outline(Pixels& shot, const Change& at) {
  auto dot = [&](int x, int y) { std::memcpy(shot.At(x, y), "\xff\0\xff", 3); };
  for (int k = 0; k < 4; ++k) {
    for (int x = at.left; x <= at.right; ++x) {
      dot(x, std::min(at.top + k, at.bottom));
      dot(x, std::max(at.bottom - k, at.top));
    }
    for (int y = at.top; y <= at.bottom; ++y) {
      dot(std::min(at.left + k, at.right), y);
      dot(std::max(at.right - k, at.left), y);
    }
  }
}

// One frame and the next, between which a good part of the picture changed.
struct Jump {
  Pixels before, after;
  Change where;
  float time = 0;

  bool IsUndoneBy(const Pixels& later) const {
    return Between(before, later).cells * 3 < where.cells;
  }
  // Too large for a blink: a tenth of the picture or more.
  bool IsLarge() const {
    return where.cells * 10 >= (after.width / kCell) * (after.height / kCell);
  }
};

// The room's play, seen frame by frame.
struct Filmed : RoomPlay {
  using RoomPlay::RoomPlay;

  void AfterFrame() override {
    RoomPlay::AfterFrame();
    time += 0.02f;
    Pixels now = Shot();
    if (time >= next) {
      Write(now, time, "film-");
      next = time + kEvery;
    }
    const Change change = last.width == now.width ? Between(last, now) : Change();
    // A jump stands alone: what moves changes the picture in the next frame too. A flash changes it
    // back.
    if (seen &&
        (change.cells * 4 < seen->where.cells || (seen->IsLarge() && seen->IsUndoneBy(now)))) {
      Found(std::move(*seen));
    }
    seen.reset();
    if (change.cells >= kJump && cells * 4 < change.cells) seen = Jump{last, now, change, time};
    cells = change.cells;
    last = std::move(now);
  }

  // What jumps there and back at once is a blink.
  void Found(Jump jump) {
    if (found && jump.time - found->time < 0.3f && !found->IsLarge() &&
        found->IsUndoneBy(jump.after)) {
      return found.reset();
    }
    Keep();
    found = std::move(jump);
  }

  void Keep() {
    if (!found) return;
    Outline(found->before, found->where);
    Outline(found->after, found->where);
    Write(found->before, found->time, "jump-");
    Write(found->after, found->time + 0.01f, "jump-");
    found.reset();
    ++jumps;
  }

  Pixels last;
  std::optional<Jump> seen, found;
  float time = 0, next = 0;
  int cells = 0, jumps = 0;
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  const ScratchStore store;
  const std::string scene = argv[1];
  Screen::SetSize(1024, 576);
  Random::Seed(static_cast<unsigned>(std::stoi(Setting("FILM_SEED", "1"))));
  const auto patient = EnumFromName<Character>(Setting("FILM_PATIENT", "Mirtel"));
  int jumps = 0;
  try {
    Filmed play(scene, *patient, Need::None);
    play.Wait(1.5f);
    WholeGame::StepsOf(scene)(play);
    play.WaitFor("the end", [&] { return WholeGame::IsOver(play, scene); }, 60);
    play.Wait(4);
    play.Keep();
    jumps = play.jumps;
  } catch (const std::exception& e) {
    std::cout << "It stopped: " << e.what() << "\n";
  }
  std::cout << "jumps: " << jumps << std::endl;
  Program::Finish();
  std::_Exit(0);
}
