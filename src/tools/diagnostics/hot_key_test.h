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
///     R  how long pictures are looked up       T  dialog 17             I  reads the stored units
///     V  the first story                       X  reloads the quests    B  the rating window
class HotKeyTest : public Component {
public:
    static int MinQiestValue() { return _instance ? _instance->minQuestValue : 0; }

    void thrLong() { thrEn = true; }
    void CanvasmainEn() { Flip(CanvasMain); }
    void CanvasCompEn() { Flip(CanvasCompsite); }
    void CanvasTopEn();

    /// Puts the start saves of the application's data folder onto the content server.
    static void UpdateSaveFile();
    static void DeleteFolders();
    /// The first record with a key stays.
    static void AddUnit(const UnitData& data);
    static void SaveUnits();

    static void OpenTestOrderTable();
    /// Shows a picture when it has been loaded.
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

    static inline Ref<HotKeyTest> _instance;                 // the last one that was made
    static inline std::map<std::string, std::string> units;  // records by their save keys

    int minQuestValue = 0;
    Ref<Object> CanvasMain, CanvasCompsite;
    std::vector<Ref<Object>> Top;
    bool enab = true, thrEn = false;
    Ref<RectTransform> uT;  // follows the next one on the screen
    Ref<Object> wT;
    Ref<AssetReference> reff;
    Tt2 t1;
};

}  // namespace Test
