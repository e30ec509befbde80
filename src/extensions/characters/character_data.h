#pragma once
#include <array>

#include "core/sockets/socket_tag.h"
#include "core/start/manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/poses.h"

namespace Tillory {
class PolygonCollider;
}

namespace Tillory::Extensions {

class TYECharacterController;
class TYEShoes;

// Where the head, the body, the shoes and the slots of somebody are, for each body type, gender and posture.
class TYECharacterDataHolder : public ManagerSingleton<TYECharacterDataHolder> {
 public:
  using ComponentData = PartPose;
  struct StateSave {
    CharacterBodyType charType = CharacterBodyType::Adult;
    CharacterGender charGender = CharacterGender::Male;
    CharState charState = CharState::Standing;
    std::vector<ComponentData> data;

    bool IsFor(const TYECharacterController& character) const;
  };
  using Pose = std::array<Vector3, 3>;  // local position, angles in degrees, scale
  struct PositionInfos {
    std::vector<StateSave> allStates;

    void LoadData(TYECharacterController& character) const;
    void SetData(TYECharacterController& character);  // as they are now, so are all of their kind in that posture
    std::optional<Pose> GetDataOnly(const TYECharacterController& character, std::string_view name) const;
  };
  struct SpritesSave {
    CharacterBodyType charType = CharacterBodyType::Adult;
    CharacterGender charGender = CharacterGender::Male;
    float scale = 1;  // of the body, and of outfits
    Ref<Sprite> sitting, standing;
    std::vector<Vector2> sittingPoints, standingPoints;  // where a finger finds them
  };
  // A body type, measured in its pictures from the neck down. Its six layouts follow from that.
  struct Build {
    CharacterBodyType type = CharacterBodyType::Adult;
    float scale = 1, headScale = 1;
    float shoeScale = 1;  // in these pictures
    Ref<Sprite> standing, sitting;
    Vector2 hand{0.64f, 0.94f}, sole{0.26f, 2.1f}, sittingSole{0.27f, 1.62f};
    float seat = 1.26f;
    std::vector<TYSocketTag> inHands;  // how they are carried, if they can be
  };

  PositionInfos positionInfos;
  std::vector<SpritesSave> statesSprites;
  [[not_saved]] std::vector<Build> builds;  // whatever the two above say themselves comes first

  // The manager, or else the asset by its name. None when there is neither.
  static Ref<TYECharacterDataHolder> Get();
  void HandleAwake() override;

  // Puts all parts where they belong in the present posture; the second form also the two shoes that somebody wears.
  void GetData(TYECharacterController& character) const;
  void GetData(TYEShoes& shoes) const;
  // Only tells where one would be: "leftShoe".
  std::optional<Pose> GetDataOnly(const TYECharacterController& character, std::string_view name) const {
    return positionInfos.GetDataOnly(character, name);
  }
  void LoadSprites(TYECharacterController& character) const;
  const SpritesSave* FindSprites(CharacterBodyType type, CharacterGender gender) const;  // or nullptr

  // One convex outline around several pictures.
  static PolygonCollider& UpdatePolygonColliders(Transform& transform, PolygonCollider& collider,
                                                 const std::vector<Ref<SpriteRenderer>>& renderers);
  static std::vector<Vector2> GetSpritePointsForPoligon(const Transform& target, const SpriteRenderer& renderer);

 private:
  void DeriveLayouts();
  void FitToSockets(TYECharacterController& character) const;

  bool isDerived = false;
};

}
