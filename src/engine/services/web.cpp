#include "engine/services/web.h"

#include <curl/curl.h>

#include "engine/drawing/image_files.h"
#include "engine/drawing/texture.h"
#include "engine/files.h"
#include "engine/services/courier.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {

static constexpr size_t largestAnswer = 256 << 20;
static constexpr std::string_view fileScheme = "file://";

// What the thread writes is read when it is done.
struct WebRequest::Exchange : Errand {
  std::string address;
  std::string servers;  // that may be asked
  bool mustBeSafe = false;
  int turns = 10;            // to other addresses that a server names
  unsigned largestSide = 0;  // of the picture, when one is asked for
  std::string bytes, error;
  DecodedImage picture;
  bool isHttpError = false;
  std::atomic<float> progress = 0;
  std::atomic<bool> isDone = false;

  bool Finish(std::string what) {
    error = std::move(what);
    if (error.empty() && largestSide) ReadPicture();
    if (error.empty()) progress = 1;
    isDone = true;
    return false;
  }

  void ReadPicture() {
    picture = DecodeImage(bytes, largestSide);
    if (picture.pixels.empty()) {
      error = "This is no picture, or too large a one";
    } else if (!bytes.starts_with("\x89PNG")) {
      bytes = EncodePng(picture.width, picture.height, picture.pixels);
    }
  }

  bool Begin(void* connection) override {
    if (address.starts_with(fileScheme)) {
      auto file = Files::Read(address.substr(fileScheme.size()));
      if (!file) return Finish("There is no such file");
      bytes = std::move(*file);
      return Finish("");
    }
    curl_easy_setopt(connection, CURLOPT_PROTOCOLS_STR, "http,https");
    if (mustBeSafe && Network::IsOnDevice(address)) curl_easy_setopt(connection, CURLOPT_PROXY, "");
    curl_easy_setopt(connection, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(connection, CURLOPT_CONNECTTIMEOUT, 30L);
    curl_easy_setopt(connection, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(connection, CURLOPT_LOW_SPEED_TIME, 60L);
    curl_easy_setopt(connection, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        connection, CURLOPT_WRITEFUNCTION, +[](char* from, size_t size, size_t count, void* self) -> size_t {
          std::string& bytes = static_cast<Exchange*>(self)->bytes;
          if (bytes.size() + size * count > largestAnswer) return 0;
          bytes.append(from, size * count);
          return size * count;
        });
    curl_easy_setopt(connection, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(connection, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(
        connection, CURLOPT_XFERINFOFUNCTION,
        +[](void* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
          // Some don't say how much there is. It grows all the same, as long as something comes.
          double all = total > 0 ? static_cast<double>(total) : static_cast<double>(now) + 1e6;
          static_cast<Exchange*>(self)->progress =
              static_cast<float>(0.99 * std::min(static_cast<double>(now) / all, 1.0));
          return 0;
        });
    curl_easy_setopt(connection, CURLOPT_URL, address.c_str());
    return true;
  }

  // Whom the settings don't name is left alone, also when another server sends us there.
  bool MayAsk(const std::string& where) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    char *host = nullptr, *whole = nullptr;
    if (curl_url_set(parts.get(), CURLUPART_URL, where.c_str(), CURLU_URLENCODE) != CURLUE_OK ||
        curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK ||
        curl_url_get(parts.get(), CURLUPART_URL, &whole, 0) != CURLUE_OK) {
      curl_free(host);
      return Finish("This is no address");
    }
    std::string server = host;
    address = whole;
    curl_free(host);
    curl_free(whole);
    if (mustBeSafe && !Network::IsSafe(address)) return Finish("Only https leads to " + server);
    if (servers == "*" || (" " + servers + " ").find(" " + server + " ") != std::string::npos) return true;
    return Finish("The device's settings don't name " + server);
  }

  bool End(void* connection, int result) override {
    long status = 0;
    curl_easy_getinfo(connection, CURLINFO_RESPONSE_CODE, &status);
    if (result != CURLE_OK) return Finish(curl_easy_strerror(static_cast<CURLcode>(result)));
    const char* elsewhere = nullptr;
    curl_easy_getinfo(connection, CURLINFO_REDIRECT_URL, &elsewhere);
    if (elsewhere && turns-- > 0) {
      bytes.clear();
      return MayAsk(std::string(elsewhere)) && Begin(connection);
    }
    isHttpError = status >= 300;
    return Finish(isHttpError ? "The server answered with " + std::to_string(status) : "");
  }
};

WebRequest::WebRequest(std::string_view address, unsigned largestSide, const std::string* onlyServer)
    : exchange(std::make_shared<Exchange>()) {
  exchange->address = address;
  exchange->largestSide = largestSide;
  exchange->servers = onlyServer ? Network::HostOf(*onlyServer) : Device::Setting("web");
  exchange->mustBeSafe = onlyServer;
  if ((address.starts_with(fileScheme) && !onlyServer) || exchange->MayAsk(exchange->address)) {
    Courier::Take(exchange);
  } else {
    Device::Note("web", address);
  }
}

WebRequest::~WebRequest() {
  if (exchange && !exchange->isDone) Courier::Drop(*exchange);
}

bool WebRequest::IsDone() const { return exchange->isDone; }
float WebRequest::Progress() const { return exchange->progress; }
bool WebRequest::IsNetworkError() const { return !Error().empty() && !exchange->isHttpError; }
bool WebRequest::IsHttpError() const { return IsDone() && exchange->isHttpError; }

static const std::string nothingFetched;
const std::string& WebRequest::Error() const { return IsDone() ? exchange->error : nothingFetched; }
const std::string& WebRequest::Bytes() const { return IsDone() ? exchange->bytes : nothingFetched; }

Ref<Texture> WebRequest::MakeTexture(std::string_view name) const {
  if (!HasSucceeded()) return nullptr;
  DecodedImage picture = exchange->largestSide ? exchange->picture : DecodeImage(Bytes(), 4096);
  if (picture.pixels.empty()) return nullptr;
  Ref<Texture> texture = Texture::Create(picture.width, picture.height, name);
  texture->SetPixels(std::move(picture.pixels));
  return texture;
}

std::unique_ptr<AudioClip> WebRequest::MakeSound(std::string_view name) const {
  return HasSucceeded() ? AudioClip::Read(Bytes(), name) : nullptr;
}

}
