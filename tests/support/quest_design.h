#pragma once
#include <fmt/format.h>

#include <string>

#include "gamedata/progression/quest_data_model.h"

/// A tree of quests in the bay, below the starting quest 1, for tests and benchmarks.
class QuestDesign {
public:
    QuestDesign() { Add(1, QuestDataModel::Root, ""); }

    /// `missions` are rows of the design data with commas between them; `more` are further members, each after a comma.
    QuestDesign& Add(int id, int parent, const std::string& missions, const std::string& more = "") {
        _rows += fmt::format(R"({}{{"_id":{},"parent":{},"update":"upd_bay","dream":[1],"Missions":[{}]{}}})",
                             _rows.empty() ? "" : ",", id, parent, missions, more);
        return *this;
    }
    /// Once, when all quests are there.
    const QuestDataModel& Model() {
        _model.Read(R"({"quests":[)" + _rows + "]}");
        Indexer::Index(_model);
        return _model;
    }

private:
    /// Does what the loader of assets does after reading.
    struct Indexer : Asset {
        static void Index(Asset& asset) { (asset.*&Indexer::OnLoad)(); }
    };

    std::string _rows;
    QuestDataModel _model;
};
