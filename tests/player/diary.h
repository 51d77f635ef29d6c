#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

class Player;
struct EventData;

/// What the player has met on his way, level by level and quest by quest, for whoever tunes the design data: how long
/// it took, how long he had to wait, how often he dragged the same recipe, which coins lay idle, and what was new.
class Diary {
public:
    explicit Diary(Player& player);
    /// To the game that runs now. It forgets whoever listens when it ends.
    void Listen();
    void Print() const;

    /// The longest time without anything new before that moment.
    double LongestSameness(double until) const;
    /// The most coins that he had, in prices of the dearest thing that he could have bought for them.
    double MostIdle() const { return _mostIdle; }

private:
    struct Page {
        std::string Title;
        double Begin = 0, End = 0, Waited = 0;  // in the game's seconds
        std::map<int, int> Drags;               // by recipe, of what he was asked for
        int LongestRun = 0;                     // of equal ones in a row
        int Coins = 0, Dearest = 0;             // when the coins were most idle
        int Quests = 99;                        // to choose from, when they were fewest
        std::vector<std::string> News;

        void NoteCoins(int coins, int dearest);
        std::string Row() const;
    };
    void Look();
    void Hear(const EventData& event);
    void Meet(const std::string& what);
    void TurnPage(Page& page, std::vector<Page>& written, std::string title, std::string next);
    template <class T>
    void OnBoth(T change) {
        change(_level);
        change(_quest);
    }

    Player& _player;
    Page _level, _quest;  // being written
    std::vector<Page> _levels, _quests;
    std::set<std::string> _met;
    std::vector<double> _newsAt;
    int _reached = 1, _lastRecipe = 0, _run = 0;
    double _nextLook = 0, _mostIdle = 0;
};
