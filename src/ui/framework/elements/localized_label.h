#pragma once
#include <string>

#include "engine/scene/component.h"

/// Shows a text that never changes in the label on its object, in the player's language:
///
///     { "use": "kit/text", "LocalizedLabel": { "key": "main:shop" } }
class LocalizedLabel : public Component {
public:
    static void Describe(Fields<LocalizedLabel>& f) { f("key", &LocalizedLabel::_key); }

protected:
    void OnEnable() override;

private:
    void Write();
    std::string _key;
    bool _isListening = false;
};
