/*
 * Moves listed objects into holders of its own and slides these in and out page by page.
 * OnAfterLoad takes the children and shows the current page, and GiveItemsBack undoes this before
 * a save. ShowPage turns a page number into a first index, then MovePage and MoveItem only set
 * goals and speeds; the movement itself happens in Step, once a frame. The buttons are held back
 * by DoShow while an item still moves, and ShowPage also by timer.
 */
#include "extensions/behaviours/taps/paged_list.h"

#include "core/reports/logging.h"
#include "core/touch/clickable.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "save/sharing.h"

namespace Tillory::Core {

static std::string AsListMessage(std::string_view message) {
  return Text("<color=#004488ff><b>", message, "</b></color>");
}

void TYEScrollableObjectList::OnCreated() {
  if (!objectsParent) {
    TYCDebugLogDisplayer::OwnPrinterError(
        AsListMessage("Objects Parent is null. Please add a reference to a Transform that holds the objects."));
    return SetEnabled(false);
  }
  // A load gives it items before its own start.
  TYSharing::Instance().onBeforeSave.Add(*this, &TYEScrollableObjectList::GiveItemsBack);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEScrollableObjectList::OnAfterLoad);
  if (rightButton) rightButton->OnPointerDown.Add(*this, &TYEScrollableObjectList::ShowNext);
  if (leftButton) leftButton->OnPointerDown.Add(*this, &TYEScrollableObjectList::ShowPrevious);
  container = SceneObject::Create("RUNTIME LIST", &transform).transform;
  container->object.SetDoNotSave(neverSaved);
}

void TYEScrollableObjectList::OnStarted() {
  // Takes the items here only if no load has done so already; a second pass is not needed.
  if (!inited) OnAfterLoad();
}

void TYEScrollableObjectList::OnFrame() {
  for (auto& item : items) item.Step();
}

// ---- Taking the items, and giving them back

void TYEScrollableObjectList::OnAfterLoad() {
  if (!objectsParent || !container) return;
  inited = true;
  // Counts down because AddItem takes each child away from this parent, which would shift the
  // indices of those after it.
  for (int i = objectsParent->ChildCount() - 1; i >= 0; --i) AddItem(objectsParent->Child(i));
  // Lifts the pause, which would otherwise make ShowPage return without showing anything.
  timer = -1;
  ShowPage(currentPage, 10000, true, true);
  ShowHide(showing);
}

void TYEScrollableObjectList::AddItem(Transform& listed) {
  if (!container) return;
  Transform& holder = SceneObject::Create(listed.object.name, container.Get()).transform;
  if (int count = static_cast<int>(templates.size()); count > 0 && templateUsage != enumTemplateUsage::None) {
    bool isInTurn = templateUsage == enumTemplateUsage::Sequential;
    // The new holder is already counted, so with three templates an empty list uses them in the
    // order 1, 2, 0.
    if (auto chosen = templates[isInTurn ? container->ChildCount() % count : Random::Range(0, count)])
      Copy(chosen->object, &holder);
  }
  items.emplace_back(holder, listed, persistentObjects);
}

void TYEScrollableObjectList::GiveItemsBack() {
  if (isStatic || !objectsParent) return;
  // Runs backwards because the items were taken last child first; this way the children regain
  // their old order.
  for (auto listed = items.rbegin(); listed != items.rend(); ++listed) {
    listed->EnableDisableColliders(true);
    if (!listed->parent) continue;
    // What has been taken out meanwhile stays where it is.
    if (listed->item && listed->item->Parent() == listed->parent) listed->item->SetParent(objectsParent, false);
    DestroyNow(&listed->parent->object);
  }
  items.clear();
  // Tells the next ShowPage that there is no old page to move out, since MovePage ignores a
  // negative index.
  currentIndex = -1;
}

// ---- Turning pages

void TYEScrollableObjectList::ShowNext(Sender, Vector2) {
  if (DoShow()) ShowPage(currentPage + 1);
}

void TYEScrollableObjectList::ShowPrevious(Sender, Vector2) {
  if (DoShow()) ShowPage(currentPage - 1);
}

void TYEScrollableObjectList::ShowPageByItemIndex(int itemindex) {
  int perPage = colsPerPage * rowsPerPage;
  // A page that is noted but not shown would come up after the next load.
  if (!showing || perPage == 0 || timer > Clock::Now()) return;
  currentPage = itemindex / perPage;
  ShowPage(currentPage);
}

void TYEScrollableObjectList::ShowHide(bool show) {
  showing = show;
  if (container) container->object.SetActive(show);
}

bool TYEScrollableObjectList::DoShow() const {
  return showing && std::ranges::none_of(items, [](auto& item) { return item.DoPos() || item.DoScale(); });
}

void TYEScrollableObjectList::ShowPage(int newPage, float overrideSpeed, bool silent, bool force) {
  if ((!showing && !force) || colsPerPage <= 0 || rowsPerPage <= 0 || timer > Clock::Now()) return;
  timer = Clock::Now() + pause;
  if (items.empty()) return;  // between a save and a load it keeps its page
  int first = GetTrueIndex(newPage);
  if (first == currentIndex && !force) return;
  if (int last = static_cast<int>(items.size()) - colsPerPage; !scrollEntirePage && last < first) {
    currentPage = last;
    return;
  }
  // The old page must go first. When turning by single items the pages overlap: from 0 to 1 with
  // four places, items 1 to 3 are on both, and the second call has to win or they would be sent
  // away.
  MovePage(false, currentIndex, overrideSpeed);
  MovePage(true, first, overrideSpeed);
  if (!silent) PlaySound(scrollAudio, scrollVolume);
  currentIndex = first;
}

// Notes the page and returns the index of its first item. With ten items and four places the last
// page is 9 / 4 = 2, starting at item 8; page 3 becomes 0 with loop and 2 without. The direction
// is set before that correction, so going on from the last page to the first still slides
// forwards.
int TYEScrollableObjectList::GetTrueIndex(int newPage) {
  int count = static_cast<int>(items.size());
  int step = scrollEntirePage ? colsPerPage * rowsPerPage : 1;
  int lastPage = scrollEntirePage ? (count - 1) / step : count - colsPerPage;
  scrollDir = currentPage < newPage ? 1 : -1;
  currentPage = newPage;
  if (newPage < 0) {
    currentPage = loop ? lastPage : 0;
  } else if (newPage > lastPage) {
    currentPage = loop ? 0 : lastPage;
  }
  return currentPage * step;
}

void TYEScrollableObjectList::MovePage(bool show, int firstIndex, float overrideSpeed) {
  if (firstIndex < 0) return;
  // Offsets are centred on zero: three places give -1, 0 and 1, two give -0.5 and 0.5.
  auto fromMiddle = [](int place, int places) { return static_cast<float>(2 * place + 1 - places) / 2; };
  for (int i = 0; i < colsPerPage * rowsPerPage && firstIndex + i < std::ssize(items); ++i) {
    Vector3 slot{colsDistance * fromMiddle(i % colsPerPage, colsPerPage),
                 rowsDistance * fromMiddle(i / colsPerPage, rowsPerPage), 0};
    MoveItem(show, items[firstIndex + i], slot, overrideSpeed);
  }
}

void TYEScrollableObjectList::MoveItem(bool show, ScrollableItem& item, const Vector3& slot, float overrideSpeed) {
  if (scaleSpeed < 0.5f)
    TYCDebugLogDisplayer::OwnPrinter(AsListMessage("ScaleSpeed may be too low. May cause unexpected behaviour."));
  item.positionSpeed = slideSpeed * speedMultiplier * overrideSpeed;
  item.scaleSpeed = scaleSpeed * speedMultiplier * overrideSpeed;
  item.off = !show;
  item.scaleCurve = scaleCurve;

  using enum enumSlideType;
  enumSlideType slide = show ? slideIn : slideOut;
  item.linear = slide != HorizontalLerp && slide != VerticalLerp;
  // What comes and what leaves get opposite signs, so both travel the same way: going forwards
  // with an offset of 4, the new page starts at +4 and the old one ends at -4.
  float distance = slideOffset * static_cast<float>(monoDirection ? 1 : scrollDir) * (show ? 1.f : -1.f);
  Vector3 away = slide == Horizontal || slide == HorizontalLerp ? Vector3{distance, 0, 0} : Vector3{0, distance, 0};
  if (slide == None) {  // too little to be seen: what comes keeps the buttons waiting, what leaves is gone at once
    // At 0.03 times the speed per step, an arriving item needs about 30 steps for its 0.01, while
    // a leaving one covers its 0.001 in a single step.
    item.positionSpeed = show ? 0.01f : 0.1f;
    away = {0, show ? 0.01f : 0.001f, 0};
  }
  if (show) {
    item.SetPosition(slot + away, slot);
    item.SetScale(effectIn == emumEffectType::Scale ? 0 : 1);
  } else {
    item.SetPosition(slot + away);
    if (effectOut == emumEffectType::Scale) item.SetScale(1);
  }
}

// ---- One item

static constexpr Vector3 listParkingPlace{0, 9999, 0};

TYEScrollableObjectList::ScrollableItem::ScrollableItem(Transform& _parent, Transform& _item, bool _persistent)
    : parent(_parent), item(_item), persistent(_persistent) {
  _item.SetParent(&_parent, false);
  _item.SetLocalScale({1, 1, 1});
  _parent.SetPosition(listParkingPlace);
  // Checked once, here; an item without a collider at this point never has its bodies switched by
  // Step.
  hasColliders = static_cast<bool>(_item.GetComponentBelow<Collider>(!_parent.object.IsActive()));
}

void TYEScrollableObjectList::ScrollableItem::SetPosition(const Vector3& start, const Vector3& destination) {
  curPos = start;
  dstPos = destination;
  doPos = true;
}

void TYEScrollableObjectList::ScrollableItem::SetScale(float scale) {
  if (scale >= 0) curScale = scale;
  doScale = true;
}

void TYEScrollableObjectList::ScrollableItem::Step() {
  // Noted before anything moves, so that the last step still writes its position. The bodies come
  // back one step later.
  bool scrolling = doPos || doScale;
  if (doPos) {
    Vector2 way = dstPos - curPos;
    // Linear movement covers a fixed length per step, 0.06 at speed 2, so a way of 4 takes about
    // 67 steps. Otherwise it is a share of what remains, scaled by the frame's time. The lower
    // bound keeps a way of zero from dividing by zero.
    float share =
        linear ? positionSpeed * 0.03f / std::max(way.Length(), 1e-6f) : Clock::FrameSeconds() * positionSpeed;
    share = std::min(share, 1.f);
    curPos = curPos + (dstPos - curPos) * share;
    doPos = way.Length() * (1 - share) >= 0.001f;
    if (!doPos) curPos = off ? listParkingPlace : dstPos;
  }
  if (doScale) {
    curScale = Clamp(curScale + Clock::FrameSeconds() * (off ? -scaleSpeed : scaleSpeed), 0.f, 1.f);
    doScale = off ? curScale > 0 : curScale < 1;
    float size = scaleCurve.At(curScale);
    if (parent) parent->SetLocalScale({size, size, size});
  }
  if (scrolling && parent) parent->SetLocalPosition(curPos);
  if (!persistent && hasColliders && scrolling != disabled) EnableDisableColliders(!scrolling);
}

void TYEScrollableObjectList::ScrollableItem::EnableDisableColliders(bool enable) {
  if (enable) {
    for (auto& body : std::exchange(disabledList, {})) {
      if (body) body->SetSimulated(true);
    }
  } else if (item) {
    for (auto& body : item->GetComponentsBelow<RigidBody>()) {
      // Bodies that were already out of play are not noted, so enabling later doesn't wake them.
      if (!body->IsSimulated()) continue;
      body->SetSimulated(false);
      disabledList.push_back(body);
    }
  }
  disabled = !enable;
}

}
