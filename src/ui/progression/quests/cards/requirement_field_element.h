#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// A line that says what has to come first, with a button that leads there.
class RequirementFieldElement : public Component {
public:
    void Initialize(const std::string& messageText, std::function<void()> findAction);
    /// It appears slowly, and goes at once.
    void SetVisibility(bool isVisible);
    void CleanUp() { Initialize("", {}); }
    void FindButtonAction();
    static void Describe(Fields<RequirementFieldElement>& f);

private:
    Ref<Label> _messageText;
    std::function<void()> _findAction;
    Sequence _fade;
};
