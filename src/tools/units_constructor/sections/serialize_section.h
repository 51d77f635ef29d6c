#pragma once
#include "engine/ui/controls/toggle.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

class SerializeView : public SectionBaseView {
public:
    /// The kinds of data that the server is to write into the project's sources.
    struct DataParams {
        bool Marked = false, Offsets = false, Compositions = false;
        static void Describe(auto& f) {
            f("marked", &DataParams::Marked);
            f("offsets", &DataParams::Offsets);
            f("compositions", &DataParams::Compositions);
        }
    };
    std::function<void(const DataParams&)> OnSerialize;

    void Toggle();
    void Save();
    static void Describe(Fields<SerializeView>& f);

private:
    DataParams Chosen() const { return {_marked->IsOn(), _offsets->IsOn(), _compositions->IsOn()}; }
    Ref<::Toggle> _offsets, _marked, _compositions;
    Ref<Button> _serializeButton;
};

/// The section that has the server write the artists' work into the project's sources, for the next build.
class SerializeSection : public Section {
public:
    explicit SerializeSection(SerializeView& view);
    /// Called before the server writes compositions of animations into the project's sources, since it has only the
    /// saved ones. When this returns false, the server writes nothing.
    std::function<bool()> MayGoWithoutUnsaved;

private:
    Routine SerializeRequest(SerializeView::DataParams data);
};

}  // namespace UnitsConstructor
