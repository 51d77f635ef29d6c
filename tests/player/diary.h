#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

class Player;
struct EventData;

/// What the player has met on their way, level by level and quest by quest, for designers who tune the design data: how
/// long it took, how long they had to wait, how often they dragged the same recipe, which coins lay idle, and what was
/// new.
class Diary {
public:
    explicit Diary(Player& player);
    /// Listens to the game that runs now, which forgets its listeners when it ends.
    void Listen();
    void Print() const;

    /// The longest time without anything new before that moment.
    double LongestSameness(double until) const;
    /// The most coins that the player had, as a multiple of the price of the dearest thing that they could have bought.
    double MostIdle() const { return _mostIdle; }

private:
    struct Page {
        std::string Title;
        double Begin = 0, End = 0, Waited = 0;  // in the game's seconds
        std::map<int, int> Drags;               // by recipe, of what the quests asked for
        int LongestRun = 0;                     // of equal drags in a row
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
