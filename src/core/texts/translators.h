#pragma once
#include "core/behaviour.h"
#include "core/texts/translation.h"
#include "engine/drawing/rich_label.h"
#include "engine/interface/text.h"

namespace Tillory {

// Shows a text of the language tables on its object. A key that they lack leaves the text that the scene gives it.
class UserInterfaceTranslator : public Core::TYBehaviour {
 public:
  [[property(key, Key, SetKey)]] const std::string& Key() const { return key; }
  [[not_saved]] Ref<InterfaceText> text;

  void SetKey(const std::string& value);
  void Translate();

 private:
  void OnCreated() { Fill(text); }
  void OnStarted() { Translate(); }
  std::string key;
};

class UserInterfaceTranslatorWorldText : public Core::TYBehaviour {
 public:
  std::string key;
  [[not_saved]] Ref<WorldText> text;

 private:
  void OnCreated() { Fill(text); }
  void OnStarted();
};

class UserInterfaceTranslatorRichLabel : public Core::TYBehaviour {
 public:
  std::string key;
  [[not_saved]] Ref<RichLabel> text;

 private:
  void OnCreated() { Fill(text); }
  void OnStarted();
};

// Gives the text beside it another size and place in some languages.
class TranslationException : public Behaviour {
 public:
  struct LanguageObject {
    Language language = Language::English;
    int32_t fontSize = 0;
    float fontLineSpacing = 0;
    Vector2 position;
  };
  std::vector<LanguageObject> list;

  void SetLanguage(Language) {}

 private:
  void OnStarted();
};

// Gives the label beside it another font and size in some languages. The first entry counts when the game doesn't speak
// the device's.
class TranslationExceptionRichLabel : public Behaviour {
 public:
  struct LanguageObject {
    Language language = Language::English;
    float fontSize = 1;
    Ref<Font> fontAsset;
  };
  [[not_saved]] std::vector<LanguageObject> list{
      {Language::English},  {Language::German}, {Language::Spanish},           {Language::Russian},
      {Language::Japanese}, {Language::Korean}, {Language::ChineseSimplified}, {Language::ChineseTraditional}};

  void Format();
};

}
