/*
 * Serves soup from a pot. A press copies the ladle template, hangs a small copy of the pot's soup
 * from it and hands the ladle to the finger; then the pot's soup shrinks, and once it is hidden
 * further presses do nothing. The ladle destroys itself on release, so what is left shows in the
 * pot's scale and its first two children.
 */
#include "extensions/food/soup.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

static void ShowSoup(const Transform& soup, bool shown) {
  for (int i = 0; i < std::min(soup.ChildCount(), 2); ++i) soup.Child(i).object.SetActive(shown);
}

SceneObject& CopySoup(SceneObject& soup, Transform& holder, Vector3 scale) {
  SceneObject& portion = Copy(soup, &holder);
  portion.transform.SetPosition({holder.Position().x, holder.Position().y - 0.075f, 0});
  portion.transform.SetLocalScale(scale);
  ShowSoup(portion.transform, true);
  return portion;
}

void TYESoupLaddle::OnCreated() {
  object.SetDoNotSave(neverSaved);
  if (auto toy = GetComponent<TYDraggableObject>()) toy->OnPointerUp.Add(*this, &TYESoupLaddle::Released);
}

void TYESoupLaddleSpawner::OnStarted() {
  auto refuse = [](std::string_view why) { TYCDebugLogDisplayer::OwnPrinterError("[TYESoupLaddleSpawner]", why); };
  if (!laddleTemplate) return refuse("Required laddle prefab missing!");
  if (!soupSprite) return refuse("Required soup sprite missing!");
  if (!Clickable()) return refuse("Required TYClickableObject is missing!");
}

void TYESoupLaddleSpawner::OnPointerDown(Sender sender, Vector2 position) {
  if (!soupSprite || !laddleTemplate || !Needs(soupSpriteScale, "soupSpriteScale")) return;
  Transform& soup = soupSprite->transform;
  if (soup.ChildCount() < 2) return ComplainOnce("its soup needs two children");
  if (!soup.Child(0).object.IsActiveSelf() || !soup.Child(1).object.IsActiveSelf()) return;
  if (!laddleTemplate->GetComponent<TYESoupLaddle>() || !laddleTemplate->GetComponent<TYDraggableObject>())
    return ComplainOnce("its template is no ladle");

  lastLadle = Copy(*laddleTemplate);
  lastLadle->GetComponent<TYESoupLaddle>()->soupSprite = soupSprite;
  lastSoup = CopySoup(*soupSprite, lastLadle->transform, {0.12f, 0.5f, 0});
  lastLadle->transform.SetAngle(285);
  TYDraggableObject& ladle = *lastLadle->GetComponent<TYDraggableObject>();
  TYCameraManager::Instance()->SetDraggable(sender.As<TYClickableObject>(), ladle, position);
  // A ladle that isn't being dragged goes at once, and the return comes before the pot shrinks, so
  // it costs no soup.
  if (!ladle.IsMoving()) return Destroy(lastLadle);  // no finger pressed

  // At 20 each ladle leaves 0.95 of the scale: from 1, nine ladles leave 0.63 and the tenth 0.599,
  // which is below 0.6 and hides the soup. The division needs a soupSpriteScale other than 0.
  soup.SetLocalScale(soup.LocalScale() * (1 - 1 / static_cast<float>(soupSpriteScale)));
  if (soup.LocalScale().x < 0.6f) ShowSoup(soup, false);
}

}
