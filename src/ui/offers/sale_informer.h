#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/ui/label.h"

/// The countdown of an offer or a sale, shown only while it runs.
class SaleInformer : public Component {
public:
    std::int64_t RemainingTime = 0;

    /// Counts down `time` seconds, in place of a running countdown; below two seconds stays hidden and calls nothing.
    void InitializeTimer(std::int64_t time, std::function<void()> onCompleteAction = {}, std::string prefix = {},
                         std::function<void()> onUpdateAction = {});
    void CleanUp();

    static void Describe(Fields<SaleInformer>& f) { f("text", &SaleInformer::_text); }

private:
    void OnTimeUpdate();

    Ref<Label> _text;
    std::string _prefix;
    std::function<void()> _onCompleteAction, _onUpdateAction;
    std::int64_t _endTime = 0;
};
