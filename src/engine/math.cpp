/*
 * Converts between Euler angles in degrees and quaternions, and blends directions and rotations
 * along an arc. Euler and EulerAngles have to agree on one order of turns, z first, then x, then
 * y, or a round trip would change the rotation.
 */
#include "engine/math.h"

namespace Tillory {

Quaternion Quaternion::Euler(const Vector3& degrees) {
  Vector3 half = degrees * (degreesToRadians / 2);
  Quaternion x{std::sin(half.x), 0, 0, std::cos(half.x)}, y{0, std::sin(half.y), 0, std::cos(half.y)},
      z{0, 0, std::sin(half.z), std::cos(half.z)};
  return y * x * z;
}

static float Positive(float degrees) {
  degrees = std::fmod(degrees, 360.f);
  // fmod keeps the sign, so -90 comes out as 270.
  if (degrees < 0) degrees += 360;
  // Rounding may leave a zero just below 360, so both ends snap to 0.
  return degrees >= 360 - 0.0001f || degrees < 0.0001f ? 0 : degrees;
}

Vector3 Quaternion::EulerAngles() const {
  if (x == 0 && y == 0) return {0, 0, Positive(2 * std::atan2(z, w) * radiansToDegrees)};
  float sinX = 2 * (w * x - y * z);
  if (std::abs(sinX) > 0.99999f) {  // looking straight up or down: y and z turn about one axis, so y takes it all
    float turn = 2 * std::atan2(y, w) * radiansToDegrees;
    return {sinX > 0 ? 90.f : 270.f, Positive(turn), 0};
  }
  return {Positive(std::asin(sinX) * radiansToDegrees),
          Positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * radiansToDegrees),
          Positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * radiansToDegrees)};
}

Vector3 Slerp(const Vector3& from, const Vector3& to, float share) {
  share = Clamp01(share);
  Vector3 a = from.Normalized(), b = to.Normalized();
  float sine = Cross(a, b).Length();
  // Parallel or opposite directions span no plane to turn in, so they are blended straight.
  if (sine < 1e-4f || share == 0 || share == 1) return Lerp(from, to, share);
  float angle = std::atan2(sine, Dot(a, b));
  Vector3 direction = (a * std::sin((1 - share) * angle) + b * std::sin(share * angle)).Normalized();
  // Length is blended apart from direction: halfway from 2 to 4 it is 3.
  return direction * Lerp(from.Length(), to.Length(), share);
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share) {
  float cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
  // A quaternion and its negative are the same rotation, and the sign picks the shorter way.
  float sign = cosine < 0 ? -1.f : 1.f;
  float a = 1 - share, b = share;
  // Close to 1 the sine nears 0 and can't be divided by, so the plain shares stay and Normalized
  // mends the length.
  if (cosine * sign < 0.9995f) {
    float angle = std::acos(cosine * sign), sine = std::sin(angle);
    a = std::sin(a * angle) / sine;
    b = std::sin(b * angle) / sine;
  }
  b *= sign;
  return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}
      .Normalized();
}

}
