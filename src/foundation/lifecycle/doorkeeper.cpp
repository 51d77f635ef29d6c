/*
 * Looks up whether something may come unasked, first in the stored choices, then in defaults.
 */
#include "foundation/lifecycle/doorkeeper.h"

#include <fstream>
#include <iterator>

#include "engine/app/application.h"
#include "engine/core/fields.h"

Doorkeeper::Doorkeeper()
    : _isDriven(Application::Get().Settings().IsOffScreen), _notes(Application::Get().Settings().Data / "doorkeeper") {
    if (!_isDriven) return;
    std::ifstream file(_notes);
    // A missing or empty file leaves no choices, so the defaults hold.
    if (const std::string text(std::istreambuf_iterator<char>(file), {}); !text.empty()) FromJson(text, _mayCome);
}

bool Doorkeeper::LetsIn(Unasked what) {
    if (!Exists()) return true;
    if (const bool* word = Get()._mayCome.Find(std::string(NameOf(what)))) return *word;
    if (what == Unasked::Offer) return LetsIn(Unasked::Gift);
    // Relies on the order of `Unasked`: without a choice, a drive lets in gifts and quests, but
    // nothing from `CutScene` on.
    return !Get()._isDriven || what < Unasked::CutScene;
}

void Doorkeeper::Set(std::initializer_list<Unasked> kinds, bool mayCome) {
    for (const Unasked kind : kinds) _mayCome[std::string(NameOf(kind))] = mayCome;
    if (_isDriven) std::ofstream(_notes) << ToJson(_mayCome);
}
