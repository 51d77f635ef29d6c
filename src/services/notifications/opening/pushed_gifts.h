#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "gamedata/pairs.h"

class PushNotificationSaveData;

/// Gifts that came with a notification from the game server. Each waits in the record until the player takes it, and is
/// shown again if the player has closed its window or the game.
class PushedGifts : public Watched {
public:
    /// True for goods that this version of the game knows, with at least one of each.
    static bool IsGift(const std::vector<ScriptableIntInt>& gift);

    /// Takes over the record with the waiting gifts, and shows them at the end of the load that is under way.
    void SetDependency(PushNotificationSaveData& saveData);
    /// Adds a gift, which is shown when the player comes back to the game.
    void Add(std::vector<ScriptableIntInt> gift);
    /// Shows the first gift now, unless a gift's window is open. Players who visit a friend get the gift at home, and
    /// beginners after the main tutorial. A gift that this version of the game does not know has to wait.
    void Offer();

private:
    void OfferOnReturn();
    void Taken(const std::vector<ScriptableIntInt>& gift);

    Ref<PushNotificationSaveData> _saveData;
    Ref<Watched> _offered;  // the parameters of the gift's window, which last as long as it needs them
};
