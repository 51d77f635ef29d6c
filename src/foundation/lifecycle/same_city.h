#pragma once

/// For whatever goes on later, after a wait or a server's answer: is the player still where he was when it began?
///
///     Routine Celebrate(Vec2 land) {
///         const SameCity city;
///         co_await Seconds(3);
///         if (!city) co_return;   // a journey, a visit, the way home, or another save
///         ...
///     }
///     request.OnComplete = [account = SameAccount()](const JsonText& answer) { if (account) Store(answer); };
///
/// What belongs to a window needs neither: its own routines end with it.
template <class What>
class StillSame {
public:
    explicit operator bool() const { return _number == _current; }
    /// The entry point says when.
    static void End() { ++_current; }

private:
    static inline int _current = 0;
    int _number = _current;
};
using SameCity = StillSame<struct CityOnScreen>;
using SameAccount = StillSame<struct AccountInUse>;
