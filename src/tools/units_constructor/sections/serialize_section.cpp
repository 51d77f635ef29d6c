/*
 * Lets a developer choose kinds of data and asks the server to save them. The view hands the
 * choice to the section through OnSerialize, and the section leaves once the server has answered.
 */
#include "tools/units_constructor/sections/serialize_section.h"

#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/core/tool_server.h"

namespace UnitsConstructor {

void SerializeView::Describe(Fields<SerializeView>& f) {
    f.Base<SectionBaseView>();
    f("offsets", &SerializeView::_offsets);
    f("marked", &SerializeView::_marked);
    f("compositions", &SerializeView::_compositions);
    f("save", &SerializeView::_serializeButton);
    f.Method("Toggle", &SerializeView::Toggle);
    f.Method("Save", &SerializeView::Save);
}
void SerializeView::Toggle() {
    const DataParams chosen = Chosen();
    // Saving needs at least one chosen kind.
    _serializeButton->SetInteractable(chosen.Marked || chosen.Offsets || chosen.Compositions);
}
void SerializeView::Save() {
    if (OnSerialize) OnSerialize(Chosen());
}

SerializeSection::SerializeSection(SerializeView& view) : Section(view) {
    view.OnSerialize = [this](const SerializeView::DataParams& data) {
        CoroutineManager::StartNewCoroutine(SerializeRequest(data));
    };
}
Routine SerializeSection::SerializeRequest(SerializeView::DataParams data) {
    // MayGoWithoutUnsaved must be set before compositions are saved, since calling an empty
    // std::function throws. The other kinds go without this question.
    if (data.Compositions && !MayGoWithoutUnsaved()) co_return;
    const auto answer = co_await ToolServer::Ask(_panels.Error, "saveData", "saveJson", ToJson(data));
    if (answer && IsOpen()) co_await OnExit();  // else the developer has left already
}

}  // namespace UnitsConstructor
