/*
 * Put table texts on interface texts, world texts and rich labels when they start, and adjust
 * size, place or font by language. The three translators share one helper, which reports whether a
 * text was found. The rich label's exception is run by its translator, while the other exception
 * acts on its own start.
 */
#include "core/texts/translators.h"

#include "core/reports/logging.h"

namespace Tillory {

// Whether there was a text to show.
template <class T>
static bool ShowTranslation(const std::string& key, const Ref<T>& on) {
  return on && TranslationManager::GetDataFromKey(key, on->text);
}

void UserInterfaceTranslator::SetKey(const std::string& value) {
  key = value;
  // Shown at once. If the tables lack the new key, the text of the former key stays on the screen.
  Translate();
}
void UserInterfaceTranslator::Translate() { ShowTranslation(key, text); }

void UserInterfaceTranslatorWorldText::OnStarted() { ShowTranslation(key, text); }

void UserInterfaceTranslatorRichLabel::OnStarted() {
  if (!ShowTranslation(key, text)) return;
  // Runs only after a text was found, so a label that keeps the scene's text also keeps its font
  // and size.
  if (auto exception = text->GetComponent<TranslationExceptionRichLabel>()) exception->Format();
}

void TranslationException::OnStarted() {
  if (TranslationManager::CurrentLanguage() == Language::Unknown) return;
  auto element = GetComponent<InterfaceText>();
  auto text = GetComponent<WorldText>();
  for (auto& entry : list) {
    // The loop doesn't stop at a match: of two entries for one language, the later one wins.
    if (entry.language != TranslationManager::CurrentLanguage()) continue;
    if (element) {
      element->fontSize = entry.fontSize;
      element->lineSpacing = entry.fontLineSpacing;
      element->Rectangle().SetAnchoredPosition(entry.position);
    } else if (text) {
      text->fontSize = entry.fontSize;
      text->lineSpacing = entry.fontLineSpacing;
      transform.SetLocalPosition(entry.position);
    }
  }
}

void TranslationExceptionRichLabel::Format() {
  auto label = GetComponent<RichLabel>();
  auto apply = [&](const LanguageObject& entry) {
    if (!label) return;
    // An entry without a font leaves the label's own, but its size is applied all the same.
    if (entry.fontAsset) label->font = entry.fontAsset;
    label->exactFontSize = entry.fontSize;
  };
  if (TranslationManager::CurrentLanguage() == Language::Unknown) {
    TYCDebugLogDisplayer::OwnPrinter("Unsupported language. Using default one (English)");
    if (!list.empty()) apply(list.front());
    return;
  }
  for (auto& entry : list) {
    if (entry.language == TranslationManager::CurrentLanguage()) apply(entry);
  }
}

}
