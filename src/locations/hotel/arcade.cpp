/*
 * Two games for the arcade, one of moles and one of strength. In the first, a button starts a
 * routine that raises one mole after another and opens its socket, and a hammer over it or a
 * finger on the mole scores. They meet in isHit, which ends the mole's wait and holds it up until
 * the blow is over. In the second, a mallet or a tap strikes the pad, and a drawn number decides
 * how many lights go on. Both games hold the toy fast during its swing, and LetGo gives it free
 * again, whether the swing ends or the finger lifts.
 */
#include "locations/hotel/arcade.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/world_text.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::Hotel {

// The collider tells more than where a hammer may hit: HandlePoke also reads from it whether a
// mole or the pad can be struck.
static void SetOpen(const TYSocket& place, bool isOpen) {
  if (auto collider = place.Collider()) collider->SetEnabled(isOpen);
}

static void PlayEffect(const Ref<TYEInstantiateParticleSystem>& effect) {
  if (effect) effect->Play();
}

// ---- Moles

void TYCWhackGame::OnStarted() {
  // The other lists are read with the indices of hit, and the game draws among four moles.
  if (!Needs(sockets.size() >= hit.size() && nohit.size() >= hit.size() && hit.size() > 3, "four whole moles")) return;
  for (size_t mole = 0; mole < hit.size(); ++mole) {
    ShowFace(mole, false);
    Body(mole).transform.SetLocalPosition({Body(mole).transform.LocalPosition().x, 0, 0});
    SetOpen(*sockets[mole], false);
    sockets[mole]->OnDraggableEnterOverMe.Add(*this, &TYCWhackGame::HandleEnter);
    if (auto touch = Body(mole).GetComponent<TYClickableObject>())
      touch->OnPointerDown.Add(*this, &TYCWhackGame::HandlePoke);
  }
  if (auto label = outText.GetTarget<WorldText>()) {
    label->text = "000";
    label->object.SetActive(true);  // the game may have been left while it blinked
  }
  button->OnPointerUp.Add(*this, &TYCWhackGame::HandleUp);
}

// Both faces hang below the body, which moves, so that either goes up and down with it.
SceneObject& TYCWhackGame::Body(size_t mole) const { return hit[mole]->transform.Parent()->object; }

void TYCWhackGame::ShowFace(size_t mole, bool isHurt) {
  hit[mole]->object.SetActive(isHurt);
  nohit[mole]->object.SetActive(!isHurt);
}

void TYCWhackGame::ShowScore() {
  auto label = outText.GetTarget<WorldText>();
  std::string digits = std::to_string(hitNum);
  // 7 becomes 007 and 12 becomes 012. The limit of 3 keeps the subtraction from going below 0 with
  // longer numbers.
  if (label) label->text = std::string(3 - std::min<size_t>(digits.size(), 3), '0') + digits;
}

void TYCWhackGame::HandleUp() {
  // canHit stays set for the whole game, so more presses do not start a second one.
  if (!std::exchange(canHit, true)) StartRoutine(YRunGame());
}

Routine TYCWhackGame::YRunGame() {
  constexpr int turns = 15, moles = 4;
  constexpr float height = 0.45f, upSeconds = 0.25f, downSeconds = 0.2f, mostSeconds = 1.5f, hurtSeconds = 0.2f;
  hitNum = 0;
  isHit = false;
  int last = -1;
  for (int turn = 0; turn < turns; ++turn) {
    int drawn = PickPlace(hit);
    // No mole comes twice in a row: if 3 is drawn again, (3 + 1) % 4 gives 0. The first draw is
    // free, as last is -1.
    if (drawn == last) drawn = (drawn + 1) % moles;
    last = drawn;
    auto mole = static_cast<size_t>(drawn);
    auto& body = Body(mole);
    float x = body.transform.LocalPosition().x;
    PlaySound(popSound, 1);
    co_await MoveLocalTo(body, {x, height}, upSeconds, Ease::linear);
    // A hit left over from before would end the wait at once.
    isHit = false;
    SetOpen(*sockets[mole], true);
    for (float waited = 0; waited < mostSeconds && !isHit; waited += Clock::FrameSeconds()) co_await NextFrame();
    // The first wait ends as the blow begins. This one lasts until LetGo or YPoke clears isHit,
    // and only then does the mole show its hurt face and go down.
    if (isHit) {
      while (isHit) co_await NextFrame();
      ShowFace(mole, true);
      co_await Seconds(hurtSeconds);
    }
    SetOpen(*sockets[mole], false);
    co_await MoveLocalTo(body, {x, 0}, downSeconds, Ease::linear);
    ShowFace(mole, false);
    co_await Seconds(0.5f);
  }
  co_await Seconds(0.5f);
  if (auto label = outText.GetTarget<WorldText>()) {
    for (int blink = 0; blink < 8; ++blink) {
      label->object.SetActive(!label->object.IsActiveSelf());
      co_await Seconds(0.5f);
    }
    label->object.SetActive(true);
    label->text = "000";
  }
  // Cleared last, so the button does nothing until the score has stopped blinking.
  canHit = false;
}

void TYCWhackGame::HandleEnter(TYSocket& socket, TYDraggableObject& hammer, Vector2) {
  auto found = std::ranges::find(sockets, socket.Handle<TYSocket>());
  // One blow at a time: isHit also covers that of a finger, and held that of a hammer.
  if (isHit || held || found == sockets.end() || !Needs(hammer.Sprites(), "the hammer's pictures")) return;
  held = hammer;
  struck = static_cast<size_t>(found - sockets.begin());
  hasScored = false;
  // Heard before the swing starts, so that letting go can cut it short at any point.
  hammer.OnPointerUp.Add(*this, &TYCWhackGame::Drop);
  swing = StartRoutine(YHit(hammer));
}

Routine TYCWhackGame::YHit(Ref<TYDraggableObject> hammer) {
  constexpr float swingSeconds = 1 / 7.f;
  constexpr Vector2 grip{0.88f, 0.324f}, place{0.5f, 0.3f};
  isHit = true;
  Vector2 over = sockets[struck]->WorldPosition();
  hammer->lockPosition = true;
  hammer->SetWorldPosition(over + place);
  // Each stroke takes 1/7 s. It checks the hammer again in each step, as that may be gone by then.
  auto turn = [=](float degrees) {
    return Over(swingSeconds, [=](float share) {
      if (hammer && hammer->Sprites()) hammer->Sprites()->RotateAround(over + grip, share * degrees);
    });
  };
  co_await turn(-maxRot);
  // The point counts after the first stroke, the sound and the effect come after the second. Drop
  // looks at hasScored, so that letting go between the two does not count twice.
  Score();
  co_await turn(minRot);
  ShowHit(struck);
  LetGo();
}

// Small hands let go as soon as they are there. That counts, too.
void TYCWhackGame::Drop() {
  if (!hasScored) Score();
  ShowHit(struck);
  LetGo();
}

void TYCWhackGame::Score() {
  hasScored = true;
  ++hitNum;
  ShowScore();
}

void TYCWhackGame::HandlePoke(TYClickableObject& mole, Vector2) {
  for (size_t i = 0; i < hit.size(); ++i) {
    auto hole = sockets[i]->Collider();
    // Only a mole whose socket is open can be poked, so not one that is still rising or going
    // down.
    if (!isHit && &Body(i) == &mole.object && hole && hole->IsEnabled()) StartRoutine(YPoke(i));
  }
}

// A finger is faster than the hammer.
Routine TYCWhackGame::YPoke(size_t mole) {
  isHit = true;
  // With its socket closed, the same mole cannot be hit again while it is up.
  SetOpen(*sockets[mole], false);
  Score();
  ShowHit(mole);
  // isHit must last over some frames, or the waiting loop of YRunGame would not see it.
  co_await Seconds(0.1f);
  isHit = false;
}

void TYCWhackGame::ShowHit(size_t mole) {
  // There may be fewer effects than moles.
  if (mole < psInst.size()) PlayEffect(psInst[mole]);
  PlaySound(hitSound, 1);
}

void TYCWhackGame::LetGo() {
  // The hammer is taken out first, so another call finds none and leaves after clearing isHit.
  auto hammer = std::exchange(held, nullptr);
  isHit = false;
  if (!hammer) return;
  StopRoutine(swing);
  hammer->OnPointerUp.Remove(*this, &TYCWhackGame::Drop);
  hammer->lockPosition = false;
  // Turning about the grip has also moved the pictures, so their place is reset with their angle.
  hammer->Sprites()->SetLocalPosition({0, 0});
  hammer->Sprites()->SetLocalRotation(0);
}

// The method is called by its name, so the text must change along with it.
void TYCWhackGame::GoDown() { CallLater("GoUp", delay); }

void TYCWhackGame::GoUp() {
  constexpr int numbers = 4;
  int drawn = Random::Range(1, numbers + 1);
  // The same number does not come twice in a row: a second 2 becomes 3, and a second 4 becomes 4 %
  // 4 + 1 = 1.
  curNum = drawn == curNum ? drawn % numbers + 1 : drawn;
  PlaySound(popSound, 1);
}

// ---- Strength

void TYCHammerGame::OnStarted() {
  score->text = "000";
  ShowRows(0);
  hitPoint->OnDraggableDragOverMe.Add(*this, &TYCHammerGame::HandleDragEnter);
  // YPlay closes the pad during its show, and it may have been left before opening it again.
  SetOpen(*hitPoint, true);
  for (auto& touch : GetComponentsBelow<TYClickableObject>()) touch->OnPointerUp.Add(*this, &TYCHammerGame::HandlePoke);
}

void TYCHammerGame::HandlePoke() {
  auto pad = hitPoint->Collider();
  // While a mallet swings or the lights still play, a tap does nothing.
  if (!hammer && pad && pad->IsEnabled()) Strike();
}

void TYCHammerGame::ShowRows(int count) {
  // The first count lights are on and the others off, so 0 darkens them all.
  for (int row = 0; auto& light : rows) light->SetActive(row++ < count);
}

void TYCHammerGame::HandleDragEnter(TYSocket&, TYDraggableObject& mallet, Vector2) {
  auto data = mallet.GetComponent<TYEDataHolder>();
  if (hammer || !data || !std::ranges::count(ids, data->ints) || !mallet.Sprites()) return;
  hammer = mallet;
  mallet.OnPointerUp.Add(*this, &TYCHammerGame::Drop);
  hasStruck = false;
  swing = StartRoutine(YHit(mallet));
}

Routine TYCHammerGame::YHit(Ref<TYDraggableObject> mallet) {
  constexpr float phaseSeconds = 1 / 6.f, raised = -50, behind = -120;
  mallet->lockPosition = true;
  mallet->SetWorldPosition(hitPoint->WorldPosition() - offset);
  float own = mallet->LocalRotation();
  // Three phases of 1/6 s each: up, far back, and down to hitRot. The last begins at the toy's own
  // angle, not where the second one ended. The blow thus falls after half a second.
  for (auto [from, to] : {std::pair(own, raised), {raised - 1, behind}, {own, hitRot}}) {
    co_await Over(phaseSeconds, [=](float share) {
      if (mallet && mallet->Sprites()) mallet->Sprites()->SetLocalRotation(LerpAngle(from, to, share));
    });
  }
  Strike();
  co_await Seconds(0.5f);
  LetGo();
}

void TYCHammerGame::Strike() {
  // Drop reads this, so that letting go after the blow does not strike again.
  hasStruck = true;
  Play(Random::Range(1, 11));
}

// Who lets go in the middle of the swing has struck all the same.
void TYCHammerGame::Drop() {
  if (!hasStruck) Strike();
  LetGo();
}

void TYCHammerGame::LetGo() {
  auto mallet = std::exchange(hammer, nullptr);
  if (!mallet) return;
  StopRoutine(swing);
  mallet->OnPointerUp.Remove(*this, &TYCHammerGame::Drop);
  mallet->lockPosition = false;
  mallet->Sprites()->SetLocalRotation(mallet->draggableRotation);
}

void TYCHammerGame::Play(int num) { StartRoutine(YPlay(num)); }

Routine TYCHammerGame::YPlay(int num) {
  constexpr int strongest = 10;
  // A testnum above 0 replaces the drawn number.
  if (testnum > 0) num = testnum;
  // There cannot be more steps than lights. The sound and the effects below go by the lowered
  // number, so the strongest needs ten rows.
  num = std::min(num, static_cast<int>(rows.size()));
  SetOpen(*hitPoint, false);
  PlayEffect(smokePart);
  // 1 to 3 play hit1, 4 to 7 hit2, 8 and 9 hit3, and 10 hit4.
  PlaySound(num >= strongest ? hit4 : num > 7 ? hit3 : num > 3 ? hit2 : hit1, 1);
  for (int row = 1; row <= num; ++row) {
    ShowRows(row);
    score->text = std::to_string(100 * row);
    co_await Seconds(0.1f);
  }
  if (num >= strongest) {
    for (auto& effect : {starPart, smoke1Part, smoke2Part}) PlayEffect(effect);
  }
  co_await Seconds(0.5f);
  for (int blink = 0; blink < 6; ++blink) {
    // Dark on even turns and lit on odd ones. The last turn is 5, so all num lights are on when
    // they begin to go out one by one.
    ShowRows(blink % 2 ? num : 0);
    co_await Seconds(0.3f);
  }
  co_await Seconds(0.5f);
  for (int row = num - 1; row >= 0; --row) {
    ShowRows(row);
    co_await Seconds(0.1f);
  }
  score->text = "000";
  // Only now can the next blow land, as two shows at once would both set the lights and the score.
  SetOpen(*hitPoint, true);
}

}
