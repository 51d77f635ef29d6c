#pragma once
#include <string>

#include "ui/framework/lists/scroll_list.h"

/// What a template says about one of the long lists in the quests' windows:
/// `"parts": { "scroll": "#missions", "item": "parts/quests/mission", "repository": "#idle" }`
struct QuestListParts {
    Ref<ScrollView> Scroll;
    std::string Item;
    Ref<RectTransform> Repository;

    /// Copies the template's parts and the cells' size into a list's settings, before the list's `InitializeByDefault`.
    void Fill(ScrollSettings& settings, Int2 cell, ScrollType type = ScrollType::Vertical) const {
        settings.ScrollRect = Scroll;
        settings.ItemOriginal = Item;
        settings.CarcassOriginal = "parts/quests/slot";
        settings.Repository = Repository;
        settings.CarcassSize = cell;
        settings.ScrollType = type;
    }
    static void Describe(auto& f) {
        f("scroll", &QuestListParts::Scroll);
        f("item", &QuestListParts::Item);
        f("repository", &QuestListParts::Repository);
    }
};
