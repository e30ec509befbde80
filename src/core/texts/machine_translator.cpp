/*
 * Copies the text of its key into a machine variable once at the start; without a machine or a
 * text nothing is set.
 */
#include "core/texts/machine_translator.h"

#include "core/texts/translation.h"

namespace Tillory {

void UserInterfaceTranslatorStateMachine::OnStarted() {
  std::string text;
  if (comp && TranslationManager::GetDataFromKey(key, text)) comp->SetText(variableName, text);
}

}
