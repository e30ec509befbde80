/*
 * Packs baked files into one string, and opens such a string again once its digest is found in the
 * app's list. Find asks for an open bundle before it reads the carried file, and what it reads
 * goes through Open, so bytes are unpacked only after that check. The map holds weak references: a
 * bundle closes with its last holder, and its destructor takes its entries out of Resources.
 */
#include "engine/content/bundle.h"

#include <openssl/sha.h>

#include "engine/content/baked.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/files.h"

namespace Tillory {

// By where the app would carry them.
static std::map<std::string, std::weak_ptr<const Bundle>> openBundles;

static std::string BakedAppFolder() { return Text(Resources::Folder(), "/", Scenes::App() ? Scenes::App()->name : ""); }
static std::string CarriedBundlePath(std::string_view id, std::string_view file) {
  return Text(BakedAppFolder(), "/", Bundle::carriedFolder, "/", id, "/", file);
}

// The list has lines like "DIGEST  ID/FILE". The newline added in front lets its first line match
// too, and those around the searched text rule out a match with part of a line. Without a list
// nothing matches.
bool Bundle::IsGenuine(std::string_view id, std::string_view file, std::string_view bytes) {
  const std::string digests = "\n" + Files::Read(Text(BakedAppFolder(), "/", digestsFile)).value_or("");
  return IsPlainName(id) && digests.find(Text("\n", Digest(bytes), "  ", id, "/", file, "\n")) != digests.npos;
}

std::shared_ptr<const Bundle> Bundle::Open(std::string_view id, std::string_view file, std::string_view bytes) {
  if (!IsGenuine(id, file, bytes)) {
    LogWarning("This is not what was baked as ", id, "/", file);
    return nullptr;
  }
  auto& known = openBundles[CarriedBundlePath(id, file)];
  if (auto open = known.lock()) return open;

  ByteReader reader(bytes);
  if (reader.Take<uint64_t>() != RegistryMark()) {
    LogWarning("Baked for another build of the game: ", id, "/", file);
    return nullptr;
  }
  auto bundle = std::make_shared<Bundle>();
  bundle->firstScene = reader.TakeText();
  for (uint32_t count = reader.TakeCount(); count > 0; --count) {
    std::string name(reader.TakeText());
    bundle->files[name] = reader.TakeText();
  }
  if (file == dataFile) Resources::AddPack(*bundle);
  known = bundle;
  return bundle;
}

std::shared_ptr<const Bundle> Bundle::Find(std::string_view id, std::string_view file) {
  const std::string path = CarriedBundlePath(id, file);
  if (auto open = openBundles[path].lock()) return open;
  auto bytes = Files::Read(path);
  return bytes ? Open(id, file, *bytes) : nullptr;
}

// The body runs before `files` is freed, which matters because the entries in Resources point into
// those bytes.
Bundle::~Bundle() { Resources::DropPack(*this); }

std::string_view Bundle::File(std::string_view name) const {
  auto found = files.find(name);
  return found == files.end() ? std::string_view() : found->second;
}

// Open reads in this same order, so the two must change together.
std::string Bundle::Pack(const Contents& files, std::string_view firstScene) {
  ByteWriter writer;
  writer.Put(RegistryMark());
  writer.PutText(firstScene);
  writer.Put(static_cast<uint32_t>(files.size()));
  for (auto& [name, content] : files) {
    writer.PutText(name);
    writer.PutText(content);
  }
  return std::move(writer.bytes);
}

std::string Bundle::Digest(std::string_view bytes) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  if (!SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest))
    throw std::runtime_error("No digest can be made");
  std::string text;
  for (unsigned char byte : digest) {
    // The high half comes first: 163 gives 10 and 3, thus "a3".
    for (int half : {byte >> 4, byte & 15}) text += "0123456789abcdef"[half];
  }
  return text;
}

std::string Bundle::Manifest(std::string_view bytes) {
  return Text("length ", bytes.size(), "\nsha256 ", Digest(bytes), "\n");
}

bool Bundle::IsPlainName(std::string_view name) {
  // The unsigned type keeps std::isalnum defined for bytes above 127.
  auto isPlain = [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '-' || c == '_'); };
  return !name.empty() && std::ranges::all_of(name, isPlain);
}

}
