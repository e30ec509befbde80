/*
 * Turns a game's score into a ticket. PlayAnimation works out the count, remembers it and starts
 * the celebration; GivePrize hands the remembered count on as the ticket's value, so it has to
 * come second. The giveaway then writes that value on a ticket from a hidden socket and moves it
 * to the output socket. The value lives in the ticket's sprites alone, and is read back by their
 * height. The celebration is a chain of tweens that call back into this component by method name,
 * with a place in one of its lists.
 */
#include "locations/park/prizes.h"

#include "core/listen_once.h"
#include "core/optional_parts.h"
#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/stacking/sprite_manager.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- TYCFrosk1GamePrizeAnimation

static constexpr const char* tweenName = "prize";

void TYCFrosk1GamePrizeAnimation::SetActiveItem::SetActive() const { ShowThing(sceneobject, value); }

// Both lists are stopped completely before anything begins: all tweens share one name, so a later
// stop could also end one that has just begun on the same object.
void TYCFrosk1GamePrizeAnimation::PlayPrizeAnimation(int32_t ticketCount) {
  // The last one may have been hidden in its midst, and would go on now.
  for (auto& each : scaleTo) {
    if (each.sceneobject) Tween::Stop(*each.sceneobject, {.name = tweenName});
  }
  for (auto& each : rotateTo) {
    if (each.sceneobject) Tween::Stop(*each.sceneobject, {.name = tweenName});
  }
  for (int32_t i = 0; i < std::ssize(scaleTo); ++i) {
    if (scaleTo[static_cast<size_t>(i)].isActive) BeginScale(i);
  }
  for (int32_t i = 0; i < std::ssize(rotateTo); ++i) {
    auto& wobble = rotateTo[static_cast<size_t>(i)];
    // SwingThere knows the first swing by this zero, and only then applies the delay.
    wobble.currentLoopCount = 0;
    if (wobble.isActive) SwingThere(i);
  }
  for (auto& target : activeTargets) target.SetActive();
  for (auto& each : scaleTo) {
    // The place in tickets decides, not the one in scaleTo: with a count of 2, places 0 and 1 are
    // shown and place 2 is not. Entries for other objects keep their flag.
    auto ticket = std::ranges::find(tickets, each.sceneobject);
    if (each.sceneobject && ticket != tickets.end()) each.setActiveOnStart = ticket - tickets.begin() < ticketCount;
  }
}

// Each tween names the entries that follow its start and its end. An index outside the list, such
// as the default -1, ends the chain here.
void TYCFrosk1GamePrizeAnimation::BeginScale(int32_t index) {
  if (index < 0 || index >= std::ssize(scaleTo)) return;
  const PrizeAnimation& each = scaleTo[static_cast<size_t>(index)];
  // Comes before the check for an object, so an entry can be a mere sound. Without a tween,
  // though, nothing follows it.
  PlaySound(each.sound, {.volume = 1, .delay = each.delay});
  if (!each.sceneobject) return;
  // Has to happen before it is switched on, or the size left by the last celebration would show
  // during the delay.
  each.sceneobject->transform.SetLocalScale({});
  if (each.setActiveOnStart) each.sceneobject->SetActive(true);
  Tween::ScaleTo(*each.sceneobject, {.value = each.value,
                                     .time = each.time,
                                     .delay = each.delay,
                                     .easetype = each.easetype,
                                     .looptype = each.looptype,
                                     .name = tweenName,
                                     .onstart = "BeginScale",
                                     .onstarttarget = object,
                                     .onstartparams = each.onStartScaleToIndex,
                                     .oncomplete = "BeginScale",
                                     .oncompletetarget = object,
                                     .oncompleteparams = each.onCompleteScaleToIndex});
}

// Counts a swing as it begins. With a loopCount of 2 the counter goes to 1, then 2, and EndSwing
// then turns the object to rest; with 0 it never moves.
void TYCFrosk1GamePrizeAnimation::SwingThere(int32_t index) {
  auto& wobble = rotateTo[static_cast<size_t>(index)];
  bool isFirst = wobble.currentLoopCount++ == 0;
  if (wobble.currentLoopCount <= wobble.loopCount) Turn(index, wobble.value, "SwingBack", isFirst ? wobble.delay : 0);
}

void TYCFrosk1GamePrizeAnimation::SwingBack(int32_t index) {
  Turn(index, rotateTo[static_cast<size_t>(index)].value * -1, "EndSwing");
}

void TYCFrosk1GamePrizeAnimation::EndSwing(int32_t index) {
  auto& wobble = rotateTo[static_cast<size_t>(index)];
  wobble.currentLoopCount < wobble.loopCount ? SwingThere(index) : Turn(index, {}, "");
}

// Hands the index on to the next step, so the whole swing stays with one entry. Without an object
// no tween runs, and the swing ends here.
void TYCFrosk1GamePrizeAnimation::Turn(int32_t index, const Vector3& angles, std::string_view next, float delay) {
  const PrizeLoopAnimation& wobble = rotateTo[static_cast<size_t>(index)];
  if (!wobble.sceneobject) return;
  Tween::RotateTo(*wobble.sceneobject, {.value = angles,
                                        .time = wobble.time,
                                        .delay = delay,
                                        .easetype = wobble.easetype,
                                        .looptype = wobble.looptype,
                                        .name = tweenName,
                                        .oncomplete = std::string(next),
                                        .oncompletetarget = object,
                                        .oncompleteparams = index});
}

// ---- TYCFrosk1GamePrizeGiveAway

void TYCFrosk1GamePrizeGiveAway::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCFrosk1GamePrizeGiveAway::HideTickets);
  HideTickets();
}

void TYCFrosk1GamePrizeGiveAway::HideTickets() {
  if (auto holder = rTicketHolder.GetTarget<TYSocket>()) SetConcealed(*holder, true);
}

// Everything that can refuse the ticket is asked while it is still in the holder, so a refusal
// leaves it there for the next time.
void TYCFrosk1GamePrizeGiveAway::GivePrize(int32_t value) {
  auto holder = rTicketHolder.GetTarget<TYSocket>(), output = rTicketOutput.GetTarget<TYSocket>();
  auto ticket = holder ? holder->FirstToy() : nullptr;
  auto hanging = output ? output->FirstToy() : nullptr;
  // The ticket that already hangs there can only gain: one worth 2 becomes 4 after a win of 4, but
  // stays 2 after a win of 1.
  if (!ticket && hanging && TYCFrosk1GameTicket::GetTicketValue(hanging) < value) {  // the roll is empty
    TYCFrosk1GameTicket::TrySetTicketValue(hanging, value);
    return;
  }
  // Also fails without a ticket or without a kind for this value, so from here on ticket and
  // holder both exist.
  if (!TYCFrosk1GameTicket::TrySetTicketValue(ticket, value) || !output) return;
  if (!ticket->ContainsSocketTag(output->socketTag)) return;
  if (!output->CanRecieve(*ticket) && !output->DiscardLastItem) return;
  TYPoolManager::Instance()->BringBack(*ticket);  // it may have been paid in just now
  holder->Remove(ticket);
  ticket->Physics()->UpdateDragCollider();
  // It has left the holder by now, so if the output refuses it after all, it has to fall rather
  // than hang in the air.
  if (!output->Receive(ticket)) ticket->BeginDrop();
}

// ---- TYCFrosk1GamePrize

void TYCFrosk1GamePrize::PlayAnimation(int32_t score) {
  // Leaves before the count is updated, so GivePrize would still use the earlier one.
  if (!animat) return;
  UpdatePrizeTicketCount(score);
  animat->PlayPrizeAnimation(ticketCount);
}

void TYCFrosk1GamePrize::GivePrize() {
  if (auto hand = GiveAway()) hand->GivePrize(ticketCount);
}

// Goes down from the highest level to the first one that was reached, so the levels must ascend.
// With 10, 20 and 30, a score of 25 gives 2, 20 gives 2 as well, and 5 gives 0.
int32_t TYCFrosk1GamePrize::GetPrizeTicketCount(int32_t score) const {
  auto count = static_cast<int32_t>(scoreLevels.size());
  while (count > 0 && scoreLevels[static_cast<size_t>(count) - 1] > score) --count;
  return count;
}

Ref<TYCFrosk1GamePrizeGiveAway> TYCFrosk1GamePrize::GiveAway() {
  if (!giveaway) FillFromCildren(giveaway);
  return giveaway;
}

// ---- TYCFrosk1GameTicket

const std::vector<TYCFrosk1GameTicket::Ticket>& TYCFrosk1GameTicket::TicketTypes() {
  // Lives as long as the program, so the reference stays valid even before a component has
  // started.
  static const std::vector<Ticket> none;
  return latest ? latest->_ticketTypes : none;
}

// Looks the kind up first, so an unknown value changes nothing. The sprite manager gets both
// pictures too, or its next change between hand and ground would bring the old value back.
bool TYCFrosk1GameTicket::TrySetTicketValue(const Ref<TYDraggableObject>& ticket, int32_t value) {
  Ref<Sprite> held, folded;
  if (!ticket || !TryGetSprite(value, held, folded)) return false;
  auto picture = ticket->Sprites() ? ticket->Sprites()->MainSprite() : nullptr;
  if (picture) picture->sprite = held;
  if (auto looks = ticket->GetComponentBelow<TYESpriteManager>(true)) {
    looks->onDrag = held;
    looks->onGround = folded;
  }
  if (ticket->Physics()) ticket->Physics()->UpdateDragCollider();
  return true;
}

int32_t TYCFrosk1GameTicket::GetTicketValue(const Ref<TYDraggableObject>& ticket) {
  auto looks = ticket ? ticket->GetComponent<TYESpriteManager>() : nullptr;
  return looks && looks->onDrag ? GetValue(looks->onDrag) : 0;
}

// Takes the kind whose height is nearest: with kinds of 40, 60 and 80, a sprite of 62 counts as
// the second. On a tie the earlier kind wins.
int32_t TYCFrosk1GameTicket::GetValue(const Ref<Sprite>& sprite) {
  auto& types = TicketTypes();
  TYCDebugLogDisplayer::OwnPrinter(types.size());
  if (!sprite || types.empty()) return 0;
  auto difference = [&](const Ticket& type) {
    return type.sprite_hold ? std::abs(type.sprite_hold->rect.height - sprite->rect.height) : 999.99f;
  };
  return std::ranges::min_element(types, {}, difference)->value;
}

// Wants the very same sprite, unlike GetValue, and sets value to 0 when there is none.
bool TYCFrosk1GameTicket::TryGetValue(const Ref<Sprite>& sprite, int32_t& value) {
  auto& types = TicketTypes();
  auto type = std::ranges::find(types, sprite, &Ticket::sprite_hold);
  value = type == types.end() ? 0 : type->value;
  return type != types.end();
}

bool TYCFrosk1GameTicket::TryGetSprite(int32_t value, Ref<Sprite>& sprite_hold, Ref<Sprite>& sprite_folded) {
  auto& types = TicketTypes();
  auto type = std::ranges::find(types, value, &Ticket::value);
  if (type == types.end()) return false;
  sprite_hold = type->sprite_hold;
  sprite_folded = type->sprite_folded;
  return true;
}

}
