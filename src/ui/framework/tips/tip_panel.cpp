/*
 * Scales a plain tip in and out and resets it afterwards. `Show` and `Hide` share one sequence,
 * and each kills the running one first, so the two animations don't work against each other. When
 * `Hide` completes it runs `CleanUp`, which empties the labels, puts the object back under the
 * canvas and deactivates it.
 */
#include "ui/framework/tips/tip_panel.h"

#include "ui/framework/ui_system.h"

void TipPanel::Describe(Fields<TipPanel>& f) {
    f("tab", &TipPanel::_tabRectTransform);
    f("title", &TipPanel::_titleTextMesh);
    f("description", &TipPanel::_descriptionTextMesh);
    f("amount", &TipPanel::_amountTextMesh);
    f("isTabVisibility", &TipPanel::_isTabVisibility);
}

void TipPanel::Show() {
    _sequence.Kill();
    _sequence = Sequence().Delay(0.25f).Append(ScaleTo(this, 1, 0.02f));
    if (_isTabVisibility) _sequence.Join(MoveAnchoredTo(_tabRectTransform, OnlyY(0), 0.1f));
    // Keeps the tab's x and puts its y at -64, from where the sequence moves it to 0. Without
    // `_isTabVisibility` nothing moves it, and it stays there.
    _tabRectTransform->SetAnchoredPosition({_tabRectTransform->AnchoredPosition().x, -64});
    GetObject().SetActive(true);
}

void TipPanel::Hide() {
    _sequence.Kill();
    _sequence = Sequence().Append(ScaleTo(this, 0, 0.01f)).EndWith(*this).OnComplete([this] { CleanUp(); });
}

void TipPanel::CleanUp() {
    for (const auto& label : {_titleTextMesh, _descriptionTextMesh, _amountTextMesh}) label->SetText("");
    GetObject().SetParent(&UISystem::Canvas().GameObject());
    GetObject().SetActive(false);
}
