#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/sound/audio_clip.h"

// A robot that is put together from loose parts.
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// One of its sockets: which parts fit, and what is heard of them.
class TYCSchoolRobotParts : public TYResponse {
 public:
  struct PartAndSound {
    RComponent part;  // its TYIdentifier
    Ref<AudioClip> reactionSound;
  };

  std::vector<PartAndSound> parts;   // those that go on sounding while they sit here
  std::vector<std::string> accepts;  // what is in their names, in whatever letters
  Ref<AudioClip> mount;              // without it all is silent

 protected:
  void OnReceivedObject(TYSocket& sock, TYDraggableObject& part) override;
  void OnRemovedObject(TYSocket&, TYDraggableObject&) override { reactionController.Stop(); }

 private:
  void OnStarted();
  bool DraggableInterogation(TYDraggableObject& tyo, Vector2 position);

  OwnSound reactionController{*this, {.loop = true}}, mountContr{*this, mount};
};

// Its body, which brings heads and hands to life.
class TYCSchoolRobotMechanism : public TYBehaviour {
 public:
  struct HandAndRotation {
    RComponent hand;       // its TYIdentifier
    bool flip = false;     // seen in a mirror
    bool anim = false;     // its pictures move
    bool partsys = false;  // its effect comes out
    float rotation = 0;    // degrees
    Vector2 positionInSocket;
  };

  Ref<TYSocket> headSocket;
  Ref<TYSocket> leftHandSocket;
  std::vector<HandAndRotation> leftHands;
  Ref<TYSocket> rightHandSocket;
  std::vector<HandAndRotation> rightHands;
  Ref<Extensions::TYEInstantiateParticleSystem> headParticle;  // for the head with "171_others" in its name

 private:
  void OnStarted();
  void HeadSocket_OnReceivedObject(Sender sender, TYDraggableObject& head);
  void HeadSocket_OnRemovedObject(Sender sender, TYDraggableObject& head);
  void LeftHandSocket_OnReceivedObject(Sender, TYDraggableObject& hand) { Pose(hand, leftHands); }
  void RightHandSocket_OnReceivedObject(Sender, TYDraggableObject& hand) { Pose(hand, rightHands); }
  void HandSocket_OnRemovedObject(Sender sender, TYDraggableObject& hand);
  static void Pose(TYDraggableObject& hand, const std::vector<HandAndRotation>& poses);
};

}
