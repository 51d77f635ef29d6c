/*
 * Fills a sample screen with fixed data, so that each kind of panel can be seen and driven without
 * a real building window. StartFieldsSample registers the component and the operations; OnStart
 * then sets up the panels once the screen is open. The operations find the open sample through
 * Shown at each call and replace the content of one panel or read a value from it. The bound
 * methods Spend, Refuse, ShowRewards and HideRewards play the reactions that need a trigger.
 */
#include "tools/fields_sample.h"

#include <stdexcept>

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/scene/scene.h"
#include "ui/framework/counters/currency_dashboard.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/fields/quest_marker.h"
#include "ui/framework/tips/tip_handler.h"

/// Uses the panels as a building's window would; the building is a fisher's cottage of level 3.
class FieldsSample : public Component {
public:
    static constexpr int Cottage = 57, Level = 3, Planks = 101;

    Ref<CurrencyDashboard> Strip;
    Ref<SliderInterfaceIndicator> Experience;
    Ref<CostFieldPanel> Costs;
    Ref<RequirePanel> Requirements;
    Ref<IconFieldPanel> Amounts;
    Ref<IncomePanel> Income;
    Ref<MaxLevelCraftIncome> TopIncome;
    Ref<QuestMarker> Mark;
    Ref<MultipleRewardTip> RewardTip;
    Ref<RectTransform> Gift;

    // Looks the sample up anew at each call, so no reference outlives the screen. With no sample
    // in the scene it throws, and the operation ends there with a readable message.
    static FieldsSample& Shown() {
        if (auto* sample = Scene::Get().FindComponent<FieldsSample>()) return *sample;
        throw std::runtime_error("the sample \"fields\" is not open");
    }

    void Spend() {
        // Takes one unit from the real stock; the animation plays only when the removal reports
        // failure.
        if (!StockManager::Transaction().Remove({.Materials = {{StockManager::Bucks, 1}}}))
            Strip->LimitAnimation(CurrencyType::Dollars);
    }
    void Refuse() { Costs->NotEnoughAnimation(Planks); }
    // The tip gets the gift's object along with three pairs of id and amount, such as 250 of id 3.
    void ShowRewards() { RewardTip->Initialize({{{3, 250}, {2, 15}, {Planks, 4}}, &Gift->GetObject(), "Reward"}); }
    void HideRewards() { RewardTip->CleanUp(); }

    static void Describe(Fields<FieldsSample>& f) {
        f("strip", &FieldsSample::Strip);
        f("experience", &FieldsSample::Experience);
        f("costs", &FieldsSample::Costs);
        f("requirements", &FieldsSample::Requirements);
        f("amounts", &FieldsSample::Amounts);
        f("income", &FieldsSample::Income);
        f("topIncome", &FieldsSample::TopIncome);
        f("mark", &FieldsSample::Mark);
        f("rewardTip", &FieldsSample::RewardTip);
        f("gift", &FieldsSample::Gift);
        f.Method("Spend", &FieldsSample::Spend);
        f.Method("Refuse", &FieldsSample::Refuse);
        f.Method("ShowRewards", &FieldsSample::ShowRewards);
        f.Method("HideRewards", &FieldsSample::HideRewards);
    }

protected:
    void OnStart() override {
        // Panels that have both calls get InitialInitialize before Initialize, and the experience
        // bar is refreshed only after both.
        Strip->InitialInitialize({.IsAutoRefresh = true});
        Strip->Initialize();
        Experience->InitialInitialize(StockManager::Experience, StockManager::Levels().Experience());
        Experience->Initialize();
        Experience->RefreshIndicator(true);

        // Each pair is an id and a count, so the first one asks for 40 planks.
        Costs->Initialize(CostFieldPanel::Params{{{Planks, 40}, {StockManager::Workers, 2}, {3, 250}, {103, 12}}});
        Requirements->InitialInitialize();
        // Here an entry holds a list of ids and one number, unlike the plain pairs of the costs.
        Requirements->Initialize({{{{103}, 5}, {{Planks}, 8}, {{105}, 2}}});
        Amounts->InitialInitialize({});
        Amounts->Initialize(IconFieldPanel::Params{{{3, 12345}, {Planks, 20}, {103, 1234}, {StockManager::Bucks, 1}}});
        Income->Initialize(IncomeService(Cottage).GetParams(true));
        TopIncome->Initialize(IncomeService(Cottage).GetMaxLevelCraftIncomeParams());
        // The mark is visible only if the quest check accepts an upgrade start of the cottage with
        // the count 3.
        Mark->GetObject().SetActive(QuestMarkerService::CheckOnEvent(
            {.Sid = Cottage, .EventTypes = {EventType::StartUpgrade}, .Count = Level}));
    }
};

// The operations may be registered before any sample is open, since they look for it only when
// they run.
void StartFieldsSample() {
    ComponentTypes::Get().Register<FieldsSample>();
    Operations& operations = Operations::Get();
    operations.AddAction("show-costs SID COUNT...", [](const Words& words) {
        FieldsSample::Shown().Costs->Initialize(CostFieldPanel::Params{words.Pairs()});
    });
    operations.AddAction("show-income SID COUNT SECONDS...", [](const Words& words) {
        std::vector<BuildProfit> profit;
        // Reads the words in threes: "3 250 60 101 4 30" gives two profits, {3, 250, 60} and {101,
        // 4, 30}. No words give an empty list.
        for (std::size_t at = 0; words.Has(at); at += 3)
            profit.push_back({words.Int(at), words.Int(at + 1), words.Int(at + 2)});
        FieldsSample::Shown().Income->Initialize(IncomeService(profit).GetParams(true));
    });
    operations.AddQuestion("experience-bar", [] {
        // Rounds to a whole percent, so a part of 0.456 is answered as 46.
        return Json{{"percent", std::lround(FieldsSample::Shown().Experience->Get<ProgressBar>()->Part() * 100)}};
    });
}
