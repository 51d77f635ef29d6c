#pragma once
#include <filesystem>
#include <string>

#include "engine/core/current.h"
#include "engine/core/ordered_map.h"
#include "engine/core/value_types.h"

/// What comes to a player without his asking for it.
enum class Unasked { Gift, Quest, Offer, CutScene, Terms, News, SmallTutorial, MainTutorial };
inline auto Names(Unasked) {
    using enum Unasked;
    return EnumNames<Unasked>{{"Gift", Gift},
                              {"Quest", Quest},
                              {"Offer", Offer},
                              {"CutScene", CutScene},
                              {"Terms", Terms},
                              {"News", News},
                              {"SmallTutorial", SmallTutorial},
                              {"MainTutorial", MainTutorial}};
}

/// Decides what of that comes. Players get everything. A drive is about something, and says at its start what else it
/// wants to meet:
///
///     do gifts quiet|shown       # quiet: a level's reward is paid at once, the calendar stays closed, who comes back
///                                # gets nothing; quests and offers follow, until they have a word of their own
///     do quests quiet|shown      # quiet: missions count, but a quest that is ready waits, unpaid and without a window
///     do offers quiet|shown      # quiet: none opens its window
///     do tutorials all|small     # these four before `wait loaded`: otherwise the player has been through all that
///     do cut-scenes on|off
///     do privacy asked|accepted
///     do news unread
///
/// That holds for the drive's next starts too. Rules don't ask here, but open their windows with `UnaskedWindows`.
class Doorkeeper : public Current<Doorkeeper> {
public:
    Doorkeeper();
    /// Everything may come where there is no doorkeeper.
    static bool LetsIn(Unasked what);
    void Set(std::initializer_list<Unasked> kinds, bool mayCome);

private:
    const bool _isDriven;
    std::filesystem::path _notes;  // beside the installation's store, not in it: they are no part of the game
    OrderedMap<std::string, bool> _mayCome;
};
