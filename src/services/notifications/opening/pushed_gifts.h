#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "gamedata/pairs.h"

class PushNotificationSaveData;

/// Gifts that the game server has pushed. Each waits in the record until the player takes it, and is shown to him again
/// if he has closed its window, or the game, before that.
class PushedGifts : public Watched {
public:
    /// Something that this version of the game knows, and at least one of each.
    static bool IsGift(const std::vector<ScriptableIntInt>& gift);

    /// Shows them at the end of the load that is under way.
    void SetDependency(PushNotificationSaveData& saveData);
    /// It is shown when the player comes back to the game.
    void Add(std::vector<ScriptableIntInt> gift);
    /// Shows the first one now, unless it is there already. A guest gets his gifts at home, a beginner when he has
    /// finished the main tutorial, and nobody one that his game does not know yet.
    void Offer();

private:
    void OfferOnReturn();
    void Taken(const std::vector<ScriptableIntInt>& gift);

    Ref<PushNotificationSaveData> _saveData;
    Ref<Watched> _offered;  // its window's parameters, which last as long as the window needs them
};
