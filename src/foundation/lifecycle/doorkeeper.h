#pragma once
#include <filesystem>
#include <string>

#include "engine/core/current.h"
#include "engine/core/ordered_map.h"
#include "engine/core/value_types.h"

/// The kinds of things that come to players without their asking, such as gifts and news.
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

/// Decides which gifts, quests and windows come unasked. Players get all. A drive (a scripted run of the game) is about
/// one thing, and says at its start what else may come:
///
///     do gifts quiet|shown       # quiet: a level's reward is paid at once, the calendar stays closed, and players who
///                                # come back get nothing; quests and offers follow, unless they have a line too
///     do quests quiet|shown      # quiet: missions count, but a quest that is ready waits, unpaid and without a window
///     do offers quiet|shown      # quiet: no offer opens its window
///     do tutorials all|small     # this line and the next three work only before `wait loaded`; without them, the
///                                # player has already seen the tutorials, cut scenes, terms of privacy and news
///     do cut-scenes on|off
///     do privacy asked|accepted
///     do news unread
///
/// A drive's choices hold for its next starts too. Game rules don't ask the `Doorkeeper`, but open their windows with
/// `UnaskedWindows`.
class Doorkeeper : public Current<Doorkeeper> {
public:
    Doorkeeper();
    /// True when things of this kind, such as gifts, may come unasked, and always without a `Doorkeeper`.
    static bool LetsIn(Unasked what);
    void Set(std::initializer_list<Unasked> kinds, bool mayCome);

private:
    const bool _isDriven;
    std::filesystem::path _notes;  // the drive's choices, beside the installation's store: they are no part of the game
    OrderedMap<std::string, bool> _mayCome;
};
