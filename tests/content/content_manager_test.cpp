/*
 * Runs the content side of the game against a local server, from packed files to sprites and
 * texts. The fixture writes a small set of files and packs them into bundles; Game then starts the
 * managers in order and drives their routines frame by frame. The list of requests the server
 * received shows what was fetched, what was already at hand and what was tried again. Several Game
 * objects in a row, sharing one data folder, act as restarts of the same installation.
 */
#include "content/content_manager.h"

#include <gtest/gtest.h>

#include <optional>

#include "content/containers/animations_list.h"
#include "content/containers/atlas_list.h"
#include "content/containers/locales_list.h"
#include "content/containers/world_lists.h"
#include "economy/locale/locale_manager.h"
#include "engine/app/application.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/pictures/picture_file.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/bundles/bundle_packer.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/game_data.h"
#include "gamedata/world_name.h"
#include "localserver/server_in_game.h"
#include "server/configuration/app_config_root.h"
#include "server/configuration/development_server.h"
#include "server/identity/authentification_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "support/temporary_folder.h"
#include "world/world_manager.h"

namespace {

namespace fs = std::filesystem;

/// The parts of the game that bring content, from a start to an end.
struct Game {
    // The order matters: the server's addresses are set before any manager loads, and the models
    // are registered before the containers of LoadedContent are made. Each manager finishes
    // loading before the next begins, with the content manager last.
    Game(const fs::path& content, const fs::path& data)
        : application({.Title = "", .Version = "1", .Content = content, .Data = data}) {
        address.RootUrl = server.Server().Url();
        address.ConnectivityCheckUrl = server.Server().ConnectivityCheckUrl();
        config.Load();
        // Set after Load, so that the test's folder is the one that counts whatever the
        // configuration says.
        config.StreamingAssets = content.string();
        RegisterGameDataModels(Assets::Get());
        loaded.emplace();
        for (IManager* manager : std::initializer_list<IManager*>{&loading, &reachability, &identity, &time})
            Load(*manager);
        // Here manager is the member again; within the loop above, the loop's variable of the same
        // name hides it.
        manager.LoadData();
        Load(manager);
    }
    void Load(IManager& one, GameState state = GameState::LoadingFromStart) { Run(one.Load(state)); }
    RoutineHandle Start(Routine routine) { return SceneNavigator::StartCoroutine(std::move(routine)); }
    // Draws frames until the routine is over, since it moves on only while the application runs. A
    // routine that ends in another way than by finishing fails the test; one that does not end
    // would hang it, so tests that expect a wait use Start and a time limit.
    void Run(Routine routine) {
        const RoutineHandle handle = Start(std::move(routine));
        while (handle.IsRunning()) application.Frame();
        EXPECT_EQ(handle.End(), RoutineEnd::Finished);
    }
    /// All bundles of a first load.
    static Routine All() {
        co_await ContentManager::InitSizeData();
        co_await ContentManager::TryLoadBundlesWithAdminDataByStart();
        co_await ContentManager::TryLoadBundlesWithArtByStart();
        co_await ContentManager::TryLoadBundlesWithArtByMap();
    }
    /// What the content server was asked for since the last time.
    std::vector<std::string> Downloads() {
        // Only requests added since the last call are looked at, and seen moves up to the present
        // count at once. Each is cut down to its file name, so a bundle appears as "2_(im).zip"
        // without its folder. The order of the requests is kept and is part of what the tests
        // compare.
        std::vector<std::string> names, all = server.Server().Requests();
        for (std::size_t i = std::exchange(seen, all.size()); i < all.size(); ++i)
            if (all[i].starts_with("GET ")) names.push_back(fs::path(all[i]).filename().string());
        return names;
    }

    // The application comes first because the server and the save system are built on it; in
    // reverse order it is also the last to go.
    Application application;
    ServerInGame server{application};
    DevelopmentServer address;
    AppConfigRoot config;
    SaveSystem saves{application.FrameEnding};
    PlayState play;
    // Optional so that it can be made within the constructor's body, after the models are
    // registered, and not along with the other members.
    std::optional<LoadedContent> loaded;
    LoadingManager loading;
    InternetReachabilityManager reachability;
    AuthentificationManager identity;
    UnixTime time;
    LocaleManager locale;
    ContentManager manager;
    std::size_t seen = 0;
};

class ContentManagerTest : public testing::Test {
protected:
    // Names each group, the bundles in it and the files that belong to each bundle. A leading 1 or
    // 2 ties a bundle to one world, while 0 marks art that stays through a journey.
    static constexpr const char* Plan = R"json({"Data": {"gd_all": ["models/*"], "languages": ["texts/*"]},
        "Art": {"0_(ic)": ["pictures/0_*"], "1_(im)": ["pictures/1_*"], "2_(im)": ["pictures/2_*"],
                "1_(anim)": ["animations/*"], "1_(wr)": ["worlds/1_*"]}})json";

    ContentManagerTest() {
        fs::create_directories(files / "RuntimeModels");
        // Copied from the real content folder, so the tests have to be started where that relative
        // path leads to it.
        for (const char* model : {"AppConfigRoot", "BundleGroupsMain"})
            fs::copy(fmt::format("content/RuntimeModels/{}.json", model), files / "RuntimeModels");
        Write("bundles.json", Plan);
        // In the raw string the JSON holds a doubled backslash, so the text contains a backslash
        // and an n, not a line break. GetLocale turns these two characters into <br> and drops
        // #name.
        Write("texts/en.json", R"({"hello": "Hello,\\n#name!"})");
        Write("texts/de.json", R"({"name": "Brot\\nfür #name"})");
        // Title 7 names a text that only German has, 8 a text that no language has, and ID 9 is
        // left out altogether; the test of texts asks for all three.
        Write("models/CommonGameDataModel.json",
              R"({"Data": [{"ID": 7, "Title": "name"}, {"ID": 8, "Title": "lost"}]})");
        Write("models/FaqDataModel.json", R"({"faq": []})");
        Write(
            "animations/1_all_Cars_van.json",
            R"({"name": "1_all_Cars_van", "clips": [{"name": "van_walk", "frames": ["house"], "frameSeconds": 0.5}]})");
        Write("worlds/1_(WR)_WorldStructureModel.WorldStructureModel.json", R"({"Id": 1})");
        for (const auto& [atlas, sprite] :
             {std::pair{"0_food_(IC)", "bread"}, {"1_town_(IM)", "house"}, {"2_town_(IM)", "hut"}})
            Write(fmt::format("pictures/{}.json", atlas),
                  fmt::format(R"({{"pages": ["{}_0.png"], "sprites": [{{"name": "{}", "rect": [0, 0, 4, 4]}}]}})",
                              atlas, sprite));
        for (const char* atlas : {"0_food_(IC)", "1_town_(IM)", "2_town_(IM)"})
            WritePicture(files / fmt::format("pictures/{}_0.png", atlas), {4, 4},
                         std::vector<std::uint8_t>(4 * 4 * 4, 255));
        Pack();
    }

    // Changes only the sources. The server and a game see the change after Pack.
    void Write(const std::string& file, std::string_view text) const { folder.Write(files / file, text); }
    void Pack() const { ASSERT_EQ(PackBundles(files, content, "").Errors, std::vector<std::string>()); }
    // Icon and Building search different kinds of atlases, so a name found by one is unknown to
    // the other.
    static const Sprite* Icon(const char* name) {
        return ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IC, name);
    }
    static const Sprite* Building(const char* name) {
        return ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IM, name);
    }

    // Must stay above the paths, which are made from it in order of declaration.
    const TemporaryFolder folder;
    const fs::path files = folder / "files", content = folder / "content", data = folder / "data";
};

using Names = std::vector<std::string>;

TEST_F(ContentManagerTest, TakesTheFirstSetFromTheApplicationAndLaterOnlyWhatChanged) {
    {
        Game game(content, data);
        game.Run(Game::All());
        // The first start finds its bundles in StreamingAssets and needs no download at all.
        EXPECT_EQ(game.Downloads(), Names());
        EXPECT_TRUE(ContentManager::LoadedBundles<GameData>().GetModel<FaqDataModel>());
        EXPECT_EQ(ContentManager::LoadedBundles<LocalesList>().GetLocale("hello"), "Hello,<br>!");
        EXPECT_EQ(ContentManager::LoadedBundles<LocalesList>().GetLocale("bye"), "bye - NOT FOUND");
        game.application.Frame();
    }
    {
        Game game(content, data);
        game.Run(Game::All());
        // The second start finds the data of the first. It asks for the two manifests alone, and
        // they show that nothing has changed.
        EXPECT_EQ(game.Downloads(), (Names{"Data.zip", "Art.zip"}));
        game.application.Frame();
    }
    Write("texts/en.json", R"({"hello": "Good morning!"})");
    Pack();
    Game game(content, data);
    game.Run(Game::All());
    // Only the texts were changed, so "languages" is the one bundle fetched; the other requests
    // are for sizes and manifests. Art.zip is still asked for, as only it can tell that the art is
    // the same.
    EXPECT_EQ(game.Downloads(), (Names{"DataSize.zip", "ArtSize.zip", "Data.zip", "languages.zip", "Art.zip"}));
    EXPECT_EQ(ContentManager::LoadedBundles<LocalesList>().GetLocale("hello"), "Good morning!");
}

TEST_F(ContentManagerTest, OpensABundleWhenSomethingInItIsWanted) {
    Game game(content, data);
    game.Run(Game::All());
    // Having a bundle is not enough to open its atlas, and neither is a search that finds nothing
    // in it. Only asking for "bread" as an icon loads it.
    EXPECT_FALSE(Atlases::Get().Get("0_food_(IC)"));
    EXPECT_FALSE(Building("bread") || Icon("nothing"));
    ASSERT_TRUE(Icon("bread"));
    EXPECT_TRUE(Atlases::Get().Get("0_food_(IC)"));
    EXPECT_EQ(PointerHelper::LoadSprite("bread"), Icon("bread"));

    AnimationsList& animations = ContentManager::LoadedBundles<AnimationsList>();
    EXPECT_TRUE(animations.HasAnimator("van_walk"));
    // The animator is known by name before it is loaded, but its length reads as 0 until
    // GetCarsAnimator brings it in. Then the one frame of half a second gives 0.5.
    EXPECT_EQ(animations.GetAnimationTimeInfo("van_walk"), 0) << "not loaded yet";
    ASSERT_TRUE(animations.GetCarsAnimator("van"));
    EXPECT_EQ(animations.GetAnimationTimeInfo("van_walk"), 0.5f);
    ASSERT_TRUE(ContentManager::LoadedBundles<WorldReceiver>()[1]);
    // The plan has worlds only for world 1, so the second yields nothing.
    EXPECT_FALSE(ContentManager::LoadedBundles<WorldReceiver>()[2]);
}

TEST_F(ContentManagerTest, TextsAreThereInOneLanguageAtLeast) {
    Game game(content, data);
    game.Run(Game::All());
    game.Load(game.locale);
    LocaleManager::SetCurrentLanguage(SystemLanguage::German);
    LocalesList& texts = ContentManager::LoadedBundles<LocalesList>();
    // Brings in the texts of the language set just before; without it the change would not reach
    // GetLocale.
    texts.UpdateLangState();
    EXPECT_EQ(texts.GetLocale("name"), "Brot<br>für ");
    // German has no "hello", so the English text steps in. When a language is asked for by name,
    // as below, a key missing from it is reported instead; only a language without any texts, like
    // French, falls back to English.
    EXPECT_EQ(texts.GetLocale("hello"), "Hello,<br>!");
    EXPECT_EQ(texts.GetLocaleByLanguage(SystemLanguage::German, "hello"), "hello - NOT FOUND");
    EXPECT_EQ(texts.GetLocaleByLanguage(SystemLanguage::French, "hello"), "Hello,<br>!");
    // LoadTitle keeps #name in place, unlike GetLocale above, and distinguishes a title without a
    // text from an ID without a title.
    for (const auto& [sid, title] : {std::pair{7, "Brot<br>für #name"}, {8, "NOT FOUND TITLE"}, {9, "TITLE IS NULL"}})
        EXPECT_EQ(PointerHelper::LoadTitle(sid), title);
    EXPECT_EQ(PointerHelper::LoadLocale(""), "KEY IS NULL");
    EXPECT_EQ(PointerHelper::LoadLocale(WorldName::ReraDed), "lands:2:title - NOT FOUND");
}

TEST_F(ContentManagerTest, AJourneyBringsTheOtherWorldAndKeepsWhatIsShown) {
    Game game(content, data);
    game.Run(Game::All());
    // The renderer keeps pointing at the icon during the journey, so its sprite has to outlast the
    // change of worlds.
    auto& shown = Scene::Get().Create("shown").Add<SpriteRenderer>();
    shown.SetSprite(Icon("bread"));
    ASSERT_TRUE(Building("house"));

    // The world's name has to be set before the transit, which loads the bundles of the world that
    // is current by then.
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    game.Load(game.manager, GameState::TransitToNewWorld);
    // The manifest read at the start still holds, so it is not fetched again.
    EXPECT_EQ(game.Downloads(), Names{"2_(im).zip"});
    EXPECT_TRUE(Building("hut"));
    EXPECT_FALSE(Building("house") || Atlases::Get().Get("1_town_(IM)"));
    ASSERT_TRUE(shown.GetSprite());
    // Comparing pointers shows that the icon is the same object and not a second copy loaded after
    // the journey.
    EXPECT_EQ(shown.GetSprite(), Icon("bread")) << "it is loaded only once";

    WorldManager::SetCurrentWorldName(WorldName::Brannock);
    game.Load(game.manager, GameState::TransitToNewWorld);
    EXPECT_TRUE(Building("house"));
    // The bundle of world 1 was unloaded but is still on disk, so the way back needs no download.
    EXPECT_EQ(game.Downloads(), Names());
}

TEST_F(ContentManagerTest, RefusesASwappedBundleAndTriesMoreAndMoreSlowly) {
    Game game(content, data);
    game.Run(Game::All());
    const fs::path good = content / "bundles/Art/2_(im).zip", kept = folder / "kept";
    fs::rename(good, kept);
    // The file is a proper bundle under the right name with the wrong contents, so only a check of
    // the contents can turn it down.
    fs::copy(content / "bundles/Art/1_(im).zip", good);

    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    const double start = Clock::Get().RealTime();
    // Started but not awaited: the load cannot end until the right file is back.
    const RoutineHandle load = game.Start(game.manager.Load(GameState::TransitToNewWorld));
    while (Clock::Get().RealTime() < start + 6) game.application.Frame();
    // The waits grow from one second to two, and no fourth try falls within the six seconds
    // watched.
    EXPECT_EQ(std::ranges::count(game.Downloads(), "2_(im).zip"), 3) << "at 0, 1 and 3 seconds";
    EXPECT_TRUE(load.IsRunning());
    EXPECT_FALSE(Building("hut"));
    fs::rename(kept, good);
    while (load.IsRunning()) game.application.Frame();
    EXPECT_TRUE(Building("hut"));
}

TEST_F(ContentManagerTest, AJourneyAfterNewContentCameOutFetchesTheManifestAgain) {
    Game game(content, data);
    game.Run(Game::All());
    // The smaller rect changes the contents of the bundle while its name stays. The running game
    // still has the manifest from before.
    Write("pictures/2_town_(IM).json",
          R"({"pages": ["2_town_(IM)_0.png"], "sprites": [{"name": "hut", "rect": [0, 0, 2, 2]}]})");
    Pack();

    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    const double start = Clock::Get().RealTime();
    const RoutineHandle load = game.Start(game.manager.Load(GameState::TransitToNewWorld));
    while (load.IsRunning() && Clock::Get().RealTime() < start + 6) game.application.Frame();
    // The new bundle does not match the old manifest, so the manifest is fetched again and then
    // the bundle once more, this time to be accepted.
    EXPECT_EQ(game.Downloads(), (Names{"2_(im).zip", "Art.zip", "2_(im).zip"}));
    EXPECT_TRUE(Building("hut"));
}

/// The old bundle is gone from the server, and only the new manifest tells where its pictures are.
TEST_F(ContentManagerTest, AJourneyIsFetchedBeforeItBeginsFromWhereverItsPicturesAreNow) {
    Game game(content, data);
    game.Run(Game::All());
    // Replaces the six characters of the bundle's name where it first occurs, as a key in the
    // plan. The pattern of its files stays the same, so the same pictures move to a bundle with
    // another name.
    Write("bundles.json", std::string(Plan).replace(std::string(Plan).find("2_(im)"), 6, "2_(im)_houses"));
    Pack();
    bool isThere = false;
    // The routine reaches its captures through the lambda, so fetch has to stay alive until Run
    // returns.
    const auto fetch = [&]() -> Routine {
        isThere = co_await ContentManager::TryFetchBundlesBeforeJourney(WorldName::ReraDed);
    };
    game.Run(fetch());
    EXPECT_TRUE(isThere);
    // The first request fails because the old bundle is gone; the new manifest then gives the name
    // for the third.
    EXPECT_EQ(game.Downloads(), (Names{"2_(im).zip", "Art.zip", "2_(im)_houses.zip"}));
    EXPECT_TRUE(Building("house") && !Building("hut")) << "the player is still at home";

    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    game.Load(game.manager, GameState::TransitToNewWorld);
    // What was fetched ahead is used from disk, so the journey itself asks the server for nothing.
    EXPECT_EQ(game.Downloads(), Names());
    EXPECT_TRUE(Building("hut"));
}

}  // namespace
