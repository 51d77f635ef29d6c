#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/render/pictures/sprite.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Names art that a window loads for itself, in the window's template: "windows/harbour", an atlas with one of its
/// sprites, or an atlas alone. The reference remembers that it has been loaded.
class AssetReference : public Watched {
public:
    AssetReference(std::string address = {}) : Address(std::move(address)) {}
    std::string Address;

private:
    friend class AddressableManager;
    Ref<const Watched> _handle;
};

/// Loads the interface's art for an owner, by convention the window or panel that shows it, and releases all of it when
/// the owner closes:
///
///     const Sprite* picture = co_await AddressableManager::LoadSprite("QX_Ava_MayorWithGlass", "ShopWindow");
///     const Sprite* ground = co_await AddressableManager::LoadSprite(&_background, "ShopWindow");
///     AddressableManager::Release("ShopWindow");
class AddressableManager final : public Representative<AddressableManager>, public IManager {
public:
    /// Names of lists in "labels.json": the atlases whose sprites can be loaded by name, and the windows' templates.
    struct Labels {
        static constexpr const char *UI_ByName = "UI_ByName", *UI_Prefabs = "UI_Prefabs";
    };

    ~AddressableManager() override;
    Routine Load(GameState state) override;

    static bool IsContainsSprite(std::string_view spriteName);
    /// Loads a sprite by its name. Returns null, with a logged line, for a name that no atlas has.
    static Task<const Sprite*> LoadSprite(std::string name, std::string key);
    /// Loads the sprite that a reference names. If another owner has loaded the reference before, the sprite stays
    /// theirs alone.
    static Task<const Sprite*> LoadSprite(Ref<AssetReference> reference, std::string key);
    static Task<const Atlas*> LoadAtlas(Ref<AssetReference> reference, std::string key);
    /// Lets several users, such as windows, share the art of one key: it stays until each `user` has released it, or is
    /// gone.
    static void Share(const std::string& key, const Watched* user);
    static void Release(const std::string& key, const Watched* user = nullptr);

private:
    /// Keeps an atlas loaded for as long as the handle exists.
    struct Handle : Watched {
        explicit Handle(std::string atlas);
        ~Handle() override;
        std::string AtlasName;
    };
    const Atlas* Take(const std::string& address, const std::string& key, AssetReference* reference);
    const Atlas* Take(AssetReference* reference, const std::string& key);

    std::map<std::string, std::string, std::less<>> _locationsAssets;  // atlases by the names of their sprites
    std::map<std::string, std::vector<std::unique_ptr<Handle>>, std::less<>> _loadedHandlers;  // handles by owner
    std::map<std::string, std::vector<Ref<const Watched>>> _users;  // users by the key that they share
};

/// Reads and writes an `AssetReference` as the text of its address.
template <>
struct ValueTypeFor<AssetReference> final : TypedValue<AssetReference> {
    const char* Expected() const override { return "an atlas, or one of its sprites like \"windows/harbour\""; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override { out.Text(As(value).Address); }
    void Text(Slot slot, std::string_view text, const ReadContext&) const override { As(slot).Address = text; }
};
