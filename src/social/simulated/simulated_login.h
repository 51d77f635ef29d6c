#pragma once
#include <string>

#include "engine/scene/routine.h"
#include "social/simulated/simulated_answer.h"

/// Keeps who is signed in with a simulated service. Each service has the same three accounts on every device, numbered
/// from 1, and the device remembers the choice, not the save.
class SimulatedLogin {
public:
    SimulatedLogin(std::string storedKey, std::string titleKey)
        : _storedKey(std::move(storedKey)), _titleKey(std::move(titleKey)) {}

    SimulatedAnswer Mode = SimulatedAnswer::Ask;
    int AccountOnSuccess = 1;

    /// The number of the account that is signed in, 0 for nobody.
    int Account() const;
    /// Lets the player choose an account, or answers as `Mode` says without asking. The answer is never `Ask`. With the
    /// production server it fails: anybody could take the city of such an account.
    Task<SimulatedAnswer> SignIn();
    void SignOut() { Keep(0); }

private:
    void Keep(int account);

    std::string _storedKey, _titleKey;
};
