/*
 * Collects meshes in draw lists and draws them with OpenGL ES in few calls. After Begin, the
 * wanted clip, look and mask make up a style, which Add ties to a mesh. End draws the list, unless
 * it belongs to the picture opened by BeginPicture: that one waits for EndPicture, which compares
 * it with the last one and draws the boxes that differ. Surfaces have a state that NoteChange
 * renews, and a surface about to change makes a waiting picture that shows it be drawn first.
 */
#include "engine/drawing/painter.h"

#include <GLES3/gl3.h>

#include "engine/drawing/draw_list.h"
#include "engine/drawing/screen.h"
#include "engine/log.h"

namespace Tillory {

// The picture that is only noted so far, and by whom.
static Painter* notingPainter = nullptr;
// Counts up with each BeginPicture, so that marks which Add left on surfaces for an earlier
// picture no longer match.
static uint64_t notedPicture = 0;

// Has to come before the pixels change, or meshes that still wait would be drawn with the new
// ones. All surfaces draw their numbers from one counter that starts at 1, so a state belongs to
// one surface at one time, and 0 is free to mean none. Clearing the mark makes End draw again.
void Surface::NoteChange() const {
  static uint64_t lastState = 0;
  if (notingPainter && pictureShowingIt == notedPicture) notingPainter->DrawNoted();
  state = ++lastState;
  drawnMark = 0;
}

// Brings the surface up to date if it is the picture at hand; for others it does nothing.
void Surface::DrawNoted() const {
  if (notingPainter && notingPainter->IsNoting(*this)) notingPainter->DrawNoted();
}

// Without graphics hardware, several targets are drawn at once, and what has drawn one of them keeps all that it showed
// there, deleted pages too, until as many are drawn at once again. So they take turns.
static void TurnTo(unsigned target) {
  // Asked once, at the first call, so the graphics have to be open by then.
  static const bool isSoftware = [] {
    auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name && std::string_view(name).starts_with("llvmpipe");
  }();
  static unsigned last = 0;
  // Drawing to the same target again doesn't wait; a change of target does.
  if (isSoftware && std::exchange(last, target) != target) glFinish();
  glBindFramebuffer(GL_FRAMEBUFFER, target);
}

Surface::Surface(int width, int height, const Color32* pixels) : width(width), height(height) {
  // OpenGL may give a new texture the name of a deleted one. The new state tells them apart where
  // lists are compared.
  NoteChange();
  // `texture` stays unset then, which the other methods test for: writing does nothing and reading
  // gives clear pixels.
  if (width <= 0 || height <= 0 || !Screen::OpenGraphics()) return;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (pixels) {
    Write(0, 0, width, height, pixels);
  } else {
    TurnTo(NeedTarget());
    // Clearing obeys the scissor, and Draw leaves it switched on with a box of another target. New
    // storage has undefined content, so all of it must be cleared.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
  }
}

Surface::~Surface() {
  // A waiting picture that shows this surface is drawn now, while the texture still exists.
  NoteChange();
  if (!texture || !Screen::HasGraphics()) return;
  if (target) glDeleteFramebuffers(1, &target);
  glDeleteTextures(1, &texture);
}

void Surface::Write(int x, int y, int columns, int rows, const Color32* pixels) {
  if (texture) NoteChange();
  WriteUnseen(x, y, columns, rows, pixels);
}

// Leaves the state as it is, so a picture that shows this surface counts as unchanged and isn't
// drawn anew. That suits places which nothing drawn so far has shown.
void Surface::WriteUnseen(int x, int y, int columns, int rows, const Color32* pixels) {
  if (!texture) return;
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

std::vector<Color32> Surface::Read(int x, int y, int columns, int rows) const {
  std::vector<Color32> pixels(static_cast<size_t>(columns) * rows, Color32(0, 0, 0, 0));
  if (!texture) return pixels;
  // Otherwise the pixels would lack what has been noted but not drawn.
  DrawNoted();
  glBindFramebuffer(GL_FRAMEBUFFER, NeedTarget());
  glReadPixels(x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

// Makes the framebuffer at the first need and keeps it. It is left bound only when it is new, so
// callers bind what they get.
unsigned Surface::NeedTarget() const {
  if (!target && texture) {
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  return target;
}

// Colour and alpha are rounded to the nearest: 0.5 at alpha 0.5 gives 0.5 * 127.5 = 63.75, so 64,
// and the alpha becomes 128.
Color32 Premultiplied(const Color& color) {
  float alpha = Clamp01(color.a), full = alpha * 255;
  auto channel = [&](float value) { return static_cast<uint8_t>(Clamp01(value) * full + 0.5f); };
  return {channel(color.r), channel(color.g), channel(color.b), static_cast<uint8_t>(full + 0.5f)};
}

// The way back, rounded: 64 at alpha 128 is (64 * 255 + 64) / 128 = 128. A colour above its alpha,
// as added light leaves it, is held at 255. Alpha 0 would divide by zero and has no colour to
// find.
Color32 Straight(Color32 mixed) {
  if (mixed.a == 0) return {0, 0, 0, 0};
  auto channel = [&](int value) { return static_cast<uint8_t>(std::min((value * 255 + mixed.a / 2) / mixed.a, 255)); };
  return {channel(mixed.r), channel(mixed.g), channel(mixed.b), mixed.a};
}

// With more meshes than this, finding which can be drawn together takes longer than it saves.
static constexpr size_t mostMeshesToSort = 1024;

namespace {
// One for each kind of look, with and without a mask; made when it is first used.
struct ShaderProgram {
  unsigned id = 0;
  int view, mask, maskPlace, maskSize;
};
}

// Whatever changes `wanted`, `wantedValues` or `list` has to set `style` or `values` back to -1
// before the next Add, or new meshes would get the old style, or a place that counts in another
// list.
struct Painter::Graphics {
  ShaderProgram programs[Look::Count][2];
  unsigned vertexArray = 0, buffers[3] = {};
  std::unique_ptr<Surface> white;

  // What is added goes to the end of this list, in this style.
  DrawList* list = &direct;
  DrawList::Style wanted;
  DrawList::Values wantedValues;
  int style = -1, values = -1;  // their places in the list, once they are there

  DrawList direct;         // is drawn when its view ends
  DrawList noted, before;  // of the picture at hand, and of the last one
  const Surface* picture = nullptr;
  uint64_t knownState = 0;  // in which the last one has left its surface
  int drawnMeshes = 0;      // of the one at hand, if it could not wait
  size_t drawnPasses = 0;
  Patch patch;

  // While meshes are drawn.
  std::vector<int> chosen;
  std::vector<uint16_t> indices;

  void UploadBatch(const DrawList& list, int batch);
  void SortChosen(const DrawList& list);
  void Use(const DrawList::Style& style, const Matrix2D& view);
};

// The three values come with each vertex and not as uniforms, so meshes with different values can
// share a call. They are passed on flat, since all vertices of a mesh have the same.
static const char* const vertexShader = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec4 first;
layout(location = 4) in vec4 second;
layout(location = 5) in vec4 third;
uniform vec2 view[3];
out vec2 seen;
out vec4 color;
flat out vec4 values[3];
void main() {
  values = vec4[](first, second, third);
  seen = place;
  color = tint;
  gl_Position = vec4(view[0] * position.x + view[1] * position.y + view[2], 0.0, 1.0);
}
)";

static const char* const pixelShaderBegin = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
flat in highp vec4 values[3];
in highp vec2 seen;
in vec4 color;
out vec4 result;
)";

// Each finds the colour of a pixel, multiplied by its alpha.
static const char* const lookShaders[Look::Count] = {
    "vec4 Look() { return texture(picture, seen) * color; }\n",

    // values[0]: a paint laid over the picture, as thick as its alpha.
    R"(vec4 Look() {
  vec4 seenColor = texture(picture, seen) * color;
  return vec4(mix(seenColor.rgb, values[0].rgb * seenColor.a, values[0].a), seenColor.a);
}
)",
    // values[0].x: at 0 all is there, at 1 nothing; what is thinnest goes first.
    R"(vec4 Look() {
  vec4 pixel = texture(picture, seen);
  float width = 0.04;
  return pixel * color * clamp((pixel.a - values[0].x * (1.0 + width)) / width + 1.0, 0.0, 1.0);
}
)",
    // values[0]: the sprite's rectangle on the surface. values[1]: sine and cosine of the container's angle, the level
    // from 0 to 1, and how round the surface is. values[2].xy: size in units.
    R"(vec4 Look() {
  highp vec2 size = values[2].xy;
  highp vec2 place = ((seen - values[0].xy) / (values[0].zw - values[0].xy) - 0.5) * size;
  highp vec2 up = values[1].xy, aside = vec2(up.y, -up.x);
  highp float high = dot(abs(up), size) * 0.5, wide = dot(abs(aside), size) * 0.5;
  highp float level = mix(-high, high, values[1].z), pixels = fwidth(place.x) + fwidth(place.y);
  // One looks a little down on it: the surface is a flat oval, brighter than what is below.
  highp float across = dot(place, aside) / wide;
  highp float bend = values[1].w * wide * sqrt(max(1.0 - across * across, 0.0));
  highp float below = level - dot(place, up);
  float body = clamp((below + bend) / pixels + 0.5, 0.0, 1.0);
  float surface = clamp((bend - below) / pixels + 0.5, 0.0, 1.0);
  vec4 liquid = texture(picture, seen) * color;
  liquid.rgb = mix(liquid.rgb, vec3(liquid.a), 0.4 * surface);
  return liquid * (values[1].z <= 0.0 ? 0.0 : body);
}
)",
    "vec4 Look() { return texture(picture, seen).a * color; }\n",
};

// The first is for drawing without a mask, the second with one. The place is held half a pixel
// inside the mask, from 0.5 to 63.5 for one 64 wide, so that filtering doesn't mix in what lies
// beside it on its surface. The three channels of the mask are multiplied into one coverage.
static const char* const pixelShaderEnds[] = {"void main() { result = Look(); }\n",
                                              R"(uniform sampler2D mask;
uniform highp vec4 maskPlace;
uniform highp vec2 maskSize;
void main() {
  highp vec2 place = clamp(gl_FragCoord.xy - maskPlace.xy, vec2(0.5), maskSize - 0.5);
  vec3 shown = texture(mask, place * maskPlace.zw).rgb;
  result = Look() * shown.r * shown.g * shown.b;
}
)"};

static ShaderProgram BuildShaders(const char* look, const char* end) {
  ShaderProgram program{glCreateProgram()};
  const char* pixelShader[] = {pixelShaderBegin, look, end};
  for (auto kind : {GL_VERTEX_SHADER, GL_FRAGMENT_SHADER}) {
    unsigned shader = glCreateShader(kind);
    if (kind == GL_VERTEX_SHADER)
      glShaderSource(shader, 1, &vertexShader, nullptr);
    else
      glShaderSource(shader, 3, pixelShader, nullptr);
    glCompileShader(shader);
    glAttachShader(program.id, shader);
    // It is attached, so OpenGL keeps it until the program itself is deleted.
    glDeleteShader(shader);
  }
  glLinkProgram(program.id);
  int works = 0;
  glGetProgramiv(program.id, GL_LINK_STATUS, &works);
  // The program keeps its number even then, so Use doesn't build it again and the error is logged
  // once.
  if (!works) {
    char reason[1000] = "";
    glGetProgramInfoLog(program.id, sizeof reason, nullptr, reason);
    LogError("The graphics refuse a shader: ", reason);
  }
  program.view = glGetUniformLocation(program.id, "view");
  // This and the next two are -1 in a program without a mask; Use sets them only when there is
  // one.
  program.mask = glGetUniformLocation(program.id, "mask");
  program.maskPlace = glGetUniformLocation(program.id, "maskPlace");
  program.maskSize = glGetUniformLocation(program.id, "maskSize");
  return program;
}

namespace {
struct SortedMesh {
  int mesh;
  Vector2 low, high;
  // Shared edges count as touching, so meshes that merely meet keep their order.
  bool Touches(const SortedMesh& other) const {
    return low.x <= other.high.x && other.low.x <= high.x && low.y <= other.high.y && other.low.y <= high.y;
  }
  bool TouchesAny(const std::vector<SortedMesh>& others) const {
    return std::ranges::any_of(others, [this](auto& other) { return Touches(other); });
  }
};
}

// A mesh is drawn along with others of its page and style, if it touches nothing that comes between. The picture is the
// same, and toys, people and furniture that take turns across a room need few calls.
void Painter::Graphics::SortChosen(const DrawList& list) {
  auto isLike = [&](const SortedMesh& a, const SortedMesh& b) {
    return list.meshes[static_cast<size_t>(a.mesh)].IsLike(list.meshes[static_cast<size_t>(b.mesh)]);
  };
  // First each goes as far to the beginning as it can,
  std::vector<std::vector<SortedMesh>> calls;
  for (int i : chosen) {
    Rect extent = list.Extent(list.meshes[static_cast<size_t>(i)]);
    SortedMesh mesh{i, extent.Min(), extent.Max()};
    std::vector<SortedMesh>* earliest = nullptr;
    // Walks back from the last call. A mesh may join a like call that it touches, since it is
    // drawn after what is in there, but it must not pass one that it touches. With A, B, A, the
    // second A joins the first unless it touches B.
    for (auto call = calls.rbegin(); call != calls.rend(); ++call) {
      if (isLike(call->front(), mesh)) earliest = &*call;
      if (mesh.TouchesAny(*call)) break;
    }
    (earliest ? *earliest : calls.emplace_back()).push_back(mesh);
  }
  // then as far to the end, which leaves some calls without any.
  for (auto call = calls.rbegin(); call != calls.rend(); ++call) {
    // Goes from the back, so that erasing one leaves the places still to come as they are.
    for (size_t i = call->size(); i-- > 0;) {
      const SortedMesh mesh = (*call)[i];
      std::vector<SortedMesh>* latest = nullptr;
      // It can't leave when a later one of its own call touches it: that one would then be drawn
      // beneath it.
      if (std::any_of(call->begin() + static_cast<ptrdiff_t>(i) + 1, call->end(),
                      [&](auto& other) { return mesh.Touches(other); }))
        continue;
      // The base of a reverse iterator is the element behind it, so this starts with the call that
      // follows. Calls that have been emptied are passed over.
      for (auto next = call.base(); next != calls.end(); ++next) {
        if (!next->empty() && isLike(next->front(), mesh)) latest = &*next;
        if (mesh.TouchesAny(*next)) break;
      }
      if (!latest) continue;
      latest->push_back(mesh);
      call->erase(call->begin() + static_cast<ptrdiff_t>(i));
    }
  }
  chosen.clear();
  for (auto& call : calls) {
    // Those that moved here were appended, whatever their number. In the order of the list, the
    // ones that overlap lie on one another as they were added.
    std::ranges::sort(call, {}, &SortedMesh::mesh);
    for (auto& mesh : call) chosen.push_back(mesh.mesh);
  }
}

// For the other looks Add stores no values and Use switches their vertex attributes off.
static bool HasValues(Look::Shader shader) { return shader != Look::Plain && shader != Look::Coverage; }

// Ready for what is drawn in this style.
void Painter::Graphics::Use(const DrawList::Style& style, const Matrix2D& view) {
  const MaskCover& mask = style.mask;
  ShaderProgram& program = programs[style.shader][mask.surface != nullptr];
  if (!program.id) program = BuildShaders(lookShaders[style.shader], pixelShaderEnds[mask.surface != nullptr]);
  glUseProgram(program.id);
  float columns[] = {view.right.x, view.right.y, view.up.x, view.up.y, view.origin.x, view.origin.y};
  glUniform2fv(program.view, 3, columns);
  // Belongs to the vertex array that Draw has bound. Where they are off, it doesn't matter that
  // UploadBatch may have left the buffer of values old or too short.
  for (int i = 3; i < 6; ++i) HasValues(style.shader) ? glEnableVertexAttribArray(i) : glDisableVertexAttribArray(i);
  // Colours are multiplied by their alpha already, so they go in whole. Hide adds nothing and
  // leaves what is there times one minus the source colour: at 1 it is gone, at 0.5 half remains.
  glBlendFunc(style.blend == Look::Hide ? GL_ZERO : GL_ONE,
              style.blend == Look::Over ? GL_ONE_MINUS_SRC_ALPHA : GL_ONE_MINUS_SRC_COLOR);
  if (mask.surface) {
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, mask.surface->texture);
    // The pictures of meshes are bound without naming a unit, so unit 0 has to be active again.
    glActiveTexture(GL_TEXTURE0);
    glUniform1i(program.mask, 1);
    glUniform4f(program.maskPlace, mask.box.x, mask.box.y, 1 / static_cast<float>(mask.surface->Width()),
                1 / static_cast<float>(mask.surface->Height()));
    glUniform2f(program.maskSize, mask.box.width, mask.box.height);
  }
}

Painter::Painter() : graphics(std::make_unique<Graphics>()) {
  Graphics& g = *graphics;
  // Without graphics there is no vertex array, and Draw returns at once; meshes can still be
  // added.
  if (!Screen::OpenGraphics()) return;
  glGenVertexArrays(1, &g.vertexArray);
  glBindVertexArray(g.vertexArray);
  glGenBuffers(3, g.buffers);
  glBindBuffer(GL_ARRAY_BUFFER, g.buffers[0]);
  // The vertex array remembers this binding, so DrawChosen can fill the index buffer without
  // binding it again.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, g.buffers[1]);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, position)));
  // Stored as whole numbers and stretched to a range from 0 to 1: 65535 is 1.
  glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, true, sizeof(Vertex), at(offsetof(Vertex, u)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, color)));
  for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
  // A pointer refers to the buffer that is bound when it is set, so the values have to be bound
  // before theirs.
  glBindBuffer(GL_ARRAY_BUFFER, g.buffers[2]);
  for (int i = 0; i < 3; ++i)
    glVertexAttribPointer(3 + i, 4, GL_FLOAT, false, sizeof(DrawList::Values), at(i * sizeof(Vector4)));
}

Painter& Painter::Shared() {
  static auto* painter = std::make_unique<Painter>().release();  // the graphics are gone before the program is
  return *painter;
}

Painter::~Painter() {
  if (!graphics->vertexArray || !Screen::HasGraphics()) return;
  for (auto& look : graphics->programs) {
    for (auto& program : look) glDeleteProgram(program.id);
  }
  glDeleteVertexArrays(1, &graphics->vertexArray);
  glDeleteBuffers(3, graphics->buffers);
}

static PixelBox Whole(const Surface& surface) { return {0, 0, surface.Width(), surface.Height()}; }

// ---- What is to be drawn

void Painter::Begin(const Surface& target, const Rect& part, const Matrix2D& view) {
  Graphics& g = *graphics;
  this->target = &target;
  this->part = part;
  this->view = view;
  // The view maps to a range from -1 to 1, so half the part is the scale. With 10 units over 1080
  // pixels, up is 0.2 long, and a unit has 0.2 * 540 = 108 pixels.
  pixelsPerUnit = (view.up * Vector2{part.width / 2, part.height / 2}).Length();
  // Drawing into the picture at hand is noted; anything else, such as a mask it needs, goes to the
  // direct list and is drawn by End.
  g.list = &target == g.picture ? &g.noted : &g.direct;
  g.values = -1;
  g.list->passes.push_back({part, view, false, {}, static_cast<int>(g.list->meshes.size())});
  // Opens the whole part and also forgets the place of the style, which may count in the other
  // list.
  Clip(nullptr);
}

void Painter::Clear(const Color& color) {
  DrawList& list = *graphics->list;
  // A pass is cleared before its meshes are drawn, so when it has some already, a new one is
  // begun. That also sets the clip back to the whole part.
  if (list.passes.back().mesh < static_cast<int>(list.meshes.size())) Begin(*target, part, view);
  list.passes.back().isCleared = true;
  list.passes.back().background = Premultiplied(color);
}

void Painter::Clip(const Rect* box) {
  Vector2 half{part.width / 2, part.height / 2};
  // From the view's range of -1 to 1 to pixels: in a part 800 wide that begins at 0, -0.5 lands at
  // 400 - 200 = 200.
  auto pixel = [&](Vector2 place) { return part.Min() + half + view.Point(place) * half; };
  Vector2 from = box ? pixel(box->Min()) : part.Min(), to = box ? pixel(box->Max()) : part.Max();
  auto whole = [](float value, float low, float high) {
    return static_cast<int>(std::lround(Clamp(value, low, high)));
  };
  // A view that mirrors swaps the corners, hence the smaller and the larger of both. Edges are
  // held within the part and rounded to whole pixels.
  graphics->wanted.clip = {
      whole(std::min(from.x, to.x), part.x, part.Max().x), whole(std::min(from.y, to.y), part.y, part.Max().y),
      whole(std::max(from.x, to.x), part.x, part.Max().x), whole(std::max(from.y, to.y), part.y, part.Max().y)};
  graphics->style = -1;
}

void Painter::SetLook(const Look& look) {
  graphics->wanted.shader = look.shader;
  graphics->wanted.blend = look.blend;
  graphics->wantedValues = std::to_array(look.values);
  // The style includes the shader and the blending, so both places have to be found anew.
  graphics->style = graphics->values = -1;
}

void Painter::SetMask(const MaskCover& mask) {
  graphics->wanted.mask = mask;
  // With the state in the style, a mask that has been redrawn on the same surface makes a
  // different style, and pictures that use it show up as changed.
  graphics->wanted.maskState = mask.surface ? mask.surface->state : 0;
  const Rect& shown = mask.isWindow ? mask.box : part;
  // Replaces what Clip has set, so a narrower clip has to be set after the mask.
  graphics->wanted.clip = {static_cast<int>(shown.x), static_cast<int>(shown.y), static_cast<int>(shown.Max().x),
                           static_cast<int>(shown.Max().y)};
  graphics->style = -1;
}

Painter::Mesh Painter::Add(const Surface& surface, int vertexCount, int indexCount) {
  Graphics& g = *graphics;
  DrawList& list = *g.list;
  if (g.style < 0) {
    // An equal style is reused even if others came between, which lets meshes far apart in the
    // list be drawn together.
    g.style = static_cast<int>(std::ranges::find(list.styles, g.wanted) - list.styles.begin());
    if (g.style == std::ssize(list.styles)) list.styles.push_back(g.wanted);
  }
  if (g.values < 0 && HasValues(g.wanted.shader)) {
    // Values aren't searched for: one entry serves what is added until the look changes or a new
    // view begins.
    g.values = static_cast<int>(list.values.size());
    list.values.push_back(g.wantedValues);
  }
  // Holds for the direct list too while a picture is open. By this mark NoteChange knows that the
  // surface must not change before the picture is drawn.
  if (g.picture) {
    surface.pictureShowingIt = notedPicture;
    if (g.wanted.mask.surface) g.wanted.mask.surface->pictureShowingIt = notedPicture;
  }
  return list.Add({.vertexCount = vertexCount,
                   .indexCount = indexCount,
                   .style = g.style,
                   .values = g.values,
                   .texture = surface.texture,
                   .state = surface.state});
}

void Painter::End() {
  Graphics& g = *graphics;
  // Look, mask and clip don't carry over to the next view.
  SetLook({});
  SetMask({});
  if (g.list != &g.direct) return;
  // What was cleared first looks as it does already if the same was drawn there the last time.
  const bool isWhole = g.direct.passes.size() == 1 && g.direct.passes[0].isCleared;
  // A single cleared pass doesn't depend on what was there before, so an equal mark means equal
  // pixels. Other lists build on the old content and are drawn each time.
  const uint64_t mark = isWhole ? g.direct.Mark() : 0;
  if (!isWhole || mark != target->drawnMark) {
    target->NoteChange();
    Draw(*target, g.direct, {Whole(*target)});
    // After NoteChange, which sets the mark to 0. Any later change to the surface does the same
    // and so forces a new drawing.
    target->drawnMark = mark;
  } else if (provesPictures) {
    Prove(*target, g.direct);
  }
  g.direct.Clear();
}

void Painter::AddQuad(const Surface& surface, const Vertex (&corners)[4]) {
  Mesh mesh = Add(surface, 4, 6);
  std::copy(corners, corners + 4, mesh.vertices);
  constexpr uint16_t order[] = {0, 1, 2, 0, 2, 3};
  // Indices count from the beginning of the batch: with `first` at 8 they are 8, 9, 10 and 8, 10,
  // 11. The corners have to go round the quad, since both triangles share the line from the first
  // to the third.
  for (int i = 0; i < 6; ++i) mesh.indices[i] = mesh.first + order[i];
}

const Surface& Painter::White() {
  Color32 white;
  if (!graphics->white) graphics->white = std::make_unique<Surface>(1, 1, &white);
  return *graphics->white;
}

// ---- Drawing it

void Painter::Graphics::UploadBatch(const DrawList& list, int batch) {
  const int begin = list.batches[static_cast<size_t>(batch)].vertex, end = list.EndOfBatch(static_cast<size_t>(batch));
  // For each vertex up to the last one that has any: so a row of glasses is one call, however full.
  std::vector<DrawList::Values> values;
  for (auto& mesh : list.meshes) {
    if (mesh.batch != batch || mesh.values < 0) continue;
    // Fills up to this mesh for those before it that have no values, then repeats its own for each
    // of its vertices. A quad without and a quad with values make 4 + 4 entries. Meshes have to
    // come in the order of their vertices, or this would cut off what is there.
    values.resize(static_cast<size_t>(mesh.vertex - begin));
    values.resize(values.size() + static_cast<size_t>(mesh.vertexCount), list.values[static_cast<size_t>(mesh.values)]);
  }
  if (!values.empty()) {
    glBindBuffer(GL_ARRAY_BUFFER, buffers[2]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<ptrdiff_t>(values.size() * sizeof values[0]), values.data(),
                 GL_STREAM_DRAW);
  }
  glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
  glBufferData(GL_ARRAY_BUFFER, static_cast<ptrdiff_t>(static_cast<size_t>(end - begin) * sizeof(Vertex)),
               &list.vertices[static_cast<size_t>(begin)], GL_STREAM_DRAW);
}

static void SetScissor(const PixelBox& box) {
  glScissor(box.left, box.low, std::max(box.right - box.left, 0), std::max(box.high - box.low, 0));
}

// What a list has from a mesh and a pass on, within boxes that don't overlap.
void Painter::Draw(const Surface& target, const DrawList& list, const std::vector<PixelBox>& boxes, int firstMesh,
                   size_t firstPass) {
  Graphics& g = *graphics;
  if (!g.vertexArray) return;
  // A box that covers the target spares the test of each mesh against it.
  const bool isWhole = boxes.size() == 1 && boxes[0] == Whole(target);
  TurnTo(target.NeedTarget());
  glEnable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  glBindVertexArray(g.vertexArray);
  // The batch whose vertices are in the buffer. It stays there for further boxes and passes, so it
  // is sent again only after another one.
  int uploaded = -1;
  for (size_t number = 0; number < list.passes.size(); ++number) {
    const DrawList::Pass& pass = list.passes[number];
    // An earlier pass has been cleared before. Its later meshes are still to be drawn, but
    // clearing again would wipe out the earlier ones.
    const bool isCleared = pass.isCleared && number >= firstPass;
    const int begin = std::max(pass.mesh, firstMesh), end = list.EndOfPass(number);
    if (begin >= end && !isCleared) continue;
    glViewport(static_cast<int>(pass.part.x), static_cast<int>(pass.part.y), static_cast<int>(pass.part.width),
               static_cast<int>(pass.part.height));
    for (const PixelBox& box : boxes) {
      const PixelBox shown = box.Within(pass.Box());
      if (shown.IsEmpty()) continue;
      // Has to come before the clearing, which then stays within this box.
      SetScissor(shown);
      if (isCleared) {
        Color32 color = pass.background;
        glClearColor(color.r / 255.f, color.g / 255.f, color.b / 255.f, color.a / 255.f);
        glClear(GL_COLOR_BUFFER_BIT);
      }
      for (int next = begin; next < end;) {
        // Indices count within a batch and vertices are sent by the batch, so a call can't reach
        // across two.
        const int batch = list.meshes[static_cast<size_t>(next)].batch;
        g.chosen.clear();
        for (; next < end && list.meshes[static_cast<size_t>(next)].batch == batch; ++next) {
          if (isWhole || !list.Box(pass, list.meshes[static_cast<size_t>(next)]).Within(shown).IsEmpty())
            g.chosen.push_back(next);
        }
        if (g.chosen.empty()) continue;
        if (std::exchange(uploaded, batch) != batch) g.UploadBatch(list, batch);
        DrawChosen(list, number, shown);
      }
    }
  }
}

void Painter::DrawChosen(const DrawList& list, size_t number, const PixelBox& shown) {
  const DrawList::Pass& pass = list.passes[number];
  Graphics& g = *graphics;
  auto mesh = [&](int place) -> const DrawList::Mesh& { return list.meshes[static_cast<size_t>(place)]; };
  auto isLikeFirst = [&](int place) { return mesh(place).IsLike(mesh(g.chosen[0])); };
  // Sorting pays only if there are different kinds to bring together.
  if (g.chosen.size() < mostMeshesToSort && !std::ranges::all_of(g.chosen, isLikeFirst)) g.SortChosen(list);
  g.indices.clear();
  for (int place : g.chosen) {
    auto begin = list.indices.begin() + mesh(place).index;
    g.indices.insert(g.indices.end(), begin, begin + mesh(place).indexCount);
  }
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<ptrdiff_t>(g.indices.size() * sizeof(uint16_t)), g.indices.data(),
               GL_STREAM_DRAW);
  size_t begin = 0, end = 0;
  // Starts unset in each round, because the view and the box may differ from the last one.
  int style = -1;
  for (size_t i = 0; i < g.chosen.size(); ++i) {
    const DrawList::Mesh& last = mesh(g.chosen[i]);
    end += static_cast<size_t>(last.indexCount);
    // Waits until the next mesh is of another kind, then draws the run in one call. With 6 indices
    // each, A, A, B are drawn as 0 to 12 and 12 to 18.
    if (i + 1 < g.chosen.size() && mesh(g.chosen[i + 1]).IsLike(last)) continue;
    if (std::exchange(style, last.style) != last.style) {
      const DrawList::Style& used = list.styles[static_cast<size_t>(style)];
      g.Use(used, pass.view);
      // Narrows the box by the style's own clip, so it has to follow each change of style.
      SetScissor(shown.Within(used.clip));
    }
    glBindTexture(GL_TEXTURE_2D, last.texture);
    glDrawElements(GL_TRIANGLES, static_cast<int>(end - begin), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(begin * sizeof(uint16_t)));
    if (onDrawCall) {
      const DrawList::Batch& batch = list.batches[static_cast<size_t>(last.batch)];
      const PixelBox clip = shown.Within(list.styles[static_cast<size_t>(last.style)].clip);
      // The vertices and indices point into the list and a buffer that is used again, so they are
      // good during this call only.
      onDrawCall({&list.vertices[static_cast<size_t>(batch.vertex)],
                  {&g.indices[begin], end - begin},
                  pass.view,
                  pass.part,
                  {static_cast<float>(clip.left), static_cast<float>(clip.low),
                   static_cast<float>(std::max(clip.right - clip.left, 0)),
                   static_cast<float>(std::max(clip.high - clip.low, 0))}});
    }
    begin = end;
  }
}

// ---- A picture that is kept

void Painter::BeginPicture(const Surface& target) {
  Graphics& g = *graphics;
  g.noted.Clear();
  // From now on a Begin with this surface is noted. The pointer is kept until EndPicture, so the
  // surface has to live that long.
  g.picture = &target;
  g.drawnMeshes = 0;
  g.drawnPasses = 0;
  notingPainter = this;
  ++notedPicture;
}

bool Painter::IsNoting(const Surface& target) const { return graphics->picture == &target; }

// Draws what has been noted since the last time, either at the end or early, when a surface in it
// is about to change or the picture is read.
void Painter::DrawNoted() {
  Graphics& g = *graphics;
  const Surface& picture = *g.picture;
  const int meshes = static_cast<int>(g.noted.meshes.size());
  if (g.drawnPasses == g.noted.passes.size() && g.drawnMeshes == meshes) return;
  picture.NoteChange();
  // The exchanges hand over where to go on and store how far it is now: after 10 of 14 meshes, it
  // draws from the one at place 10.
  Draw(picture, g.noted, {Whole(picture)}, std::exchange(g.drawnMeshes, meshes),
       std::exchange(g.drawnPasses, g.noted.passes.size()));
}

void Painter::EndPicture() {
  Graphics& g = *graphics;
  const Surface& picture = *g.picture;
  // Once a part had to be drawn early, the old picture is partly painted over, and comparing would
  // no longer tell what the surface shows.
  const bool isPatched = g.drawnPasses == 0;
  if (!isPatched) DrawNoted();  // the rest
  // Must come before the calls to NoteChange and Prove below, which would otherwise draw the noted
  // list once more.
  notingPainter = nullptr;
  if (isPatched) {
    std::vector<PixelBox> boxes{Whole(picture)};
    // The surface still shows the last picture only if its state is the one left then. After any
    // other change, or for another surface, the whole is drawn.
    if (picture.state == g.knownState) boxes = g.noted.FindChanges(g.before, boxes[0]);
    if (!boxes.empty()) {
      const uint64_t before = picture.state;
      picture.NoteChange();
      Draw(picture, g.noted, boxes);
      // Whoever holds a copy from the state before needs just these boxes to reach the state
      // after. When nothing differs, state and patch stay as they are.
      g.patch = {before, picture.state, std::move(boxes)};
    }
    if (provesPictures) Prove(picture, g.noted);
  }
  g.knownState = picture.state;
  // This list is what the next picture is compared with. The older one is emptied by the next
  // BeginPicture.
  std::swap(g.noted, g.before);
  g.list = &g.direct;
  g.picture = nullptr;
}

const Painter::Patch& Painter::LastPatch() const { return graphics->patch; }

// No surface has the state 0, so the next picture is drawn as a whole.
void Painter::ForgetPicture() { graphics->knownState = 0; }

// Draws the whole list on a surface of its own and compares the pixels within the first pass, to
// find out whether patching or skipping has left something wrong.
void Painter::Prove(const Surface& target, const DrawList& list) {
  const Surface whole(target.Width(), target.Height());
  Draw(whole, list, {Whole(whole)});
  PixelBox box = list.passes[0].Box();
  int width = box.right - box.left, height = box.high - box.low;
  auto seen = target.Read(box.left, box.low, width, height), meant = whole.Read(box.left, box.low, width, height);
  auto first = std::ranges::mismatch(seen, meant).in1 - seen.begin();
  if (first == std::ssize(seen)) return;
  // The place in the row of pixels gives column and row: 25 at a width of 10 is column 5 of row 2.
  LogError("A picture that was patched is wrong at ", box.left + first % width, ", ", box.low + first / width);
}

}
