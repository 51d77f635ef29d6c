#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/main/widgets/count_refresher.h"

/// A change of a material's amount.
struct AccrualItem {
    int Sid = 0, Total = 0, Diff = 0;
};

/// A label that counts to a material's new amount. Its owner chooses the words around the number.
class Indicator : public Component {
public:
    static constexpr float Speed = 1.1f;
    struct InitialParams {
        std::function<bool()> ActivedInHierarchy{};  // whether the player sees the label; if empty, they do
        std::function<void()> Callback{};            // called when the label shows the new amount
        std::optional<bool> Played{};  // whether the label jumps at a change; without a value, only if it still does
    };
    struct Params {
        int SecurityId = 0;  // the material's sid
        std::function<std::string()> Prefix{}, Suffix{};
        std::function<std::string(int)> Formatting{};
    };

    void InitialInitialize(InitialParams params) { _initialParams = std::move(params); }
    void Initialize(Params params) { _params = std::move(params); }
    void CleanUp() { _params = {}; }

    /// Called when the stock has changed: shows the material's new amount.
    void ViewCalculate(const AccrualItem& item);
    void SmoothAssignment(int value);
    /// Shows an amount without counting up to it: what the player has in the stock, or the given value.
    void ForcedAssignment();
    void ForcedAssignment(int value);
    void PlaySequence();

    int Count() const { return _counter.Count(); }
    Object* GetIcon() const { return _gameObjectCrucial.Get(); }
    static void Describe(Fields<Indicator>& f);

private:
    Routine Counting();
    void Write(int count);

    Ref<Label> _textMesh;
    Ref<Object> _gameObjectCrucial;
    InitialParams _initialParams;
    Params _params;
    CountRefresher _counter;
    RoutineHandle _counting;
    Sequence _sequence;
};
