#pragma once
#include "save/save_object.h"

/// The record of one building, road tile or zone that stands in the city. It belongs to no save until the units manager
/// takes it in.
class UnitData final : public SaveRecord<UnitData> {
public:
    explicit UnitData(int sid = 0) : _sid(sid) { IsSavable = false; }

    int Id() const { return _id; }    // within its world, from 1
    int SId() const { return _sid; }  // its kind
    Int2 Position() const { return {_x, _y}; }
    int Level() const { return _level; }  // 0: not built yet
    void SetId(int value) { Change(_id, value); }
    void SetPosition(Int2 cell) {
        Change(_x, cell.x);
        Change(_y, cell.y);
    }
    void SetLevel(int value) { Change(_level, value); }

    std::string GetSaveKey() const override { return std::to_string(_id); }
    static void Describe(Fields<UnitData>& f) {
        f("lvl", &UnitData::_level, OmitDefault)("X", &UnitData::_x)("Y", &UnitData::_y)("SId", &UnitData::_sid)(
            "Id", &UnitData::_id);
    }

private:
    int _id = 0, _sid, _x = 0, _y = 0, _level = 0;
};
