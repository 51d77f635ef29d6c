#pragma once
#include <cstdint>
#include <unordered_map>

#include "engine/core/text/pattern.h"
#include "gamedata/scriptable_object_base.h"

// Lists in which the content build tells the game about its bundles.

/// The size of one bundle, for the progress on the loading screen.
struct BundleNameSize {
    std::string Bundlename;
    std::int64_t BytesSize = 0;
    static void Describe(auto& f) {
        f("Bundlename", &BundleNameSize::Bundlename);
        f("BytesSize", &BundleNameSize::BytesSize);
    }
};
struct BundleNameSizeData {
    std::vector<BundleNameSize> NameSizes;

    /// Returns the size of a bundle; null when it is not listed.
    const BundleNameSize* Find(std::string_view bundleName) const {
        return FirstWithId(NameSizes, &BundleNameSize::Bundlename, bundleName);
    }
    static void Describe(auto& f) { f("NameSizes", &BundleNameSizeData::NameSizes); }
};

/// Which bundle holds which picture, clip or world, to open a bundle when something in it is first wanted.
class BundlesResources final : public Asset {
public:
    struct EditorVis {
        std::string Bundle;
        std::vector<std::string> Resources;
        static void Describe(auto& f) {
            f("Bundle", &EditorVis::Bundle);
            f("Resources", &EditorVis::Resources);
        }
    };
    std::vector<EditorVis> Data;

    /// Returns the first bundle with the resource among those whose names match `regex`; null when there is none.
    const std::string* GetBundleNameByResource(std::string_view resName, const Pattern& regex) const {
        const auto [begin, end] = _bundles.equal_range(resName);
        const std::string* first = nullptr;
        for (auto entry = begin; entry != end; ++entry)
            if ((!first || entry->second < first) && regex.Search(*entry->second)) first = entry->second;
        return first;
    }
    bool BundlesContainsResource(std::string_view resName, const Pattern& regex) const {
        return GetBundleNameByResource(resName, regex);
    }
    static void Describe(auto& f) { f("Data", &BundlesResources::Data); }

protected:
    void OnLoad() override {
        for (const EditorVis& entry : Data)
            for (const std::string& resource : entry.Resources) _bundles.emplace(resource, &entry.Bundle);
    }

private:
    std::unordered_multimap<std::string_view, const std::string*> _bundles;  // bundles by the names of their resources
};
