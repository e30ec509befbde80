/*
 * Runs a game in which aircraft fly in from the edges and a finger draws the paths that bring them
 * to their landing zones. StartGame leads through Starting to Game, which keeps adding copies;
 * each goes from Spawn through PreFlight to Fly, which moves it frame by frame. A landing reports
 * back through LandedPlane, a crash through StopGame. The aircraft and the zones enter themselves
 * in shared lists, which the spawning, the crash test and the landing test read.
 */
#include "locations/airport/landing_game.h"

#include <cmath>
#include <numbers>

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/busy_fingers.h"
#include "core/touch/clickable.h"
#include "engine/effects/line_renderer.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"

namespace Tillory::Custom::Airport {

static void Report(std::string_view room) {
  if (auto reports = FBManager::Instance()) reports->Analytics()->LogRoom(room);
}

// ---- CTYAirportControlRoomMiniGame

void CTYAirportControlRoomMiniGame::OnStarted() {
  exitGameBtn->OnPointerDown.Add(*this, &CTYAirportControlRoomMiniGame::ExitGame);
  resetGameBtn->OnPointerDown.Add(*this, &CTYAirportControlRoomMiniGame::ResetGame);
  if (!isPlaying) SetActive(false);
}

void CTYAirportControlRoomMiniGame::StartGame() {
  Report("LandThePlaneMinigame");
  // Set before the object is switched on, because OnStarted switches it off again if it finds
  // isPlaying false.
  isPlaying = true;
  SetActive(true);
  StopAllRoutines();
  ShowThing(navigationArrow, false);
  view.Begin({.camera = Vector3(WorldPosition(), TYCameraManager::Instance()->CameraTransform().Position().z)});
  view.SetMusicVolume(0);
  StartRoutine(Starting());
}

Routine CTYAirportControlRoomMiniGame::Starting() {
  RemovePlanes();
  score = 0;
  scoreText->text = "0";
  planeCount = minPlaneCount;
  finalSceneObject->SetActive(false);
  Core::PlaySound(enterZoomInSound);
  SetScale({smallScale, smallScale});
  // The game's routine starts only after this zoom, so no aircraft appears while the scene is
  // still growing.
  co_await ScaleTo(*this, {1, 1}, 0.5f, Ease::easeOutExpo);
  view.SetMusicVolume(1);
  view.PlayMusic(miniGameBGSound);
  ShowThing(navigationArrow, true);
  StartRoutine(Game());
}

Routine CTYAirportControlRoomMiniGame::Game() {
  while (true) {
    co_await NextFrame();
    // Aircraft count from the time they join the list, so those still waiting behind their sign
    // hold back the next one too.
    if (static_cast<int>(TYCAirportControlRoomMinigamePlane::planes.size()) >= planeCount) continue;
    co_await Seconds(Random::Range(secondsTillNextSpawnMin, secondsTillNextSpawnMax));
    float kind = Random::Range(0.f, 1.f);
    // Splits the range from 0 to 1 into near thirds: 0.2 gives redPlane, 0.5 bluePlane and 0.9
    // helicopter.
    SceneObject& copy = Copy(*(kind < 0.331f ? redPlane : kind < 0.661f ? bluePlane : helicopter), airplanes.Get());
    auto plane = copy.GetComponent<TYCAirportControlRoomMinigamePlane>();
    if (!Needs(plane, "an aircraft on its prefabs")) co_return;
    // Has to come before Spawn, which reads the edges of the sky from game.
    plane->game = *this;
    plane->Spawn();
  }
}

void CTYAirportControlRoomMiniGame::LandedPlane() {
  scoreText->text = Text(++score);
  // Whole division raises the number by one for every five landings, within the limits: a score of
  // 14 gives 2 and 15 gives 3. minPlaneCount must not exceed maxPlaneCount, as std::clamp
  // requires.
  planeCount = std::clamp(score / 5, minPlaneCount, maxPlaneCount);
}

void CTYAirportControlRoomMiniGame::StopGame() {
  Core::PlaySound(crashSound);
  StopStopGame(true);
  IgnoreBusyFingers(*finalSceneObject);
}

void CTYAirportControlRoomMiniGame::StopStopGame(bool playSound) {
  StopAllRoutines();
  SetHighScore(playSound);
}

void CTYAirportControlRoomMiniGame::SetHighScore(bool playSound) {
  if (playSound) Core::PlaySound(gameOverSound);
  finalSceneObject->SetActive(true);
  // With nothing stored yet, the score itself is the default and becomes the best. With 12 stored,
  // a score of 9 leaves 12.
  int best = std::max(Preferences::GetInt("topScore", score), score);
  finalScoreText->text = Text(score);
  topScoreText->text = Text(best);
  Preferences::SetInt("topScore", best);
}

void CTYAirportControlRoomMiniGame::ResetGame() {
  // Stores the score of the game that is broken off before StartGame sets it to 0.
  StopStopGame(true);
  StartGame();
}

void CTYAirportControlRoomMiniGame::ExitGame() {
  if (!isPlaying) return;
  StopStopGame(false);
  // Started after StopStopGame, which stops all routines and would end this one as well. isPlaying
  // stays true until Leave clears it.
  StartRoutine(StopAndScaleDown());
}

Routine CTYAirportControlRoomMiniGame::StopAndScaleDown() {
  RemovePlanes();
  Core::PlaySound(exitZoomOutSound);
  co_await ScaleTo(*this, {smallScale, smallScale}, 0.3f);
  view.End();
}

// However it ends: by its button, the back key, another room or a save.
void CTYAirportControlRoomMiniGame::Leave() {
  // Reads and clears the flag in one step, so a second call does nothing and the score and the
  // room are handled once.
  if (!std::exchange(isPlaying, false)) return;
  StopStopGame(false);
  RemovePlanes();
  finalSceneObject->SetActive(false);
  SetActive(false);
  if (auto* current = TYCameraManager::Instance() ? TYCameraManager::Instance()->CurrentRoom() : nullptr)
    Report(current->RoomName);
}

void CTYAirportControlRoomMiniGame::RemovePlanes() {
  // Goes through a copy, because OnDestroyed erases each aircraft from the list itself.
  for (auto& plane : std::vector(TYCAirportControlRoomMinigamePlane::planes)) Destroy(&plane->object);
}

void CTYAirportControlRoomMiniGame::PlaySpawnSound() { acSpawn.KeepPlaying(); }
void CTYAirportControlRoomMiniGame::PlayWarningSound() { acWarningSound.KeepPlaying(); }

void TYCAirportMiniGameStarter::OnPointerDown(Sender, Vector2) {
  auto game = miniGame.GetTarget<CTYAirportControlRoomMiniGame>();
  if (Needs(game, "miniGame") && !game->IsPlaying()) game->StartGame();
}

// ---- TYCAirportLandZone

void TYCAirportLandZone::OnCreated() { LandingZones.push_back(*this); }
// Keeps Land from meeting a zone that is gone.
void TYCAirportLandZone::OnDestroyed() { std::erase(LandingZones, Ref(*this)); }

Ref<Collider> TYCAirportLandZone::MyCollider() const { return GetComponent<Collider>(); }

bool TYCAirportLandZone::CandLand(Vector2 direction) const {
  Vector2 right = transform.Rotation() * Vector3(1, 0, 0);
  // For unit vectors the product is the cosine of the angle between them, and dropping the sign
  // allows an approach from either end. At 30 degrees off it is 0.87 and passes; at 60 degrees it
  // is 0.5 and fails. A helipad takes any direction.
  return zoneType == ZoneType::Helipad || std::abs(direction.x * right.x + direction.y * right.y) > 0.7f;
}

// ---- TYCAirportControlRoomMinigamePlane: its way in

static float AngleOf(Vector2 direction) {
  // Heading 0 points up, while atan2 counts from the right, hence the 90 degrees: (0, 1) gives 0
  // and (1, 0) gives -90.
  return std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float> - 90;
}

void TYCAirportControlRoomMinigamePlane::OnStarted() {
  line = GetComponentBelow<LineRenderer>(true);
  planes.push_back(*this);
}

void TYCAirportControlRoomMinigamePlane::OnDestroyed() { std::erase(planes, Ref(*this)); }

// Picks one of the four edges and starts two radii outside it, with a heading of up to 45 degrees
// either side of straight in. From the left that is around -90, which points right; from the top
// it is around 180, which points down.
void TYCAirportControlRoomMinigamePlane::Spawn() {
  Bounds sky = game->coll->Bounds();
  Vector2 least = sky.Min(), most = sky.Max();
  bool isFromSide = Random::Range(0.f, 1.f) < 0.5f, isFirst = Random::Range(0.f, 1.f) < 0.5f;
  Vector2 place;
  float heading;
  if (isFromSide) {
    place = {isFirst ? least.x - 2 * radius : most.x + 2 * radius,
             Random::Range(least.y + 1, most.y - (isFirst ? 1 : 2))};
    heading = isFirst ? Random::Range(-135.f, -45.f) : Random::Range(45.f, 135.f);
  } else {
    place = {Random::Range(least.x + 1, most.x - (isFirst ? 2 : 1)),
             isFirst ? most.y + 2 * radius : least.y - 2 * radius};
    heading = isFirst ? Random::Range(135.f, 225.f) : Random::Range(-45.f, 45.f);
  }
  transform.SetPosition({place, game->WorldPositionZ()});
  SetWorldRotation(heading);
  StartRoutine(PreFlight());
}

// A sign blinks where it will come in.
Routine TYCAirportControlRoomMinigamePlane::PreFlight() {
  Bounds sky = game->coll->Bounds();
  Vector2 least = sky.Min(), most = sky.Max(), here = WorldPosition();
  // Pulls the starting place, which is outside, back to 0.6 within the edges, so the sign can be
  // seen.
  Vector2 entry{Clamp(here.x, least.x + 0.6f, most.x - 0.6f), Clamp(here.y, least.y + 0.6f, most.y - 0.6f)};
  spawnWarning->transform.SetPosition({entry, WorldPositionZ()});
  spawnWarning->transform.SetEulerAngles({});
  spawnWarning->SetActive(true);
  // Three blinks of 1.1 seconds hold the aircraft back for about 3.3 seconds.
  for (int blinks = 0; blinks < 3; ++blinks) {
    game->PlaySpawnSound();
    co_await FadeTo(spawnWarning, 1, 0.5f, Ease::easeOutExpo);
    co_await Seconds(0.1f);
    co_await FadeTo(spawnWarning, 0, 0.5f, Ease::easeOutExpo);
  }
  spawnWarning->SetActive(false);
  StartRoutine(Fly());
}

// ---- In the sky

Routine TYCAirportControlRoomMinigamePlane::Fly() {
  while (true) {
    transform.SetPosition(transform.Position() + Vector3(Up() * (speed * Clock::FrameSeconds()), 0));
    if (HasLeft()) {
      Destroy(&object);
      co_return;
    }
    if (HasCrashed()) {
      game->StopGame();
      // The crash ends the round for all, this one included, so the routine returns at once. The
      // copy is needed as in RemovePlanes.
      for (auto& plane : std::vector(planes)) Destroy(&plane->object);
      co_return;
    }
    // Without a path it keeps its heading, and an empty line is drawn to wipe what is left of the
    // last one.
    if (points.size() < 3) {
      UpdateRenderer({});
    } else if (FollowPath()) {
      Destroy(&object);
      game->LandedPlane();
      co_return;
    }
    co_await NextFrame();
  }
}

bool TYCAirportControlRoomMinigamePlane::HasLeft() {
  // It starts outside the sky and would count as gone at once, so the first three seconds of
  // flight are exempt. The time under the sign isn't counted, as only Fly calls this.
  if (timeSinceSpawn < 3) {
    timeSinceSpawn += Clock::FrameSeconds();
    return false;
  }
  auto separation = game->coll->SeparationFrom(*GetComponent<Collider>());
  return separation.isValid && separation.distance > radius;
}

bool TYCAirportControlRoomMinigamePlane::HasCrashed() {
  bool isNear = false;
  for (auto& other : planes) {
    if (other == this) continue;
    float distance = Distance(WorldPosition(), other->WorldPosition());
    // Two distances matter: under two radii warns, under one crashes, and that only inside the
    // sky. With a radius of 0.5, a gap of 0.8 warns and one of 0.4 ends the game.
    if (distance >= 2 * radius) continue;
    isNear = true;
    if (distance < radius && game->coll->Contains(WorldPosition())) return true;
  }
  crashWarning->SetActive(isNear);
  if (isNear) game->PlayWarningSound();
  return false;
}

// Steers by a point slightly ahead of the nose: finds the nearest spot on the path, drops what
// lies behind it and turns towards it. Returns true once it has landed.
bool TYCAirportControlRoomMinigamePlane::FollowPath() {
  Vector2 probe = WorldPosition() + Up() * 0.15f, goal;
  size_t nearest = 0;
  float least = INFINITY;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    Vector2 point = NearestPointOnFiniteLine(points[i], points[i + 1], probe);
    if (float distance = Distance(point, probe); distance < least) least = distance, goal = point, nearest = i;
  }
  if (nearest > 0) {
    // Keeps the start of the nearest stretch: if that is number 2 of six points, four remain.
    // Landing is tried when this leaves only the last stretch; if it fails, Fly sees fewer than
    // three points and goes straight on.
    points.erase(points.begin(), points.begin() + static_cast<std::ptrdiff_t>(nearest));
    if (points.size() <= 2 && Land()) return true;
  }
  // At 0 the probe is on the path already, and dividing by it would give no direction.
  if (least > 0) {
    auto target = Quaternion::Euler({0, 0, AngleOf((goal - probe) / least)});
    // Turns harder the farther off the path it is, up to one unit: at 60 frames a second that is a
    // tenth of the remaining turn per frame, and half as much at 0.5 units.
    transform.SetRotation(Slerp(transform.Rotation(), target, std::min(least, 1.f) * 6 * Clock::FrameSeconds()));
  }
  UpdateRenderer(points);
  return false;
}

bool TYCAirportControlRoomMinigamePlane::Land() {
  auto mine = GetComponent<Collider>();
  Vector2 wings = transform.Rotation() * Vector3(1, 0, 0);
  for (auto& zone : TYCAirportLandZone::LandingZones) {
    // The type, the direction and the overlap below must all fit; otherwise the next zone is
    // tried.
    if (zone->zoneType != compatibleLandingZone || !zone->CandLand(wings)) continue;
    auto pad = zone->MyCollider();
    if (!pad || !pad->SeparationFrom(*mine).isOverlapped) continue;
    bool isPlane = compatibleLandingZone == TYCAirportLandZone::ZoneType::LandingPad;
    isPlane ? game->PlayPlaneLandedSound() : game->PlayHeliLandedSound();
    return true;
  }
  return false;
}

// ---- Its path

void TYCAirportControlRoomMinigamePlane::OnPointerDown(Sender, Vector2) {
  // Leaves points alone, so the aircraft follows its old path until the new one has three points.
  TempPoints.clear();
  UpdateRenderer({});
}

// A finger that goes slowly draws no denser path than a quick one.
void TYCAirportControlRoomMinigamePlane::OnPointerDrag(Sender, Vector2 position) {
  constexpr size_t mostPoints = 50;
  constexpr float leastStep = 0.25f;
  if (!game || TempPoints.size() >= mostPoints || !game->coll->Contains(position)) return;
  if (!TempPoints.empty() && Distance(Vector2(TempPoints.back()), position) < leastStep) return;
  TempPoints.push_back({position, WorldPositionZ()});
  if (TempPoints.size() < 3) return;
  // Smooths the whole raw path anew with each added point. A pass turns n points into 2n - 2, so
  // three become 4, 6 and then 10, and fifty become 386.
  points = Chaikin(TempPoints, 3);
  UpdateRenderer(points);
}

void TYCAirportControlRoomMinigamePlane::OnPointerUp(Sender, Vector2) { TempPoints.clear(); }

void TYCAirportControlRoomMinigamePlane::UpdateRenderer(const std::vector<Vector3>& path) {
  if (!line) return;
  line->positions.clear();
  if (path.size() < 2) return;
  line->positions.push_back(transform.Position());
  line->positions.insert(line->positions.end(), path.begin(), path.end());
}

// Cuts corners: both ends stay, and each point between is replaced by one three quarters along the
// stretch before it and one a quarter along the stretch after it. (0, 0), (4, 0), (4, 4) becomes
// (0, 0), (3, 0), (4, 1), (4, 4).
std::vector<Vector3> TYCAirportControlRoomMinigamePlane::Chaikin(std::vector<Vector3> pts, int count) {
  for (; count > 0 && pts.size() >= 3; --count) {
    std::vector<Vector3> cut{pts.front()};
    for (size_t i = 0; i + 2 < pts.size(); ++i) {
      cut.push_back(Lerp(pts[i], pts[i + 1], 0.75f));
      cut.push_back(Lerp(pts[i + 1], pts[i + 2], 0.25f));
    }
    cut.push_back(pts.back());
    pts = std::move(cut);
  }
  return pts;
}

Vector2 TYCAirportControlRoomMinigamePlane::NearestPointOnFiniteLine(Vector2 start, Vector2 end, Vector2 pnt) {
  Vector2 way = end - start;
  float length = way.Length();
  if (length == 0) return start;
  Vector2 direction = way / length, there = pnt - start;
  // Measures how far along the stretch the point lies and holds that within its ends: from (0, 0)
  // to (4, 0), the point (5, 2) gives 5, held to 4, so (4, 0).
  return start + direction * Clamp(there.x * direction.x + there.y * direction.y, 0.f, length);
}

}
