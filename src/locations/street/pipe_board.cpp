/*
 * Builds a pipe puzzle and runs water through it. StartSpawn makes a random way in tileTypes, and
 * SpawnTiles copies it onto the pieces and, after the countdown, lets water into piece 0. A piece
 * moves its drop across in Flow and reports through OnFilled by which side it left; OnTileFilled
 * hands the water to the neighbour or, at a closed side, ends the game with a leak. Sides are
 * numbered 0 to 3, both as the piece itself counts them and as the board does, and GetRotated
 * turns one into the other.
 */
#include "locations/street/pipe_board.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/sound/own_sound.h"
#include "core/touch/clickable.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "locations/street/pipe_game.h"

namespace Tillory::Custom::Street {

// Each side of a piece, clockwise from the upper one.
static constexpr IntInt pipeSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

static bool IsOnBoard(IntInt cell) {
  return cell.x >= 0 && cell.x < TYCStreetPipeGameSpawner::columns && cell.y >= 0 &&
         cell.y < TYCStreetPipeGameSpawner::rows;
}

// Rows count downwards, so side 0 lowers y: from {2, 3} it leads to {2, 2}, and side 1 to {3, 3}.
// The result may lie off the board.
static IntInt Step(IntInt cell, int32_t side) { return {cell.x + pipeSteps[side].x, cell.y + pipeSteps[side].y}; }

void TYCStreetStartTileHandle::Rotate() { Tween::RotateBy(object, {.z = 2, .time = 1}); }

void TYCStreetEndTileHandler::ScaleUp() {
  Core::PlaySound(grown);
  transform.SetLocalScale({1, 0, 1});
  Tween::ScaleTo(object, {.value = Vector3(1, 1, 1), .time = 1, .easetype = Ease::easeOutBack});
}

// ---- TYCStreetPipeGameTile

void TYCStreetPipeGameTile::OnCreated() {
  TYInteractive::OnCreated();
  gameManager = GetComponentAbove<TYCStreetPipeGameManager>();
}

// In the order up, right, down, left, for a piece that hasn't been turned. Double curve, cross and
// end are open on all four sides, so they let water in however they lie.
static std::vector<Flag> OpenSides(TileType type) {
  switch (type) {
    case TileType::Straight:
      return {true, false, true, false};
    case TileType::Curve:
      return {false, true, true, false};
    case TileType::Start:
      return {false, false, true, false};
    default:
      return {true, true, true, true};
  }
}

void TYCStreetPipeGameTile::Init() {
  // Running flows must stop before Dry destroys the drops that they move.
  StopAllRoutines();
  Tween::Stop(object);
  Dry();
  full = isTurning = false;
  timesEntered = rotation = 0;
  gates = OpenSides(tileType);
  Clickable()->SetSortingOrder(0);
  transform.SetLocalEulerAngles({});
  auto carry = [&](const Ref<SceneObject>& part, Vector2 place) {
    part->transform.SetParent(&transform, false);
    part->transform.SetLocalEulerAngles({});
    part->transform.SetPosition(WorldPosition3() + Vector3(place, 0));
  };
  if (tileType == TileType::Start) carry(gameManager->startTileHandle, {0, 0.17f});
  if (tileType == TileType::End) carry(gameManager->endTileHandler, {});
  Tween::ShakeRotation(object, {.value = Vector3(10, 10, 10), .time = 0.5f});
}

void TYCStreetPipeGameTile::Dry() {
  for (auto& way : std::exchange(water, {})) Destroy(way);
}

void TYCStreetPipeGameTile::OnPointerDown(Sender, Vector2) {
  if (!full && !isTurning) StartRoutine(Rotate());
}

Routine TYCStreetPipeGameTile::Rotate() {
  isTurning = true;
  Clickable()->SetSortingOrder(2);  // its corners reach over the edge
  Tween::Stop(object);              // it may still tremble
  transform.SetLocalEulerAngles({0, 0, -90.f * static_cast<float>(rotation)});
  // The last flag moves to the front, a quarter turn clockwise: a curve's {0, 1, 1, 0} becomes {0,
  // 0, 1, 1}. Gates and rotation change before the movement starts, so water that arrives during
  // it meets the new sides, and Flow waits for the turn to end.
  std::rotate(gates.begin(), gates.end() - 1, gates.end());
  rotation = (rotation + 1) % 4;
  co_await TurnBy(*this, -90, 0.5f, Ease::easeOutBack);
  Clickable()->SetSortingOrder(0);
  isTurning = false;
}

// By which side of its own the water leaves a piece that it has entered by another one.
static int32_t WayOut(TileType type, int32_t entry) {
  // Bends join sides whose numbers add up to 3: 1 with 2, and in the double curve also 0 with 3.
  // The others lead straight across, 0 to 2 or 3 to 1.
  bool isBent = type == TileType::Curve || type == TileType::DoubleCurve;
  return isBent ? 3 - entry : (entry + 2) % 4;
}

void TYCStreetPipeGameTile::StartWater(int32_t gateIndex, bool isFromValve) {
  full = true;
  // Flow counts in the piece's own sides. Turned once, a piece entered by board side 2 is entered
  // by its own (2 + 3) % 4 = 1. The valve's 0 is already an own side, and leads out by 2, the one
  // that a start piece has open.
  StartRoutine(Flow(isFromValve ? gateIndex : GetRotated(gateIndex, false)));
}

Routine TYCStreetPipeGameTile::Flow(int32_t entry) {
  constexpr float reach = 0.424f;  // from its middle to its edge
  bool isEnd = tileType == TileType::End;
  if (tileType != TileType::Start) {
    auto& score = *gameManager->scoreManager;
    // Water can cross the same piece again, as in a cross or a double curve, and that brings 5
    // points instead of 1.
    score.IncrementScore(WorldPosition(), false, ++timesEntered == 1 ? 1 : 5);
    if (isEnd) {
      gameManager->endTileHandler->GetComponent<TYCStreetEndTileHandler>()->ScaleUp();
      score.IncrementScore(WorldPosition(), true);
    }
  }
  while (isTurning) co_await NextFrame();
  // Local y points up while rows count down, hence the minus: side 0 lies at {0, 0.424}.
  auto at = [&](int32_t side) {
    return Vector2(static_cast<float>(pipeSteps[side].x), static_cast<float>(-pipeSteps[side].y)) * reach;
  };
  Vector2 from = at(entry), to = isEnd ? Vector2() : at(WayOut(tileType, entry));
  SceneObject& way = Copy(*waterObject, &transform);
  water.push_back(way);
  way.transform.SetLocalPosition(from);
  way.transform.SetAngle(0);
  way.SetActive(true);
  Clickable()->SetSortingOrder(1);  // the drop reaches over the edge
  // At speed 1 a whole crossing takes 0.848 seconds and the end piece half of that. The lower
  // bound keeps a speed of zero from dividing by zero.
  co_await Over(way, (isEnd ? reach : 2 * reach) / std::max(speed, 0.01f), [&](float share) {
    float rest = 1 - share;
    // The path bends towards the middle. Halfway, each end counts a quarter: opposite sides cancel
    // out to the middle itself, and a curve from side 1 to side 2 passes {0.106, -0.106}.
    way.transform.SetLocalPosition(isEnd ? from * rest : from * (rest * rest) + to * (share * share));
  });
  Clickable()->SetSortingOrder(0);
  way.transform.Child(0).object.SetActive(false);
  if (isEnd) co_return OnWonGame();
  OnFilled(x, y, GetRotated(WayOut(tileType, entry)));
}

// ---- TYCStreetPipeGameSpawner: the board

void TYCStreetPipeGameSpawner::OnStarted() {
  // They must come row by row, since TileAt finds a piece by its index alone.
  tiles = GetComponentsBelow<TYCStreetPipeGameTile>(true);
  if (tiles.size() != columns * rows) return ComplainOnce("it hasn't as many pieces as its board");
  if (std::min(tileSprites.size(), backTileSprites.size()) < 6) {
    tiles.clear();
    return ComplainOnce("it has fewer than six pictures of pieces");
  }
  for (auto& tile : tiles) {
    tile->OnFilled.Add(*this, &TYCStreetPipeGameSpawner::OnTileFilled);
    tile->OnWonGame.Add(*this, &TYCStreetPipeGameSpawner::OnWonGame);
  }
}

Ref<TYCStreetPipeGameTile> TYCStreetPipeGameSpawner::TileAt(IntInt cell) const {
  return IsOnBoard(cell) ? tiles[static_cast<size_t>(cell.y * columns + cell.x)] : nullptr;
}

bool TYCStreetPipeGameSpawner::IsNextTileNull(IntInt cell, int32_t dir) const {
  IntInt next = Step(cell, dir);
  return IsOnBoard(next) && TypeAt(next) == TileType::None;
}

// Runs of one or two pieces, each in another direction than the last one, until two of three ways are blocked.
void TYCStreetPipeGameSpawner::Generate() {
  tileTypes.fill(TileType::None);
  IntInt cell;
  SetType(cell, TileType::Start);
  for (int32_t last = -1;;) {
    std::vector<int32_t> dirs;
    for (int32_t dir : {2, 1, 0, 3}) {
      if (dir != last) dirs.push_back(dir);
    }
    auto pick = static_cast<size_t>(PickPlace(dirs));
    if (!IsNextTileNull(cell, dirs[pick])) pick = (pick + 1) % dirs.size();
    if (!IsNextTileNull(cell, dirs[pick])) break;
    last = dirs[pick];
    if (!LayRun(cell, last, Random::Range(1, 3))) break;
  }
  // If no first run could be laid, cell is still the start, and the end goes below it so as not to
  // overwrite it. IsFlowerFar then turns that board down.
  SetType(cell == IntInt() ? IntInt{0, 1} : cell, TileType::End);
}

// False at the edge of the board, where the way ends.
bool TYCStreetPipeGameSpawner::LayRun(IntInt& cell, int32_t dir, int32_t length) {
  for (int32_t i = 0; i < length; ++i) {
    IntInt next = Step(cell, dir);
    if (!IsOnBoard(next)) return false;
    if (TypeAt(next) != TileType::None) {
      SetType(cell, TileType::Curve);  // the way turns here, earlier than it was to
      return true;
    }
    // The next run takes another direction and can't go back over laid pieces, so the last piece
    // of a run has to bend.
    bool isTurn = i == length - 1, isPlain = Random::Range(0.f, 1.f) < 0.5f;
    SetType(next, isTurn ? (isPlain ? TileType::Curve : TileType::DoubleCurve)
                         : (isPlain ? TileType::Straight : TileType::Cross));
    cell = next;
  }
  return true;
}

// Beside the valve, or straight below it, it could have its water without the child.
bool TYCStreetPipeGameSpawner::IsFlowerFar() const {
  auto flower = std::ranges::find(tileTypes, TileType::End) - tileTypes.begin();
  // Index 11 is column 2, row 1, and passes with a sum of 3; index 10 is column 1, row 1, and
  // fails with 2.
  auto column = flower % columns, row = flower / columns;
  return column > 0 && column + row > 2;
}

void TYCStreetPipeGameSpawner::StartSpawn(float waitTime) {
  if (tiles.size() != columns * rows) return;
  StopAllRoutines();
  do {
    Generate();
  } while (!IsFlowerFar());
  StartRoutine(SpawnTiles(waitTime));
}

Routine TYCStreetPipeGameSpawner::SpawnTiles(float waitTime) {
  for (int32_t i = 0; i < columns * rows; ++i) NewSetTile({i % columns, i / columns});
  manager->DecrementTimeInvoker(waitTime);
  // The countdown takes one second more than a whole waitTime, so the water starts as it reaches
  // zero.
  co_await Seconds(waitTime + 1);
  tiles[0]->StartWater(0, true);
}

void TYCStreetPipeGameSpawner::NewSetTile(IntInt cell) {
  static constexpr std::string_view names[] = {"None", "Straight", "Curve", "DoubleCurve", "Cross", "Start", "End"};
  auto& tile = *TileAt(cell);
  TileType type = TypeAt(cell);
  // Cells off the way get a random piece from Straight to Cross, never a second start or end.
  if (type == TileType::None) type = static_cast<TileType>(Random::Range(1, 5));
  auto show = [&](const Ref<Sprite>& top, const Ref<Sprite>& back) {
    tile.topSR->sprite = top;
    tile.botSR->sprite = back;
  };
  auto showLook = [&](size_t look) { show(tileSprites.at(look), backTileSprites.at(look)); };
  switch (type) {
    case TileType::Start:
      show(startTileSprite, startBackTileSprite);
      break;
    case TileType::End:
      show(endTileSprite, endBackTileSprite);
      break;
    case TileType::DoubleCurve:
      showLook(4);
      break;
    case TileType::Cross:
      showLook(5);
      break;
    default:
      showLook(static_cast<size_t>(Random::Range(0, 2) + (type == TileType::Curve ? 2 : 0)));
  }
  tile.object.name = Text("Tyle ", names[static_cast<int>(type)]);
  tile.tileType = type;
  tile.x = cell.x;
  tile.y = cell.y;
  // Init takes the gates from tileType, so it has to come after the type is set.
  tile.Init();
}

// ---- The water

void TYCStreetPipeGameSpawner::OnTileFilled(int32_t x, int32_t y, int32_t endGateIndex) {
  // Leaving by the right side, 1, means entering the neighbour by its left one, 3.
  int32_t theirs = (endGateIndex + 2) % 4;
  auto next = TileAt(Step({x, y}, endGateIndex));
  if (next && next->gates[static_cast<size_t>(theirs)]) return next->StartWater(theirs);
  static constexpr Vector2 places[] = {{0, 0.742f}, {0.735f, -0.196f}, {0, -0.804f}, {-0.736f, -0.183f}};
  if (endWaterInsts.size() == std::size(places)) {
    particle = endWaterInsts[static_cast<size_t>(endGateIndex)];
    particle->SetWorldPosition(TileAt({x, y})->WorldPosition() + places[endGateIndex]);
    particle->Play();
  } else {
    ComplainOnce("it has no leak for each side");
  }
  // Full pieces ignore taps, so the lost board can't be turned any more.
  for (auto& tile : tiles) tile->full = true;
  manager->GameOver();
}

void TYCStreetPipeGameSpawner::OnWonGame() { manager->WonGame(); }

void TYCStreetPipeGameSpawner::StopParticles() {
  if (particle) particle->Stop();
}

}
