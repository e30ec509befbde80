#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite.h"
#include "engine/sound/audio_clip.h"
#include "engine/time/tween.h"

// What a booth's game wins: a ticket that is worth something at the prize machine.
namespace Tillory::Custom {

// How a machine celebrates: pictures of tickets pop up one after the other, lamps grow, decorations wobble. A picture
// that stays hidden holds up what would follow it, so a chain of tickets ends with the last one that was won.
class TYCFrosk1GamePrizeAnimation : public Behaviour {
 public:
  struct PrizeAnimation {
    bool isActive = true;           // begins by itself
    bool setActiveOnStart = false;  // of a ticket: as many are shown as were won
    Ref<SceneObject> sceneobject;
    Vector3 value;  // its scale in the end, or its angles
    float delay = 0;
    float time = 0.5f;
    Ease easetype = Ease::linear;
    Loop looptype = Loop::none;
    int32_t onStartScaleToIndex = -1;  // which of scaleTo begins with it
    int32_t onCompleteScaleToIndex = -1;
    Ref<AudioClip> sound;
  };
  struct PrizeLoopAnimation : PrizeAnimation {
    int32_t loopCount = 0;  // swings to the angles and to the opposite ones
    [[not_saved]] int32_t currentLoopCount = 0;
  };
  struct SetActiveItem {
    Ref<SceneObject> sceneobject;
    bool value = false;

    void SetActive() const;
  };

  [[not_saved]] std::vector<SetActiveItem> activeTargets;
  [[not_saved]] std::vector<PrizeAnimation> scaleTo;
  [[not_saved]] std::vector<PrizeLoopAnimation> rotateTo;
  [[not_saved]] std::vector<Ref<SceneObject>> tickets;  // their pictures, from the first to the last

  void PlayPrizeAnimation(int32_t ticketCount);
  // For its own tweens: each takes a place in the list.
  void BeginScale(int32_t index);
  void SwingThere(int32_t index);
  void SwingBack(int32_t index);
  void EndSwing(int32_t index);

 private:
  void Turn(int32_t index, const Vector3& angles, std::string_view next, float delay = 0);
};

// Takes one of the tickets that wait in a socket, writes its value on it, and puts it where the child finds it. Those
// that wait are neither seen nor touched.
class TYCFrosk1GamePrizeGiveAway : public TYBehaviour {
 public:
  [[not_saved]] RComponent rTicketHolder, rTicketOutput;

  void GivePrize(int32_t value);

 private:
  void OnStarted();
  void HideTickets();
};

// Turns the points of a game into the value of its ticket.
class TYCFrosk1GamePrize : public TYBehaviour {
 public:
  [[not_saved]] Ref<TYCFrosk1GamePrizeAnimation> animat;   // without one nothing is won
  [[not_saved]] Ref<TYCFrosk1GamePrizeGiveAway> giveaway;  // or else the first one below
  [[not_saved]] std::vector<int32_t> scoreLevels;          // points for a ticket of 1, 2, ...

  void PlayAnimation(int32_t score);
  void GivePrize();  // again and again, while there are tickets
  void UpdatePrizeTicketCount(int32_t score) { ticketCount = GetPrizeTicketCount(score); }
  int32_t GetPrizeTicketCount(int32_t score) const;
  Ref<TYCFrosk1GamePrizeGiveAway> GiveAway();
  int32_t TicketCount() const { return ticketCount; }

 private:
  int32_t ticketCount = 0;
};

// The kinds of tickets, one for each value. A ticket's value is nothing but its picture, which saves keep: it is known
// by the height of the one that shows in the hand. The kinds of the one that has started last hold for all.
class TYCFrosk1GameTicket : public TYBehaviour {
 public:
  struct Ticket {
    Ref<Sprite> sprite_hold, sprite_folded;  // in the hand, on the ground
    int32_t value = 0;
  };

  [[not_saved]] std::vector<Ticket> _ticketTypes;

  static bool TrySetTicketValue(const Ref<TYDraggableObject>& ticket, int32_t value);  // false: there is no such kind
  static int32_t GetTicketValue(const Ref<TYDraggableObject>& ticket);                 // 0 when it is no ticket
  static int32_t GetValue(const Ref<Sprite>& sprite);
  static bool TryGetValue(const Ref<Sprite>& sprite, int32_t& value);
  static bool TryGetSprite(int32_t value, Ref<Sprite>& sprite_hold, Ref<Sprite>& sprite_folded);

 private:
  void OnStarted() { latest = *this; }
  static const std::vector<Ticket>& TicketTypes();

  static inline Ref<TYCFrosk1GameTicket> latest;
};

}
