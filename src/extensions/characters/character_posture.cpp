#include "core/pool/pool_manager.h"
#include "core/sound/sound_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/hover_up_attach.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/character_data.h"
#include "extensions/characters/emotions.h"
#include "extensions/characters/wearables/hat.h"

// How somebody stands, sits and sleeps, and where the parts of their face are.
namespace Tillory::Extensions {

namespace {
// While it lives, pictures that have grown in a hand or shrunk in the pool have their own size.
class AtOwnSize {
 public:
  explicit AtOwnSize(const Ref<TYDraggableObject>& toy) : sprites(toy ? toy->Sprites() : nullptr) {
    if (sprites) scale = sprites->Scale(), sprites->SetScale({1, 1});
  }
  AtOwnSize(const AtOwnSize&) = delete;
  ~AtOwnSize() {
    if (sprites) sprites->SetScale(scale);
  }

 private:
  Ref<TYSprites> sprites;
  Vector2 scale;
};

// While it lives, the parts of a face that were nudged are where they were built.
class Unnudged {
 public:
  explicit Unnudged(const Ref<SpriteRenderer>& head) {
    if (head) parts = head->GetComponentsBelow<TYOffset>(true);
    Shift(-1);
  }
  Unnudged(const Unnudged&) = delete;
  ~Unnudged() { Shift(1); }

 private:
  void Shift(float sign) {
    for (auto& part : parts) part->transform.SetPosition(part->transform.Position() + part->offset * sign);
  }
  std::vector<Ref<TYOffset>> parts;
};
}

static bool IsSitArea(const TYSocket& socket) {
  return socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharSitArea);
}

static bool IsSleepArea(const TYSocket& socket) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  return socket.socketTag.IsEqual(CharSleepAreaLeft) || socket.socketTag.IsEqual(CharSleepAreaRight);
}

// They lie down only when the bed has taken them.
void TYECharacterController::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if ((IsSitArea(socket) || IsSleepArea(socket)) && socket.CanRecieve(toy)) ChangeState(CharState::Sitting);
}

void TYECharacterController::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  for (auto& hand : socketData.Hands()) hand->SetActive(true);
  if (toy.DoNotHaveASocketParent() || toy.CurrentSocketParent() == socket) ChangeState(CharState::Standing);
}

void TYECharacterController::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (IsSitArea(socket)) {
    ChangeState(CharState::Sitting);
    socket.SortCharacters();
  } else if (IsSleepArea(socket)) {
    ChangeState(CharState::Sleeping);
  }
  FitMarker();
}

void TYECharacterController::ChangeState(CharState state, bool force) {
  if (!draggableObject || (!force && state == _charState)) return;
  if (state == CharState::Sleeping) {
    visualData.ChangeToSleep();
    EmptySlotsForSleep();
    SwitchBody(false);
    StartSnoring();
    OnSleep(*this);
  } else {
    bool sits = state == CharState::Sitting;
    bool blinks = _charState != CharState::Sleeping && !lockEyesState && !visualData.AreEyesOpen();
    sits ? visualData.ChangeToSit() : visualData.ChangeToStand();
    if (blinks) CloseEyes();  // who is touched in a chair gets up, and still has that moment
    if (_charState == CharState::Sleeping) SwitchBody(true);
    StopSnoring();
    (sits ? OnSit : OnStand)(*this);
  }
  auto head = visualData.headRenderer;
  float neck = head ? head->transform.LocalPosition().y : 0;
  _charState = state;
  ApplyLayout();
  if (head && draggableObject->IsMoving()) {
    // Under a finger the head stays where it is, and the legs fold.
    Vector2 lift{0, neck - head->transform.LocalPosition().y};
    SetWorldPosition(WorldPosition() + lift);
    draggableObject->SetPointerOffset(draggableObject->PointerOffset() + lift);
  }
  OnStateChanged(state);
  // Laughing eyes don't close, and the laugh has ended only now.
  if (_charState == CharState::Sleeping) visualData.CloseEyes();

  for (auto& [glove, hand] :
       {std::pair{socketData.gloveLeft, socketData.leftHand}, {socketData.gloveRight, socketData.rightHand}}) {
    if (!glove || !hand) continue;
    glove->transform.SetLocalRotation(hand->transform.LocalRotation());
    glove->transform.SetLocalPosition(hand->transform.LocalPosition());
  }
  if (_charState != CharState::Standing) return;
  AtOwnSize measured(draggableObject);
  draggableObject->Physics()->UpdateSupportCollider();
}

// The layout comes first: it brings the pictures of the body.
void TYECharacterController::ForceUpdatePositions() {
  if (!draggableObject) return;
  ApplyLayout();
  ChangeState(_charState, true);
}

void TYECharacterController::ApplyLayout() {
  AtOwnSize measured(draggableObject);
  Unnudged asBuilt(visualData.headRenderer);
  if (auto data = TYECharacterDataHolder::Get()) {
    data->GetData(*this);
    MouthOffset(Emotions());
  }
  SetFaceRenderersPosition();
}

// ---- Asleep

void TYECharacterController::EmptySlotsForSleep() {
  const CharacterSocketData& slots = socketData;
  for (auto& slot : {slots.leftHand, slots.rightHand, slots.mask}) {
    if (slot) slot->DiscardAll();
  }
  // Only now: a hood has hidden it.
  auto hat = slots.hat ? slots.hat->GetComponentBelow<TYEHat>() : nullptr;
  bool dropsHat = hat && hat->IsEnabled() && hat->discardWhenSleeping;
  for (auto& slot : {dropsHat ? slots.hat : nullptr, slots.wig, slots.accesory, slots.glasses, slots.neck}) {
    if (slot) slot->DiscardAll();
  }
  if (bodyType == CharacterBodyType::Baby || !slots.mouth) return;
  for (auto& item : slots.mouth->GetComponentsBelow<TYDraggableObject>(true)) item->BeginDrop();
}

void TYECharacterController::SwitchBody(bool isOn) {
  const CharacterSocketData& slots = socketData;
  for (auto& slot :
       {slots.leftHand, slots.rightHand, slots.hat, slots.wig, slots.mask, slots.accesory, slots.glasses, slots.neck}) {
    if (slot) slot->SetCollider(isOn);
  }
  auto dummy = slots.mouth ? slots.mouth->GetComponentBelow<TYEOnHoverUpAttach>() : nullptr;
  bool isShut = dummy && dummy->attached && dummy->setParentBoxCollider;
  if (slots.mouth) slots.mouth->SetCollider(!isShut && (isOn || bodyType == CharacterBodyType::Baby));
  for (auto& slot : {slots.gloveLeft, slots.gloveRight, slots.outfit, slots.shoes}) {
    if (slot) slot->SetActive(isOn);
  }
}

Ref<TYAudioController> TYECharacterController::SleepAudioController() {
  auto pool = TYPoolManager::Instance();
  if (sleepAudioController || !pool || !TYSoundManager::Instance()) return sleepAudioController;
  Ref<AudioClip> snore = gender == CharacterGender::Female     ? pool->sleepAudioGirl
                         : bodyType == CharacterBodyType::Baby ? pool->sleepAudioBaby
                                                               : pool->sleepAudioGeneral;
  sleepAudioController = TYSoundManager::Instance()->AllocForCustomUse(snore, true, true, transform);
  if (sleepAudioController) sleepAudioController->SetLoop(true);
  return sleepAudioController;
}

void TYECharacterController::StartSnoring() {
  StopSnoring();
  if (!object.IsActive() || !SleepAudioController()) return;
  fadeOutSoundRoutine = StartRoutine(sleepAudioController->FadeOutWithDelay(3, 1));
}

void TYECharacterController::StopSnoring() {
  if (sleepAudioController) sleepAudioController->Stop();
  StopRoutine(std::exchange(fadeOutSoundRoutine, {}));
}

// ---- Eyes

void TYECharacterController::OpenEyes() {
  if (_charState != CharState::Sleeping && !lockEyesState) visualData.OpenEyes();
  Blinking::AfterOpening(*this);
}

void TYECharacterController::CloseEyes() {
  if (!lockEyesState) visualData.CloseEyes();
  Blinking::AfterClosing(*this);
}

void TYECharacterController::OpenCharacterEyes(bool lock) {
  OpenEyes();
  lockEyesState = lock;
}

void TYECharacterController::CloseCharacterEyes(bool lock) {
  CloseEyes();
  lockEyesState = lock;
}

// ---- The face

// Up is where the head's top is, also in bed.
static void RaiseToMouth(const Ref<SpriteRenderer>& picture, const Ref<TYHovering>& mouth) {
  Transform* group = picture && mouth ? picture->transform.ParentPointer() : nullptr;
  if (!group || !group->ParentPointer()) return;
  Vector3 place = group->LocalPosition();
  place.y = group->ParentPointer()->ToLocal(mouth->WorldPosition3()).y;
  group->SetLocalPosition(place);
}

static void SetPartDepth(Transform& part, float z) { part.SetLocalPosition({Vector2(part.LocalPosition()), z}); }

void TYECharacterController::MouthOffset(const Ref<TYEEmotions>& face) {
  if (!face || !socketData.mouth) return;
  socketData.mouth->SetLocalPositionY(socketData.mouth->LocalPositionY() + face->offsetMouths);
  RaiseToMouth(face->interior, socketData.mouth);
}

Ref<TYEEmotions> TYECharacterController::SetFaceRenderersPosition() {
  if (auto box = socketData.mouth ? socketData.mouth->GetComponent<BoxCollider>() : nullptr) box->SetOffset({});
  if (auto eyes = visualData.eyesOpenRenderer) {
    for (auto& slot : {socketData.glasses, socketData.mask}) {
      if (slot) slot->SetWorldPosition(eyes->transform.Parent()->Position());
    }
  }
  if (headRegion && visualData.headRenderer) {
    headRegion->SetLocalPosition(visualData.headRenderer->transform.LocalPosition());
    headRegion->SetScale(visualData.headRenderer->transform.LocalScale());
  }
  auto face = Emotions();
  if (!face) return face;
  if (face->noseRenderer) {
    face->noseRenderer->transform.Parent()->SetLocalPosition({0, 0, -0.01f});
    SetPartDepth(face->noseRenderer->transform, -0.05f);
  }
  RaiseToMouth(face->exterior, socketData.mouth);
  if (face->exterior) SetPartDepth(*face->exterior->transform.Parent(), -0.01f);
  for (auto& part : {face->eyebrowsRenderer, face->cry}) {
    if (part) SetPartDepth(part->transform, -0.01f);
  }
  return face;
}

void TYECharacterController::Personality() {
  if (auto eyes = visualData.eyesOpenRenderer; eyes && Emotions()) {
    eyes->transform.Parent()->SetLocalPosition(PersonalityShifter(
        eyes->transform.LocalPosition(), TYEEmotions::GetEyesDefaultPosition(), emotions->offsetEyes));
  }
  ApplyLayout();
}

}
