#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/bundle_file.h"
#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/core/ref.h"
#include "engine/scene/component.h"
#include "engine/scene/routine.h"

class Bundle;
template <class T>
class AssetHandle;

/// Something made from a content file: a record of design data, an atlas, a sound. A `Ref` to an asset reads as empty
/// once the asset is unloaded.
class Asset : public Watched {
public:
    /// The name of the asset's file without its folder and endings.
    const std::string& AssetName() const { return _assetName; }

protected:
    /// Runs on the main thread before anyone gets the asset, to build indexes or textures.
    virtual void OnLoad() {}

private:
    friend class Assets;
    std::string _assetName;
};

/// Loads assets from content files, each by its kind, and keeps them and the bundles that are open.
///
///     assets.Register<BundleGroupDataModel>();      // a class with a field table, read from JSON
///     auto* groups = Assets::Load<BundleGroupDataModel>("RuntimeModels/BundleGroupsMain");
///     for (BaseModel* model : Assets::LoadFolder<BaseModel>("GameData")) ...
class Assets : public Current<Assets> {
public:
    /// Makes an asset from its file. May run on any thread; work that needs the main thread waits for `OnLoad`.
    using Maker = std::function<std::unique_ptr<Asset>(const std::string& file, std::string_view content)>;

    Assets();
    ~Assets();

    /// Registers a kind of asset under the name of its class.
    template <class T>
    void Register() {
        Register(KindOf<T>(), [](const std::string&, std::string_view content) -> std::unique_ptr<Asset> {
            auto asset = std::make_unique<T>();
            FromJson(content, *asset);
            return asset;
        });
    }
    void Register(std::string kind, Maker maker) { _makers[std::move(kind)] = std::move(maker); }

    /// Loads the asset in "PATH.json", which stays in memory for good; null, with a logged line, when the file is
    /// missing or broken.
    template <class T>
    static T* Load(const std::string& path) {
        Entry* entry = Get().Find(path, KindOf<T>());
        if (entry) entry->isKept = true;
        return entry ? Cast<T>(path, entry->asset.get()) : nullptr;
    }
    /// Loads all assets of class T, or derived from it, in a folder and below, in alphabetical order of their files.
    template <class T = Asset>
    static std::vector<T*> LoadFolder(const std::string& folder) {
        std::vector<T*> found;
        for (Asset* asset : Get().FindFolder(folder))
            if (auto* one = dynamic_cast<T*>(asset)) found.push_back(one);
        return found;
    }
    /// Loads an asset in the background, and keeps it only while someone holds a handle to it.
    template <class T>
    static Task<AssetHandle<T>> Hold(std::string path) {
        co_await Get().Fetch(path, KindOf<T>());
        co_return AssetHandle<T>(path);
    }

    /// The names that "labels.json" lists under a label: { "UI_ByName": ["icons/coin", ...] }. A name with '*' is a
    /// pattern: it stands for all files that fit it, lie in `folder` and end in `ending`.
    static std::vector<std::string> Labelled(const std::string& label, std::string_view folder = {},
                                             std::string_view ending = {});

    /// Opens a bundle. Hand it around as `Ref<Bundle>`, and end it with `Bundle::Unload`.
    Bundle& Open(std::string name, std::shared_ptr<const BundleFile> file);

private:
    friend class Bundle;
    template <class>
    friend class AssetHandle;

    struct Entry {
        std::unique_ptr<Asset> asset;
        int holders = 0;
        bool isKept = false;
    };
    /// An asset made from its file, or the reason why it could not be made.
    struct Made {
        std::string file;
        std::unique_ptr<Asset> asset;
        std::string error;
    };

    template <class T>
    static std::string KindOf() {
        return std::string(component_detail::NameOfClass<T>());
    }
    template <class T>
    static T* Cast(const std::string& path, Asset* asset) {
        T* cast = dynamic_cast<T*>(asset);
        if (!cast) Log::Error("{}: is no {}", path, KindOf<T>());
        return cast;
    }
    const Maker* MakerOf(const std::string& kind) const;
    const Maker* MakerFor(const std::string& path, const std::string& kind) const;  // logs an error when there is none
    static Made Make(const Maker& maker, const std::string& file, const std::function<std::string()>& read);
    /// Finishes an asset on the main thread; null, with a logged line, when it could not be made.
    static std::unique_ptr<Asset> Complete(Made made);

    Entry* Find(const std::string& path, const std::string& kind);
    std::vector<Asset*> FindFolder(const std::string& folder);
    Task<> Fetch(std::string path, std::string kind);
    void Release(const std::string& path);

    std::map<std::string, Maker> _makers;
    std::map<std::string, Entry, std::less<>> _entries;  // by path
    std::vector<std::unique_ptr<Bundle>> _bundles;
    std::vector<std::unique_ptr<Asset>> _kept;  // from bundles that are closed
};

/// Keeps an asset in memory until the last handle to it ends.
template <class T>
class AssetHandle {
public:
    AssetHandle() = default;
    AssetHandle(AssetHandle&& other) noexcept { *this = std::move(other); }
    AssetHandle& operator=(AssetHandle&& other) noexcept {
        std::swap(_path, other._path);
        std::swap(_asset, other._asset);
        return *this;
    }
    ~AssetHandle() { Release(); }

    void Release() {
        if (_asset && Assets::Exists()) Assets::Get().Release(_path);
        _asset = nullptr;
    }
    T* Get() const { return _asset.Get(); }
    T* operator->() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }

private:
    friend class Assets;
    explicit AssetHandle(std::string path) : _path(std::move(path)) {
        const auto entry = Assets::Get()._entries.find(_path);
        if (entry == Assets::Get()._entries.end()) return;
        _asset = Assets::Cast<T>(_path, entry->second.asset.get());
        if (_asset) ++entry->second.holders;
    }

    std::string _path;
    Ref<T> _asset;
};
