#pragma once
#include "engine/core/random.h"
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

/// A character of the story.
struct PersonageDataItem {
    int Id = 0;
    std::vector<ScriptableIntString> Poses;  // sprites by pose
    std::string Fitted;                      // the sprite down to the chest
    std::string Name;                        // text key

    /// Returns the sprite of the whole figure, which is the first pose. Every character has one.
    const std::string& FullHeight() const { return Poses.at(0).Value; }
    static void Describe(auto& f) {
        using P = PersonageDataItem;
        f("_id", &P::Id);
        f("Poses", &P::Poses, RowsAsPairs | NamesPicture);
        f("Fitted", &P::Fitted, NamesPicture);
        f("NameInGame", &P::Name);
    }
};
struct PersonageData {
    std::vector<PersonageDataItem> dataList;
    static void Describe(auto& f) { f("personages", &PersonageData::dataList); }
};
class PersonageDataModel final : public ListModel<&PersonageData::dataList, &PersonageDataItem::Id> {
public:
    const PersonageData& GetData() const { return _collection; }
    /// Returns a random character. Throws `std::out_of_range` when there are none.
    const PersonageDataItem& GetRandomItem() const {
        return Items().at(std::size_t(Random::Get().Int(0, int(Items().size()))));
    }
};
