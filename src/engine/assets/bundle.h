#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/assets.h"

/// A downloaded set of assets. While a bundle is open, its files can also be read through `Files`.
class Bundle : public Watched {
public:
    using AssetList = std::vector<Ref<Asset>>;

    Bundle(std::string name, std::shared_ptr<const BundleFile> file);
    ~Bundle() override;

    const std::string& Name() const { return _name; }
    const std::string& Hash() const { return _file->Hash(); }

    /// Loads all assets of the bundle, in its order, at once or over several frames. Broken ones are logged and left
    /// out.
    AssetList LoadAll();
    Task<AssetList> LoadAllInFrames() { return LoadInFrames(this); }
    /// Loads the asset of class T that is called `assetName`; null when the bundle has none.
    template <class T>
    T* Load(std::string_view assetName) {
        return dynamic_cast<T*>(LoadOne(assetName, Assets::KindOf<T>()));
    }

    /// Whether a bundle's assets are unloaded with it, or stay for as long as the game runs.
    enum class With { Assets, NoAssets };
    void Unload(With with);

private:
    struct Wanted {
        const BundleFile::Part* part;
        Assets::Maker maker;
    };
    std::vector<Wanted> Missing() const;
    AssetList Loaded() const;
    Asset* LoadOne(std::string_view assetName, const std::string& kind);
    void Take(const BundleFile::Part& part, Assets::Made made);
    static Assets::Made Make(const BundleFile& file, const Wanted& wanted);
    static Task<AssetList> LoadInFrames(Ref<Bundle> bundle);

    std::string _name;
    // The bundle's file, shared with work in the background, which goes on reading after the bundle is unloaded.
    std::shared_ptr<const BundleFile> _file;
    std::map<const BundleFile::Part*, std::unique_ptr<Asset>> _assets;  // null for broken ones
};

/// Lists the bundles that belong together, and what each must contain. The content tool writes one for each set.
class BundleManifest : public Asset {
public:
    /// The name of the manifest's file inside the bundle that brings it.
    static constexpr const char* FileName = "BundleManifest.json";

    OrderedMap<std::string, std::string> Hashes;  // by the bundles' names, in the order of loading

    static void Describe(Fields<BundleManifest>& f) { f("bundles", &BundleManifest::Hashes); }
};
