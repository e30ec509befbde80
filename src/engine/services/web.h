#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/objects/object.h"

namespace Tillory {

class AudioClip;
class Texture;

// Fetches what an address names (http, https or file), in the background:
//   WebRequest request(link);
//   co_await request;
//   if (request.HasSucceeded()) icon = request.MakeTexture();
// It needs no main loop to come to its end. Servers are asked only when the device's setting "web" names them, such as
// "web pictures.example.org"; "web *" names all.
class WebRequest {
 public:
  explicit WebRequest(std::string_view address) : WebRequest(address, 0) {}
  // A picture is decoded in the background too, and its bytes are then those of a PNG file. What is no picture, or has
  // more pixels along a side, is a network error.
  static WebRequest ForPicture(std::string_view address, unsigned largestSide) { return {address, largestSide}; }
  // Whatever "web" says, only from that server, "https://example.org", and only by https or on the device itself.
  static WebRequest FromServer(const std::string& server, std::string_view address) { return {address, 0, &server}; }
  ~WebRequest();  // nobody wants to know any more
  WebRequest(WebRequest&&) noexcept = default;

  bool IsDone() const;
  float Progress() const;  // 0 to 1

  // When it is done.
  bool HasSucceeded() const { return IsDone() && !IsNetworkError() && !IsHttpError(); }
  bool IsNetworkError() const;  // nothing came back, or there is no such file
  bool IsHttpError() const;     // the server refused it
  const std::string& Error() const;
  const std::string& Bytes() const;  // also what a text consists of
  // What came as a picture or a sound; none when it is no such file. The engine keeps a texture until it is released.
  Ref<Texture> MakeTexture(std::string_view name = {}) const;
  std::unique_ptr<AudioClip> MakeSound(std::string_view name = {}) const;

 private:
  WebRequest(std::string_view address, unsigned largestSide, const std::string* onlyServer = nullptr);

  struct Exchange;
  std::shared_ptr<Exchange> exchange;
};

}
