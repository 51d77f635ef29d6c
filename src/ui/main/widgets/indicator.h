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

/// A label that counts to a material's new amount, in words of its owner's choice.
class Indicator : public Component {
public:
    static constexpr float Speed = 1.1f;
    struct InitialParams {
        std::function<bool()> ActivedInHierarchy{};  // whether the player sees it; without it he does
        std::function<void()> Callback{};            // it has arrived
        std::optional<bool> Played{};                // it jumps at a change; without a value only while it still does
    };
    struct Params {
        int SecurityId = 0;  // the material
        std::function<std::string()> Prefix{}, Suffix{};
        std::function<std::string(int)> Formatting{};
    };

    void InitialInitialize(InitialParams params) { _initialParams = std::move(params); }
    void Initialize(Params params) { _params = std::move(params); }
    void CleanUp() { _params = {}; }

    /// The stock has changed.
    void ViewCalculate(const AccrualItem& item);
    void SmoothAssignment(int value);
    /// At once: what the stock has, or a value.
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
