#pragma once
#include <optional>
#include <string>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/log.h"

/// What developers switch and set while the game runs. Every build has these options, and players get the defaults:
///
///     if (DebugOptions::Current().ShowSidsInTitles) ...      // reading works anywhere
///     DebugOptions::Change().ZoomSpeed = 2;                  // changing needs a running game
class DebugOptions : public ::Current<DebugOptions> {
public:
    struct Values {
        bool ShowSidsInTitles = false;                 // titles and quest texts begin with their ids
        bool Show_Sid_Id_Resources = false;            // a tap on a resource shows its ids instead of collecting it
        bool EnableInfrastructureRequirements = true;  // upgrades ask for the other buildings that they need
        bool EnableSkipQuests = false;                 // missions have a button that skips them
        bool EnableAdminShopTab = false;               // the shop also offers what only designers place
        bool IsStatisticLogEnabled = true;             // analytics events go to the log, where the build allows it
        bool IsNeedDebugEventSystem = false;           // the name of every event on the bus goes to the log
        float ZoomSpeed = 1;                           // a factor on the zoom of a pinch
        int NumberOfOffersToHide = 0;                  // the main screen leaves out this many offers
        int TestNotificationDelay = 0, TestNotificationEvent = 0;

        float CarryArea = 2;  // a finger picks up small buildings within a circle at least this wide
        std::string ErrorFx = "ErrorFx", TabChangeFx = "TabChangeFx";
        std::string TakeCoinsSfx = "TakeCoins", TakeBucksSfx = "RewardShortFx";
        // The least length, in pixels, of a swipe that turns a window's page, and the seconds in which the page glides
        // back after a shorter one.
        float MinPixelsOfPageScrollDeadZone = 100, TimeToReturnWhileDeadZoneOccurs = 0.1f;
        float MainUiNavigationIconAnimationPeriodicity = 60;  // seconds between the hops of the main screen's icons
        std::optional<float> AutoFocusInTutorial;             // seconds until a tutorial's spotlight appears by itself

        /// True while the log is switched on, so that features write their extra lines.
        static bool IsLogEnabled() { return Log::Exists() && Log::Get().IsEnabled; }
    };

    /// The options of the running game, or the defaults without one, as in tools and tests.
    static const Values& Current() {
        static const Values defaults;
        return Exists() ? Get()._values : defaults;
    }
    static Values& Change() { return Get()._values; }

    /// Gives the options to the developers' console (`tools/debug/`), once the first scene is there.
    static void OnStartup();

    /// The two events of `OnPropertyChanged`, for code that shows an option elsewhere. Changes in the developers'
    /// console raise neither.
    Event<const DebugOptions&, const std::string&> PropertyChanged;
    Event<const std::string&> NotifyPropertyChanged;
    void OnPropertyChanged(const std::string& propertyName) {
        PropertyChanged.Raise(*this, propertyName);
        NotifyPropertyChanged.Raise(propertyName);
    }

private:
    Values _values;
};
