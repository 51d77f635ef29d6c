#pragma once
#include "gamedata/pairs.h"
#include "ui/framework/fields/material_field.h"

/// Shows how much the player has of a material that a scout or a vehicle needs ("parts/scouts/require"), and follows
/// the stock. A button leads to where the player gets the material.
class MissionHouseRequireField : public MaterialFieldBase {
public:
    void Initialize(const ScriptableIntInt& requirement) {
        MaterialFieldBase::Initialize({.Sid = requirement.Key, .Count = requirement.Value});
    }
    void OnSearchButton() { Find(); }
    static void Describe(Fields<MissionHouseRequireField>& f);

protected:
    void OnCountChanged(int sid) override;
    void ContentInitialize() override { OnCountChanged(Sid()); }

private:
    Ref<Label> _materialRequireCount;
};
