/*
 * Puts brackets, operators, attributes and overloads where a simple search for names, braces and
 * semicolons goes astray. The values are small, so that a wrongly read default shows.
 */
#pragma once
#include <map>

#include "engine/engine.h"

namespace Tillory::Test {

// Declarations that a reader of headers can stumble over.
template <class T = int, int count = (3 > 2)>
struct Crate {
  // The count is 1, from (3 > 2); without its parentheses the > would close the parameter list.
  T items[count];
};
inline int crates[] = {1, 2}, lids{3};
template <class T>
requires requires(T crate) { crate.items; }
bool IsCrate(T) { return true; }

struct [[not_saved]] Dust {
  int grains = 1;
};
struct Load {
  float weight = 1;
};
struct Cargo : Load {
  Optional<Dust> dust;
  std::vector<int> marks{1, 2, 3};
};

class [[priority(-5)]] Wagon final : public Behaviour {
 public:
  // Idle is 3, so Slow is 4 and Fast is 4 + 4 = 8.
  enum class Gear : uint8_t { Idle [[maybe_unused]] = 3, Slow, Fast = Slow + 4 };
  struct Stop {
    float seconds = 1;
    // Neither the brace in the text nor the class in the comment declares anything.
    std::string text = "a; b{";  // class Ghost {
  };
  using Stops = std::vector<Stop>;
  static constexpr int wheels = 4;
  static inline int count = 0;
  const int fixed = 3;

  // b is 2, as 4 < 3 is false; the < opens no template arguments.
  int a = 3, b = 4 < 3 ? 1 : 2, c{5};
  Stops stops{{1, "x"}, {2}};
  Gear gear = Gear::Slow;
  Cargo cargo;
  Dust dust;
  std::map<int, std::string> tickets;
  Event<Wagon&, int> OnMoved;
  Ref<::Tillory::Test::Wagon> next [[not_saved]];
  [[not_saved]] [[key("operator")]] bool driver = false;
  [[property(length, Length, SetLength)]] float Length() const { return length; }
  void SetLength(float value) { length = value; }
  // An int counts a hundredfold: SetLength(2) gives 200, SetLength(2.0f) gives 2.
  void SetLength(int value) { length = static_cast<float>(value) * 100; }
  Vector3 place = Vector3{1, 2, 3} + Vector3(1, 2);

  // With braces list holds 1 and 2; with parentheses it would hold a single 2.
  Wagon() : length{2}, list{1, 2} {}
  bool operator==(const Wagon& other) const { return a == other.a; }
  explicit operator int() const { return a; }
  static void Honk(int) {}
  void Sell() = delete;
  template <class T>
  void Fill(T) {}
  void Turn() { a = 10; }
  void Turn(int degrees) { a = degrees; }
  void Brake(float force = 0.5f) { length = force; }
  using Behaviour::CancelCalls;
  void CancelCalls(int) { length = 0; }
  [[nodiscard]] auto Weigh() const noexcept->float { return cargo.weight; }
  void Couple(Wagon & other, bool hard = true) { next = hard ? &other : nullptr; }

 protected:
  int hidden = 3;

 private:
  struct Secret {
    int* pointer = nullptr;
  };
  void Shift(Gear to) { gear = to; }
  void Keep(const Secret&) {}
  float length;
  std::vector<int> list;
  Secret secret;
};

}
