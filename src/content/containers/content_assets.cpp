/*
 * Connects the assets of content bundles to the engine's stores of atlases, animations and
 * templates. Registration tells the asset system how to make each kind; OnLoad then does the real
 * work and throws if an atlas or template is unusable. The destructors give back what the stores
 * hold for the asset.
 */
#include "content/containers/content_assets.h"

#include <stdexcept>

#include "content/containers/atlas_list.h"
#include "engine/scene/template.h"
#include "engine/sound/sound_clip.h"
#include "gamedata/bundles/bundle_groups.h"
#include "gamedata/bundles/bundle_lists.h"

void SpriteAtlas::OnLoad() {
    using enum AtlasPackingTag;
    const auto tag = TagOfAtlas(AssetName());
    // Window art waits for its pixels until it is drawn. Atlases tagged IM or SA, and those
    // without a tag, get theirs at once.
    const bool isForWindows = tag == BS || tag == UI || tag == IC;
    _atlas = Atlases::Get().Load(AssetName(), isForWindows ? Atlases::Pixels::WhenDrawn : Atlases::Pixels::Ready);
    // Get() dereferences the atlas without a check, so a failed load has to end here.
    if (!_atlas) throw std::runtime_error("the atlas cannot be loaded");
}
SpriteAtlas::~SpriteAtlas() {
    if (_atlas && Atlases::Exists()) Atlases::Get().UnloadWhenUnseen(AssetName());
}

void AnimatorAsset::OnLoad() {
    // The store owns the controller; this asset only refers to it.
    _controller = &Animations::Get().Add(_text);
}
AnimatorAsset::~AnimatorAsset() {
    // Makes the clips forget their pictures, which would keep the atlas loaded. Animations that still play find their
    // pictures again.
    if (_controller) _controller->ForgetSprites();
}

void SceneTemplate::OnLoad() {
    // Makes sure that the template is read now, while the bundle with its file is open.
    if (!Templates::Get().Has(_name)) throw std::runtime_error("the template cannot be read");
}

void RegisterContentAssets(Assets& assets) {
    assets.Register<BundleGroupDataModel>();
    assets.Register<BundlesResources>();
    assets.Register("SoundClip", SoundClip::Make);
    assets.Register("SpriteAtlas",
                    [](const std::string&, std::string_view) { return std::make_unique<SpriteAtlas>(); });
    assets.Register("AnimatorAsset", [](const std::string&, std::string_view text) {
        return std::make_unique<AnimatorAsset>(std::string(text));
    });
    assets.Register("SceneTemplate", [](const std::string& file, std::string_view) {
        constexpr std::string_view folder = "templates/", ending = ".json";
        // Expects a path with this folder and ending: "templates/windows/shop.json" has 27
        // characters, and 27 - 10 - 5 leaves the 12 of "windows/shop".
        return std::make_unique<SceneTemplate>(file.substr(folder.size(), file.size() - folder.size() - ending.size()));
    });
}
