#pragma once
#include "engine/scene/object.h"

/// The counters along the upper edge. So far it only knows where they will be, so that rewards can fly there.
// TODO: dashboard: its counters and the stock button, which replace the fixed points.
class MainDashboardPanel : public Component {
public:
    /// The material's own counter, or else the stock button.
    Object& GetAnchorForSid(int sid) const;

    static void Describe(Fields<MainDashboardPanel>& f);

private:
    Ref<Object> _experience, _workers, _food, _coins, _bucks, _happiness, _stock;
};
