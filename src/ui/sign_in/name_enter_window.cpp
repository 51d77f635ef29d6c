/*
 * Lets the player type a name or draw a random one, and saves it to their profile. Every new text
 * is checked to show or hide the continue button, while selecting the field lifts the folder and
 * the end of editing lowers it. All slides share `_seq`, and two flags keep taps and slides from
 * getting in each other's way.
 */
#include "ui/sign_in/name_enter_window.h"

#include "economy/account/user_manager.h"
#include "engine/core/random.h"
#include "engine/core/text/strings.h"
#include "engine/ui/controls/input_field.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"
#include "gamedata/first_start/first_start_models.h"

namespace {
constexpr float FolderAtRest = 20, FolderAboveKeyboard = 700, FolderGone = -1500;
}

void NameEnterWindow::InitialInitialize() {
    _nameInput->Changed.Subscribe(this, [this] { OnInputValueChanged(); });
    _nameInput->Selected.Subscribe(this, [this] { ShowUpFolder(); });
    _nameInput->EndedEdit.Subscribe(this, [this] { HideFolder(); });
}

void NameEnterWindow::Initialize(Params*) {
    _lockHidePanel = _isLeaving = false;
    _folder->SetAnchoredPosition({0, FolderAtRest});
    SetName(PointerHelper::LoadLocale("flash:1544696120"));
}

// ---- the name

void NameEnterWindow::SetName(const std::string& name) {
    _nameInput->SetText(name);
    // Checks the name directly, so the button is right whether or not `SetText` raises `Changed`.
    OnInputValueChanged();
}

void NameEnterWindow::OnRandomNameButton() {
    const std::vector<std::string>& names = PointerHelper::LoadModel<RandomNamesModel>()->GetItem()->Names;
    // The list holds locale keys, not names to show. If it is empty, the typed name stays.
    if (!names.empty()) SetName(PointerHelper::LoadLocale(names[std::size_t(Random::Get().Int(0, int(names.size())))]));
}

void NameEnterWindow::OnInputValueChanged() {
    constexpr int LeastLength = 3;
    // Spaces at the ends don't count: ` Al ` is checked as the two letters `Al`, against a least
    // length of 3.
    _continueButton->SetActive(StringExtension::IsValidName(Trim(_nameInput->Text()), LeastLength, _nameInput->Limit));
}

void NameEnterWindow::OnPlayButton() {
    // `exchange` lifts the lock even as it turns the tap away, so during a slide the first tap is
    // dropped and a second goes through.
    if (std::exchange(_lockHidePanel, false) || _isLeaving || Trim(_nameInput->Text()).empty()) return;
    UserManager::MyProfile().SetName(std::string(Trim(_nameInput->Text())));
    // Set before the last slide, so that an end of editing can't pull the folder back and keep the
    // window from closing.
    _isLeaving = true;
    _seq.Kill();
    _seq.Append(MoveAnchoredTo(_folder, OnlyY(FolderGone), 0.5f)).Call([this] { CleanUp(); }).Ease(Ease::OutQuint);
}

// ---- the folder

void NameEnterWindow::ShowUpFolder() {
    if (!_isLeaving) SlideFolder(FolderAboveKeyboard).Ease(Ease::OutQuint);
}

void NameEnterWindow::HideFolder() {
    if (!_isLeaving) SlideFolder(FolderAtRest);
}

// Locks the play button for the second that the slide takes. The sequence is returned so that
// `ShowUpFolder` can add its own easing.
Sequence& NameEnterWindow::SlideFolder(float height) {
    _seq.Kill();
    _lockHidePanel = true;
    return _seq.Append(MoveAnchoredTo(_folder, OnlyY(height), 1)).Call([this] { _lockHidePanel = false; });
}

void NameEnterWindow::Describe(Fields<NameEnterWindow>& f) {
    using W = NameEnterWindow;
    f.Base<IWindow>();
    f("art", &W::_art);
    f("folder", &W::_folder);
    f("nameInput", &W::_nameInput);
    f("continueButton", &W::_continueButton);
    f.Method("OnRandomNameButton", &W::OnRandomNameButton);
    f.Method("OnPlayButton", &W::OnPlayButton);
}
