#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/ui/label.h"

/// The countdown of an offer or a sale. Its object is shown only while the countdown runs.
class SaleInformer : public Component {
public:
    std::int64_t RemainingTime = 0;

    /// Starts a countdown of `time` seconds, in place of one that still runs. With less than two seconds the countdown
    /// stays hidden, and calls nothing.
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
