/*
 * Feeds component fields to a shader through a private copy of the image's material. The copy is
 * made in `OnCreate`, before the later callbacks set values on it.
 */
#include "ui/framework/animations/shader_drivers.h"

#include "engine/core/random.h"

void ShaderDriver::OnCreate() {
    Image* image = Get<Image>();
    if (!image || !image->GetMaterial()) return;
    // The component owns the copy and the image gets a plain pointer to it. Without a material the
    // member stays empty, which `SetParameter` checks.
    _material = image->GetMaterial()->Copy();
    image->SetMaterial(_material.get());
}

void ShaderDriver::SetParameter(std::string_view name, float value) {
    if (_material) _material->Set(name, value);
}

void QuestIconAnimation::OnUpdate() {
    SetParameter("_Width", _y);
    SetParameter("_Height", _x);
}

void QuestIconAnimation::Describe(Fields<QuestIconAnimation>& f) {
    f("x", &QuestIconAnimation::_x);
    f("y", &QuestIconAnimation::_y);
}

void CloudPuffProperties::OnStart() {
    SetParameter("_TexOffset", Random::Get().Float(0, 1));
    Refresh();
}

void CloudPuffProperties::OnUpdate() {
    // With the flag off, a changed progress shows after an explicit `Refresh`.
    if (_isNeedUpdateInFrame) Refresh();
}

void CloudPuffProperties::Describe(Fields<CloudPuffProperties>& f) {
    f("progress", &CloudPuffProperties::_progress);
    f("isNeedUpdateInFrame", &CloudPuffProperties::_isNeedUpdateInFrame);
}
