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

/// Plays the game as a person does, by `Hands` alone: he follows the finger of a tutorial, answers windows, collects
/// what is ready, and works on the quests that his list shows. What he lacks for them he makes, buys for coins or waits
/// for. He reads from the game only what its screens tell him: recipes, prices, locks and times.
class Player {
public:
    /// Plays until the condition holds. False when he does not know how to go on.
    bool PlayUntil(const std::function<bool()>& isEnough);

    // ---- what he does, for those who watch him
    Event<const std::string&> Told;
    Event<int> QuestFinished;
    Event<> AtALoss;
    /// What he last did not know how to do.
    const std::string& Complaint() const { return _complaint; }

    // ---- how it went, in the game's seconds since he began
    double Now() const;
    struct Span {
        double Seconds = 0;
        int Quest = 0;
    };
    /// How long he had nothing to do but to go away.
    Span LongestWait(double until = 1e9) const;
    /// How long a quest of the main line has taken him.
    Span LongestStep() const { return _longestStep; }

private:
    /// What comes of a wish.
    enum class Outcome { Done, Acted, Waits, Stuck };
    static Outcome Best(Outcome a, Outcome b);

    bool Turn();
    bool FollowFinger();
    bool AnswerWindow();
    bool CollectReady();
    bool TakeGift();
    bool WorkOnQuests();
    bool KeepBusy();
    void LetTimePass();
    void NoteQuests();

    // ---- wishes: each does at most one thing, and tells what came of it
    Outcome Fulfil(QuestStateData& quest, const MissionStateData& mission);
    Outcome Have(int sid, int count);
    Outcome HaveAll(const std::vector<ScriptableIntInt>& materials);
    Outcome Make(int sid);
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

    // ---- handling
    bool LookFor(const QuestStateData& quest, const MissionStateData& mission);
    bool OpenUnit(UnitBase& unit);
    void CloseWindows();
    bool PlaceInHand();
    Outcome Stuck(const std::string& why);
    void Tell(const std::string& what);
    /// Something does not work as he thought.
    void Wonder(const std::string& what);

    struct Pause {
        double Start = 0;
        Span Length;
    };
    std::vector<Pause> _pauses;
    std::set<int> _finished;  // quests
    Span _longestStep;
    double _stepBegan = 0;
    std::set<std::pair<int, int>> _searched;  // missions whose "Find" he has tried
    std::set<int> _wishes;                    // materials that he is trying to get, against going round in circles
    std::map<int, double> _cleared;           // trees and rocks to which he has sent somebody, and when
    std::map<int, double> _vain;              // buildings that gave nothing, and when he tries again
    bool _mayBuild = true;                    // for what he lacks
    std::string _complaint;
    double _start = -1;
    int _fingerTries = 0, _unanswered = 0, _told = 0;
};
