#pragma once
#include <string>

#include "engine/ui/label.h"

/// Base of the settings' tabs, a component of the tab's body. The tab's button shows by itself whether the tab is
/// chosen.
class SettingsTabContent : public Component {
public:
    enum class Type { Main, Profile };

    virtual void InitialInitialize() {}
    /// Shows and fills this tab if it is `shown`, and hides it otherwise.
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
