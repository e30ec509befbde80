#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

// Plain values of the game's world: x right, y up, z away from the viewer; angles in degrees, counter-clockwise.
namespace Tillory {

inline constexpr float pi = 3.14159265358979f;
inline constexpr float degreesToRadians = pi / 180;
inline constexpr float radiansToDegrees = 180 / pi;

inline float Lerp(float from, float to, float share) { return from + (to - from) * share; }

// Unlike std::clamp it may be given a lower limit above the upper one, which scene data does.
template <class T>
constexpr T Clamp(T value, T low, T high) {
  return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) { return Clamp(value, 0.f, 1.f); }
// Degrees, the shorter way round. Unlike Lerp it stops at both ends.
inline float LerpAngle(float from, float to, float share) {
  return from + std::remainder(to - from, 360.f) * Clamp01(share);
}

struct Vector2 {
  float x = 0, y = 0;

  bool operator==(const Vector2&) const = default;
  Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
  Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
  Vector2 operator*(Vector2 b) const { return {x * b.x, y * b.y}; }
  Vector2 operator*(float f) const { return {x * f, y * f}; }
  Vector2 operator/(float f) const { return {x / f, y / f}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  Vector2& operator*=(float f) { return *this = *this * f; }
  float SquareLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SquareLength()); }
  Vector2 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector2{};
  }
};
inline float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline Vector2 Lerp(Vector2 a, Vector2 b, float share) { return a + (b - a) * share; }
inline bool IsFinite(Vector2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

struct Vector3 {
  float x = 0, y = 0, z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  constexpr operator Vector2() const { return {x, y}; }

  bool operator==(const Vector3&) const = default;
  Vector3 operator+(const Vector3& b) const { return {x + b.x, y + b.y, z + b.z}; }
  Vector3 operator-(const Vector3& b) const { return {x - b.x, y - b.y, z - b.z}; }
  Vector3 operator*(const Vector3& b) const { return {x * b.x, y * b.y, z * b.z}; }
  Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
  Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(const Vector3& b) { return *this = *this + b; }
  Vector3& operator-=(const Vector3& b) { return *this = *this - b; }
  Vector3& operator*=(float f) { return *this = *this * f; }
  float SquareLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SquareLength()); }
  Vector3 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vector3{};
  }
};
inline float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vector3 Cross(const Vector3& a, const Vector3& b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
inline Vector3 Lerp(const Vector3& a, const Vector3& b, float share) { return a + (b - a) * share; }
inline bool IsFinite(const Vector3& v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }
// Its direction turns evenly about the origin while its length changes evenly; it stops at both ends. A straight blend
// where one is zero or both lie on one line.
Vector3 Slerp(const Vector3& from, const Vector3& to, float share);

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  bool operator==(const Vector4&) const = default;
};

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  // Euler angles act z first, then x, then y, about the parent's axes.
  static Quaternion Euler(const Vector3& degrees);
  static Quaternion Angle(float zDegrees) {
    float half = zDegrees * degreesToRadians / 2;
    return {0, 0, std::sin(half), std::cos(half)};
  }
  // Each angle 0 <= a < 360; exactly (0, 0, a) for a turn in the picture plane.
  Vector3 EulerAngles() const;

  bool operator==(const Quaternion&) const = default;
  Quaternion operator*(const Quaternion& b) const {
    return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
            w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
  }
  Vector3 operator*(const Vector3& v) const {
    Vector3 q{x, y, z}, t = Cross(q, v) * 2;
    return v + t * w + Cross(q, t);
  }
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const {
    float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 1e-6f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion{};
  }
};
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share);

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  // Fades read back what they wrote, so nearly equal counts as equal.
  bool operator==(const Color& o) const {
    float dr = r - o.r, dg = g - o.g, db = b - o.b, da = a - o.a;
    return dr * dr + dg * dg + db * db + da * da < 1e-10f;
  }
  Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};
inline Color Lerp(const Color& a, const Color& b, float share) {
  return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

struct Color32 {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  Color32() = default;
  Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
  Color32(const Color& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
  operator Color() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
  bool operator==(const Color32&) const = default;

 private:
  static uint8_t Byte(float channel) { return static_cast<uint8_t>(Clamp01(channel) * 255); }
};

// Lower left corner and size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  bool operator==(const Rect&) const = default;
  Vector2 Min() const { return {x, y}; }
  Vector2 Max() const { return {x + width, y + height}; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

// An axis-aligned box: its centre and its full size.
struct Bounds {
  Vector3 center, size;

  static Bounds MinMax(const Vector3& min, const Vector3& max) { return {(min + max) / 2, max - min}; }
  bool operator==(const Bounds&) const = default;
  Vector3 Min() const { return center - size / 2; }
  Vector3 Max() const { return center + size / 2; }
  bool Contains(const Vector3& p) const {
    Vector3 a = Min(), b = Max();
    return p.x >= a.x && p.y >= a.y && p.z >= a.z && p.x <= b.x && p.y <= b.y && p.z <= b.z;
  }
  // Flat: most boxes of the game have no depth to speak of.
  bool Overlaps(const Bounds& o) const {
    return std::abs(center.x - o.center.x) * 2 <= size.x + o.size.x &&
           std::abs(center.y - o.center.y) * 2 <= size.y + o.size.y;
  }
  void Encapsulate(const Vector3& p) {
    Vector3 a = Min(), b = Max();
    *this = MinMax({std::min(a.x, p.x), std::min(a.y, p.y), std::min(a.z, p.z)},
                   {std::max(b.x, p.x), std::max(b.y, p.y), std::max(b.z, p.z)});
  }
  void Encapsulate(const Bounds& o) {
    Encapsulate(o.Min());
    Encapsulate(o.Max());
  }
};

// The flat part of an object's placement: scale, turn and shift in the picture plane, as two columns and an origin.
struct Matrix2D {
  Vector2 right{1, 0}, up{0, 1}, origin;

  Vector2 Point(Vector2 p) const { return right * p.x + up * p.y + origin; }
  Vector2 Direction(Vector2 d) const { return right * d.x + up * d.y; }
  bool operator==(const Matrix2D&) const = default;
};

// A set of object layers, one bit each.
struct LayerMask {
  int32_t bits = 0;
  bool operator==(const LayerMask&) const = default;
  bool Has(int layer) const { return (static_cast<uint32_t>(bits) >> layer) & 1; }
};

}
