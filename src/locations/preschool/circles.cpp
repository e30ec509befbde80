#include "locations/preschool/circles.h"

#include "core/boards/matrix.h"
#include "core/motions.h"

namespace Tillory::Custom {

static constexpr float cellSize = 0.9f;
static constexpr int rows = 5, columns = 9;
static constexpr float leastWay = 0.5f;  // of the finger: more than half a cell
static constexpr float leaning = 0.2f;   // as a share of that way

// The table has a rim that is never free.
static bool& IsFree(int row, int column) { return Matrix::freeMatrix[row + 1][column + 1]; }
static bool IsCell(int row, int column) { return row == 0 || column % 2 == 1; }

void MontesoriCircles::OnStarted() {
  if (NumOfChilds() > 0) disc = transform.Child(0);
  SetLocalPosition(PlaceOf(OwnCell()));
  MoveDisc({}, {});  // it may have been left on its way
}

Vector2 MontesoriCircles::PlaceOf(Cell cell) {
  return {static_cast<float>(cell.column - columns / 2) * cellSize, static_cast<float>(rows - 1 - cell.row) * cellSize};
}

MontesoriCircles::Cell MontesoriCircles::OwnCell() const {
  Cell nearest;
  float least = std::numeric_limits<float>::max();
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      float distance = Distance(PlaceOf({row, column}), LocalPosition());
      if (IsCell(row, column) && distance < least) nearest = {row, column}, least = distance;
    }
  }
  return nearest;
}

void MontesoriCircles::OnPointerDown(Sender, Vector2 position) {
  if (!transform.Parent()) return;
  refPos = transform.Parent()->ToLocal(position);
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) IsFree(row, column) = IsCell(row, column);
  }
  for (auto& circle : transform.Parent()->GetComponentsBelow<MontesoriCircles>()) {
    Cell cell = circle->OwnCell();
    IsFree(cell.row, cell.column) = false;
  }
}

void MontesoriCircles::OnPointerDrag(Sender, Vector2 position) {
  if (!transform.Parent()) return;
  Vector2 finger = transform.Parent()->ToLocal(position), start = LocalPosition();
  for (int slides = 0; slides < columns && SlideTowards(finger);) ++slides;

  Vector2 way = finger - refPos;
  (std::abs(way.x) > std::abs(way.y) ? way.y : way.x) = 0;
  if (float length = way.Length(); length > leastWay) way = way * (leastWay / length);
  if (start != Vector2(LocalPosition())) {
    soundCtrl.Play();
    MoveDisc(start - LocalPosition(), way * leaning);
  } else if (!gliding.IsRunning()) {
    MoveDisc(way * leaning, way * leaning);
  }
}

void MontesoriCircles::OnPointerUp(Sender, Vector2) {
  if (disc) MoveDisc(disc->LocalPosition(), {});
}

// Where its main way is blocked, the other one leads round the corner.
bool MontesoriCircles::SlideTowards(Vector2 finger) {
  Vector2 way = finger - refPos;
  bool isLevel = std::abs(way.x) > std::abs(way.y);
  return Slide(way, isLevel) || Slide(way, !isLevel);
}

bool MontesoriCircles::Slide(Vector2 way, bool isLevel) {
  if (std::abs(isLevel ? way.x : way.y) <= leastWay) return false;
  Cell from = OwnCell(), to = from;
  if (isLevel) {
    to.column += way.x > 0 ? 1 : -1;
  } else {
    to.row += way.y > 0 ? -1 : 1;
  }
  if (!IsFree(to.row, to.column)) return false;
  IsFree(from.row, from.column) = true;
  IsFree(to.row, to.column) = false;
  SetLocalPosition(refPos = PlaceOf(to));
  return true;
}

// The picture alone glides, and leans towards the finger: wherever the game is left, the circle lies in a cell.
void MontesoriCircles::MoveDisc(Vector2 from, Vector2 to) {
  if (!disc) return;
  StopRoutine(gliding);
  disc->SetLocalPosition(from);
  if (from != to) gliding = StartRoutine(MoveLocalTo(disc, to, 0.12f));
}

}
