#pragma once
#include <string>

#include "engine/ui/label.h"

/// Base of the settings' tabs. It stands on the tab's body; the button that chooses it shows by itself whether it is.
class SettingsTabContent : public Component {
public:
    enum class Type { Main, Profile };

    virtual void InitialInitialize() {}
    /// `shown`: the tab that the player looks at. Only that one is filled.
    void Initialize(Type shown);
    std::string GetTabName() const;

    static void Describe(Fields<SettingsTabContent>& f);

protected:
    explicit SettingsTabContent(Type type) : _type(type) {}
    virtual void Fill() = 0;

private:
    Type _type;
    Ref<Label> _titleText;
};
