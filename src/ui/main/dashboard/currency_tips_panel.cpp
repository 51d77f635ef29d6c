#include "ui/main/dashboard/currency_tips_panel.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "interaction/interaction_system.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/tips/tip_panels.h"
#include "ui/framework/ui_system.h"
#include "units/workers/techno_manager.h"
#include "world/world_manager.h"

namespace {

std::string TipNumber(int number) {
    return StringColorExtension::ToYellow(std::to_string(number));
}

int MissingPoints(const LevelContainerBase& levels, int sid) {
    return levels[levels.CurrentLevel()].Max - StockManager::Data().Count(sid);
}

std::string LevelTip(const LevelContainerBase& levels, int remainder) {
    using PointerHelper::LoadLocale;
    if (levels.IsTopLevel()) return LoadLocale("hub:top_level");
    return fmt::format("{} {} {} {}", LoadLocale("flash:1555937686"), TipNumber(remainder),
                       LoadLocale("flash:1555937816"), CountedWords::Level(levels.CurrentLevel() + 1));
}

std::string ExperienceTip(int sid) {
    const LevelContainerBase& levels = StockManager::Levels().Experience();
    return LevelTip(levels, std::abs(MissingPoints(levels, sid)));
}

std::string HappinessTip(int sid) {
    const LevelContainerBase& levels = StockManager::Levels().Happiness();
    return LevelTip(levels, MissingPoints(levels, sid)) + "\n" + PointerHelper::LoadLocale("flash:1593184212");
}

std::string WorkersTip(int sid) {
    using PointerHelper::LoadLocale;
    return fmt::format("{} {}\n{} {}", LoadLocale("flash:1555937904"), TipNumber(TechnoManager::Total()),
                       LoadLocale("flash:1555938028"), TipNumber(StockManager::Data().Count(sid)));
}

}  // namespace

void CurrencyTipsPanel::Describe(Fields<CurrencyTipsPanel>& f) {
    using P = CurrencyTipsPanel;
    f("text", &P::_text);
    f("experience", &P::_experience);
    f("happiness", &P::_happiness);
    f("workers", &P::_workers);
    f.Method("ShowExpTip", &P::ShowExpTip);
    f.Method("ShowHappinessTip", &P::ShowHappinessTip);
    f.Method("ShowWorkersTip", &P::ShowWorkersTip);
    f.Method("HideTip", &P::HideTip);
    f.Method("LeaveTip", &P::LeaveTip);
}

void CurrencyTipsPanel::ShowExpTip() {
    ShowTip(*_experience, StockManager::Experience, ExperienceTip);
}
void CurrencyTipsPanel::ShowHappinessTip() {
    ShowTip(*_happiness, WorldManager::WorldData().Constant.Happiness, HappinessTip);
}
void CurrencyTipsPanel::ShowWorkersTip() {
    ShowTip(*_workers, StockManager::Workers, WorkersTip);
}

void CurrencyTipsPanel::ShowTip(Object& target, int sid, std::string (*text)(int)) {
    if (!InteractionSystem::Input().IsPressedDown() || TutorialManager::IsTutorialActive()) return;
    _reading.Stop();
    _shownAt = Clock::Get().RealTime();
    SetPositionToThis(target);
    AudioManager::SfxPlayer.Play("Mine_01");
    _text->SetText(text(sid));
    _subscription.Begin(*this, [this, sid, text](int changed) {
        if (changed == sid) _text->SetText(text(sid));
    });
}

void CurrencyTipsPanel::SetPositionToThis(Object& target) {
    GetObject().SetParent(&target);
    Get<RectTransform>()->SetAnchoredPosition({0, 0});
    GetObject().SetActive(true);
}

void CurrencyTipsPanel::HideTip() {
    _subscription.End();
    GetObject().SetActive(false);
}

void CurrencyTipsPanel::LeaveTip() {
    if (!GetObject().IsActiveSelf()) return;
    const double readingTime = std::max(3.0, 0.5 + 1.5 * _text->Layout().LineCount());
    _reading.Stop();
    _reading = Start(HideAfter(readingTime - (Clock::Get().RealTime() - _shownAt)));
}
Routine CurrencyTipsPanel::HideAfter(double seconds) {
    const double end = Clock::Get().RealTime() + seconds;
    const auto isOver = [end] {
        return Clock::Get().RealTime() >= end || UISystem::TipPanel()->GetObject().IsActive();
    };
    co_await Until(isOver);
    HideTip();
}
