#pragma once

/// Keeps on the device whether the player has agreed that advertising uses their data, and tells the advertiser.
class PrivacyConsentService {
public:
    void Initialize() const;
    bool IsGranted() const;
    void GrantData() const;
};
