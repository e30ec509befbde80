#pragma once
#include "core/behaviour.h"
#include "engine/effects/curve.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class RigidBody;
}

namespace Tillory::Core {

class TYClickableObject;

enum class enumTemplateUsage : int32_t { None, Sequential, Random };
enum class enumSlideType : int32_t { None, Horizontal, Vertical, HorizontalLerp, VerticalLerp };
enum class emumEffectType : int32_t { None, Scale };

// Lays the children of an object out in pages, which two buttons turn: a catalogue, a shelf that turns.
//
// The last child comes first, in the lowest row on the left. Each lies in a holder of the list's, and those of other
// pages wait far above; for a save they go back to their parent. So toys are listed in sockets, never by themselves.
class TYEScrollableObjectList : public TYBehaviour {
 public:
  Ref<Transform> objectsParent;
  Ref<TYClickableObject> rightButton, leftButton;
  enumTemplateUsage templateUsage = enumTemplateUsage::None;
  std::vector<Ref<Transform>> templates;  // a copy of one goes with each item: a frame, a backdrop
  float pause = 1;                        // seconds from one change of page to the next, at least
  int32_t colsPerPage = 2, rowsPerPage = 2;
  float colsDistance = 1, rowsDistance = 1;
  bool showing = true;
  bool scrollEntirePage = true;  // or else one item, and pages are counted in items
  float speedMultiplier = 1;
  int32_t currentPage = 0;
  bool loop = false;
  bool beginInPlace = false;       // only stored
  bool persistentObjects = false;  // their bodies stay in play while they move
  Ref<AudioClip> scrollAudio;
  float scrollVolume = 1;
  float slideOffset = 4;  // from how far they come, and how far they go
  enumSlideType slideIn = enumSlideType::None, slideOut = enumSlideType::None;
  float slideSpeed = 2;
  bool monoDirection = false;  // they slide forwards also to an earlier page
  AnimationCurve scaleCurve{.keys = {{0, 0}, {1, 1}}};
  emumEffectType effectIn = emumEffectType::None, effectOut = emumEffectType::None;
  float scaleSpeed = 1;
  [[not_saved]] bool isStatic = false;  // it stands outside of what is saved, and stays as it is

  // Forced, it shows also while the list is hidden, and also the page that is shown already.
  void ShowPage(int newPage, float overrideSpeed = 1, bool silent = false, bool force = false);
  void ShowPageByItemIndex(int itemindex);
  // As the buttons do: not while something moves.
  void ShowNext(Sender sender, Vector2 position);
  void ShowPrevious(Sender sender, Vector2 position);
  void ShowHide(bool show);
  void ShowHideToggle() { ShowHide(!showing); }
  void AddItem(Transform& listed);

 private:
  class ScrollableItem {
   public:
    ScrollableItem(Transform& _parent, Transform& _item, bool _persistent);
    void SetPosition(const Vector3& start, const Vector3& destination);
    void SetPosition(const Vector3& destination) { SetPosition(curPos, destination); }
    void SetScale(float scale);  // below 0 it goes on from how large it is
    void Step();
    void EnableDisableColliders(bool enable);
    bool DoPos() const { return doPos; }
    bool DoScale() const { return doScale; }

    Ref<Transform> parent, item;  // the holder, which is moved, and what lies in it
    float positionSpeed = 2, scaleSpeed = 1;
    bool linear = false;  // or else it slows down as it comes near
    bool off = true;      // it leaves, or waits
    AnimationCurve scaleCurve;

   private:
    Vector3 curPos, dstPos;
    float curScale = 0;
    bool doPos = false, doScale = false;
    bool persistent, hasColliders;
    bool disabled = false;
    std::vector<Ref<RigidBody>> disabledList;
  };

  void OnCreated();
  void OnStarted();
  void OnFrame();
  void OnAfterLoad();
  void GiveItemsBack();
  bool DoShow() const;
  int GetTrueIndex(int newPage);
  void MovePage(bool show, int firstIndex, float overrideSpeed);
  void MoveItem(bool show, ScrollableItem& item, const Vector3& slot, float overrideSpeed);

  bool inited = false;
  std::vector<ScrollableItem> items;
  Ref<Transform> container;
  int currentIndex = -1;  // of the first item that is shown
  int scrollDir = 1;
  double timer = 0;  // until then no page is turned
};

}
