/*
 * Keeps a chosen index into a list of texts and builds the opened list from ordinary interface
 * parts when it is needed. Open() makes a covering canvas with a scroll view and one button for
 * each option; a tap on an option leads through Choose() to SetValue(), which updates the label
 * and tells the listeners. The opened list is held in one reference, which also says whether a tap
 * opens or closes it.
 */
#include "engine/interface/dropdown.h"

#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/layout.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/text.h"

namespace Tillory {

void Dropdown::SetValue(int32_t index) {
  // Before creation the index is kept as it comes, since the options may not be there yet.
  // Afterwards 7 among three options becomes 2, and without options it becomes 0.
  if (IsCreated()) index = Clamp(index, 0, std::max(static_cast<int32_t>(options.size()) - 1, 0));
  if (index == value) return;
  value = index;
  if (!IsCreated()) return;
  Show();
  OnChanged(*this);
  MakeCalls(value);
}

void Dropdown::Show() {
  bool isThere = value >= 0 && value < static_cast<int32_t>(options.size());
  if (label) label->text = isThere ? options[static_cast<size_t>(value)] : "";
}

void Dropdown::OnPointerClick() {
  if (Interactable()) list ? Close() : Open();
}

void Dropdown::OnDisabled() {
  Control::OnDisabled();
  Close();
}

// The reference is emptied before the list goes, so the next tap opens a new one.
void Dropdown::Close() { Destroy(std::exchange(list, nullptr)); }

void Dropdown::Choose(Button& option) {
  // Read before Close(), which destroys the option. Options are created in order under one parent,
  // so the place among the siblings is the index.
  int32_t index = option.transform.SiblingIndex();
  Close();
  SetValue(index);
}

// It lies over everything else on its canvas, and a tap beside it closes it.
void Dropdown::Open() {
  auto canvas = Canvas::Of(transform);
  if (!canvas || options.empty()) return;
  constexpr size_t mostShown = 8;
  Vector2 size = Rectangle().Size();
  // It stays inactive until all parts are in place, and is switched on in the last step.
  SceneObject& cover = SceneObject::CreateInactive("Options", &canvas->transform);
  list = cover;
  auto& sheet = cover.AddComponent<Canvas>();
  sheet.SetSortingLayerID(canvas->SortingLayerID());
  sheet.sortingOrder = canvas->sortingOrder + 1;
  sheet.Rectangle().PinTo(PinnedTo::Fill);
  cover.AddComponent<GraphicRaycaster>();
  // Fully clear, so nothing is drawn, yet it takes the taps that miss the list.
  cover.AddComponent<Image>().color = {1, 1, 1, 0};
  cover.AddComponent<Button>().OnClicked.Add(*this, &Dropdown::Close);

  SceneObject& window = SceneObject::Create("View", &cover.transform);
  window.AddComponent<Image>().color = {0.98f, 0.95f, 0.89f, 1};
  auto& view = window.AddComponent<ScrollView>();
  view.horizontal = false;
  RectTransform& frame = view.Rectangle();
  frame.SetPivot({0.5f, 1});
  // At most eight options show at once, the rest by scrolling: twelve of height 40 give a frame of
  // 320 over a content of 480.
  frame.SetSize({size.x, size.y * static_cast<float>(std::min(options.size(), mostShown))});
  Rect box = Rectangle().Rect();
  // The pivot is the middle of the upper edge, so the frame hangs from the lower edge of the
  // dropdown.
  window.transform.SetPosition(transform.ToWorld({box.x + box.width / 2, box.y, 0}));
  // Without room below it opens upwards.
  auto whole = canvas->Rectangle().WorldBounds(), wanted = frame.WorldBounds();
  if (wanted.Min().y < whole.Min().y) {
    frame.SetPivot({0.5f, 0});
    window.transform.SetPosition(transform.ToWorld({box.x + box.width / 2, box.y + box.height, 0}));
  }

  SceneObject& content = SceneObject::Create("Content", &window.transform);
  auto& column = content.AddComponent<VerticalLayout>();
  column.fitsContent = true;
  view.content = column.Rectangle();
  column.Rectangle().PinTo(PinnedTo::Upper);
  column.Rectangle().SetSize({size.x, size.y * static_cast<float>(options.size())});
  for (size_t i = 0; i < options.size(); ++i) {
    SceneObject& option = SceneObject::Create(options[i], &content.transform);
    auto& ground = option.AddComponent<Image>();
    ground.color = static_cast<int32_t>(i) == value ? Color{0.7f, 0.86f, 0.95f, 1} : Color{0.98f, 0.95f, 0.89f, 1};
    ground.Rectangle().SetSize(size);
    option.AddComponent<Button>().OnClicked.Add(*this, &Dropdown::Choose);
    // A copy of the label brings its look along; its rectangle and text are set anew below.
    auto& text = label ? *Copy(label->object, &option.transform).GetComponent<InterfaceText>()
                       : SceneObject::Create("Text", &option.transform).AddComponent<InterfaceText>();
    text.Rectangle().PinTo(PinnedTo::Fill);
    text.Rectangle().SetAnchoredPosition({});
    text.text = options[i];
    // Otherwise the text would take the tap in place of the button's ground.
    text.takesPointers = false;
  }
  column.Arrange();
  cover.SetActive(true);
}

}
