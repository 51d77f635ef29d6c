/*
 * Writes the text at each enabling and again when the language changes; `_isListening` keeps a
 * second enabling from subscribing twice.
 */
#include "ui/framework/elements/localized_label.h"

#include "economy/locale/locale_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"

void LocalizedLabel::OnEnable() {
    Write();
    if (!std::exchange(_isListening, true)) LocaleManager::OnChangedLanguage().Subscribe(this, [this] { Write(); });
}

void LocalizedLabel::Write() {
    Get<Label>()->SetText(PointerHelper::LoadLocale(_key));
}
