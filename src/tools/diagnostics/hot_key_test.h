#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/ui/graphic.h"
#include "tools/diagnostics/scratch_types.h"
#include "units/unit_data.h"

class AssetReference;

namespace Test {

/// A developer's scratch component: while it stands in the scene, each of six keys runs something that is being tried
/// out. `./play --add tools/hot_keys` places it.
///
///     R  times 100 picture look-ups            T  dialog 17             I  reads the stored units
///     V  the first story                       X  reloads the quests    B  the rating window
class HotKeyTest : public Component {
public:
    static int MinQiestValue() { return _instance ? _instance->minQuestValue : 0; }

    void thrLong() { thrEn = true; }
    void CanvasmainEn() { Flip(CanvasMain); }
    void CanvasCompEn() { Flip(CanvasCompsite); }
    void CanvasTopEn();

    /// Uploads the saves for new players from the application's data folder to the content server.
    static void UpdateSaveFile();
    static void DeleteFolders();
    /// Remembers a unit's record for `SaveUnits`. Of several records with the same key, the first one stays.
    static void AddUnit(const UnitData& data);
    static void SaveUnits();

    static void OpenTestOrderTable();
    /// Loads a picture, and shows it in `image`.
    static Routine CreateAndWaitUntilCompleted(Ref<HotKeyTest> self, Ref<Image> image, Ref<AssetReference> reference);
    static Routine TestLoad(Ref<Image> image, Ref<AssetReference> reference);
    static Routine Wait();
    void SetT(Tt2 t) { t1 = t; }
    static void OnCompl(const std::string& o);
    void CheckAtlasesSize() const;
    static Routine MoveCameraOnCar();

    static void Describe(Fields<HotKeyTest>& f);

protected:
    void OnCreate() override { _instance = this; }
    void OnUpdate() override;

private:
    static void Flip(const Ref<Object>& object);
    static void TimeLookUps();
    static void ShowDialog();
    static void ReadStoredUnits();
    static void ShowStory();

    static inline Ref<HotKeyTest> _instance;                 // the component that was created last
    static inline std::map<std::string, std::string> units;  // units' records by their save keys

    int minQuestValue = 0;
    Ref<Object> CanvasMain, CanvasCompsite;
    std::vector<Ref<Object>> Top;
    bool enab = true, thrEn = false;
    Ref<RectTransform> uT;  // follows `wT` on the screen
    Ref<Object> wT;
    Ref<AssetReference> reff;
    Tt2 t1;
};

}  // namespace Test
