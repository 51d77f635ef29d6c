#pragma once
#include <string_view>

/// The raw types, such as "Field" or "Food", by which designers say what each sid (the design data's id of a thing)
/// stands for. Each is a test for a sid, `RawTypeConstants::isField(sid)`, or for a raw type's text. Letter case
/// matters.
namespace RawTypeConstants {

struct Test {
    std::string_view Text;
    /// True when the design data gives this type to the thing with this sid.
    bool operator()(int sid) const;
    constexpr bool operator()(std::string_view rawType) const { return rawType == Text; }
};

inline constexpr Test isFood{"Food"}, isFree{"Free"}, isIcon{"Icon"}, isCurrency{"Currency"}, isHappiness{"Happiness"},
    isMaterial{"Material"}, isPlant{"Plant"}, isTechno{"Techno"};
inline constexpr Test isRailway{"Railway"}, isRoad1{"Road1"}, isRoad2{"Road2"}, isTransport{"Transport"};
inline constexpr Test isChosen{"Chosen"}, isBuildgolden{"Buildgolden"}, isGolden{"Golden"};
inline constexpr Test isMissionhouse{"Missionhouse"}, isStorehouse{"Storehouse"}, isResource{"Resource"},
    isField{"Field"}, isBuilding{"Building"}, isDecor{"Prestige"}, isGeneral{"General"}, isZones{"Zones"},
    isZoner{"Zoner"}, isRooms{"Rooms"}, isPort{"Port"}, isBridge{"Bridge"}, isHut{"Hut"}, isOrderHouse{"OrderHouse"},
    isSwapHouse{"SwapHouse"}, isBookerHouse{"Booker"};
inline constexpr Test isAvatar{"Avatar"}, isBanner{"Banner"}, isFrame{"Frame"};

}  // namespace RawTypeConstants
