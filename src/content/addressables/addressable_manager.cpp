/*
 * Finds sprites and atlases for the interface and keeps the atlases loaded on behalf of string
 * keys. Loading from the start fills a map from sprite names to atlases, so that a name alone is
 * enough; a reference carries its own atlas address. Both ways lead to Take, which stores a handle
 * under the caller's key unless the reference already has a live one. A key's handles stay until
 * Release finds no user left, and their destructors unload the atlases.
 */
#include "content/addressables/addressable_manager.h"

#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/core/log.h"

namespace {

/// The names of the sprites in an atlas's file. The atlas's pages are loaded only when one of the sprites is wanted.
struct AtlasNames {
    struct Entry {
        std::string name;
        static void Describe(Fields<Entry>& f) { f("name", &Entry::name); }
    };
    std::vector<Entry> sprites;
    static void Describe(Fields<AtlasNames>& f) { f("sprites", &AtlasNames::sprites); }
};

// Logs a missing or malformed file and returns normally, so that one bad atlas does not keep the
// names of the others from being read.
AtlasNames ReadNames(const std::string& atlas) {
    AtlasNames names;
    try {
        if (const auto text = Files::Get().Read("pictures/" + atlas + ".json"))
            FromJson(*text, names);
        else
            Log::Error("labels.json: there is no atlas {}", atlas);
    } catch (const JsonError& e) {
        Log::Error("atlas {}: {}", atlas, e.what());
    }
    return names;
}

// Splits at the first slash: "windows/harbour" gives "windows" here and "harbour" in SpriteOf.
// Without a slash the whole address is the atlas.
std::string AtlasOf(const std::string& address) {
    return address.substr(0, address.find('/'));
}
std::string SpriteOf(const std::string& address) {
    const std::size_t slash = address.find('/');
    return slash == address.npos ? "" : address.substr(slash + 1);
}

}  // namespace

AddressableManager::~AddressableManager() {
    _loadedHandlers.clear();
}

Routine AddressableManager::Load(GameState state) {
    Initialize(this);
    if (state != GameState::LoadingFromStart) co_return;
    // emplace keeps the first entry, so a sprite name that occurs in several atlases belongs to
    // the one listed first.
    for (const std::string& atlas : Assets::Labelled(Labels::UI_ByName, "pictures/", ".json"))
        for (const auto& sprite : ReadNames(atlas).sprites) _locationsAssets.emplace(sprite.name, atlas);
    Log::Info("AddressableManager load");
}

// ---- handles

AddressableManager::Handle::Handle(std::string atlas) : AtlasName(std::move(atlas)) {
    Atlases::Get().Load(AtlasName, Atlases::Pixels::WhenDrawn);
}
AddressableManager::Handle::~Handle() {
    // The atlas store may already be gone when the program shuts down.
    if (Atlases::Exists()) Atlases::Get().Unload(AtlasName);
}

// Adds a new handle on each call, even for an atlas that the key already holds. The handle stays
// with the key even if the atlas turns out to be null.
const Atlas* AddressableManager::Take(const std::string& address, const std::string& key, AssetReference* reference) {
    auto handle = std::make_unique<Handle>(AtlasOf(address));
    if (reference) reference->_handle = handle.get();
    const Atlas* atlas = Atlases::Get().Get(handle->AtlasName);
    _loadedHandlers[key].push_back(std::move(handle));
    return atlas;
}
const Atlas* AddressableManager::Take(AssetReference* reference, const std::string& key) {
    if (!reference || reference->Address.empty()) return nullptr;
    // A live handle means that some key already holds the atlas, so nothing is recorded under this
    // key. Once that handle is destroyed, the Ref reads as null and the next call loads the atlas
    // again.
    return reference->_handle ? Atlases::Get().Get(AtlasOf(reference->Address))
                              : Take(reference->Address, key, reference);
}

// ---- the calls

bool AddressableManager::IsContainsSprite(std::string_view spriteName) {
    // Also false while there is no manager, so LoadSprite can use Instance() freely after this
    // check.
    return Instance() && !spriteName.empty() && Instance()->_locationsAssets.contains(spriteName);
}

Task<const Sprite*> AddressableManager::LoadSprite(std::string name, std::string key) {
    if (!IsContainsSprite(name)) {
        Log::Error("Not found sprite {}", name);
        co_return nullptr;
    }
    const Atlas* atlas = Instance()->Take(Instance()->_locationsAssets[name], key, nullptr);
    co_return atlas ? atlas->Find(name) : nullptr;
}

Task<const Sprite*> AddressableManager::LoadSprite(Ref<AssetReference> reference, std::string key) {
    const Atlas* atlas = co_await LoadAtlas(reference, std::move(key));
    // The reference is tested again after the co_await, because its owner may have been destroyed
    // by then.
    const Sprite* sprite = atlas && reference ? atlas->Find(SpriteOf(reference->Address)) : nullptr;
    if (!sprite && reference) Log::Error("Not found sprite {}", reference->Address);
    co_return sprite;
}

Task<const Atlas*> AddressableManager::LoadAtlas(Ref<AssetReference> reference, std::string key) {
    co_return Instance() ? Instance()->Take(reference.Get(), key) : nullptr;
}

void AddressableManager::Share(const std::string& key, const Watched* user) {
    if (Instance()) Instance()->_users[key].emplace_back(user);
}

// Removes this user and those that no longer exist, then drops the handles if nobody is left. If A
// and B share a key, A's release leaves B and changes nothing more; B's release unloads. Without a
// user, only the vanished ones are removed, so a living user still keeps the art.
void AddressableManager::Release(const std::string& key, const Watched* user) {
    if (!Instance()) return;
    auto& users = Instance()->_users[key];
    std::erase_if(users, [user](const Ref<const Watched>& one) { return !one || one.Get() == user; });
    if (!users.empty()) return;
    auto& loaded = Instance()->_loadedHandlers;
    const auto handles = loaded.find(key);
    if (handles == loaded.end()) return Log::Warning("Haven't loaded reference by key {}", key);
    // The key itself stays with an empty list, so releasing it again logs no warning.
    handles->second.clear();
}
