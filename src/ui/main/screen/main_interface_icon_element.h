#pragma once
#include "engine/motion/sequence.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "ui/framework/ornaments/shader_inputs.h"

/// One button of the bottom bar ("parts/main/bar_button"), which can ask for attention.
class MainInterfaceIconElement : public Component {
public:
    MainInterfaceElement Element{};

    /// Fades in the button and shakes its icon.
    void Play();
    /// Makes the button flash until `StopShine`.
    void PlayShine();
    void StopShine();

    static void Describe(Fields<MainInterfaceIconElement>& f);

private:
    Ref<RectTransform> _bg;
    Ref<Object> _icon, _shine;
    OwnMaterial _shineMaterial;
    Sequence _sequence, _sequenceShine;
};
