#pragma once
#include "services/statistics/adapters/send_statistic_base_service.h"
#include "services/statistics/analytics_sdks.h"

/// The tokens by which the attribution service knows the game and its events. They come from
/// "RuntimeModels/AttributionTokens.json", and belong in no log.
struct AttributionTokens {
    struct Payments {
        std::string All, First;
        static void Describe(Fields<Payments>& f);
    };
    struct TutorialEnds {
        std::string Start, Finish;
        static void Describe(Fields<TutorialEnds>& f);
    };

    std::string App, CompletedViewAds;
    Payments Payment;
    TutorialEnds Tutorial;
    OrderedMap<int, std::string> Levels;  // only some levels have a token

    static void Describe(Fields<AttributionTokens>& f);
};

/// The adapter for the attribution service, which tells the studio which advertisement has brought a player. It sends
/// only a few milestones, those of test builds to a sandbox, and only logs what the service reports back.
class AttributionService final : public SendStatisticBaseService {
public:
    AttributionService() : SendStatisticBaseService("Attribution", "#8A2BE2") {}

    AttributionTokens Token;

    bool IsLocked() const override;
    void Initialize();
    /// Reports the event that has this token. `eventName` is for the log.
    void Send(std::string_view eventName, const std::string& token,
              const std::optional<IAttributionSdk::Revenue>& revenue = {}) const;
};
