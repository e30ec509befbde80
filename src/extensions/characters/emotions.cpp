#include "extensions/characters/emotions.h"

#include <numbers>

#include "core/rooms/camera_manager.h"
#include "core/rooms/photograf.h"
#include "core/sound/own_sound.h"
#include "core/touch/clickable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/camera.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

namespace {
// While it lives, what is worn on the head hangs below it, and so comes into its photographs.
class HeadWithItsWear {
 public:
  static constexpr int pixels = 200;

  explicit HeadWithItsWear(TYECharacterController& character) : head(character.visualData.headRenderer->object) {
    auto& slots = character.socketData;
    for (auto& slot : {slots.wig, slots.hat, slots.glasses, slots.mask}) {
      if (!slot) continue;
      Transform& at = slot->transform;
      places.push_back(
          {&at, at.ParentPointer(), at.SiblingIndex(), at.LocalPosition(), at.LocalScale(), at.LocalRotation()});
      at.SetParent(&head.transform);
    }
  }
  HeadWithItsWear(const HeadWithItsWear&) = delete;
  ~HeadWithItsWear() {
    for (auto place = places.rbegin(); place != places.rend(); ++place) {
      place->slot->SetParent(place->parent, false);
      place->slot->SetSiblingIndex(place->index);
      place->slot->SetLocalPosition(place->position);
      place->slot->SetLocalScale(place->scale);
      place->slot->SetLocalRotation(place->rotation);
    }
  }

  void Portray(const Ref<Texture>& sheet, int column) {
    float share = static_cast<float>(pixels) / static_cast<float>(sheet->Width());
    TYEPhotograf::TakeOnto(sheet, {share * static_cast<float>(column), 0, share, 1}, head, {0, 0, 0, 0}, false, 1, 0,
                           -0.43f);
  }
  Ref<Texture> Fitted() { return TYEPhotograf::TakePhotograf(pixels, pixels, head, true, 4, 0, 0); }

 private:
  struct Place {
    Transform *slot, *parent;
    int index;
    Vector3 position, scale;
    Quaternion rotation;
  };
  SceneObject& head;
  std::vector<Place> places;
};
}

// Its mesh is the round window. With that and one sheet the wheel draws all its faces in one call; masks would take two
// apiece in every frame, and cutting with them beforehand is too slow for the frame in which it opens.
static Ref<Sprite> PortraitOn(const Ref<Texture>& sheet, int column, const Ref<Sprite>& window) {
  constexpr float side = HeadWithItsWear::pixels;
  auto portrait = Sprite::Create(sheet, {side * static_cast<float>(column), 0, side, side}, {0.5f, 0.5f}, 115);
  if (!window) return portrait;
  constexpr uint16_t corners = 48;
  Vector2 radius{std::min(window->Box().width, portrait->Size().x) / 2,
                 std::min(window->Box().height, portrait->Size().y) / 2};
  portrait->vertices.clear();
  portrait->triangles.clear();
  for (uint16_t corner = 0; corner < corners; ++corner) {
    float angle = 2 * std::numbers::pi_v<float> * corner / corners;
    portrait->vertices.push_back(Vector2{std::cos(angle), std::sin(angle)} * radius);
    if (corner >= 2)
      portrait->triangles.insert(portrait->triangles.end(), {0, static_cast<uint16_t>(corner - 1), corner});
  }
  portrait->UpdateBox();
  return portrait;
}

void TYEEmotions::OnCreated() {
  TYInteractive::OnCreated();
  PutWheelAway();  // it may have been saved open
  if (!FillFromParent(character)) return;
  character->OnPointerDownEvent.Add(*this, &TYEEmotions::Close);
  character->OnDoubleClickEvent.Add(*this, &TYEEmotions::HandleGesture);
  character->OnHoldNotMovedEvent.Add(*this, &TYEEmotions::HandleGesture);
  character->OnStateChanged.Add(*this, &TYEEmotions::HandleStateChanged);
}

void TYEEmotions::OnStarted() {
  if (!interior) return;
  auto shown = std::ranges::find(datas, interior->sprite, &EmotionData::interior);
  if (shown != datas.end()) lastEmotion = static_cast<int>(shown - datas.begin());
}

// ---- The face

void TYEEmotions::UpdateFace(int index) {
  if (!interior || !exterior || !eyebrowsRenderer || !cry || std::ssize(datas) <= Rest) {
    return LogWarning(object.Path(), " lacks a part of the face");
  }
  if (index == -1) index = lastEmotion;
  lastEmotion = index >= 0 && index < std::ssize(datas) ? index : Rest;
  interior->sprite = datas[lastEmotion].interior;
  exterior->sprite = datas[lastEmotion].exterior;

  auto is = [&](std::string_view mood) {
    return interior->sprite && interior->sprite->name.find(mood) != std::string::npos;
  };
  if (character || FillFromParent(character)) character->visualData.LaughingEyes(is("laugh"));
  eyebrowsRenderer->sprite = is("sad") ? sadEyebrow : is("angry") ? angryEyebrow : normalEyebrow;
  cry->SetEnabled(is("sad"));
}

void TYEEmotions::Personality() {
  auto place = [](const Ref<SpriteRenderer>& part, float usual, float offset) {
    if (part) part->transform.SetLocalPosition(PersonalityShifter(part->transform.LocalPosition(), usual, offset));
  };
  place(eyebrowsRenderer, 0.45f, offsetEyebrows);
  place(noseRenderer, 0.2f, offsetNose);
  auto eyes = character ? character->visualData.eyesOpenRenderer : nullptr;
  if (eyes && cry) cry->transform.SetPosition(eyes->transform.Position() + Vector3{0, offsetTears, 0});
}

void TYEEmotions::HandleStateChanged(CharState state) {
  if (state != CharState::Sleeping) return;
  Close();
  UpdateFace(Rest);
  character->visualData.CloseEyes();  // laughing ones didn't close as they lay down
}

Ref<Texture> TYEEmotions::GetEmotionTexture(int) {
  return character && character->visualData.headRenderer ? HeadWithItsWear(*character).Fitted() : nullptr;
}

// ---- The wheel

void TYEEmotions::OnPointerDown(Sender, Vector2 position) { HandleBegin(false, position); }

void TYEEmotions::HandleBegin(bool forceShow, Vector2 position) {
  using Tags = TYTagsDefinitions::DefaultSocketTags;
  if (!character || !object.IsActive()) return;
  auto doll = character->DraggableObject();
  if (!doll || !emotionsObjects.objectUI || !spriteCollider || !Clickable() || !character->visualData.headRenderer) {
    return LogWarning(object.Path(), " lacks a part of the wheel");
  }
  if (auto bed = doll->CurrentSocketParent()) {  // also who sits up in it under the finger
    if (bed->socketTag.IsEqual(Tags::CharSleepAreaLeft) || bed->socketTag.IsEqual(Tags::CharSleepAreaRight)) return;
  }
  if (!Initialized) Initialize();
  if (Clock::Now() < cooldown || (lastOpened && lastOpened != this && lastOpened->isActive)) return;
  cooldown = Clock::Now() + 0.6;
  bool isAway =
      character->charState() == CharState::Sleeping || character->IsInMenu() || character->IsReadyToGoInMenu();
  if (!forceShow && (animating || isAway)) return;
  if (isActive) return Choose(position);

  auto camera = TYCameraManager::Instance();
  auto game = TYGeneralGameManager::Instance();
  if (camera && game && game->IsStartRoom(camera->CurrentRoom())) return;
  SetIsActive(true);
  openedAt = doll->WorldPosition();
  StopAllRoutines();
  StartRoutine(ActivateEmotionsUI());
  StartRoutine(DesactivateEmotionsUI(false));
}

void TYEEmotions::SetIsActive(bool value) {
  isActive = value;
  if (isActive) lastOpened = *this;
}

void TYEEmotions::Initialize() {
  Initialized = true;
  std::erase_if(emotionsObjects.postitions, [](auto& marker) { return !marker; });
  transform.SetLocalScale({1, 1, 1});
  UpdateFace(-1);
  Personality();
  // Not sooner: most people's wheels are never opened, and all who listen are called for every finger in every frame.
  if (auto camera = TYCameraManager::Instance()) {
    camera->onPointerStay.Add(*this, &TYEEmotions::CloseUnlessWanted);
    camera->onRoomChanged.Add(*this, &TYEEmotions::CloseUnlessWanted);
  }
}

Routine TYEEmotions::ActivateEmotionsUI() {
  animating = true;
  co_await NextFrame();
  Clickable()->SetSortingOrder(touchedFirstOrder);
  PlaySound(showUIClip);
  MakeFaceCopies();

  Transform& wheel = emotionsObjects.objectUI->transform;
  wheel.object.SetActive(true);
  spriteCollider->SetEnabled(true);
  bool isOnTheRight = WorldPositionX() > TYCameraManager::Instance()->GameCamera().View().Center().x;
  bool isMirrored = transform.ToWorld({1, 0, 0}).x < WorldPositionX();
  wheel.SetLocalPosition({std::abs(wheel.LocalPosition().x) * (isOnTheRight != isMirrored ? -1 : 1), 0, 0});
  for (auto& part : wheel.GetComponentsBelow<Transform>()) part->object.SetLayer(Layers::Find("Overlay"));
  character->DraggableObject()->Physics()->UpdateDragCollider();

  for (float share = 0; share <= 1;) {
    share += 3 * Clock::FrameSeconds();
    wheel.SetLocalScale(Lerp(wheel.LocalScale(), Vector3{1.8f, 1.8f, 1.8f}, Clamp01(share)));
    co_await NextFrame();
  }
  for (auto marker : emotionsObjects.postitions) {
    for (float share = 0; share <= 1;) {
      share += 18 * Clock::FrameSeconds();
      marker->SetLocalScale(Vector3{0.48f, 0.48f, 0.48f} * Clamp01(share));
      co_await NextFrame();
    }
  }
  Clickable()->SetSortingOrder(touchedFirstOrder);
  animating = false;
}

void TYEEmotions::MakeFaceCopies() {
  RemoveFaceCopies();
  if (emotionsObjects.postitions.empty()) return;
  CharacterVisualData& looks = character->visualData;
  int shown = lastEmotion;
  bool wereEyesOpen = looks.AreEyesOpen();
  looks.OpenEyes();  // nobody blinks on a photograph
  HeadWithItsWear head(*character);
  float headHeight = looks.headRenderer->Bounds().size.y;
  auto sheet = Texture::Create(head.pixels * static_cast<int>(emotionsObjects.postitions.size()), head.pixels, "faces");
  for (int emotion = 0; auto& marker : emotionsObjects.postitions) {
    UpdateFace(emotion);
    head.Portray(sheet, emotion);
    SceneObject& frame = SceneObject::Create("Mask", marker.Get());
    frame.SetDoNotSave(52);
    frame.transform.SetLocalPosition({0, -headHeight, 0});
    auto& picture = SceneObject::Create("#Face", &frame.transform).AddComponent<SpriteRenderer>();
    picture.transform.SetLocalPosition({0, 0, -0.05f});
    picture.sprite = PortraitOn(sheet, emotion++, maskSprite);
    faceCopy.push_back({frame, picture.sprite});
  }
  UpdateFace(shown);
  if (!wereEyesOpen) looks.CloseEyes();
}

void TYEEmotions::OnLateFrame() {
  if (!isActive || !emotionsObjects.objectUI || !spriteCollider) return;
  for (auto& renderer : GetComponentsBelow<SpriteRenderer>()) {
    renderer->SetSortingLayerName("S_DRAGGABLE");
    renderer->sortingOrder = renderer->object.name == "Sprite" ? 32766 : 32767;
  }
  Transform& wheel = emotionsObjects.objectUI->transform;
  spriteCollider->SetOffset(wheel.LocalPosition());
  Rect view = TYCameraManager::Instance()->GameCamera().View();
  Bounds covered = spriteCollider->Bounds();
  float rise = std::max(view.y - covered.Min().y, 0.f) - std::max(covered.Max().y - (view.y + view.height), 0.f);
  wheel.SetPosition(wheel.Position() + Vector3{0, rise, 0});
  spriteCollider->SetOffset(wheel.LocalPosition());
}

void TYEEmotions::Choose(Vector2 position) {
  int chosen = -1;
  float nearest = 1;
  for (int emotion = 0; auto& marker : emotionsObjects.postitions) {
    float distance = Distance(position, Vector2((marker->ChildCount() ? marker->Child(0) : *marker).Position()));
    if (distance < nearest) nearest = distance, chosen = emotion;
    ++emotion;
  }
  if (chosen < 0 || chosen >= std::ssize(datas)) return;
  UpdateFace(chosen);
  PlaySound(datas[chosen].clip);
  PlaySound(selectClip);
  Close();
}

void TYEEmotions::Close() {
  if (!isActive) return;
  StopAllRoutines();
  StartRoutine(DesactivateEmotionsUI(true));
}

// A finger is down, or the room has changed.
void TYEEmotions::CloseUnlessWanted() {
  auto doll = character->DraggableObject();
  const bool isHeld = doll && doll->IsMoving();  // who is carried off takes no wheel along that still opens
  if ((isHeld || !animating) && !IsHeldOpen()) Close();
}

// The finger that has opened it still rests there.
bool TYEEmotions::IsHeldOpen() const {
  auto doll = character->DraggableObject();
  return doll && doll->IsMoving() && TYCameraManager::Instance()->IsAtRest(openedAt, doll->WorldPosition());
}

Routine TYEEmotions::DesactivateEmotionsUI(bool atOnce) {
  constexpr float patience = 3;
  for (float left = atOnce ? 0 : patience; left > 0; left -= Clock::FrameSeconds()) {
    if (IsHeldOpen()) left = patience;
    co_await NextFrame();
  }
  if (!isActive) co_return;
  isActive = false;
  animating = true;
  character->DraggableObject()->Physics()->UpdateDragCollider();
  Transform& wheel = emotionsObjects.objectUI->transform;
  for (float left = 1; (left -= 4 * Clock::FrameSeconds()) >= 0.6f;) {
    wheel.SetLocalScale(wheel.LocalScale() * left);
    co_await NextFrame();
  }
  PutWheelAway();
}

void TYEEmotions::PutWheelAway() {
  StopAllRoutines();
  isActive = animating = false;
  for (auto& marker : emotionsObjects.postitions) {
    if (marker) marker->SetLocalScale({0, 0, 0});
  }
  if (auto wheel = emotionsObjects.objectUI) {
    wheel->transform.SetLocalScale({0, 0, 0});
    wheel->SetActive(false);
  }
  if (spriteCollider) spriteCollider->SetEnabled(false);
  RemoveFaceCopies();
}

void TYEEmotions::RemoveFaceCopies() {
  for (auto& copy : std::exchange(faceCopy, {})) {
    Destroy(copy.frame);
    if (!copy.picture) continue;
    Texture::Release(copy.picture->texture);
    Sprite::Release(copy.picture);
  }
}

}
