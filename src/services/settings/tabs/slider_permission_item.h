#pragma once
#include "engine/ui/controls/progress_bar.h"

/// The slider for the volume of the music or of the sounds.
class SliderPermissionItem : public Component {
public:
    enum class SliderPermission { Music, Sound };

    void Refresh();
    static void Describe(Fields<SliderPermissionItem>& f);

private:
    void OnValueChanged();

    Ref<Slider> _slider;
    SliderPermission _permission = SliderPermission::Music;
};

inline auto Names(SliderPermissionItem::SliderPermission) {
    using enum SliderPermissionItem::SliderPermission;
    return EnumNames<SliderPermissionItem::SliderPermission>{{"Music", Music}, {"Sound", Sound}};
}
