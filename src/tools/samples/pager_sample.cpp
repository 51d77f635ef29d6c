/*
 * Builds a small pager from the templates of its base class, starts the road picker beside it, and
 * answers a script's question about the pager's state. The pages are created in OnStart, so the
 * question can be answered only while the sample is on screen.
 */
#include "tools/samples/pager_sample.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "engine/scene/template.h"
#include "ui/main/widgets/page_scrolling_ui.h"
#include "ui/main/widgets/road_selection_panel.h"

namespace {

/// Five pages with a card each.
class SamplePager : public PageScrollingUi {
protected:
    void OnStart() override {
        constexpr const char* Icons[] = {"bread", "milk", "plank", "fish", "apple"};
        int page = 0;
        for (const char* icon : Icons) {
            Object& card = *Templates::Get().Create(CurrentItemTemplate,
                                                    Templates::Get().Create(CurrentPageTemplate, &ContentGo()));
            card.Find("icon")->Get<Image>()->SetSprite(icon);
            // The increment also sets the key used on the next line, so the first card reads "Page
            // 1" and is filed under 1.
            card.Find("title")->Get<Label>()->SetText("Page " + std::to_string(++page));
            ItemsPages[page] = {&card};
        }
        // The loop has left page at 5, the last key. ItemsPages has to be filled before this call.
        InitScrollAtPage(page, 1);
        GetObject().Parent()->GetBelow<RoadSelectionPanel>()->Initialize();
    }
};

Json PagerState() {
    const auto* pager = Scene::Get().FindComponent<SamplePager>();
    if (!pager) throw std::runtime_error("the sample is not shown");
    Json active = Json::array();
    // OnStart files exactly one card under each page, so the front item stands for the whole page.
    for (const auto& [page, items] : pager->ItemsPages)
        if (items.front()->IsActiveSelf()) active.push_back(page);
    return {{"page", pager->CurrentPage()},
            {"x", int(pager->ScrollRect().Content()->AnchoredPosition().x)},
            {"active", active}};
}

}  // namespace

void StartPagerSample() {
    ComponentTypes::Get().Register<SamplePager>();
    Operations::Get().AddQuestion("pager", PagerState);
}
