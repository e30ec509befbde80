#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "engine/drawing/texture.h"

namespace Tillory {

// What shaders are told, by name: "_Color", "_MainTex", "_Cutoff". A number stands in x.
class MaterialValues {
 public:
  void Set(std::string_view name, float value) { Need(name).value = {value, 0, 0, 0}; }
  void Set(std::string_view name, const Vector4& value) { Need(name).value = value; }
  void Set(std::string_view name, const Color& value) { Need(name).value = {value.r, value.g, value.b, value.a}; }
  void Set(std::string_view name, const Ref<Texture>& value) { Need(name).texture = value; }
  void Clear(std::string_view name);
  bool Has(std::string_view name) const { return Find(name); }
  float Number(std::string_view name, float otherwise = 0) const;
  Color GetColor(std::string_view name, const Color& otherwise = {}) const;
  Ref<Texture> GetTexture(std::string_view name) const;

 private:
  struct Entry {
    std::string name;
    Vector4 value;
    Ref<Texture> texture;
  };
  const Entry* Find(std::string_view name) const;
  Entry& Need(std::string_view name);

  std::vector<Entry> entries;
};

// How pictures are drawn; shared by all that use it. Its shader is one of these:
//   Sprites/Default   as they are, times _Color
//   Shaded            with _Color laid over them, as thick as its alpha
//   CutOff            without what is thinner than _Cutoff: 0 shows all, 1 nothing
//   Liquid            up to a level, _Cutoff, that stays level while the picture is turned by _Angle (radians). _Radian
//                     is the angle in degrees at which one looks down on it.
//   Glow              as light that is added to what lies behind
// _MainTex is shown in place of a renderer's own picture.
class Material : public Asset, public MaterialValues {
 public:
  std::string shader = "Sprites/Default";
  [[property(color, MainColor, SetMainColor)]] Color MainColor() const { return GetColor("_Color"); }
  [[property(texture, MainTexture, SetMainTexture)]] Ref<Texture> MainTexture() const { return GetTexture("_MainTex"); }

  // The engine keeps it until it is released.
  static Ref<Material> Create(std::string_view shader = "Sprites/Default");
  static void Release(const Ref<Material>& material);

  void SetMainColor(const Color& color) { Set("_Color", color); }
  void SetMainTexture(const Ref<Texture>& texture) { Set("_MainTex", texture); }
};

}
