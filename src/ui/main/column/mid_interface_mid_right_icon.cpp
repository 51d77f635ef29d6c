#include "ui/main/column/mid_interface_mid_right_icon.h"

#include "foundation/lookups/pictures.h"
#include "server/time/unix_time.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/elements/simple_elements.h"
#include "ui/main/column/right_icon_kinds.h"

void MidInterfaceMidRightIcon::Describe(Fields<MidInterfaceMidRightIcon>& f) {
    using I = MidInterfaceMidRightIcon;
    f("activeBack", &I::_activeBack);
    f("unActiveBack", &I::_unActiveBack);
    f("glow", &I::_glow);
    f("icon", &I::_icon);
    f("presents", &I::_presentsBoxForTimeBonus);
    f("bottom", &I::_bottomSubPanel);
    f("text", &I::_bottomText);
    f("stars", &I::_stars5);
    f("colors", &I::_colors);
    f.Method("OnClick", &I::OnClick);
}

void MidInterfaceMidRightIcon::Initialize(const MidRightService::Icon& icon) {
    if (_params != icon) _shownSince = UnixTime::NowTime();
    _params = icon;
    Refresh();
}

bool MidInterfaceMidRightIcon::Refresh() {
    const RightIconFace face = RightIconKind::Of(_params.Type).Face(_params.Id);
    if (face.IsOver) return false;
    _activeBack->SetActive(face.IsActive);
    _unActiveBack->SetActive(!face.IsActive);
    SetGlowing(face.IsGlowing);
    ShowPicture(face.Pictures);
    SetPresentsJumping(face.Pictures.empty() && face.IsActive);

    _bottomSubPanel->SetActive(face.HasStars || !face.Text.empty());
    _colors->Initialize(int(face.Color));
    _bottomText->SetText(face.Text);
    _stars5->SetActive(face.HasStars);
    return true;
}

void MidInterfaceMidRightIcon::ShowPicture(const std::vector<std::string>& pictures) {
    constexpr int SecondsEach = 60;
    _presentsBoxForTimeBonus->GetObject().SetActive(pictures.empty());
    _icon->GetObject().SetActive(!pictures.empty());
    if (pictures.empty()) return;
    const auto turn = std::size_t(UnixTime::GetPassedTimeProcess(_shownSince) / SecondsEach);
    _icon->SetSprite(PointerHelper::LoadSprite(pictures[turn % pictures.size()], AtlasPackingTag::IC));
}

void MidInterfaceMidRightIcon::SetGlowing(bool isGlowing) {
    constexpr float Brightest = 0.8f;
    _glow->SetActive(isGlowing);
    if (!isGlowing) return _pulse.Kill();
    if (_pulse) return;
    Material* material = _glowMaterial.Get() ? _glowMaterial.Get() : _glowMaterial.TakeFrom(*_glow);
    material->Set("_Intensity", Brightest);
    _pulse.Append(ChangeParameter(material, "_Intensity", 0.0f, 1))
        .Append(ChangeParameter(material, "_Intensity", Brightest, 1))
        .Ease(Ease::InOutQuad)
        .Loop();
}

void MidInterfaceMidRightIcon::SetPresentsJumping(bool areJumping) {
    if (areJumping == _presentsBoxForTimeBonus->IsAnimationPlay()) return;
    areJumping ? _presentsBoxForTimeBonus->PlayAnimation() : _presentsBoxForTimeBonus->StopAnimation();
}

void MidInterfaceMidRightIcon::OnDisable() {
    _pulse.Kill();
    if (_presentsBoxForTimeBonus) SetPresentsJumping(false);
}

void MidInterfaceMidRightIcon::OnClick() {
    RightIconKind::Of(_params.Type).Tap(_params.Id);
}
