/*
 * Switches one thing between several forms, of which at most one is chosen at a time. The socket
 * picks the form through GetIndex, Set applies it, and current remembers it for the steps that
 * follow. Hovering either changes the thing itself or shows a copy in that form; receiving settles
 * the form, and a new grasp goes back to none. The copy runs this same class: previewedIn marks
 * it, and being disabled undoes its preview.
 */
#include "extensions/characters/wearables/poly_interactive.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/clothing.h"
#include "extensions/characters/wearables/leg_cast.h"
#include "extensions/characters/wearables/shoes.h"

namespace Tillory::Extensions {

// Hands the form's picture to the wearable that draws with it. Without a sceneObject that picture
// is null.
void TYEPolyInteractive::InteractiveModule::Init() const {
  auto picture = sceneObject ? sceneObject->GetComponent<SpriteRenderer>() : nullptr;
  if (auto cloth = interactive.As<TYEClothItem>()) cloth->SetSpriteRenderer(picture);
  if (auto cast = interactive.As<TYELegCast>()) cast->SetRenderer(picture);
}

void TYEPolyInteractive::InteractiveModule::Set(bool active, bool isPreview) const {
  if (interactive && !isPreview) interactive->SetEnabled(active);
  if (!sceneObject) return;
  sceneObject->SetActive(active);
  if (!active) return;
  for (auto& picture : sceneObject->GetComponentsBelow<SpriteRenderer>()) picture->color.a = 1;
}

bool TYEPolyInteractive::InteractiveModule::Fits(TYSocket& socket) const {
  if (!socket.HasTag(socketTag)) return false;
  // Clothing decides for itself whether it accepts the slot; a form that is neither clothing nor
  // for pets needs just the matching tag.
  if (auto outfit = interactive.As<TYEClothing>()) return !outfit->ShouldIgnoreSocket(socket, true);
  auto forPets = interactive.As<IPetWearable>();
  return !forPets || !forPets->IgnoresSocket(socket);
}

void TYEPolyInteractive::OnCreated() {
  TYInteractive::OnCreated();
  auto toy = Draggable();
  if (!Needs(toy, "its toy") || modules.empty()) return SetEnabled(false);
  auto main = toy->Sprites() ? toy->Sprites()->MainSprite() : nullptr;
  if (main && renderer == main->object) {
    TYCDebugLogDisplayer::OwnPrinterError("<b><color=red>The Polyinteractive's Renderer (", renderer->name,
                                          ") cannot be the same with the Draggable's Sprites.MainSprite on ",
                                          object.name, "!</color></b>");
  }
  draggableOffset = toy->draggableOffset;
}

void TYEPolyInteractive::OnStarted() {
  if (WearPreview::IsCopy(object)) {
    // GeneratePreview gives a copy its form before this runs; a copy that got none removes itself.
    if (current < 0) Destroy(&object);
    return;
  }
  // A restored cast hangs on its leg without a socket.
  auto wearer = Draggable()->HoldingSocket() ? nullptr : GetComponentAbove<TYECharacterController>();
  if (wearer && wearer->socketData.shoes) current = GetIndex(*wearer->socketData.shoes);
  // If a socket received the thing before its start, current already holds that form and is
  // applied again here.
  Set(current, false);
}

void TYEPolyInteractive::OnDisabled() {
  DestroyPreview();
  // previewedIn is emptied before the call, so a second disabling finds nothing left to undo.
  if (auto socket = std::exchange(previewedIn, nullptr)) ActAsPreview(*socket, false);
}

// ---- Forms

int TYEPolyInteractive::GetIndex(TYSocket& socket) const {
  auto found = std::ranges::find_if(modules, [&](auto& form) { return form.Fits(socket); });
  return found == modules.end() ? -1 : static_cast<int>(found - modules.begin());
}

// An index outside the list, -1 included, gives null, so callers can test the form instead of the
// index.
Ref<TYInteractive> TYEPolyInteractive::Form(int index) const {
  return index >= 0 && index < std::ssize(modules) ? modules[static_cast<size_t>(index)].interactive : nullptr;
}

void TYEPolyInteractive::Set(int index, bool isPreview) {
  TYDraggableObject& toy = *Draggable();
  // Forms are switched off before the chosen one is switched on. In the other order, a component
  // or picture shared by two forms could end up off.
  for (auto& form : modules) {
    form.Init();
    form.Set(false, false);
  }
  if (auto main = toy.Sprites() ? toy.Sprites()->MainSprite() : nullptr) main->object.SetActive(false);
  // An index past the end becomes no form: with two forms, index 2 turns into -1 and the plain
  // renderer shows.
  current = index < std::ssize(modules) ? index : -1;
  ShowThing(renderer, current < 0);
  if (current >= 0) modules[static_cast<size_t>(current)].Set(true, false);
  SetScale({1, 1});
  fade.In(renderer);
  if (!isPreview) RefitToyColliders(toy);
  for (auto& form : modules) {
    auto outfit = form.interactive.As<TYEClothing>();
    auto forPets = form.interactive.As<IPetWearable>();
    // The folded picture is put away for unchosen forms too. Clothing is asked first, and the pet
    // interface only if the form is not clothing.
    Ref<SceneObject> folded = outfit ? outfit->folded : forPets ? forPets->Folded() : nullptr;
    if (!folded) continue;
    folded->SetActive(false);
    TYUtilities::ComponentSetActive<SpriteRenderer>(folded, false);
  }
}

// ---- In the hand

void TYEPolyInteractive::OnPointerDown(Sender, Vector2) {
  // The offset noted at creation is put back, so a change made since then does not carry over into
  // this drag.
  Draggable()->draggableOffset = draggableOffset;
  Set(-1, false);
}

void TYEPolyInteractive::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  using enum InteractiveModule::PreviewType;
  int index = GetIndex(socket);
  auto kind = index < 0 ? None : modules[static_cast<size_t>(index)].preview;
  // Simple alters the held thing itself, so OnOverSocketExit has to set it back to no form. Faded
  // leaves its form alone and works on the copy.
  if (kind == Simple) Set(index, true);
  if (kind != Faded) return;
  preview.HideWorn(socket);
  preview.Hide(socket.GetComponentsBelow<SpriteRenderer>());
  GeneratePreview(index, socket);
  fade.Out(renderer);
}

SceneObject& TYEPolyInteractive::GeneratePreview(int index, TYSocket& socket) {
  SceneObject& copy = preview.Show(socket.transform);
  auto shown = copy.GetComponent<TYEPolyInteractive>();
  // The form must be set before ActAsPreview, which looks it up through current.
  shown->Set(index, true);
  TYUtilities::SocketTagTransform(socket, shown->Draggable(), true);
  shown->previewedIn = socket;
  shown->ActAsPreview(socket, true);
  // This is the cast of the held thing, not of the copy. It is kept so that OnOverSocketDrag can
  // go on choosing the foot while the hand moves.
  heldCast = Form(index).As<TYELegCast>();
  if (auto cast = shown->Form(index).As<TYELegCast>(); cast && heldCast) {
    cast->Preview_Set(socket);
    heldCast->SetPreview(cast);
    heldCast->ChooseFoot(socket);
  }
  return copy;
}

void TYEPolyInteractive::ActAsPreview(TYSocket& socket, bool active) {
  if (auto cloth = Form(current).As<TYEClothItem>()) cloth->ActAsPreview(socket, active);
  if (auto shoes = Form(current).As<TYEShoes>()) shoes->ActAsPreview(socket, active);
}

void TYEPolyInteractive::OnOverSocketDrag(TYDraggableObject&, TYSocket& socket) {
  if (heldCast) heldCast->ChooseFoot(socket);
}

void TYEPolyInteractive::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  // However it was previewed, a cast must tell the slot to keep the shoes.
  if (auto cast = Form(GetIndex(socket)).As<TYELegCast>()) cast->ForceOnOverSocketExit(toy, socket, true);
  // Once a socket has received the thing, parentSocket is set and an exit leaves the worn form
  // alone.
  if (!parentSocket) Set(-1, false);
  DestroyPreview();
  fade.In(renderer);
}

void TYEPolyInteractive::DestroyPreview() {
  preview.End();
  heldCast = nullptr;
}

// ---- In a socket

void TYEPolyInteractive::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  parentSocket = socket;
  Set(GetIndex(socket), false);
  if (toy.ContainsSocketTag(socket.socketTag)) TYUtilities::SocketTagTransform(socket, toy, false);
}

void TYEPolyInteractive::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  parentSocket = nullptr;
  // Set(-1) clears current and disables the form, so the form is fetched first and told of the
  // removal by force afterwards.
  auto form = Form(current);
  if (auto cast = form.As<TYELegCast>(); cast && cast->Character()) return;  // it only goes from the slot to the leg
  Set(-1, false);
  if (form) form->ForceOnRemovedFromSocket(toy, socket, true);
}

}
