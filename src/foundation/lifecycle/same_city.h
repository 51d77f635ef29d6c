#pragma once

/// Tells code that goes on after a wait or a server's answer whether the player is still in the same city, or still has
/// the same account:
///
///     Routine Celebrate(Vec2 land) {
///         const SameCity city;
///         co_await Seconds(3);
///         if (!city) co_return;   // a journey, a visit, the way home, or another save
///         ...
///     }
///     request.OnComplete = [account = SameAccount()](const JsonText& answer) { if (account) Store(answer); };
///
/// Windows need neither check: their own routines end with them.
template <class What>
class StillSame {
public:
    explicit operator bool() const { return _number == _current; }
    /// Makes all existing objects of this type (`SameCity` or `SameAccount`) false. The entry point calls it when the
    /// player leaves the city or account.
    static void End() { ++_current; }

private:
    static inline int _current = 0;
    int _number = _current;
};
using SameCity = StillSame<struct CityOnScreen>;
using SameAccount = StillSame<struct AccountInUse>;
