// A table of every room of the named apps, or of the family's and the showroom, in a folder in which the whole family
// has run: all in it is switched on, and the camera stands where most is drawn. Times are medians. Before that the room
// is left alone, for what it takes of a core then. A star marks what is over its limit. "APP/ROOM" measures one room,
// and lists what is drawn where it is busiest.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <set>
#include <span>

#include "bench/started.h"
#include "core/driving/finger.h"
#include "core/driving/places.h"
#include "core/rewards/day_reward.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room_navigator.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/rewards/hearts.h"

using namespace Tillory;
using RoomEntry = TYGeneralGameManager::RoomInformations;

struct Figures {
  double frame = 0, withPixels = 0, calls = 0, covered = 0, megabytes = 0, still = 0;
};
static constexpr Figures limits{1, 8, 30, 3, 300, 10};
static constexpr double startLimitSeconds = 0.25;

// Reading a pixel has the frame drawn, and waits for it. Only what has changed is drawn,
static void StepAndPatch() { Step(), Screen::Read(0, 0, 1, 1); }
// or all of it, as when the camera moves.
static void StepAndDraw() { Painter::Shared().ForgetPicture(), StepAndPatch(); }

// ---- What is drawn

// Of the part of a shape that lies inside a box.
static float AreaWithin(std::vector<Vector2> shape, const Rect& box) {
  for (auto [outwards, corner] : {std::pair{Vector2{-1, 0}, box.Min()},
                                  {Vector2{0, -1}, box.Min()},
                                  {Vector2{1, 0}, box.Max()},
                                  {Vector2{0, 1}, box.Max()}}) {
    std::vector<Vector2> kept;
    for (size_t i = 0; i < shape.size(); ++i) {
      Vector2 from = shape[i], to = shape[(i + 1) % shape.size()];
      float fromBeyond = Dot(from - corner, outwards), toBeyond = Dot(to - corner, outwards);
      if (fromBeyond <= 0) kept.push_back(from);
      if ((fromBeyond <= 0) != (toBeyond <= 0)) kept.push_back(Lerp(from, to, fromBeyond / (fromBeyond - toBeyond)));
    }
    shape = std::move(kept);
  }
  float twice = 0;
  for (size_t i = 0; i < shape.size(); ++i) {
    Vector2 from = shape[i], to = shape[(i + 1) % shape.size()];
    twice += from.x * to.y - from.y * to.x;
  }
  return std::abs(twice) / 2;
}

// How much of the screen a triangle covers, which begins with this index.
static double Share(const Painter::DrawCall& call, size_t index) {
  Vector2 half{call.part.width / 2, call.part.height / 2};
  auto corner = [&](size_t i) {
    return call.part.Center() + call.view.Point(call.vertices[call.indices[i]].position) * half;
  };
  return AreaWithin({corner(index), corner(index + 1), corner(index + 2)}, call.clip) /
         static_cast<double>(Screen::Width() * Screen::Height());
}

// What the calls of a frame show, and what covers most of it. Letters, lines and meshes remain unnamed.
class Explanation {
 public:
  Explanation() {
    std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked/pictures";
    std::ifstream list(folder + "/pictures.from");
    std::string line;
    std::getline(list, line);
    for (auto& picture : ReadPictures(folder)) {
      std::getline(list, line);
      pages[picture.number] = Text(picture.page, " of ", line.substr(line.find(' ') + 1));
      paths[picture.number] = picture.path;
    }
  }

  // Before it is drawn: a triangle is known by its first corner, or by the box that it lies in.
  void Begin() {
    calls.clear();
    covered.clear();
    corners.clear();
    boxes.clear();
    for (auto& renderer : Scene::Current().FindAll<Renderer>()) {
      auto* sprite = dynamic_cast<const SpriteRenderer*>(renderer.Get());
      if (!sprite || sprite->drawMode != SpriteDrawMode::Simple) {
        boxes.emplace_back(renderer->Bounds(), renderer.Get());
      } else if (sprite->sprite && sprite->color.a > 0) {
        Matrix2D place = renderer->transform.Flat();
        if (sprite->flipX) place.right = -place.right;
        if (sprite->flipY) place.up = -place.up;
        for (Vector2 point : sprite->sprite->vertices) {
          Vector2 corner = place.Point(point);
          corners[{corner.x, corner.y}] = renderer.Get();
        }
      }
    }
    std::ranges::stable_sort(boxes, {}, [](auto& box) {
      return (box.first.Max().x - box.first.Min().x) * (box.first.Max().y - box.first.Min().y);
    });
  }

  void Add(const Painter::DrawCall& call) {
    std::map<const Renderer*, double> parts;
    double all = 0;
    for (size_t i = 0; i + 2 < call.indices.size(); i += 3) {
      double share = Share(call, i);
      parts[Find(call, i)] += share;
      all += share;
    }
    std::vector<std::pair<double, const Renderer*>> largest;
    for (auto& [renderer, share] : parts) {
      covered[renderer] += share;
      largest.emplace_back(share, renderer);
    }
    std::ranges::sort(largest, std::greater());
    std::string line = Text("  ", std::round(all * 100) / 100, " on page ", Page(largest[0].second), ":");
    for (size_t i = 0; i < largest.size() && i < 8; ++i) line += Text(" ", Name(largest[i].second));
    if (largest.size() > 8) line += Text(" and ", largest.size() - 8, " more");
    calls.push_back(line);
  }

  std::string Tell() const {
    std::string told;
    for (auto& call : calls) told += call + "\n";
    std::vector<std::pair<double, const Renderer*>> most;
    for (auto& [renderer, share] : covered) most.emplace_back(share, renderer);
    std::ranges::sort(most, std::greater());
    for (auto& [share, renderer] : most) {
      if (share < 0.03) break;
      std::string path = Name(renderer);
      for (auto* above = renderer ? renderer->transform.Parent().Get() : nullptr; above; above = above->Parent().Get())
        path = above->object.name + "/" + path;
      auto* sprite = dynamic_cast<const SpriteRenderer*>(renderer);
      auto picture = sprite && sprite->sprite ? paths.find(sprite->sprite->number) : paths.end();
      told += Text(std::round(share * 100) / 100, " of the screen: ", path, " ",
                   picture == paths.end() ? "" : picture->second, "\n");
    }
    return told;
  }

 private:
  const Renderer* Find(const Painter::DrawCall& call, size_t index) const {
    Vector2 points[3];
    for (size_t i = 0; i < 3; ++i) points[i] = call.vertices[call.indices[index + i]].position;
    auto found = corners.find({points[0].x, points[0].y});
    if (found != corners.end()) return found->second;
    constexpr float hardly = 0.01f;
    for (auto& [box, renderer] : boxes) {
      Vector3 low = box.Min(), high = box.Max();
      if (std::ranges::all_of(points, [&](Vector2 point) {
            return point.x > low.x - hardly && point.y > low.y - hardly && point.x < high.x + hardly &&
                   point.y < high.y + hardly;
          }))
        return renderer;
    }
    return nullptr;
  }
  static std::string Name(const Renderer* renderer) { return renderer ? renderer->object.name : "?"; }
  std::string Page(const Renderer* renderer) const {
    auto* sprite = dynamic_cast<const SpriteRenderer*>(renderer);
    auto page = sprite && sprite->sprite ? pages.find(sprite->sprite->number) : pages.end();
    return page == pages.end() ? "?" : page->second;
  }

  std::map<int32_t, std::string> pages, paths;  // of pictures
  std::map<std::pair<float, float>, const Renderer*> corners;
  std::vector<std::pair<Bounds, const Renderer*>> boxes;
  std::vector<std::string> calls;
  std::map<const Renderer*, double> covered;
};

static Figures CountOneFrame(Explanation* explanation) {
  Figures counted;
  Step();
  if (explanation) explanation->Begin();
  Painter::Shared().onDrawCall = [&](const Painter::DrawCall& call) {
    ++counted.calls;
    for (size_t i = 0; i + 2 < call.indices.size(); i += 3) counted.covered += Share(call, i);
    if (explanation) explanation->Add(call);
  };
  Painter::Shared().ForgetPicture();
  Screen::Read(0, 0, 1, 1);
  Painter::Shared().onDrawCall = nullptr;
  return counted;
}

// ---- A room

template <class T>
static std::vector<Ref<T>> FindIn(const RoomEntry& room) {
  auto found = Scene::Current().FindAll<T>();
  std::erase_if(found, [&](auto& thing) {
    float x = thing->transform.Position().x;
    if (thing->template GetComponent<Extensions::TYEHeart>()) return true;  // seven of them open the gift screen
    return x < room.leftLimit || x > room.rightLimit || thing->template GetComponent<TYRoomNavigator>();
  });
  return found;
}

// The toys are tapped one by one, then all knobs at once, so that nothing has run down when the last one begins.
static void SwitchAllOn(const RoomEntry& room) {
  for (auto& toy : FindIn<TYDraggableObject>(room)) {
    if (!toy || !DrivenFinger::Reach(toy->object)) continue;
    auto finger = DrivenFinger::Tap(toy->object);
    do Step();
    while (finger.Step());
    Step();
  }
  for (auto& knob : FindIn<TYClickableObject>(room)) {
    if (knob) knob->SimulatePointerDown(knob->transform.Position());
    if (knob) knob->SimulatePointerUp(knob->transform.Position());
  }
  for (int frame = 0; frame < 10; ++frame) Step();
  if (CurrentRoomName() != room.RoomName) GoToNamed(room.RoomName);
}

// How much of a core it takes, in percent, when nobody touches anything.
static double MeasureStillness() {
  constexpr int settling = 10 * 30, frames = 5 * 30;
  for (int frame = 0; frame < settling; ++frame) Step();
  StepAndPatch();
  std::clock_t begin = std::clock();
  for (int frame = 0; frame < frames; ++frame) StepAndPatch();
  return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC / (frames / 30.0) * 100;
}

// Calls and cover are the most of any place; the times are those of the place where both together are nearest to their
// limits.
static Figures Measure(const RoomEntry& room, Explanation* explanation) {
  GoToNamed(room.RoomName);
  Step();
  Figures most;
  most.still = MeasureStillness();
  SwitchAllOn(room);

  float busiestPlace = room.leftLimit;
  double busiest = 0;
  std::string mostCalls, mostCovered;
  for (float x = room.leftLimit; x <= room.rightLimit; x += Camera::Main()->View().width / 4) {
    LookAt(x);
    Figures here = CountOneFrame(explanation);
    if (explanation && here.calls > most.calls) mostCalls = explanation->Tell();
    if (explanation && here.covered > most.covered) mostCovered = explanation->Tell();
    most.calls = std::max(most.calls, here.calls);
    most.covered = std::max(most.covered, here.covered);
    double load = here.calls / limits.calls + here.covered / limits.covered;
    if (load > busiest) busiest = load, busiestPlace = x;
  }
  if (explanation) std::printf("Most calls:\n%s", mostCalls.c_str());
  if (mostCovered != mostCalls) std::printf("Most covered:\n%s", mostCovered.c_str());
  LookAt(busiestPlace);
  most.frame = MedianMilliseconds(21, Step);
  most.withPixels = MedianMilliseconds(21, StepAndDraw);
  most.megabytes = ResidentMegabytes();
  return most;
}

// ---- An app

static void PrintCell(double value, double limit, int decimals) {
  std::printf("%10.*f%c", decimals, value, value > limit ? '*' : ' ');
}

static void PrintRow(const std::string& name, const Figures& figures) {
  std::printf("%-28s", name.c_str());
  PrintCell(figures.frame, limits.frame, 2);
  PrintCell(figures.withPixels, limits.withPixels, 1);
  PrintCell(figures.calls, limits.calls, 0);
  PrintCell(figures.covered, limits.covered, 2);
  PrintCell(figures.megabytes, limits.megabytes, 0);
  PrintCell(figures.still, limits.still, 1);
  std::printf("\n");
}

int main(int count, char** arguments) {
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  std::vector<std::string> named;
  std::set<std::string> rooms;
  for (std::string_view argument : std::span(arguments + 1, arguments + count)) {
    named.emplace_back(argument.substr(0, argument.find('/')));
    if (argument.find('/') != argument.npos) rooms.emplace(argument);
  }
  std::vector<AppInfo> apps = Apps::All();
  std::erase_if(apps, [&](const AppInfo& app) {
    if (!named.empty()) return std::ranges::count(named, app.name) == 0;
    return !app.package.starts_with("brightlane.") && app.name != "showroom";
  });
  if (apps.size() < std::set(named.begin(), named.end()).size()) return std::puts("Not all of these are apps."), 1;
  std::string folder = std::filesystem::current_path() / Text("bench-rooms-", getpid());  // on a disk, not in memory
  bool hasWorked = true;
  std::optional<Explanation> explanation;
  if (!rooms.empty()) explanation.emplace();

  hasWorked &= PlayAll(folder);
  std::printf("%-28s%10s %10s %10s %10s %10s %10s\n", "", "ms", "ms drawn", "calls", "covered", "MB", "% at rest");
  PrintRow("limit", limits);
  for (auto& app : apps) {
    hasWorked &= RunApart(app, [&] {
      Start(app, folder);
      Step();
      if (auto window = Scene::Current().FindFirst<TYDayReward>()) window->CancelCalls();  // it would lie over all
      for (auto room : std::vector(TYGeneralGameManager::Instance()->rooms)) {
        if (rooms.empty() || rooms.contains(app.name + "/" + room.RoomName))
          PrintRow(app.name + " " + room.RoomName, Measure(room, explanation ? &*explanation : nullptr));
      }
    });
  }
  std::filesystem::remove_all(folder);

  if (!rooms.empty()) return hasWorked ? 0 : 1;
  std::printf("\n%-28s%10s %10s\n%-28s", "seconds until it is played", "first", "from saves", "limit");
  PrintCell(startLimitSeconds, startLimitSeconds, 2);
  PrintCell(startLimitSeconds, startLimitSeconds, 2);
  for (auto& app : apps) {
    std::printf("\n%-28s", app.name.c_str());
    for (int run = 0; run < 2; ++run) {
      hasWorked &= RunApart(app, [&] {
        PrintCell(MedianMilliseconds(1, [&] { Start(app, folder); }) / 1000, startLimitSeconds, 2);
        App::Quit();
      });
    }
    std::filesystem::remove_all(folder);
  }
  std::printf("\n");
  return hasWorked ? 0 : 1;
}
