#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/ref.h"

/// What is stored of one tutorial: not its state, since an interrupted tutorial begins again at its last checkpoint.
struct TutorialSaveData {
    bool IsTutorialStarted = false, IsTutorialCompleted = false;
    int ReachedState = 0;  // the last checkpoint; 0 for none

    static void Describe(auto& f) {
        f("isTutorialStarted", &TutorialSaveData::IsTutorialStarted);
        f("isTutorialCompleted", &TutorialSaveData::IsTutorialCompleted);
        f("reachedState", &TutorialSaveData::ReachedState);
    }
};

/// The keys of the tutorials in the save, by which they are also started.
namespace TutorialNames {
inline constexpr std::string_view Main = "NPINJEJPAGI", EditMode = "MENLBGJFHFM", Social = "DKMDAEFKBHD",
                                  Map = "NOCPOLLIPEB", Port = "PortTutor";
}

/// One tutorial, as the manager and the game see it: states that count up from 1, and a last one, `EndState`.
class ITutorialTimeline : public Watched {
public:
    static constexpr int EndState = -2;
    virtual ~ITutorialTimeline() = default;

    virtual bool IsStarted() const = 0;
    virtual bool IsCompleted() const = 0;
    bool IsInProgress() const { return StateIndex() != 0; }
    /// True for a tutorial that begins by itself when the city has loaded.
    virtual bool RunOnStart() const = 0;
    /// True for a tutorial that can begin again after it was interrupted.
    virtual bool RestartOnFail() const = 0;
    virtual bool IsStartConditionPassed() const = 0;

    /// Gives the tutorial its saved record, which has to outlive it, and the callbacks for its start and its end.
    virtual void SetDependency(TutorialSaveData& save, std::function<void(ITutorialTimeline&)> onStartCallback,
                               std::function<void()> onCompleteCallback) = 0;
    virtual std::string_view GetName() const = 0;
    /// Builds the tutorial's chain of steps.
    virtual void Initialize() = 0;
    virtual void Start() = 0;
    virtual void NextStep() = 0;
    virtual void Complete() = 0;
    virtual int StateIndex() const = 0;
    /// Stores a checkpoint, the state at which a later start of the tutorial begins.
    virtual void SetScipTo(int state) = 0;
};
