#pragma once
#include "core/behaviour.h"
#include "extensions/pets/pet_parts.h"

namespace Tillory::Custom::Petstore {

// The board of a see-saw. It goes down where somebody sits, and rocks while both sides are taken. Its seats lie below
// it and stay level.
class TYCPetstoreBoskel : public TYBehaviour {
 public:
  // Two seats in one place: while somebody sits in one of them, the other takes nobody. Either may be left out.
  struct CharAndPetSocket {
    Ref<TYSocket> petSock, charSock;
  };

  bool acceptChars = true, acceptPets = true;
  CharAndPetSocket leftSide, rightSide;
  bool isPlaying = false;  // only stored
  Ref<AudioClip> soundOnReceive;
  Ref<AudioClip> soundOnSwing;  // whenever it turns round

 protected:
  virtual void PetHandleReceived(TYSocket& seat, TYDraggableObject& rider);
  virtual void CharHandleReceived(TYSocket& seat, TYDraggableObject& rider);

 private:
  Routine OnStarted();
  void HandleRemoved(TYSocket& seat, TYDraggableObject& rider);
  Ref<TYSocket> SeatBeside(const TYSocket& seat) const;
  void FollowRiders();
  Routine rotateSeesaw(float angle);
  Routine RotatePingPong();
  void Tilt(float degrees);

  RoutineHandle motion;
};

// For some kinds of pets alone: all others fall off.
class TYCPetstoreLimitedBoskel : public TYCPetstoreBoskel {
 public:
  std::vector<PetBodyType> acceptedPetTypes;

 protected:
  void PetHandleReceived(TYSocket& seat, TYDraggableObject& rider) override;
};

// For people alone: its sides have no seats for pets.
class TYCSeeSaw : public TYCPetstoreBoskel {};

}
