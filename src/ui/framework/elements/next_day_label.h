#pragma once
#include <string>

#include "engine/scene/component.h"

/// A label that counts down to the server's next day, by which presents, the cinema's films and help for friends are
/// counted. That day may begin at any hour of the player's own, so no text speaks of tomorrow:
///
///     { "use": "kit/text", "NextDayLabel": { "key": "flash:1588321178" } }
class NextDayLabel : public Component {
public:
    /// The text with this key, with the time left until the server's next day in place of "%s".
    static std::string Text(const std::string& key);

    static void Describe(Fields<NextDayLabel>& f) { f("key", &NextDayLabel::_key); }

protected:
    void OnEnable() override;

private:
    void Write() const;

    std::string _key;
    bool _isCounting = false;
};
