/*
 * Tells a story and pays for the answer the player picks. `LoadDependency` fetches the photos,
 * `Initialize` keeps the params and fills in the texts, and `GetReward` closes the window, queues
 * the reward window, books the reward and then tells the listeners. `_params` stands for a story
 * that still waits for its answer.
 */
#include "ui/progression/stories/smart_invader_window.h"

#include <array>

#include "content/addressables/addressable_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/motion/motion.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/rewards/reward_window.h"

namespace {

// The four answers are separate fields, so an array of pointers gives them an index from 0. `at`
// throws for an index above 3 instead of reading past the end.
const HistoryButtonDataItem& AnswerOf(const StoryDataItem& story, std::size_t index) {
    return *std::array{&story.FirstButton, &story.SecondButton, &story.ThirdButton, &story.FourthButton}.at(index);
}

void ShowResultOf(const HistoryButtonDataItem& answer) {
    RewardWindow::Params result;
    result.TitleText = PointerHelper::LoadLocale("flash:1496232151209");
    result.DescriptionText = PointerHelper::LoadLocale(answer.Result);
    result.Reward = answer.Reward;
    WindowManager::AddQueue<RewardWindow>(WindowPriority::High, std::move(result));
}

}  // namespace

void SmartInvaderWindow::Describe(Fields<SmartInvaderWindow>& f) {
    using W = SmartInvaderWindow;
    f.Base<IWindow>();
    f("panel", &W::_panel);
    f("title", &W::_title);
    f("text", &W::_text);
    f("photos", &W::_photos);
    f("answers", &W::_answers);
    f.Method("GetReward", &W::GetReward);
}

Routine SmartInvaderWindow::LoadDependency(Ref<Params> params) {
    for (std::size_t i = 0; params && i < _photos.size(); ++i) {
        // A preview `x` with two photos asks for the sprites `x0` and `x1`.
        const std::string name = params->Story.Preview + std::to_string(i), key = AssetKey();
        const Sprite* photo = co_await AddressableManager::LoadSprite(name, key);
        _photos[i]->SetSprite(photo);
    }
}

void SmartInvaderWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    _params = params;
    _title->SetText(PointerHelper::LoadTitle(params->TellerSid));
    _text->SetText(PointerHelper::LoadLocale(params->Story.Text));
    for (std::size_t i = 0; i < _answers.size(); ++i) {
        const std::string& key = AnswerOf(params->Story, i).Text;
        // Switches the label's parent, not just the label, so that an answer without text leaves
        // nothing of its parent on show.
        _answers[i]->GetObject().Parent()->SetActive(!key.empty());
        if (!key.empty()) _answers[i]->SetText(PointerHelper::LoadLocale(key));
    }
    Motion::Play(ScaleTo(_panel, 1, 0.3f).From(Vec2(0.4f)));
}

void SmartInvaderWindow::GetReward(int userChoice) {
    // `OnCleanUp` empties `_params`, so a choice made after the window has closed pays nothing.
    if (!_params) return;
    // A copy, since `CleanUp` lets go of the params while `answer` still points into the story.
    const Params told = *_params;
    // Choice 3 becomes index 2, the third button. Choice 0 would wrap round to a huge index, at
    // which `at` throws.
    const HistoryButtonDataItem& answer = AnswerOf(told.Story, std::size_t(userChoice - 1));
    CleanUp();
    ShowResultOf(answer);
    StockManager::Transaction().Add(
        {.Materials = answer.Reward,
         .IsUnlimited = true,
         .IsNeedToRefresh = false,
         .TransactionContext = {{.EventType = EventType::SmartInvaderStoryViewed, .Target = told.Story.Id}}});
    EventListener::OnDataUpdate(SmartInvaderStoryEventData(told.Story.Id, userChoice, answer.Reward));
    if (told.OnStoryViewed) told.OnStoryViewed();
}
