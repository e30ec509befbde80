/*
 * Describes an upright box by centre and size and works out its edges and corners on demand, so
 * moving the centre moves them all. Y grows upwards: the top is at YMax.
 */
#pragma once
#include "engine/math.h"

namespace Tillory::Core {

// A box that is known by its centre: what an object's sprites cover, what the camera shows.
struct Rectangle {
  float width = 0, height = 0;
  float x = 0, y = 0;

  Rectangle() = default;
  // Takes the centre first, though the size is declared first. Rectangle(2, 1, 4, 6) spans x from
  // 0 to 4 and y from -2 to 4.
  Rectangle(float x, float y, float width, float height) : width(width), height(height), x(x), y(y) {}
  bool operator==(const Rectangle&) const = default;

  [[property(center, Center, SetCenter)]] Vector2 Center() const { return {x, y}; }
  void SetCenter(Vector2 value) { x = value.x, y = value.y; }

  float XMin() const { return x - width / 2; }
  float XMax() const { return x + width / 2; }
  float YMin() const { return y - height / 2; }
  float YMax() const { return y + height / 2; }
  Vector2 Left() const { return {XMin(), y}; }
  Vector2 Right() const { return {XMax(), y}; }
  Vector2 Top() const { return {x, YMax()}; }
  Vector2 Bottom() const { return {x, YMin()}; }
  Vector2 LeftBottomCorner() const { return {XMin(), YMin()}; }
  Vector2 LeftTopCorner() const { return {XMin(), YMax()}; }
  Vector2 RightTopCorner() const { return {XMax(), YMax()}; }
  Vector2 RightBottomCorner() const { return {XMax(), YMin()}; }
};

}
