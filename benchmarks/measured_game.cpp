/*
 * Runs the whole game step by step and measures what its frames cost the processor. The
 * constructor loads the city before it returns, and every later step, scripted or not, goes
 * through the application's frames. `Frame` is the measure the rest builds on: loading sums it up,
 * and filling ends with it.
 */
#include "measured_game.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/app/drive.h"
#include "engine/core/allocations.h"
#include "foundation/scene/scene_navigator.h"
#include "start/entry_point.h"
#include "ui/main/errors/exception_handler_system.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

Application::Options MeasuredGame::OptionsWith(Clock::Kind clock, const std::filesystem::path& data) {
    Application::Options options = RunningGame::OptionsFor(data);
    if (clock == Clock::Kind::Live) {
        // Every frame is drawn then. Without a graphics card most of the time goes to pixels, so there are few.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        options.IsOffScreen = false;
        options.ScreenSize = {320, 180};
    }
    return options;
}

// `_folder` and `_workEnded` are declared before `_game`, so the folder exists when the game is
// made. The options are also worked out first, which sets the environment before any window opens.
MeasuredGame::MeasuredGame(Clock::Kind clock) : _game(OptionsWith(clock, _folder.Path())) {
    // Marks the moment when the frame's own work is done. `Frame` measures up to here, so what
    // follows, such as drawing, is left out of the seconds.
    _game.App().FrameEnding.Subscribe([this] { _workEnded = ProcessorSeconds(); });
    FinishLoading();
}

double MeasuredGame::ProcessorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void MeasuredGame::GetMemoryBack() {
    // Filling with ones touches every page of this gigabyte, so the system really has to provide
    // it. It is released again on return.
    const std::vector<char> memory(std::size_t(1) << 30, 1);
    benchmark::DoNotOptimize(memory.data());
}

void MeasuredGame::Play(const std::string& steps) {
    std::istringstream script(steps);
    std::ostringstream printed, complaint;
    if (Drive(_game.App(), printed, complaint).Play(script) != 0) throw std::runtime_error(complaint.str());
}

void MeasuredGame::Fill(int units) {
    constexpr int Pine = 901;
    const Int2 size = GridManager::Size();
    // Tries every second cell both ways. On a grid 100 wide, `i` = 53 is column 3 of row 1, so
    // cell (6, 2). When the places run out, the city keeps fewer units than asked for.
    for (int i = 0; int(UnitsManager::GetMany.All().size()) < units && i < size.x * size.y / 4; ++i) {
        const Int2 cell = Int2(i % (size.x / 2), i / (size.x / 2)) * 2;
        const GridNode* node = GridManager::ReadonlyNode(cell);
        if (!node->IsInteracting || node->GetRule(MoveRule::IsOccupiedByUnit)) continue;
        UnitData record(Pine);
        record.SetPosition(cell);
        UnitsManager::PushToWorldSave(*UnitsCreator::CreateUnitBaseOnClone(std::move(record), true), true, true);
    }
    // The first frame after planting is run here, so that it does not fall into a caller's
    // measurement.
    Frame();
}

MeasuredGame::Cost MeasuredGame::Frame() {
    // The window system turns the signals to end into this.
    if (_game.App().Quits()) throw std::runtime_error("interrupted");
    const double start = ProcessorSeconds();
    const std::size_t before = Allocations();
    _game.App().Frame();
    // No screen takes the frames here, so the driver would pile them up.
    if (!_game.App().Settings().IsOffScreen) glFinish();
    // The seconds end with the work, but the allocations are counted to the end of the frame,
    // drawing included.
    return {_workEnded - start, Allocations() - before};
}

MeasuredGame::Load MeasuredGame::FinishLoading() {
    constexpr double LongestLoad = 300;
    // Real time, because a load that hangs while waiting uses hardly any processor time and would
    // never reach the limit.
    const double start = Clock::Get().RealTime();
    Load load;
    while (!RunningGame::IsPlaying()) {
        const double seconds = Frame().Seconds;
        load.Seconds += seconds;
        load.LongestFrame = std::max(load.LongestFrame, seconds);
        if (ExceptionHandlerSystem::IsWindowOpen() || Clock::Get().RealTime() - start > LongestLoad)
            throw std::runtime_error("the city did not load");
    }
    return load;
}

MeasuredGame::Load MeasuredGame::Reload() {
    // The old city has to be gone first. Otherwise `FinishLoading` could find it still playing and
    // return at once with zero seconds. The frames until then are not part of the result.
    SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    while (EntryPoint::IsWorldLoaded()) Frame();
    return FinishLoading();
}
