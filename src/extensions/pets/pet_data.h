#pragma once
#include "core/start/manager.h"
#include "engine/sound/audio_clip.h"
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/poses.h"
#include "extensions/pets/pet_parts.h"

namespace Tillory {
class PolygonCollider;
}

namespace Tillory::Core {
class TYAudioController;
}

namespace Tillory::Extensions {

class TYEPetController;

// What all pets of a kind share: their voices, their outlines, and where their parts are in each posture.
// Of several entries for the same pet the first one counts.
class TYEPetDataHolder : public ManagerSingleton<TYEPetDataHolder> {
 public:
  using ComponentData = PartPose;
  struct StateSave {
    PetBodyType charType = PetBodyType::Dog;
    CharState charState = CharState::Standing;
    std::vector<ComponentData> data;

    bool IsFor(const TYEPetController& pet) const;
  };
  struct PositionInfos {
    std::vector<StateSave> allStates;

    void LoadData(TYEPetController& pet) const;
    void SetData(TYEPetController& pet);  // as it is now, so are all of its kind in that posture
  };
  struct SpritesSave {
    PetBodyType charType = PetBodyType::Dog;
    std::vector<Vector2> sittingPoints, standingPoints;  // where a finger finds it
    float scale = 1;                                     // only stored
  };
  struct PetSettings {
    PetBodyType bodyType = PetBodyType::Dog;
    Ref<AudioClip> handSound;               // loops while somebody holds it
    std::vector<Ref<AudioClip>> tapSounds;  // one of them when it is picked up
  };
  // A kind, measured against the dog, for whom clothes are drawn. Its three poses and two outlines follow from that.
  struct Build {
    PetBodyType type = PetBodyType::Dog;
    float scale = 1, headScale = 1;
    Vector2 chin{0.48f, 0.62f}, sittingChin{0.1f, 0.74f};  // from its feet; to the left for one that looks there
  };

  PositionInfos positionInfos;
  std::vector<SpritesSave> statesSprites;
  std::vector<Color> colorPalette;  // of dyes
  std::vector<PetSettings> settings;
  float soundInHandDuration = 5;
  bool ignoreColliderUpdate = false;        // only stored
  [[not_saved]] std::vector<Build> builds;  // whatever poses and outlines say themselves comes first

  // The manager, or else the asset by its name. None when there is neither.
  static Ref<TYEPetDataHolder> Get();
  void HandleAwake() override;

  // Puts all parts where they belong in the present posture.
  void GetData(TYEPetController& pet, bool updatePolygonColliders) const;
  void LoadSprites(TYEPetController& pet) const;  // its outline

  const PetSettings* GetPetSettings(const TYEPetController& pet) const;  // or nullptr
  // None when it has no such sound.
  Ref<TYAudioController> PlayPickupSound(TYEPetController& pet) const;
  Ref<TYAudioController> PlaySoundInHand(TYEPetController& pet) const;  // loops until the caller stops it

  // One convex outline around several pictures; without any it stays as it is.
  static PolygonCollider& UpdatePolygonColliders(Transform& transform, PolygonCollider& collider,
                                                 const std::vector<Ref<SpriteRenderer>>& renderers);
  static std::vector<Vector2> GetSpritePointsForPoligon(const Transform& target, const SpriteRenderer& renderer) {
    return OutlineOfPicture(target, renderer);
  }
  static void AddSpriteRendererToList(std::vector<Ref<SpriteRenderer>>& list, SpriteRenderer& renderer) {
    if (renderer.sprite && renderer.IsEnabled()) list.push_back(renderer);
  }

 private:
  void DerivePoses();
  void FitToBeds(TYEPetController& pet) const;

  bool isDerived = false;
};

}
