/*
 * Collects the meshes of a picture in drawing order and finds out which pixels differ from an
 * earlier picture. Add lays vertices and indices into shared lists and cuts them into batches that
 * 16 bits can index. FindChanges walks through the meshes of two lists side by side, and boxes
 * around those that only one of them has go into a ChangedArea. Mark boils the whole list down to
 * one number instead.
 */
#include "engine/drawing/draw_list.h"

#include <cstring>

namespace Tillory {

static constexpr int largestBatch = 65536;  // what indices of 16 bits reach

// The vertices and indices keep their size and old content; only the counts start again, so the
// next picture reuses the room.
void DrawList::Clear() {
  meshes.clear();
  batches.clear();
  values.clear();
  styles.clear();
  passes.clear();
  vertexCount = indexCount = 0;
}

// Grows a list to at least twice its size, so that many small meshes don't each cause a move: 120
// places with 100 in use and 50 more needed become 240. The pointer holds only until the list
// grows again.
template <class T>
static T* TakeRoom(std::vector<T>& list, int& count, int more) {
  auto needed = static_cast<size_t>(count + more);
  if (list.size() < needed) list.resize(std::max(needed, list.size() * 2));
  return &list[static_cast<size_t>(std::exchange(count, count + more))];
}

Painter::Mesh DrawList::Add(Mesh mesh) {
  // A mesh isn't split between batches. If the batch began at 0 and 65000 vertices are in use, 600
  // more would reach 65600, so a new batch begins at 65000. The last value returned is the mesh's
  // offset in its batch, which its indices have to start from.
  if (batches.empty() || vertexCount + mesh.vertexCount > batches.back().vertex + largestBatch)
    batches.push_back({vertexCount, indexCount});
  mesh.batch = static_cast<int>(batches.size()) - 1;
  mesh.vertex = vertexCount;
  mesh.index = indexCount;
  meshes.push_back(mesh);
  return {TakeRoom(vertices, vertexCount, mesh.vertexCount), TakeRoom(indices, indexCount, mesh.indexCount),
          static_cast<uint16_t>(mesh.vertex - batches.back().vertex)};
}

int DrawList::EndOfPass(size_t pass) const {
  return pass + 1 < passes.size() ? passes[pass + 1].mesh : static_cast<int>(meshes.size());
}

int DrawList::EndOfBatch(size_t batch) const {
  return batch + 1 < batches.size() ? batches[batch + 1].vertex : vertexCount;
}

// ---- Where it is

PixelBox DrawList::Pass::Box() const {
  return {static_cast<int>(part.x), static_cast<int>(part.y), static_cast<int>(part.x + part.width),
          static_cast<int>(part.y + part.height)};
}

Rect DrawList::Extent(const Mesh& mesh) const {
  // Without vertices these would stay infinite, so Box turns such meshes away first.
  Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (int i = mesh.vertex; i < mesh.vertex + mesh.vertexCount; ++i) {
    Vector2 corner = vertices[static_cast<size_t>(i)].position;
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

PixelBox DrawList::Box(const Pass& pass, const Mesh& mesh) const {
  if (mesh.vertexCount == 0) return {};
  Vector2 half{pass.part.width / 2, pass.part.height / 2}, middle = pass.part.Min() + half;
  Rect extent = Extent(mesh);
  // The view gives -1 to 1, which half and middle turn into pixels. In a part 200 wide from 0, a
  // mesh centred at 0.5 and 0.5 wide has its center at 150 and a reach of 25; with the half pixel
  // added it spans 124.5 to 175.5, so the box goes from 124 to 176.
  Vector2 center = middle + pass.view.Point(extent.Center()) * half;
  Vector2 right = pass.view.right * extent.width, up = pass.view.up * extent.height;
  Vector2 reach = Vector2{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)} / 2 * half;
  const PixelBox& clip = styles[static_cast<size_t>(mesh.style)].clip;
  // A mesh without a sensible place may touch anything that its clip lets through.
  if (!IsFinite(center) || !IsFinite(reach)) return clip;
  reach += {0.5f, 0.5f};  // the graphics round places to parts of a pixel
  // Converting a float beyond the range of int is undefined, hence the limits.
  auto whole = [](float value) { return static_cast<int>(Clamp(value, -1e6f, 1e6f)); };
  PixelBox box{whole(std::floor(center.x - reach.x)), whole(std::floor(center.y - reach.y)),
               whole(std::ceil(center.x + reach.x)), whole(std::ceil(center.y + reach.y))};
  return box.Within(clip);
}

// ---- What differs

bool DrawList::IsSame(const Mesh& mesh, const DrawList& other, const Mesh& others) const {
  // The texture's number isn't compared; the state of its surface is.
  if (mesh.state != others.state || mesh.vertexCount != others.vertexCount || mesh.indexCount != others.indexCount ||
      (mesh.values < 0) != (others.values < 0))
    return false;
  if (std::memcmp(&vertices[static_cast<size_t>(mesh.vertex)], &other.vertices[static_cast<size_t>(others.vertex)],
                  static_cast<size_t>(mesh.vertexCount) * sizeof(Vertex)) != 0)
    return false;
  // Numbers of styles and values count within their own list, so what they point to is compared.
  if (!(styles[static_cast<size_t>(mesh.style)] == other.styles[static_cast<size_t>(others.style)])) return false;
  if (mesh.values >= 0 && values[static_cast<size_t>(mesh.values)] != other.values[static_cast<size_t>(others.values)])
    return false;
  // Indices count from the start of a batch, and the same mesh may lie elsewhere in it. If it is
  // 300 vertices in here and 100 there, the shift is 200, and 207 here equals 7 there.
  int shift = (mesh.vertex - batches[static_cast<size_t>(mesh.batch)].vertex) -
              (others.vertex - other.batches[static_cast<size_t>(others.batch)].vertex);
  const uint16_t *mine = &indices[static_cast<size_t>(mesh.index)],
                 *theirs = &other.indices[static_cast<size_t>(others.index)];
  return std::equal(mine, mine + mesh.indexCount, theirs, [&](int a, int b) { return a == b + shift; });
}

// Nothing of it can be seen, whatever its look.
bool DrawList::IsClear(const Mesh& mesh) const {
  auto begin = vertices.begin() + mesh.vertex;
  return std::all_of(begin, begin + mesh.vertexCount, [](auto& corner) { return corner.color == Color32(0, 0, 0, 0); });
}

namespace {
// A few boxes in place of many.
class ChangedArea {
 public:
  explicit ChangedArea(const PixelBox& whole) : whole(whole) {}

  void Add(PixelBox box) {
    box = box.Within(whole);
    if (box.IsEmpty()) return;
    // Each one that it is joined with may bring it near others.
    auto isNear = [&](auto& other) {
      // Joining may waste up to 1024 pixels. Two boxes of 100 by 100 with a gap of 100 stay apart,
      // as 30000 is more than 20000 + 1024; two of 10 by 10 with a gap of 20 are joined.
      return !box.Within(other).IsEmpty() || box.Around(other).Area() <= box.Area() + other.Area() + hardlyMore;
    };
    for (auto near = boxes.begin(); (near = std::ranges::find_if(boxes, isNear)) != boxes.end(); boxes.erase(near))
      box = box.Around(*near);
    boxes.push_back(box);
    if (boxes.size() <= mostBoxes) return;
    // One box too many: the new one is merged into the box that grows least by it. The result may
    // now touch others, so it goes through Add again. That call ends without another merge, as it
    // starts with one box less than the limit.
    auto growth = [&](auto& other) { return box.Around(other).Area() - other.Area(); };
    boxes.pop_back();
    auto nearest = std::ranges::min_element(boxes, {}, growth);
    box = box.Around(*nearest);
    boxes.erase(nearest);
    Add(box);
  }
  bool IsNearlyAll() const {
    int64_t area = 0;
    for (auto& box : boxes) area += box.Area();
    return area > whole.Area() * 3 / 4;
  }
  std::vector<PixelBox> boxes;

 private:
  static constexpr size_t mostBoxes = 24;
  static constexpr int64_t hardlyMore = 32 * 32;
  PixelBox whole;
};
}

std::vector<PixelBox> DrawList::FindChanges(const DrawList& before, const PixelBox& whole) const {
  auto isSameView = [](auto& a, auto& b) {
    return a.part == b.part && a.view == b.view && a.isCleared == b.isCleared && a.background == b.background;
  };
  // With another view or background, any pixel may differ.
  if (!std::ranges::equal(passes, before.passes, isSameView)) return {whole};

  // What both have in the same order looks the same wherever nothing else lies.
  ChangedArea area(whole);
  // How many meshes to look ahead for a match. It bounds the work when two lists have little in
  // common.
  constexpr int reach = 32;
  for (size_t pass = 0; pass < passes.size(); ++pass) {
    int now = passes[pass].mesh, endNow = EndOfPass(pass), old = before.passes[pass].mesh,
        endOld = before.EndOfPass(pass);
    auto isSame = [&](int a, int b) {
      return a < endNow && b < endOld &&
             IsSame(meshes[static_cast<size_t>(a)], before, before.meshes[static_cast<size_t>(b)]);
    };
    while (now < endNow || old < endOld) {
      if (isSame(now, old)) {
        ++now, ++old;
        continue;
      }
      // The nearest that both go on with; a flame has other tongues than before, and seldom as many.
      int newOnes = reach, oldOnes = reach;
      // Tries the smallest skips first, in either list. If A B C became A X B C, X meets B; one
      // ahead in the new list is B again, so only X counts as changed.
      for (int ahead = 1; ahead < reach && newOnes == reach; ++ahead) {
        for (int less = ahead; less >= 0 && newOnes == reach; --less) {
          if (isSame(now + ahead, old + less))
            newOnes = ahead, oldOnes = less;
          else if (isSame(now + less, old + ahead))
            newOnes = less, oldOnes = ahead;
        }
      }
      // Without a match both counts are still at reach, so up to that many meshes of each list
      // count as changed before the comparison goes on.
      for (newOnes = std::min(newOnes, endNow - now); newOnes > 0; --newOnes) {
        const Mesh& mesh = meshes[static_cast<size_t>(now++)];
        if (!IsClear(mesh)) area.Add(Box(passes[pass], mesh));
      }
      for (oldOnes = std::min(oldOnes, endOld - old); oldOnes > 0; --oldOnes) {
        // What is gone or has moved leaves pixels behind that must be drawn anew, so its old box
        // counts too.
        const Mesh& mesh = before.meshes[static_cast<size_t>(old++)];
        if (!before.IsClear(mesh)) area.Add(before.Box(passes[pass], mesh));
      }
      // Further boxes couldn't save much any more, so the search stops here.
      if (area.IsNearlyAll()) return {whole};
    }
  }
  return area.boxes;
}

uint64_t DrawList::Mark() const {
  uint64_t mark = 14695981039346656037u;
  auto add = [&](const auto* first, size_t count) {
    const char* bytes = reinterpret_cast<const char*>(first);
    // Eight bytes at a time; a shorter rest is filled up with zeros.
    for (size_t left = count * sizeof *first; left > 0;) {
      uint64_t word = 0;
      size_t taken = std::min(left, sizeof word);
      std::memcpy(&word, bytes, taken);
      mark = (mark ^ word) * 1099511628211u;
      mark = (mark ^ mark >> 32) * 1099511628211u;  // or two signs that change could undo each other
      bytes += taken;
      left -= taken;
    }
  };
  // Only the vertices and indices in use: those behind them are left over from earlier pictures
  // and would make equal pictures differ.
  add(vertices.data(), static_cast<size_t>(vertexCount));
  add(indices.data(), static_cast<size_t>(indexCount));
  add(values.data(), values.size());
  for (auto& mesh : meshes) {
    const Style& style = styles[static_cast<size_t>(mesh.style)];
    const int numbers[] = {mesh.vertexCount, mesh.values,    style.shader,     style.blend,
                           style.clip.left,  style.clip.low, style.clip.right, style.clip.high};
    add(numbers, std::size(numbers));
    add(&mesh.state, 1);
    add(&style.maskState, 1);
    add(&style.mask.box, 1);
  }
  for (auto& pass : passes) {
    add(&pass.part, 1);
    add(&pass.view, 1);
    add(&pass.background, 1);
  }
  return mark;
}

}
