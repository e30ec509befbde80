#include "engine/drawing/painter.h"

#include <GLES3/gl3.h>

#include <array>

#include "engine/drawing/screen.h"
#include "engine/log.h"

namespace Tillory {

Surface::Surface(int width, int height, const Color32* pixels) : width(width), height(height) {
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
    glBindFramebuffer(GL_FRAMEBUFFER, NeedTarget());
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
  }
}

Surface::~Surface() {
  if (!texture || !Screen::HasGraphics()) return;
  if (target) glDeleteFramebuffers(1, &target);
  glDeleteTextures(1, &texture);
}

void Surface::Write(int x, int y, int columns, int rows, const Color32* pixels) {
  if (!texture) return;
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

std::vector<Color32> Surface::Read(int x, int y, int columns, int rows) const {
  std::vector<Color32> pixels(static_cast<size_t>(columns) * rows, Color32(0, 0, 0, 0));
  if (!texture) return pixels;
  glBindFramebuffer(GL_FRAMEBUFFER, NeedTarget());
  glReadPixels(x, y, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

unsigned Surface::NeedTarget() const {
  if (!target && texture) {
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  }
  return target;
}

Color32 Premultiplied(const Color& color) {
  float alpha = Clamp01(color.a), full = alpha * 255;
  auto channel = [&](float value) { return static_cast<uint8_t>(Clamp01(value) * full + 0.5f); };
  return {channel(color.r), channel(color.g), channel(color.b), static_cast<uint8_t>(full + 0.5f)};
}

Color32 Straight(Color32 mixed) {
  if (mixed.a == 0) return {0, 0, 0, 0};
  auto channel = [&](int value) { return static_cast<uint8_t>(std::min((value * 255 + mixed.a / 2) / mixed.a, 255)); };
  return {channel(mixed.r), channel(mixed.g), channel(mixed.b), mixed.a};
}

static constexpr int largestBatch = 65536;  // what indices of 16 bits reach
// From here on the graphics may begin while the rest is still being prepared.
static constexpr int fullBatch = 32768;
// With more meshes than this, finding which can be drawn together takes longer than it saves.
static constexpr size_t mostMeshesToSort = 1024;

namespace {
struct Style {
  Look::Shader shader = Look::Plain;
  MaskCover mask;
  bool operator==(const Style&) const = default;
};

// One for each kind of look, with and without a mask; made when it is first used.
struct ShaderProgram {
  unsigned id = 0;
  int view, mask, maskPlace, maskSize;
};
}

struct Painter::Graphics {
  struct Run {
    unsigned texture;
    int end;  // the last index and one
    int style;
    bool IsLike(const Run& other) const { return texture == other.texture && style == other.style; }
  };
  ShaderProgram programs[Look::Count][2];
  unsigned vertexArray = 0, buffers[3] = {};
  std::vector<Vertex> vertices{largestBatch};
  // Of the look, for each vertex up to the last one that has any: so a row of glasses is one call, however full.
  std::vector<std::array<Vector4, 3>> values;
  std::array<Vector4, 3> wantedValues;
  std::vector<uint16_t> indices;
  int vertexCount = 0, indexCount = 0;
  std::vector<Run> runs;         // at first one for each mesh, then one for each draw call
  std::vector<Style> styles{1};  // the first one is plain
  Style wanted;
  int style = 0;
  std::unique_ptr<Surface> white;

  void JoinRuns();
  void Use(const Style& style, const Matrix2D& view);
};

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
    glDeleteShader(shader);
  }
  glLinkProgram(program.id);
  int works = 0;
  glGetProgramiv(program.id, GL_LINK_STATUS, &works);
  if (!works) {
    char reason[1000] = "";
    glGetProgramInfoLog(program.id, sizeof reason, nullptr, reason);
    LogError("The graphics refuse a shader: ", reason);
  }
  program.view = glGetUniformLocation(program.id, "view");
  program.mask = glGetUniformLocation(program.id, "mask");
  program.maskPlace = glGetUniformLocation(program.id, "maskPlace");
  program.maskSize = glGetUniformLocation(program.id, "maskSize");
  return program;
}

// A mesh is drawn along with earlier ones of its page and style, if it touches nothing that comes between. The picture
// is the same, and toys, people and furniture that take turns across a room need few calls.
void Painter::Graphics::JoinRuns() {
  struct Piece {
    int begin, end;
    Vector2 low, high;
    bool Touches(const Piece& other) const {
      return low.x <= other.high.x && other.low.x <= high.x && low.y <= other.high.y && other.low.y <= high.y;
    }
  };
  struct Call {
    Run run;
    std::vector<Piece> pieces;
  };
  std::vector<Call> calls;
  int begin = 0;
  for (const Run& run : runs) {
    Piece piece{std::exchange(begin, run.end), run.end, {INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
    for (int i = piece.begin; i < piece.end; ++i) {
      Vector2 corner = vertices[indices[i]].position;
      piece.low = {std::min(piece.low.x, corner.x), std::min(piece.low.y, corner.y)};
      piece.high = {std::max(piece.high.x, corner.x), std::max(piece.high.y, corner.y)};
    }
    Call* earliest = nullptr;
    for (auto call = calls.rbegin(); call != calls.rend(); ++call) {
      if (call->run.IsLike(run)) earliest = &*call;
      if (std::ranges::any_of(call->pieces, [&](auto& other) { return piece.Touches(other); })) break;
    }
    (earliest ? *earliest : calls.emplace_back(Call{run})).pieces.push_back(piece);
  }

  const std::vector<uint16_t> asAdded(indices.begin(), indices.begin() + indexCount);
  auto next = indices.begin();
  runs.clear();
  for (auto& [run, pieces] : calls) {
    for (auto& piece : pieces) next = std::copy(asAdded.begin() + piece.begin, asAdded.begin() + piece.end, next);
    runs.push_back({run.texture, static_cast<int>(next - indices.begin()), run.style});
  }
}

static bool HasValues(Look::Shader shader) { return shader != Look::Plain && shader != Look::Coverage; }

// Ready for what is drawn in this style.
void Painter::Graphics::Use(const Style& style, const Matrix2D& view) {
  const MaskCover& mask = style.mask;
  ShaderProgram& program = programs[style.shader][mask.surface != nullptr];
  if (!program.id) program = BuildShaders(lookShaders[style.shader], pixelShaderEnds[mask.surface != nullptr]);
  glUseProgram(program.id);
  float columns[] = {view.right.x, view.right.y, view.up.x, view.up.y, view.origin.x, view.origin.y};
  glUniform2fv(program.view, 3, columns);
  for (int i = 3; i < 6; ++i) HasValues(style.shader) ? glEnableVertexAttribArray(i) : glDisableVertexAttribArray(i);
  if (mask.surface) {
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, mask.surface->texture);
    glActiveTexture(GL_TEXTURE0);
    glUniform1i(program.mask, 1);
    glUniform4f(program.maskPlace, mask.box.x, mask.box.y, 1 / static_cast<float>(mask.surface->Width()),
                1 / static_cast<float>(mask.surface->Height()));
    glUniform2f(program.maskSize, mask.box.width, mask.box.height);
  }
}

Painter::Painter() : graphics(std::make_unique<Graphics>()) {
  Graphics& g = *graphics;
  g.indices.resize(largestBatch * 3);
  if (!Screen::OpenGraphics()) return;
  glGenVertexArrays(1, &g.vertexArray);
  glBindVertexArray(g.vertexArray);
  glGenBuffers(3, g.buffers);
  glBindBuffer(GL_ARRAY_BUFFER, g.buffers[0]);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, g.buffers[1]);
  auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, true, sizeof(Vertex), at(offsetof(Vertex, u)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, color)));
  for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
  glBindBuffer(GL_ARRAY_BUFFER, g.buffers[2]);
  for (int i = 0; i < 3; ++i)
    glVertexAttribPointer(3 + i, 4, GL_FLOAT, false, sizeof g.values[0], at(i * sizeof(Vector4)));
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

void Painter::Begin(const Surface& target, const Rect& part, const Matrix2D& view) {
  this->part = part;
  this->view = view;
  pixelsPerUnit = (view.up * Vector2{part.width / 2, part.height / 2}).Length();
  if (!graphics->vertexArray) return;
  glBindFramebuffer(GL_FRAMEBUFFER, target.NeedTarget());
  int x = static_cast<int>(part.x), y = static_cast<int>(part.y);
  int width = static_cast<int>(part.width), height = static_cast<int>(part.height);
  glViewport(x, y, width, height);
  glScissor(x, y, width, height);
  glEnable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Painter::BeginMask(const Surface& target, const Rect& part, const Matrix2D& view, bool isHiding) {
  Begin(target, part, view);
  SetLook({.shader = Look::Coverage});
  if (graphics->vertexArray) glBlendFunc(isHiding ? GL_ZERO : GL_ONE, GL_ONE_MINUS_SRC_COLOR);
}

void Painter::Clip(const Rect* box) {
  Flush();
  if (!graphics->vertexArray) return;
  Vector2 half{part.width / 2, part.height / 2};
  auto pixel = [&](Vector2 place) { return part.Min() + half + view.Point(place) * half; };
  Vector2 from = box ? pixel(box->Min()) : part.Min(), to = box ? pixel(box->Max()) : part.Max();
  Vector2 low{std::max(std::min(from.x, to.x), part.x), std::max(std::min(from.y, to.y), part.y)};
  Vector2 high{std::min(std::max(from.x, to.x), part.Max().x), std::min(std::max(from.y, to.y), part.Max().y)};
  int left = static_cast<int>(std::lround(low.x)), bottom = static_cast<int>(std::lround(low.y));
  glScissor(left, bottom, std::max(static_cast<int>(std::lround(high.x)) - left, 0),
            std::max(static_cast<int>(std::lround(high.y)) - bottom, 0));
}

void Painter::Clear(const Color& color) {
  if (!graphics->vertexArray) return;
  Color32 mixed = Premultiplied(color);
  glClearColor(mixed.r / 255.f, mixed.g / 255.f, mixed.b / 255.f, mixed.a / 255.f);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Painter::End() {
  Flush();
  SetLook({});
  SetMask({});
}

void Painter::SetLook(const Look& look) {
  graphics->wanted.shader = look.shader;
  graphics->wantedValues = std::to_array(look.values);
  graphics->style = -1;
}
void Painter::SetMask(const MaskCover& mask) {
  graphics->wanted.mask = mask;
  graphics->style = -1;
}

void Painter::Flush() {
  Graphics& g = *graphics;
  if (g.indexCount > 0 && g.vertexArray) {
    auto isLikeFirst = [&](auto& run) { return run.IsLike(g.runs[0]); };
    if (g.runs.size() < mostMeshesToSort && !std::ranges::all_of(g.runs, isLikeFirst)) {
      g.JoinRuns();
    } else {
      // Of neighbours that are alike the last one stays, which has the end of them all.
      auto first = std::unique(g.runs.rbegin(), g.runs.rend(), std::mem_fn(&Graphics::Run::IsLike));
      g.runs.erase(g.runs.begin(), first.base());
    }
    glBindVertexArray(g.vertexArray);
    if (!g.values.empty()) {
      glBindBuffer(GL_ARRAY_BUFFER, g.buffers[2]);
      glBufferData(GL_ARRAY_BUFFER, g.values.size() * sizeof g.values[0], g.values.data(), GL_STREAM_DRAW);
    }
    glBindBuffer(GL_ARRAY_BUFFER, g.buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, g.vertexCount * sizeof(Vertex), g.vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, g.indexCount * sizeof(uint16_t), g.indices.data(), GL_STREAM_DRAW);
    size_t begin = 0;
    int style = -1;
    for (auto& run : g.runs) {
      if (run.style != style) g.Use(g.styles[style = run.style], view);
      glBindTexture(GL_TEXTURE_2D, run.texture);
      glDrawElements(GL_TRIANGLES, static_cast<int>(run.end - begin), GL_UNSIGNED_SHORT,
                     reinterpret_cast<const void*>(begin * sizeof(uint16_t)));
      if (onDrawCall) onDrawCall({g.vertices.data(), {&g.indices[begin], run.end - begin}, view, part});
      begin = run.end;
    }
  }
  g.vertexCount = g.indexCount = 0;
  g.runs.clear();
  g.values.clear();
  g.styles.resize(1);
  g.style = -1;
}

Painter::Mesh Painter::Add(const Surface& surface, int vertexCount, int indexCount) {
  Graphics& g = *graphics;
  if (g.vertexCount > fullBatch || g.vertexCount + vertexCount > largestBatch ||
      g.indexCount + indexCount > static_cast<int>(g.indices.size())) {
    Flush();
    glFlush();
  }
  Mesh mesh{&g.vertices[g.vertexCount], &g.indices[g.indexCount], static_cast<uint16_t>(g.vertexCount)};
  if (HasValues(g.wanted.shader)) {
    g.values.resize(g.vertexCount);
    g.values.resize(g.vertexCount + vertexCount, g.wantedValues);
  }
  g.vertexCount += vertexCount;
  g.indexCount += indexCount;
  if (g.style < 0) {
    g.style = static_cast<int>(std::ranges::find(g.styles, g.wanted) - g.styles.begin());
    if (g.style == std::ssize(g.styles)) g.styles.push_back(g.wanted);
  }
  g.runs.push_back({surface.texture, g.indexCount, g.style});
  return mesh;
}

void Painter::AddQuad(const Surface& surface, const Vertex (&corners)[4]) {
  Mesh mesh = Add(surface, 4, 6);
  std::copy(corners, corners + 4, mesh.vertices);
  constexpr uint16_t order[] = {0, 1, 2, 0, 2, 3};
  for (int i = 0; i < 6; ++i) mesh.indices[i] = mesh.first + order[i];
}

const Surface& Painter::White() {
  Color32 white;
  if (!graphics->white) graphics->white = std::make_unique<Surface>(1, 1, &white);
  return *graphics->white;
}

}
