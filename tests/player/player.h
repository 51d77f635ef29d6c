#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "progression/quests/quest_state_data.h"

class UnitBase;
struct CraftingDataItem;

/// Plays the game as a person does, by `Hands` alone: follows the finger of a tutorial, answers windows, collects what
/// is ready, and works on the quests in the list. What a quest needs is made, bought for coins or waited for. The
/// player reads from the game only what its screens tell: recipes, prices, locks and times.
class Player {
public:
    /// Plays until the condition holds. False when the player does not know how to go on.
    bool PlayUntil(const std::function<bool()>& isEnough);

    /// Closes the game for a longer time and starts it again. Without this function the player only puts the game away.
    std::function<void(double seconds)> CloseGame;

    // ---- what the player does, for those who watch
    Event<const std::string&> Told;
    Event<int> QuestFinished;
    Event<int> Dragged;  // a recipe that a quest asks for, onto its building
    Event<> AtALoss;
    /// What the player last did not know how to do.
    const std::string& Complaint() const { return _complaint; }
    /// Missions whose "Find" has shown nothing.
    const std::vector<std::string>& Fruitless() const { return _fruitless; }

    // ---- how it went, in the game's seconds since the player began
    double Now() const;
    struct Span {
        double Seconds = 0;
        int Quest = 0;
    };
    /// The longest time for which the player had nothing to do but to go away.
    Span LongestWait(double until = 1e9) const;
    /// All the time since then for which the player had nothing to do.
    double Waited(double since) const;
    /// The quest of the main line that has taken the player longest, and how long.
    Span LongestStep() const { return _longestStep; }

private:
    /// What has come of the attempt to fulfil a wish.
    enum class Outcome { Done, Acted, Waits, Stuck };
    static Outcome Best(Outcome a, Outcome b);

    bool Turn();
    bool FollowFinger();
    bool AnswerWindow();
    bool CollectReady();
    bool Unload(int port);
    bool TakeGift();
    bool GrantWish();
    bool Explore();
    bool BeGuest();
    bool WorkOnQuests();
    bool KeepBusy();
    void LetTimePass();
    bool IsTired() const;
    void NoteQuests();

    // ---- wishes: each does at most one thing, and tells what came of it
    Outcome Fulfil(QuestStateData& quest, const MissionStateData& mission);
    Outcome Have(int sid, int count);
    Outcome HaveAll(const std::vector<ScriptableIntInt>& materials);
    Outcome Make(int sid, int missing = 1);
    Outcome Craft(const CraftingDataItem& recipe);
    Outcome CraftAt(UnitBase& unit, const CraftingDataItem& recipe);
    Outcome Own(const std::vector<int>& kinds, int level, int count);
    Outcome Upgrade(UnitBase& unit);
    Outcome Buy(int sid);
    Outcome Clear(const std::function<bool(const UnitBase&)>& isWanted);
    Outcome Spend(int sid);
    Outcome DeliverOrder();
    Outcome SendScout();
    Outcome ReachLevel(int level);
    Outcome Travel(WorldName world, bool goes);
    Outcome ReachHappiness(int level);
    Outcome PutUp(const QuestStateData& quest, const MissionStateData& mission);
    Outcome RunErrand(const MissionData& data);
    Outcome Rearrange(const MissionData& data);
    Outcome Swap(const MissionData& data);
    Outcome ChangeProfile();
    Outcome MarkCalendar();
    bool MakeFriend();
    bool Visit(int card);

    // ---- handling
    bool LookFor(const QuestStateData& quest, const MissionStateData& mission);
    bool OpenUnit(UnitBase& unit);
    void CloseWindows();
    bool PlaceInHand();
    /// Notes why nothing can be done for a wish.
    Outcome Stuck(const std::string& why);
    /// Called when the player has tried something in vain; they try it again in a minute. Time has passed, so callers
    /// that hold units must look for them anew.
    Outcome GiveUp(int at, const std::string& why);
    bool IsVain(int at) const;
    void Tell(const std::string& what);
    /// Tells that something does not work as the player thought.
    void Wonder(const std::string& what);

    struct Pause {
        double Start = 0;
        Span Length;
    };
    std::vector<Pause> _pauses;
    std::set<int> _finished;  // quests
    Span _longestStep;
    double _stepBegan = 0;
    std::set<std::pair<int, int>> _searched;  // missions whose "Find" was tried
    std::vector<std::string> _fruitless;
    std::set<int> _wishes;                    // materials that are being got, against going round in circles
    std::map<int, double> _cleared;           // trees and rocks to which a worker was sent, and when
    std::map<std::string, double> _explored;  // what was tried, and when to try it again
    std::map<int, double> _vain;              // until when to leave units alone; kinds of the shop count below 0
    bool _mayBuild = true;                    // true to build what is missing for a wish
    std::string _complaint;
    double _start = -1, _lastStep = 0;
    int _fingerTries = 0, _unanswered = 0, _told = 0;
};
