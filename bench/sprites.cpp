// Moving sprites, drawn by the engine and by a bare loop over the same graphics, frame by frame in turns:
//
//   bench_sprites SPRITES TEXTURES SIZE FRAMES
//
// prints a row for each: name, sprites, textures, size in pixels, then milliseconds: median and 95th percentile of a
// frame, processor time of all threads, and time until everything was handed over to the graphics.
#include <GLES3/gl3.h>

#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {

namespace {

// These frames are drawn like the others, but Measure leaves their times out.
constexpr int framesToWarmUp = 30;

// Both loops read the same Load, so they place the same sprites with the same pictures in each
// frame.
struct Load {
  int sprites = 1000, textures = 1, size = 64, frames = 200;
  float pixelsPerUnit = 72;  // of a picture 720 pixels high that shows 10 units

  // Where a sprite's lower left corner is, in pixels.
  Vector2 Place(int sprite, int frame) const {
    // Folds an ever growing way into a path to and fro. With a length of 100, a way of 130 gives
    // 200 - 130 = 70, and 200 is back at 0.
    auto bounce = [](int way, int length) {
      int rest = way % (2 * length);
      return static_cast<float>(rest < length ? rest : 2 * length - rest);
    };
    // At least 1, because a sprite as large as the screen would otherwise make bounce divide by
    // zero.
    int width = std::max(Screen::Width() - size, 1), height = std::max(Screen::Height() - size, 1);
    // The factors spread the sprites at the start, and the remainders give them speeds of 1 to 7
    // pixels a frame across and 1 to 5 up. Sprite 8 in frame 10 has come 776 + 20 = 796 across and
    // 488 + 40 = 528 up before bounce folds that.
    return {bounce(sprite * 97 + frame * (1 + sprite % 7), width),
            bounce(sprite * 61 + frame * (1 + sprite % 5), height)};
  }
  // A soft disc, white in the middle.
  std::vector<Color32> Picture(int texture) const {
    std::vector<Color32> pixels;
    // The red part runs through 0.4, 0.6, 0.8 and 1, then repeats: textures 0 and 4 look alike but
    // are still two textures to switch between.
    Color paint{0.4f + 0.6f * static_cast<float>(texture % 4) / 3, 0.8f, 0.5f};
    for (int i = 0; i < size * size; ++i) {
      Vector2 offset{static_cast<float>(i % size) + 0.5f, static_cast<float>(i / size) + 0.5f};
      // 1 in the middle, 0 on the rim and negative in the corners of the square. The disc is
      // opaque from 0.25 inwards; at 0.1 its alpha is 0.4.
      float edge = 1 - (offset / static_cast<float>(size) * 2 - Vector2{1, 1}).Length();
      pixels.push_back(Lerp(paint, Color{}, edge).WithAlpha(Clamp01(edge * 4)));
    }
    return pixels;
  }
};

// The engine: scene objects, moved, culled, sorted and drawn like any others.
class EngineLoop {
 public:
  static constexpr const char* name = "engine";

  explicit EngineLoop(const Load& load) : load(load) {
    std::vector<Ref<Sprite>> pictures;
    auto side = static_cast<float>(load.size);
    for (int i = 0; i < load.textures; ++i) {
      auto texture = Texture::Create(load.size, load.size);
      texture->SetPixels(load.Picture(i));
      pictures.push_back(Sprite::Create(texture, {0, 0, side, side}, {0, 0}, load.pixelsPerUnit));
    }
    SceneObject::Create("Camera").AddComponent<Camera>();
    for (int i = 0; i < load.sprites; ++i) {
      auto& object = SceneObject::Create("Sprite");
      // Pictures are dealt out in turns, just as BareLoop picks its textures, so neighbours differ
      // when there are several.
      object.AddComponent<SpriteRenderer>().sprite = pictures[i % load.textures];
      places.push_back(&object.transform);
    }
  }
  void Draw(int frame) {
    // Place counts pixels from the lower left corner of the screen, the scene counts units from
    // its middle. On a screen of 1280 by 720, pixel (712, 360) becomes (72, 0) and then one unit
    // to the right.
    Vector2 corner{static_cast<float>(Screen::Width()) / -2, static_cast<float>(Screen::Height()) / -2};
    for (int i = 0; i < load.sprites; ++i)
      places[i]->SetLocalPosition(Vector3((load.Place(i, frame) + corner) / load.pixelsPerUnit, 1));
    DrawFrame(true);
  }

 private:
  const Load& load;
  std::vector<Transform*> places;
};

// The least that draws the same.
class BareLoop {
 public:
  static constexpr const char* name = "bare";

  // Needs the graphics to be open already. The corners get their full size here, four for each
  // sprite, so Draw fills them again without allocating.
  explicit BareLoop(const Load& load) : load(load), corners(load.sprites * 4) {
    glGenTextures(1, &canvas);
    glBindTexture(GL_TEXTURE_2D, canvas);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, Screen::Width(), Screen::Height());
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, canvas, 0);

    textures.resize(load.textures);
    glGenTextures(load.textures, textures.data());
    for (int i = 0; i < load.textures; ++i) {
      auto pixels = load.Picture(i);
      // Draw blends with GL_ONE for the source, which expects colors already multiplied by their
      // alpha; otherwise the soft rims would come out too bright.
      for (auto& pixel : pixels) pixel = Premultiplied(pixel);
      glBindTexture(GL_TEXTURE_2D, textures[i]);
      glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, load.size, load.size);
      glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, load.size, load.size, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
      for (auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
      for (auto edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    }

    program = glCreateProgram();
    Compile(GL_VERTEX_SHADER, R"(#version 300 es
      layout(location = 0) in vec2 pixel; layout(location = 1) in vec2 place; layout(location = 2) in vec4 tint;
      uniform vec2 scale; out vec2 seen; out vec4 color;
      void main() { seen = place; color = tint; gl_Position = vec4(pixel * scale - 1.0, 0.0, 1.0); })");
    Compile(GL_FRAGMENT_SHADER, R"(#version 300 es
      precision mediump float;
      uniform sampler2D picture; in highp vec2 seen; in vec4 color; out vec4 result;
      void main() { result = texture(picture, seen) * color; })");
    glLinkProgram(program);
    glUseProgram(program);
    // Maps pixels to the range from -1 to 1: with a width of 1280, pixel 640 gives 640 * 2 / 1280
    // - 1 = 0. A uniform goes to the program in use, hence glUseProgram before it.
    glUniform2f(glGetUniformLocation(program, "scale"), 2.f / static_cast<float>(Screen::Width()),
                2.f / static_cast<float>(Screen::Height()));

    std::vector<uint32_t> indices;
    // Two triangles for each sprite that share a diagonal; sprite 1 gets 4, 5, 6 and 4, 6, 7.
    // Indices of 16 bits would run out after 16,384 sprites.
    for (uint32_t i = 0; i < static_cast<uint32_t>(load.sprites) * 4; i += 4)
      for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(i + corner);
    glGenVertexArrays(1, &vertexArray);
    // Bound before the index buffer and the attributes, because the vertex array records both;
    // Draw then needs to bind only this to get them back.
    glBindVertexArray(vertexArray);
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STATIC_DRAW);
    auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, pixel)));
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Corner), at(offsetof(Corner, place)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), at(offsetof(Corner, color)));
    for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
  }
  void Draw(int frame) {
    // The engine draws in the same context between two of these frames, so whatever state this
    // loop relies on is set anew each time.
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, Screen::Width(), Screen::Height());
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glUseProgram(program);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    auto side = static_cast<float>(load.size);
    for (int i = 0; i < load.sprites; ++i) {
      Vector2 low = load.Place(i, frame);
      Corner* corner = &corners[i * 4];
      corner[0] = {low, {0, 0}, {}};
      corner[1] = {low + Vector2{side, 0}, {1, 0}, {}};
      corner[2] = {low + Vector2{side, side}, {1, 1}, {}};
      corner[3] = {low + Vector2{0, side}, {0, 1}, {}};
    }
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    // Fresh storage each frame lets the driver keep the old data for draws still under way instead
    // of waiting for them.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                 GL_STREAM_DRAW);
    // One texture allows a single call for all sprites. With more, the texture changes from sprite
    // to sprite, and keeping their order takes a call for each.
    int run = load.textures == 1 ? load.sprites : 1;
    for (int i = 0; i < load.sprites; i += run) {
      glBindTexture(GL_TEXTURE_2D, textures[i % load.textures]);
      // With a buffer bound, the pointer is an offset in bytes: sprite 3 starts at 3 * 6 * 4 = 72.
      glDrawElements(GL_TRIANGLES, run * 6, GL_UNSIGNED_INT,
                     reinterpret_cast<const void*>(static_cast<size_t>(i) * 6 * sizeof(uint32_t)));
    }
  }

 private:
  struct Corner {
    Vector2 pixel, place;
    Color32 color;
  };
  void Compile(unsigned kind, const char* source) const {
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
  }

  const Load& load;
  std::vector<Corner> corners;
  std::vector<unsigned> textures;
  unsigned canvas = 0, target = 0, program = 0, vertexArray = 0, buffers[2] = {};
};

struct Times {
  std::vector<double> frames, submits;
  double processor = 0;

  template <class Loop>
  void Measure(Loop& loop, int frame) {
    auto now = [] {
      return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch());
    };
    // Counts processor time of the whole process, so with several threads it can exceed the time
    // that passed.
    std::clock_t processorBegin = std::clock();
    auto begin = now();
    loop.Draw(frame);
    auto submitted = now();
    // Draw may return while the graphics still work. Waiting here puts that work into this frame's
    // time and keeps it out of the other loop's next measurement.
    glFinish();
    auto end = now();
    if (frame < framesToWarmUp) return;
    frames.push_back((end - begin).count());
    submits.push_back((submitted - begin).count());
    processor += static_cast<double>(std::clock() - processorBegin) * 1000 / CLOCKS_PER_SEC;
  }
  // Sorts the list in place, so afterwards times no longer stand in the order of the frames. Of
  // 200 times, 95 percent picks index 190; 100 percent would be held at 199. The list must not be
  // empty.
  static double Percentile(std::vector<double>& times, size_t percent) {
    std::sort(times.begin(), times.end());
    return times[std::min(times.size() * percent / 100, times.size() - 1)];
  }
  void Print(const char* name, const Load& load) {
    std::printf("%s %d %d %d %.3f %.3f %.3f %.3f\n", name, load.sprites, load.textures, load.size,
                Percentile(frames, 50), Percentile(frames, 95), processor / static_cast<double>(frames.size()),
                Percentile(submits, 50));
  }
};

// The graphics open first, as both constructors create textures. Taking turns in every frame lets
// a passing slowdown of the machine hit both loops alike.
int CompareLoops(const Load& load) {
  if (!Screen::OpenGraphics()) return 1;
  EngineLoop engine(load);
  BareLoop bare(load);
  Times engineTimes, bareTimes;
  for (int frame = 0; frame < framesToWarmUp + load.frames; ++frame) {
    engineTimes.Measure(engine, frame);
    bareTimes.Measure(bare, frame);
  }
  engineTimes.Print(EngineLoop::name, load);
  bareTimes.Print(BareLoop::name, load);
  return 0;
}

}

}

int main(int count, char** arguments) {
  Tillory::Load load;
  int* numbers[] = {&load.sprites, &load.textures, &load.size, &load.frames};
  // Numbers left out keep their defaults. Text that is no number becomes 0, which the next check
  // turns down.
  for (int i = 1; i < count && i <= 4; ++i) *numbers[i - 1] = std::atoi(arguments[i]);
  if (count > 5 || load.sprites < 1 || load.textures < 1 || load.size < 1 || load.frames < 1) {
    std::fprintf(stderr, "bench_sprites SPRITES TEXTURES SIZE FRAMES\n");
    return 1;
  }
  return Tillory::CompareLoops(load);
}
