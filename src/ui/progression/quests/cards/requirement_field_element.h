#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// A line that says which quest has to come first, with a button that leads there.
class RequirementFieldElement : public Component {
public:
    void Initialize(const std::string& messageText, std::function<void()> findAction);
    /// Fades in the line about the required quest, or hides it at once.
    void SetVisibility(bool isVisible);
    void CleanUp() { Initialize("", {}); }
    void FindButtonAction();
    static void Describe(Fields<RequirementFieldElement>& f);

private:
    Ref<Label> _messageText;
    std::function<void()> _findAction;
    Sequence _fade;
};
