#pragma once
#include <string>

#include "ui/framework/elements/input_field_indicator.h"

class SocialFriendsItemScroll;
class SocialFriendsSearchPanel;

/// The search field above a list of players. The field works from `Initialize` to `CleanUp`.
class SocialFriendsSearchItemBase : public Component {
public:
    void Initialize();
    void CleanUp();
    /// True if the search field is empty or holds only blanks.
    bool IsEmpty() const { return _filtrateKeyText->TypedText().empty(); }

    static void Describe(Fields<SocialFriendsSearchItemBase>& f);

protected:
    void OnCreate() override;
    virtual void OnSubmit(const std::string& key) = 0;
    virtual void OnEmptied() = 0;

    Ref<InputFieldIndicator> _filtrateKeyText;

private:
    void Submit();

    bool _isListening = false;
};

/// A search field that leaves only those players on the list whose names contain the typed text.
class SocialFriendsSearchItemByFilter : public SocialFriendsSearchItemBase {
public:
    static void Describe(Fields<SocialFriendsSearchItemByFilter>& f);

protected:
    void OnSubmit(const std::string& key) override;
    void OnEmptied() override;

private:
    Ref<SocialFriendsItemScroll> _scroll;
};

/// A search field that has the search tab ask the server for players.
class SocialFriendsSearchItemByServer : public SocialFriendsSearchItemBase {
protected:
    void OnSubmit(const std::string& key) override;
    void OnEmptied() override;

private:
    SocialFriendsSearchPanel& SearchPanel() const;

    RoutineHandle _search;
};
